/*
 * Lets the player tick kinds of cards and then selects all matching ones for the card list. Each
 * tap changes filter_ and draws all boxes anew from it, so the boxes hold no state of their own.
 * Confirm runs the filter and posts the uids as an event, so this page needs no pointer to the
 * list.
 */
#include "cards/list/Page_CardListResolve.h"

#include "cards/model/CardManager.h"

namespace game {

ENGINE_COMPONENT(Com_ChooseBox);
ENGINE_COMPONENT(Page_CardListResolve);

void Com_ChooseBox::Refresh(std::string name, bool select) {
    Txt_Name->SetText(std::move(name));
    Img_Select->SetActive(select);
}

void Page_CardListResolve::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    Tap(Tran_Selected, [this] { Confirm(); });
    Tap(Tran_NotMaxFetter, kPlain, [this] {
        filter_.notMaxFetter = !filter_.notMaxFetter;
        ShowBoxes();
    });
}

void Page_CardListResolve::OnOpenUI() {
    UIBase::OnOpenUI();
    // Each opening starts from the default filter, without the ticks of the last visit.
    filter_ = {};
    ShowBoxes();
}

void Page_CardListResolve::ShowBoxes() {
    using LocalizationManager::GetLocalString;
    ShowGroup(types_,
              {{GetLocalString("UI_CARD_LIST_RESOLVE_EXP"), pb::CARD_TYPE_EXP},
               {GetLocalString("UI_CARD_LIST_RESOLVE_CARD"), pb::CARD_TYPE_NOMARL}},
              filter_.types);
    ShowGroup(ranks_,
              {{GetLocalString("UI_RANK_NORMAL"), 1},
               {GetLocalString("UI_RANK_GAOJI"), 2},
               {GetLocalString("UI_RANK_XIYOU"), 3},
               {GetLocalString("UI_RANK_YINGXIONG"), 4},
               {GetLocalString("UI_RANK_CHUANSHUO"), 5}},
              filter_.ranks);
    Tran_NotMaxFetter->Refresh(GetLocalString("UI_CARD_LIST_RESOLVE_NOT_WAKE"), filter_.notMaxFetter);
}

// The tap handler keeps the reference to `ticked` after this call returns. So it must be a set
// that lives as long as the strip, such as a member of filter_, never a local one.
void Page_CardListResolve::ShowGroup(Strip<Com_ChooseBox>& strip, const std::vector<ChooseBoxData>& boxes,
                                     std::set<int>& ticked) {
    const auto fill = [&ticked](Com_ChooseBox& view, const ChooseBoxData& box) {
        view.Refresh(box.first, ticked.contains(box.second));
    };
    strip.Show(boxes, fill, [this, &ticked](const ChooseBoxData& box) {
        // Toggles the value: with 1 and 3 ticked, a tap on 3 leaves 1, and another tap brings 3
        // back.
        if (ticked.erase(box.second) == 0) ticked.insert(box.second);
        ShowBoxes();
    });
}

void Page_CardListResolve::Confirm() {
    EventManager::Instance().PostNotification(SharedEventMsg::AUTO_SELECT_CARDS,
                                              filter_.Select(CardManager::Instance().AllCards()));
    Close();
}

} // namespace game
