/*
 * Lists the places for a date and lets the player select one that is open. Whether a place is
 * locked is worked out when its row is filled and again at the tap, so the tap goes by the
 * conditions at that moment even if the row looks different. The selection is kept by the row
 * list, and the rows only read it.
 */
#include "dormitory/dates/Com_dormitoryDate.h"

#include "common/model/ConditionCheckManager.h"
#include "common/model/ModelManager.h"
#include "common/widgets/Pictures.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(Com_DormitoryDateHead);
ENGINE_COMPONENT(Com_dormitoryDate);

namespace {

/// Returns what opens the place, or nothing when it is open already.
std::optional<std::string> LockOfPlace(const DormitoryDateBgResCSVDataInfo& place) {
    if (ConditionCheckManager::CheckCondition(place.Conditions(), place.Param())) return {};
    return ModelManager::OpenTxt(place.Conditions(), place.ParamInt());
}

} // namespace

void Com_DormitoryDateHead::setItemInfo(const DormitoryDateBgResCSVDataInfo& place, bool selected) {
    // The one result sets both the text and the grey, so the two cannot disagree.
    const auto lock = LockOfPlace(place);
    Txt_lock->SetText(lock.value_or(""));
    ShowGray(Owner(), lock.has_value());
    ShowSprite(Img_DormitoryIcon, place.DatesmallResBundle, place.datesmallRes);
    Txt_DormitoryDateName->SetText(place.DateBgName.Text());
    Img_Select->SetActive(selected);
}

void Com_dormitoryDate::RefreshDate() {
    places_.Show(DormitoryDateBgResCSVData::Instance().FindAll([](const auto&) { return true; }), Scroll::ToStart);
    places_.SelectAt(0);
}

void Com_dormitoryDate::OnCreate() {
    places_.Bind([this](Com_DormitoryDateHead& row, const Place& place, int index) {
        row.setItemInfo(*place, places_.IsSelected(index));
    });
    places_.OnTap([this](const Place& place, int index) {
        // The lock is tested here and not by SelectAt's other caller. A tap on a locked place
        // leaves the selection as it was and pops up what opens the place.
        const auto lock = LockOfPlace(*place);
        lock ? DialogTipsMgr::Instance().HurryTemplate(*lock) : places_.SelectAt(index);
    });
}

} // namespace game
