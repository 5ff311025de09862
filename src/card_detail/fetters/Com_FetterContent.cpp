/*
 * Lets the player raise a card's fetter level by using up copies. Refresh fetches the candidates,
 * prunes the selection and redraws whichever view is open: the preview with price and slots, or
 * the panel with the grid of candidates. Both views work from candidates_ and selected_, which
 * Toggle and AutoSelect change, and ShowContent leads back from the panel. FetterUp checks the
 * selection and sends it, and a success event then refreshes the page and opens a popup.
 */
#include "card_detail/fetters/Com_FetterContent.h"

#include "card_detail/fetters/Page_FettersTip.h"
#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Raising.h"
#include "card_detail/popups/CardRaised.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardFetters.h"

namespace game {

ENGINE_COMPONENT(Com_FetterUpTxt);
ENGINE_COMPONENT(Com_FetterContent);

namespace {

constexpr std::string_view kFetterCompareKey = "Page_CardInfo_FetterUnselect";

// Takes a fraction and shows at most two decimals: 0.125 becomes 12.5%, and 0.1 becomes 10%.
std::string BonusText(float bonus) {
    return LocalizationManager::GetFormatLocalString("UI_FETTER_UP_ADD_PERCENT", Format("{0:0.##}%", bonus * 100));
}

} // namespace

void Com_FetterContent::OnCreate() {
    Tap(Tran_FetterUpEnsure, [this] { FetterUp(); });
    Tap(Tran_FetterAutoSelect, [this] { AutoSelect(); });
    Tap(Tran_FetterEnsure, [this] { ShowContent(); });
    grid_.Bind(
        [this](Com_CardEntityStrengthen& tile, const CardPtr& copy) { tile.Refresh(copy, true, IsSelected(*copy)); });
    grid_.OnTap([this](const CardPtr& copy) { OnCandidate(copy); }, {});

    AniData.SetActionAniData(ECardAniData::Top, {Tran_FetterTop});
    AniData.SetActionAniData(ECardAniData::TitleBar, {Tran_UpBar, Tran_Max});
    AniData.SetActionAniData(ECardAniData::Text, {lines_.Parent()});
    AniData.SetActionAniData(ECardAniData::Item, {slots_.Parent()});
    AniData.SetActionAniData(ECardAniData::GoldNum, {Tran_GoldNum});
    AniData.SetActionAniData(ECardAniData::SureBtn, {Tran_FetterUpEnsure});
}

void Com_FetterContent::OnOpenUI() {
    CardTab::OnOpenUI();
    // Starts each visit as a leave ends it: nothing chosen and the panel closed. Refresh reads the
    // state of the panel, so an open one would otherwise come back.
    OnLeave();
    WhileOpen(SharedEventMsg::CARD_FETTER_UP_RESULT_SUCCESS, [this](const Event& event) {
        Page().refresh();
        OpenCardRaised(EPopupType::fetterUp, ShownCard(), event.Data<CardUpgrade>());
    });
}

void Com_FetterContent::OnLeave() {
    selected_.clear();
    Tran_FetterUnSelect->SetActive(false);
}

void Com_FetterContent::Refresh() {
    candidates_ = CardManager::Instance().FettersCardsRefresh(*ShownCard());
    // Needs the new candidates from the line above. Copies that have been used up or no longer
    // qualify drop out here, so that ShowSlots and FetterUp don't work with their uids.
    std::erase_if(selected_, [this](std::int64_t uid) { return !std::ranges::count(candidates_, uid, &Card::Uid); });
    // The panel's own visibility is the only record of which view is open. A refresh while the
    // player is choosing keeps him in the panel and at his place in the grid.
    Tran_FetterUnSelect->ActiveSelf() ? ShowCandidates(Scroll::Stay) : ShowContent();
}

// --- The next level --------------------------------------------------------------------------------------------------

void Com_FetterContent::ShowContent() {
    const Card& card = *ShownCard();
    Tran_FetterUnSelect->SetActive(false);
    Tran_FetterTap->SetActive(true);
    const bool atTop = card.IsMaxFetterLv();
    Tran_Max->SetActive(atTop);
    Tran_Preview->SetActive(!atTop);
    if (!atTop) return ShowPreview();
    CardArt::ShowFetter(Img_FetterLvMax, card.FetterLv);
    Txt_FetterValMax->SetText(BonusText(card.FettersUp()));
}

void Com_FetterContent::ShowPreview() {
    const Card& card = *ShownCard();
    // The gains are keyed by the kind of card and the level to be reached. A missing row leaves
    // the list of lines empty.
    const auto* gains = CardFettersUpCSVData::Instance().Lookup(CompositeKey(card.DefId, card.FetterLv + 1));
    lines_.Show(gains ? gains->DesArray() : Strings(), &Com_FetterUpTxt::Refresh);
    CardArt::ShowFetter(Img_FetterLvNow, card.FetterLv);
    CardArt::ShowFetter(Img_FetterLvNext, card.FetterLv + 1);
    Txt_FetterValNow->SetText(BonusText(card.FettersUp()));
    Txt_UpVal->SetText(BonusText(Card::FetterUp(card, card.FetterLv + 1)));
    const auto* next = NextLevel();
    // The price depends on the card's rank, which counts from 1 while the list counts from 0: rank
    // 3 takes the entry at index 2. Without a next level the price is 0.
    gold_.Show(pb::SPECIAL_GOLD, next ? GetValueByIndex(next->GoldConsumesIntParsers(), card.Config()->Rank - 1) : 0);
    ShowSlots();
}

void Com_FetterContent::ShowSlots() {
    // The selection is a subset of the candidates, so a smaller count means that some are still
    // free: 2 chosen of 5 leaves 3 to add, 5 of 5 none.
    const bool canAdd = selected_.size() < candidates_.size();
    CardList slots;
    for (const std::int64_t uid : selected_) slots.push_back(CardManager::Instance().GetCard(uid));
    // Pads the list with null cards up to the number of slots. With 1 copy chosen and 3 needed,
    // one slot is filled and two are drawn empty.
    slots.resize(CopiesNeeded());
    slots_.Show(
        slots,
        [canAdd](Com_CardEntityStrengthen& slot, const CardPtr& copy) {
            copy ? slot.ShowChosen(copy, true) : slot.ShowEmpty(canAdd);
        },
        [this, canAdd](const CardPtr& copy) {
            // A filled slot leads to the panel in any case, so that the choice can be changed; an
            // empty one only while an unchosen candidate is left.
            if (Guards::Need(copy || canAdd, "HAVE_NO_CAN_SELECT_CARD")) OpenSelectPanel();
        },
        {});
}

// --- Choosing the copies ---------------------------------------------------------------------------------------------

void Com_FetterContent::OpenSelectPanel() {
    Tran_FetterTap->SetActive(false);
    Tran_FetterUnSelect->SetActive(true);
    const auto order = CardManager::Instance().GetCompare(kFetterCompareKey, CompareType::CARD_LEVEL_COMPARE, false);
    sort_->Show(CardSortKeys(), order, [this](CompareStruct chosen) {
        // The order is stored under the tab's own key, and the next opening of the panel reads it
        // back from there.
        CardManager::Instance().SetCompare(kFetterCompareKey, chosen.Compare, chosen.Reverse);
        SortCards(candidates_, chosen);
        ShowCandidates(Scroll::ToStart);
    });
    ShowCandidates(Scroll::Stay);
}

void Com_FetterContent::ShowCandidates(Scroll scroll) { grid_.Show(candidates_, scroll); }

void Com_FetterContent::OnCandidate(const CardPtr& copy) {
    if (!Guards::Need(!copy->Lock, "UI_BASE_CARD_LOCKED")) return;
    const bool raised = copy->FetterLv >= 1 || copy->Level > 1;
    // Only adding a raised copy needs a confirmation; taking one out, or adding a plain one,
    // happens at once. A copy of level 5 with fetter level 0 gets the question about its level,
    // while one with fetter level 2 gets the one about fetters, whatever its level is.
    if (IsSelected(*copy) || !raised) return Toggle(copy);
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(
        GetLocalString("UI_BASIC_HINT"),
        GetLocalString(copy->FetterLv >= 1 ? "UI_BASE_CARD_SEL_CARD_ARLD_FETTER" : "UI_BASE_CARD_SEL_CARD_LV_HIGHT"),
        CancelAndOk(WhileOpen().Guard([this, copy] {
            // A new connection may have taken the copy away.
            if (std::ranges::count(candidates_, copy->Uid, &Card::Uid) > 0) Toggle(copy);
        })));
}

void Com_FetterContent::Toggle(const CardPtr& copy) {
    // The limit applies only to adding. With 2 copies needed and 2 chosen, a third is refused
    // until one of them is tapped again and so taken out.
    if (IsSelected(*copy))
        std::erase(selected_, copy->Uid);
    else if (Guards::Need(std::ssize(selected_) < CopiesNeeded(), "SELECTED_MEET_CARD_LIST"))
        selected_.push_back(copy->Uid);
    grid_.Refill();
}

void Com_FetterContent::AutoSelect() {
    // Sorts a copy of the list, so the grid keeps the order that the player sees.
    CardList copies = candidates_;
    // Fetter cards fit any card, so a plain copy of this one goes first.
    std::ranges::stable_sort(copies, {}, [](const CardPtr& copy) {
        // The fields are compared from left to right, so the level outweighs the fetter level: (3,
        // 0) comes after (1, 2), which comes after (1, 0). The cheapest copies are thus used
        // first.
        return std::tuple(copy->Level, copy->FetterLv, copy->CardType == pb::CARD_TYPE_FETTERS);
    });
    // With too few candidates all of them are taken, and FetterUp then refuses until the slots are
    // full.
    copies.resize(std::min<size_t>(copies.size(), CopiesNeeded()));
    selected_.clear();
    for (const auto& copy : copies) selected_.push_back(copy->Uid);
    ShowCandidates(Scroll::ToStart);
}

// --- Raising ---------------------------------------------------------------------------------------------------------

void Com_FetterContent::FetterUp() {
    using namespace Guards;
    // Holds the uid, the copies and the price as they are at the tap, so a later change of the
    // selection doesn't alter the request. The gold is checked when this runs, not among the
    // conditions below.
    const auto send = [uid = ShownCard()->Uid, copies = selected_, price = gold_.Price()](const CardProBox& before) {
        if (Afford(price, "UI_Gold_Not_Enough"))
            CardRequestDispatcher::Instance().ReqCardFettersLevelUp(uid, copies, before);
    };
    // At the highest level CopiesNeeded is 0, and the check of the count would pass with nothing
    // chosen. The check for a next level must therefore stay, and it comes first so that its
    // message is the one that applies.
    Raise(WhileOpen(), ShownCard(),
          {.allowed = Need(NextLevel(), "UI_Fetters_Level_Max") &&
                      Need(std::ssize(selected_) >= CopiesNeeded(), "UI_Please_Fetters_Card_Fill"),
           .question = Page_FettersTip::Ask,
           .send = send});
}

const CardFettersLevelCSVDataInfo* Com_FetterContent::NextLevel() const {
    return CardFettersLevelCSVData::Instance().Lookup(ShownCard()->FetterLv + 1);
}

// Is never negative, because ShowSlots and AutoSelect use it as a size, where -1 would turn into a
// huge number.
int Com_FetterContent::CopiesNeeded() const {
    const auto* next = NextLevel();
    return next ? std::max(next->CardConsumeNum, 0) : 0;
}

} // namespace game
