/*
 * Lists the player's cards in three modes: plain, resolving and raising fetters. Enter sets the
 * mode and begins its selection, and Fill draws the buttons and the order and calls ShowCards,
 * which fetches the list of the mode and trims the selection to it. Taps change selectCards_, from
 * which the totals are worked out and the requests are built. The answers come back as events,
 * which begin a new selection and fill the page again.
 */
#include "cards/list/Page_CardList.h"

#include "card_detail/Open.h"
#include "cards/list/Page_CardListResolve.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "maze/model/MarzeManager.h"
#include "net/RequestFailed.h"
#include "proto/cards.pb.h"
#include "roles/model/GroupManager.h"
#include "shop/Open.h"
#include "tables/cards/CardFetters.h"
#include "tables/shop/Mall.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/text/LocalizationText.h"

namespace game {
namespace {

/// Which cards a mode lists, and the key and the default of their order.
struct CardListMode {
    // The method of CardManager that gives the list of the mode. ShowCards calls it with the sort
    // key.
    CardList (CardManager::*list)(std::string_view key);
    std::string_view sortKey;
    CompareStruct order;
};

// Fill and ShowCards both ask here, so the order on the button and the order of the list use the
// same key. Since each mode has its own key, sorting the cards to resolve leaves the order of the
// plain list alone.
CardListMode ModeOf(CardListStatus status) {
    if (status == CardListStatus::RESOLVE)
        return {&CardManager::ResolveCardList, "Page_CardList_Resolve", {CompareType::CARD_RANK_COMPARE, true}};
    if (status == CardListStatus::FETTER)
        return {&CardManager::FetterCardList, "Page_CardList_Fetter", {CompareType::CARD_RANK_COMPARE, false}};
    return {&CardManager::Cards, "Page_CardList", {CompareType::CARD_LEVEL_COMPARE, false}};
}

Ints ResolveCurrencies() {
    const auto* row = DiscreteCSVData::Instance().getInfoByID("CARD_LIST_RESOLVE_CURRENCY");
    return row ? *Cell<Ints>(row->Value) : Ints();
}

/// Whether the card stands in one of the player's teams, or in one that explores the maze.
bool IsInUse(const Card& card) {
    // The maze teams count only while there is a map. Position 0 means that the card is not in
    // that team.
    const auto& mazes = MarzeManager::Instance();
    const auto hasCard = [&card](const MarzeGroup& team) { return team.PositionOf(card.Uid) != 0; };
    return GroupManager::Instance().InTeam(card.Uid) || (mazes.Map() && std::ranges::any_of(mazes.Groups, hasCard));
}

/// Whether the mode may raise this card. The server chooses which of its other copies are used up, and nobody is asked
/// before. So all that it might choose must be plain cards in no team. Any other card can be raised on its own page.
bool IsRaisable(const Card& card) {
    if (!card.CanFetter()) return false;
    // The list contains the card itself, which can't be its own material, so it is taken out below
    // by its uid. Copies with experience or a bond are not counted either: if enough others
    // remain, the server does not get to them.
    CardList copies = CardManager::Instance().GetCardByDefId(card.DefId);
    // Locked copies are never used up, and those with experience or a bond come last.
    std::erase_if(copies, [&card](const CardPtr& copy) {
        return copy->Uid == card.Uid || copy->Lock || copy->Exp > 0 || copy->FetterLv > 0;
    });
    const auto* next = CardFettersLevelCSVData::Instance().getInfoByID(card.FetterLv + 1);
    // If the next level uses 2 copies and 3 remain, one of them in a team, the answer is no,
    // because the server might choose that one. It is yes once none of the 3 is in use or in
    // training.
    return std::ssize(copies) >= next->CardConsumeNum && std::ranges::none_of(copies, [](const CardPtr& copy) {
               return CardManager::Train(*copy) || IsInUse(*copy);
           });
}

} // namespace

ENGINE_COMPONENT(Com_CardResolve);
ENGINE_COMPONENT(Page_CardList);

void Com_CardResolve::Refresh(int currencyId, int num) {
    ShowSmallIcon(Img_Currency, pb::RESOURCE_SPECIAL, currencyId);
    Txt_Num->SetText(std::to_string(num));
}

void Page_CardList::OnCreate() {
    // Reads the mode and the selection whenever a tile is filled, so filling one row again is
    // enough to change its tick.
    cards_.Bind([this](Com_CardEntity& tile, const CardPtr& card) {
        const bool plain = status_ == CardListStatus::Normal;
        tile.Refresh(card, {.openSelect = !plain,
                            .select = selectCards_.contains(card->Uid),
                            .showRedDot = plain,
                            .showFetter = true});
    });
    cards_.OnTap([this](const CardPtr& card, int index) { OnTapped(*card, index); }, {});

    Tran_CardSort->SetCaption("UI_USER_ASSIST_RANK_LEVEL");
    Tap(Tran_BatchFetter, [this] { Toggle(CardListStatus::FETTER); });
    Tap(Tran_resolvebtn, [this] {
        if (ModelManager::Instance().Check(pb::CARD_DECOMPOSE_MODEL)) Toggle(CardListStatus::RESOLVE);
    });
    Tap(Tran_Sure, [this] { Resolve(); });
    Tap(Tran_FetterBtn, [this] { RaiseFetters(); });
    Tap(Tran_Add, [] { OpenMall(ShopingMallTabType::PROP); });
    Tap(Tran_AutoSelect, [] { UIManagerEx::Instance().OpenUI<Page_CardListResolve>(); });
}

void Page_CardList::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    FillAfter({CARD_BOX_NUM_CHANGE, CardLockMsgResult});
    // New cards can be the copies that another card lacked, so the raisable ones are selected
    // before the list is drawn. Outside the fetter mode this selects nothing.
    WhileOpen(CARD_ADD_CHANGE_UI, [this] {
        SelectRaisable();
        Refill();
    });
    WhileOpen(RESOLVE_CARD_RESULT_RETURN, [this](const Event& event) {
        if (const auto* reward = event.Find<pb::MsgReward>()) CommonRewardManager::Instance().Reward(*reward);
        locate_ = 0;
        // Enters the same mode again: the player can go on resolving, but the uids of the cards
        // just used up are dropped.
        Enter(status_);
        Fill();
    });
    WhileOpen(AUTO_SELECT_CARDS, [this](const Event& event) {
        // Replaces the selection instead of adding to it. The filter ran over all cards, so
        // ShowCards, called by Fill, drops those that the list of the mode does not hold.
        selectCards_ = event.Data<CardUids>();
        Fill();
    });
    const auto endRaising = [this] {
        Enter(CardListStatus::Normal);
        Fill();
    };
    WhileOpen(CARD_BATCH_FETTER_UP_RETURN, endRaising);
    WhileOpen(kAnswerLost, [endRaising](const Event& lost) {
        // The cards may be raised, and the next tap would raise them once more.
        if (lost.Data<LostRequests>().contains(pb::ReqBatchFetterUp::ID)) endRaising();
    });
}

