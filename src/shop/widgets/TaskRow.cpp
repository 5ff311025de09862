#include "shop/widgets/TaskRow.h"

#include "common/Open.h"
#include "tables/system/Features.h"

namespace game {

void TaskRow::Show(std::string text, int progress, int target, const ResourceItems& rewards, State state) {
    Txt_Task->SetText(std::move(text));
    Sli_Progress->SetValue(target > 0 ? static_cast<float>(progress) / static_cast<float>(target) : 0);
    rewards_.Show(rewards);
    Btn_Go->SetActive(state == State::Doing);
    Btn_Claim->SetActive(state == State::Complete);
    Tran_Claimed->SetActive(state == State::Claimed);
}

void GoToSource(int sourceId) {
    const auto* source = SourceCSVData::Instance().Lookup(sourceId);
    if (!source || !pb::ModelType_IsValid(source->JumpTo)) return;
    const Ints params = source->Params == "0" ? Ints() : StringUtil::ToIntArray(source->Params, ',');
    JumpTo(static_cast<pb::ModelType>(source->JumpTo), params);
}

} // namespace game
