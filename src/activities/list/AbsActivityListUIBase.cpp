/*
 * Fills the head that the panels share and reads the parameters of their entry. Refresh stores the
 * entry that Param, NumberParam and Dates go through, so it has to run before them.
 */
#include "activities/list/AbsActivityListUIBase.h"

#include "activities/model/ActivityManager.h"
#include "common/widgets/Pictures.h"
#include "engine/base/Numbers.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/StringUtil.h"
#include "framework/util/TimeTexts.h"
#include "ui/kit/LoadInto.h"

namespace game {

void AbsActivityListUIBase::Refresh(const ActivityviewModle::Entry& entry) {
    // Only the pointer is kept, so the entry must outlive its use here. It is set first because
    // OnSelected and Repaint may read it.
    entry_ = &entry;
    Txt_Title->SetText(entry.Name);
    ShowSprite(Img_Emblem, entry.BundleIcon, entry.Icon);
    OnSelected();
    Repaint();
}

std::string AbsActivityListUIBase::Param(size_t index) const {
    const auto params = MiscUtil::ToArray(entry_->Params, ";");
    return index < params.size() ? params[index] : "";
}

// Text that is no number gives 0, just like a missing parameter.
int AbsActivityListUIBase::NumberParam(size_t index) const { return ParseNumber<int>(Param(index)).value_or(0); }

void AbsActivityListUIBase::ShowBackground(std::string_view bundle, std::string_view asset) {
    if (!StringUtil::IsEmpty(asset)) LoadInto(Raw_bg, bundle, asset);
}

std::string AbsActivityListUIBase::Dates() const {
    const Activity* activity = ActivityManager::Instance().GetActivity(Subject());
    if (!activity) return {};
    return MiscUtil::TimestampToString(activity->StartTime, MiscUtil::TIME_FORMAT5) + "-" +
           MiscUtil::TimestampToString(activity->EndTime, MiscUtil::TIME_FORMAT5);
}

} // namespace game