void Page_CardList::Fill() {
    ShowMode();
    auto& manager = CardManager::Instance();
    Txt_CapVal->SetText(Format("{0}/{1}", std::ssize(manager.AllCards()), manager.BoxNum));

    const CardListMode mode = ModeOf(status_);
    const auto order = manager.GetCompare(mode.sortKey, mode.order.Compare, mode.order.Reverse);
    Tran_CardSort->Show(CardSortKeys(), order, [this, mode](CompareStruct chosen) {
        // The order must be stored before ShowCards, which passes only the key to CardManager.
        CardManager::Instance().SetCompare(mode.sortKey, chosen.Compare, chosen.Reverse);
        locate_ = 0;
        SelectRaisable();
        ShowCards();
    });
    ShowCards();
}

void Page_CardList::Toggle(CardListStatus status) {
    locate_ = 0;
    Tran_CardSort->SetCaption("");
    Enter(status_ == CardListStatus::Normal ? status : CardListStatus::Normal);
    Fill();
}

// The order matters: SelectRaisable looks at status_ and only adds to the selection, so the mode
// must be set and the old selection cleared before it.
void Page_CardList::Enter(CardListStatus status) {
    status_ = status;
    selectCards_.clear();
    SelectRaisable();
}

void Page_CardList::ShowMode() {
    const bool resolving = status_ == CardListStatus::RESOLVE, raising = status_ == CardListStatus::FETTER;
    Tran_plainbg->SetActive(status_ == CardListStatus::Normal);
    Tran_resolvebg->SetActive(resolving);
    Tran_fetterbg->SetActive(raising);
    // Each mode hides the button of the other, while its own stays visible as the way back to the
    // plain list.
    Tran_resolvebtn->SetActive(!raising);
    Tran_BatchFetter->SetActive(!resolving);
    Tran_Fetter->SetActive(!raising);
    Tran_UnFetter->SetActive(raising);
    LocalizationManager::SetTextDesc(Txt_resolve, resolving ? "CANCLE_CARD_RESOLVE" : "CARD_RESOLVE");

    TopBarOptions bar{.title = "UI_Card_Page"};
    if (resolving) bar.specials = {pb::SPECIAL_EXECHANGE};
    ShowTopBar(*this, std::move(bar));
}

