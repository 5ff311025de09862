#include "shop/widgets/TaskRow.h"

#include "common/Open.h"
#include "tables/system/Features.h"

namespace game {

void TaskRow::Show(std::string text, int progress, int target, const ResourceItems& rewards, State state) {
    Txt_Task->SetText(std::move(text));
    Sli_Progress->SetValue(target > 0 ? static_cast<float>(progress) / static_cast<float>(target) : 0);
    rewards_.FitIcons();
    rewards_.Show(rewards);
    Btn_Go->SetActive(state == State::Doing);
    Btn_Claim->SetActive(state == State::Complete);
    Tran_Claimed->SetActive(state == State::Claimed);
}

Ints JumpArguments(const SourceCSVDataInfo& source) {
    std::string numbers = source.Params;
    std::ranges::replace(numbers, ';', ','); // the rows of activities separate them so
    return numbers == "0" ? Ints() : StringUtil::ToIntArray(numbers, ',');
}

void GoToSource(int sourceId) {
    const auto* source = SourceCSVData::Instance().Lookup(sourceId);
    if (source && pb::ModelType_IsValid(source->JumpTo))
        JumpTo(static_cast<pb::ModelType>(source->JumpTo), JumpArguments(*source));
}

} // namespace game
