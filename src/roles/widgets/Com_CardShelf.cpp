/*
 * Runs the row of cards from which a line-up is filled. Init binds tiles, taps and drags, and Show
 * then supplies the cards, sorted by the order that CardManager keeps under the sort key. A tap
 * and a default drop both end in the callback `chosen`, with kFirstFree or the position of the
 * target. The bound functions read setup_, weak_ and checkFlag_ when they run, so a change shows
 * once the tiles are filled again.
 */
#include "roles/widgets/Com_CardShelf.h"

#include "card_detail/Open.h"
#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "roles/model/Placing.h"
#include "roles/widgets/CardDrag.h"
#include "roles/widgets/Com_GroupRole.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Com_CardShelf);

void Com_CardShelf::Init(UIBase& page, Setup setup) {
    setup_ = std::move(setup);
    ResetSortCaption();
    Tap(GO_CheckBg, [this] { SwitchDetails(); });

    cards_.Bind([this](Com_CardEntityGroup& tile, const CardPtr& card) {
        tile.Refresh(card, {.enter = checkFlag_, .showWeakAtkEle = weak_});
    });
    cards_.OnTap([this](const CardPtr& card) { setup_.chosen(card, kFirstFree); }, {});
    cards_.OnTap(&Com_CardEntityGroup::Tran_EnterCard, [this](const CardPtr& card) {
        setup_.openDetails ? setup_.openDetails(*card) : OpenCardInfo(card->Uid);
    });
    cards_.Prepare([this, &page](Com_CardEntityGroup& tile) {
        // A drag supplied by the page replaces the default one entirely, and dragSteepness is then
        // not used here.
        if (setup_.attachDrag) return setup_.attachDrag(tile);
        const auto dropped = [this](const Com_CardEntityGroup& dragged, Com_GroupRole& target) {
            setup_.chosen(dragged.card, target.Position());
        };
        CardDrag::Attach<Com_GroupRole>(tile, page, dropped, setup_.dragSteepness);
    });
}

void Com_CardShelf::Show(CardList cards, WeakElements weak) {
    // Set before the cards are shown, because the tiles read it while they are filled.
    weak_ = std::move(weak);
    GO_Sort->Show(CardSortKeys(), Order(), [this](CompareStruct order) {
        // The order is stored first, since ShowSorted asks for it again through Order.
        CardManager::Instance().SetCompare(setup_.sortKey, order.Compare, order.Reverse);
        ShowSorted(cards_.Records(), Scroll::ToStart);
    });
    ShowSorted(std::move(cards), Scroll::Stay);
}

void Com_CardShelf::ResetSortCaption() { GO_Sort->SetCaption("UI_USER_ASSIST_RANK_LEVEL"); }

CompareStruct Com_CardShelf::Order() const {
    return CardManager::Instance().GetCompare(setup_.sortKey, CompareType::CARD_LEVEL_COMPARE, false);
}

void Com_CardShelf::ShowSorted(CardList cards, Scroll scroll) {
    SortCards(cards, Order());
    cards_.Show(std::move(cards), &Card::Uid, scroll);
}

void Com_CardShelf::SwitchDetails() {
    checkFlag_ = !checkFlag_;
    LoadInto(Img_CheckBg, atlas::kCommon, checkFlag_ ? "00_btn_bg04" : "00_btn_bg02");
    LoadInto(Img_Check, atlas::kCommon, checkFlag_ ? "00_icon_ck02" : "00_icon_ck");
    // Fills the tiles again with the flag flipped above, which shows or hides their details
    // buttons. The page is told last, so ShowsDetails already returns the new state.
    cards_.Refill();
    if (setup_.detailsSwitched) setup_.detailsSwitched();
}

} // namespace game