void Page_CardList::SelectRaisable() {
    if (status_ != CardListStatus::FETTER) return;
    // Goes through all cards, not the list on the screen, so it can run before ShowCards has
    // fetched that list.
    for (const auto& card : CardManager::Instance().AllCards())
        if (IsRaisable(*card)) selectCards_.insert(card->Uid);
}

void Page_CardList::ShowCards() {
    const CardListMode mode = ModeOf(status_);
    CardList cards = std::invoke(mode.list, CardManager::Instance(), mode.sortKey);

    // What has left the list leaves the selection: cards that are gone, and those that were locked meanwhile. So do
    // those that can't be raised any more.
    const CardUids selected = std::exchange(selectCards_, {});
    for (const auto& card : cards)
        if (selected.contains(card->Uid) && (status_ != CardListStatus::FETTER || IsRaisable(*card)))
            selectCards_.insert(card->Uid);

    // The selection is trimmed before this, because the tiles read it for their ticks. From here
    // on the list holds the cards, and Selected takes them from there.
    cards_.Show(std::move(cards), &Card::Uid);
    // Taking the value out makes the scroll happen once, and later fills leave the player's place
    // alone. The optional is needed because 0 is a real target, the top of the list.
    if (const auto index = std::exchange(locate_, {})) cards_.ScrollTo(*index);
    ShowSelection();
}

void Page_CardList::ShowSelection() {
    if (status_ == CardListStatus::FETTER)
        LocalizationManager::SetFormatTextDesc(Txt_FetterConsume, "UI_CARD_LIST_FETTER_CONSUME", FetterGold());
    if (status_ != CardListStatus::RESOLVE) return;

    const CardList selected = Selected();
    Resource reward;
    // The rewards are merged first, so each row can look up its currency in the sum for the whole
    // selection.
    for (const auto& card : selected) reward.Merge(card->Config()->ResolveReward());
    currencies_.Show(ResolveCurrencies(), [&reward](Com_CardResolve& row, const int& currencyId) {
        row.Refresh(currencyId, reward.FindItemNum(pb::RESOURCE_SPECIAL, currencyId));
    });
    Txt_selectcount->SetText(Format("{0}/{1}", std::ssize(selected), CardManager::Instance().BoxNum));
}

// Filters the cards in the list, so the result keeps their order, and a uid that is not listed
// adds nothing to a total.
CardList Page_CardList::Selected() const {
    CardList selected = cards_.Records();
    std::erase_if(selected, [this](const CardPtr& card) { return !selectCards_.contains(card->Uid); });
    return selected;
}

// Adds up what the next fetter level costs each selected card. The costs of a level are listed by
// rank from 1 on, so a card of rank 3 pays the entry at index 2. A card without a next level adds
// nothing. The label and the check before the request both use this sum.
int Page_CardList::FetterGold() const {
    int gold = 0;
    for (const auto& card : Selected())
        if (const auto* next = CardFettersLevelCSVData::Instance().getInfoByID(card->FetterLv + 1))
            gold += GetValueByIndex(next->GoldConsumesIntParsers(), card->Config()->Rank - 1);
    return gold;
}

void Page_CardList::OnTapped(const Card& card, int index) {
    if (status_ == CardListStatus::Normal)
        return card.IsNormal() ? OpenCardInfo(card.Uid) : Toast("UI_CARD_LIST_UNABLE_TRAIN");
    // erase returns 0 if the card was not selected, and only then is it checked and added. So a
    // selected card can be deselected even if it can't be raised any more.
    if (selectCards_.erase(card.Uid) == 0) {
        if (status_ == CardListStatus::FETTER && !IsRaisable(card)) return Toast("UI_CARD_LIST_FETTER_CANNOUT_LOCAL");
        selectCards_.insert(card.Uid);
    }
    cards_.Refill(index);
    ShowSelection();
}

// The selection stays as it is until the answer arrives, and the handler in OnOpenUI then clears
// it.
void Page_CardList::Resolve() {
    if (Guards::Need(!selectCards_.empty(), "PLEASE_SELECT_RESOLVE_CARD_LIST"))
        CardRequestDispatcher::Instance().ReqResolveCard(MiscUtil::AsList(selectCards_));
}

void Page_CardList::RaiseFetters() {
    // The empty selection is refused first, with its own message, since its cost would be 0. The
    // page stays in the fetter mode until the answer comes or is reported lost.
    if (!Guards::Need(!selectCards_.empty(), "UI_CARD_LIST_FETTER_EMPTY") ||
        !Guards::Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, FetterGold()}, "UI_Gold_Not_Enough"))
        return;
    CardRequestDispatcher::Instance().SendBatchFetter(MiscUtil::AsList(selectCards_));
}

} // namespace game
