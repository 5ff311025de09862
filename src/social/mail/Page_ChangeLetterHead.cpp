/*
 * Lists portraits and sends the chosen one as the head of a series. The opener passes the present
 * unit and the series through SetPageData, OnOpenUI selects that unit, and Fill builds the list.
 * The confirm button just sends the choice, and the page closes when the change is announced.
 */
#include "social/mail/Page_ChangeLetterHead.h"

#include "dormitory/model/DormitoryManager.h"
#include "framework/base/SharedEventMsg.h"
#include "social/mail/Com_SyllabusItem.h"
#include "social/model/PrivateLetterDispatcher.h"

namespace game {

ENGINE_COMPONENT(Com_ChangeLetterHead);
ENGINE_COMPONENT(Page_ChangeLetterHead);

void Com_ChangeLetterHead::Refresh(int unitId) { ShowLetterHead(Img_head, unitId); }

void Page_ChangeLetterHead::SetPageData(int unitId, int seriesId) {
    currentUnitId_ = unitId;
    seriesId_ = seriesId;
}

void Page_ChangeLetterHead::OnCreate() {
    heads_.Bind([](Com_ChangeLetterHead& cell, const int& unitId) { cell.Refresh(unitId); });
    heads_.OnTap([this](const int& unitId) { heads_.Select(unitId); });
    Tap(Img_Close, [this] { Close(); });
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        PrivateLetterDispatcher::Instance().SendUpdateSeriesHeadId(seriesId_, heads_.SelectedRecord().value_or(0));
    });
}

void Page_ChangeLetterHead::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::PRIVATELETTER_CHANGE_HEADICON, [this] { Close(); });
    heads_.Select(currentUnitId_);
    heads_.ScrollTo(0);
}

void Page_ChangeLetterHead::Fill() {
    // For a series that is gone there is nothing to change, so the page closes before it builds a
    // list.
    if (!PrivateLetterManager::Instance().GetSeries(seriesId_)) return Close();
    std::vector<int> units{0};
    for (const auto& unit : DormitoryManager::GetAllUnit()) units.push_back(unit.UnitId);
    heads_.Show(std::move(units), std::identity());
    // Without a selection the choice falls to 0, which is in the list even when the player has no
    // units.
    if (!heads_.Selected()) heads_.Select(0);
}

} // namespace game
