/*
 * Lets the player pick cards to feed to the shown card, and requests the raise that uses them up.
 * The selection lives in fodder_ as uids, which Fodder() turns into cards when they are drawn or
 * fed, so that cards which are gone drop out. Refresh chooses between the break-through, the
 * candidates and the selection, while taps change fodder_ and then redraw what is in sight.
 * Feeding works out the yield, the progress and the warning. A successful raise comes back as an
 * event, which refreshes the page.
 */
#include "card_detail/page/Com_CardInfoStrengthen.h"

#include "card_detail/page/Feeding.h"
#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Raising.h"
#include "card_detail/popups/CardRaised.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/SharedEventMsg.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Com_CardInfoStrengthen);

namespace {

constexpr std::string_view kStrengthenCompareKey = "Page_CardInfo_StrengthenUnselect";
/// How far an arrow moves the slots.
constexpr float kSlotStep = 200;

// The order is kept in CardManager under the key of this tab. The sort button writes it there and
// Candidates() reads it with the same key, so the list and the button agree.
CompareStruct FodderOrder() {
    return CardManager::Instance().GetCompare(kStrengthenCompareKey, CompareType::CARD_LEVEL_COMPARE, false);
}

bool IsAtHighestLevel(const Card& card) { return card.Level >= Card::GetMax(); }

} // namespace

void Com_CardInfoStrengthen::OnCreate() {
    Tap(Tran_StrengthenClear, [this] { OnAutoSelect(); });
    Tap(Tran_AutoSelect, [this] { OnAutoSelect(); });
    Tap(Tran_StrengthenEnsure, [this] { ShowView(Shown::Selection); });
    Tap(Tran_StrengthenLvUp, [this] { OnStrengthenLvUp(); });
    Tap(Tran_BtnLeft, [this] { ScrollSlots(kSlotStep); });
    Tap(Tran_BtnRight, [this] { ScrollSlots(-kSlotStep); });
    candidates_.Bind(
        [this](Com_CardEntityStrengthen& tile, const CardPtr& card) { tile.Refresh(card, true, IsSelected(*card)); });
    candidates_.OnTap([this](const CardPtr& card) { OnCandidateTapped(card); }, {});

    AniData.SetActionAniData(ECardAniData::Top, {Tran_Top});
    AniData.SetActionAniData(ECardAniData::TitleBar, {Tran_StrLvBar});
    AniData.SetActionAniData(ECardAniData::TitleLine, {Tran_StrLvLine});
    AniData.SetActionAniData(ECardAniData::Item, {Tran_Items});
    AniData.SetActionAniData(ECardAniData::GoldNum, {Tran_GoldNum});
    AniData.SetActionAniData(ECardAniData::SureBtn, {Tran_Btns});
    // The break-through view gets the same AniData, so its parts belong to the animations of this
    // tab.
    breakUp_->Join(AniData);
}

void Com_CardInfoStrengthen::OnOpenUI() {
    CardTab::OnOpenUI();
    fodder_.clear();
    // With the candidates hidden, the first Refresh of a visit can't take its middle branch. It
    // opens the selection, or the break-through when the card needs one.
    Tran_StrengthenUnSelect->SetActive(false);
    // Each visit begins with the same direction of the order.
    CardManager::Instance().SetCompare(kStrengthenCompareKey, FodderOrder().Compare, true);

    WhileOpen(SharedEventMsg::CARD_STRENGTHEN_SUCCESS, [this](const Event& event) {
        const auto& upgrade = event.Data<CardUpgrade>();
        GameAudioMgr::Instance().Play("ui_sound_effect_partner_levelup", 1, false, soundType::Cv);
        // The page is refreshed first, because the popup is given ShownCard(). The popup opens
        // only when the level changed: experience that stays within a level plays the sound and
        // refreshes, no more.
        Page().refresh();
        if (upgrade.oldLv != upgrade.nowLv) OpenCardRaised(EPopupType::levelUp, ShownCard(), upgrade);
    });
    WhileOpen(SharedEventMsg::Card_BREAK_UP_RETURN_SUCCESS, [this](const Event& event) {
        Page().refresh();
        OpenCardRaised(EPopupType::breakUp, ShownCard(), event.Data<CardUpgrade>());
    });
}

void Com_CardInfoStrengthen::Refresh() {
    // Cards that were fed or otherwise lost leave the selection before a view is drawn, since the
    // size of fodder_ decides whether slots can be added and how the button looks. A needed
    // break-through then wins over both other views. Open candidates are only listed again,
    // without the jump to the start that ShowView would cause.
    std::erase_if(fodder_, [](std::int64_t uid) { return !CardManager::Instance().GetCard(uid); });
    if (CardManager::needBreak(*ShownCard()))
        ShowView(Shown::BreakUp);
    else if (Tran_StrengthenUnSelect->ActiveSelf())
        candidates_.Show(Candidates());
    else
        ShowView(Shown::Selection);
}

void Com_CardInfoStrengthen::OnLeave() {
    fodder_.clear();
    Tran_StrengthenUnSelect->SetActive(false);
}

CardList Com_CardInfoStrengthen::Fodder() const {
    CardList cards;
    for (const auto uid : fodder_)
        if (const auto card = CardManager::Instance().GetCard(uid)) cards.push_back(card);
    return cards;
}

// Exactly one of the three views is active afterwards, and it is filled at once. Go through here
// to change views, because Refresh and OnAutoSelect tell from the active candidates node which one
// is in sight.
void Com_CardInfoStrengthen::ShowView(Shown view) {
    Tran_StrengthenSelect->SetActive(view == Shown::Selection);
    Tran_StrengthenUnSelect->SetActive(view == Shown::Candidates);
    breakUp_->Active(view == Shown::BreakUp);
    switch (view) {
        case Shown::Selection:
            return refreshStrengthenSelect();
        case Shown::Candidates:
            return refreshStrengthenUnselect();
        case Shown::BreakUp:
            return breakUp_->Refresh(ShownCard());
    }
}

// --- The selection ---------------------------------------------------------------------------------------------------

void Com_CardInfoStrengthen::refreshStrengthenSelect() {
    const CardList fodder = Fodder();
    const Feeding::Yield yield = Feeding::YieldOf(fodder);
    ShowPreview(yield.exp);
    gold_.Show(pb::SPECIAL_GOLD, yield.gold);
    Com_DialogBtn::FreshButton(Tran_StrengthenLvUp, Txt_LvUp, fodder_.empty() ? kUnusedButton : kConfirmButton);

    // The candidates are counted together with those already selected. With 3 candidates and 3 of
    // them selected, 3 < 3 fails and the empty slots don't offer to add more.
    const bool canAdd = fodder_.size() < Candidates().size() && !IsAtHighestLevel(*ShownCard());
    const auto fill = [canAdd](Com_CardEntityStrengthen& slot, const CardPtr& card) {
        // A null card stands for an empty slot, as Feeding::Slots appends them.
        card ? slot.ShowChosen(card, false) : slot.ShowEmpty(canAdd);
    };
    slots_.Show(Feeding::Slots(fodder), fill, [this](const CardPtr& card) { OnSlotTapped(card); }, {});
}

void Com_CardInfoStrengthen::ShowPreview(int exp) {
    const Card& card = *ShownCard();
    const int level = CardManager::CanLevelUp(card, exp);
    // The experience of a card is a total over all levels, so the gain is added to it and the
    // progress is read at the level it would reach. If that level starts at 300 and the next at
    // 500, a card with 250 that gains 130 shows 80/200. The sum is made in 64 bits so that it
    // can't overflow an int.
    const auto [gathered, needed] = Feeding::ProgressAt(card, level, std::int64_t{card.Exp} + exp);
    Txt_StrengthenNowLv->SetText(fmt::format("LV.{}", card.Level));
    Txt_StrengthenLv->SetText(std::to_string(level));
    Tran_SelectBreakup->Refresh(card, card.BreakLv);
    Img_StrengthenExp->SetFill(LevelRatio(gathered, needed));
    Txt_ExpThan->SetText(card.IsMaxLv() ? "MAX" : fmt::format("{}/{}", gathered, needed));
    Txt_ExpAdd->SetText(fmt::format("+{}", exp));
    Txt_ExpAdd->Owner().SetActive(exp > 0 && !card.IsMaxLv());
}

void Com_CardInfoStrengthen::OnSlotTapped(const CardPtr& fodder) {
    using Guards::Need;
    // A filled slot gives its card back. An empty one opens the candidates if a card is left to
    // add and the level can still rise; the second condition is checked only when the first holds.
    if (fodder) {
        std::erase(fodder_, fodder->Uid);
        refreshStrengthenSelect();
    } else if (Need(fodder_.size() < Candidates().size(), "HAVE_NO_CAN_STRENGTHEN_CARD") &&
               Need(!IsAtHighestLevel(*ShownCard()), "UI_Card_Max_Level")) {
        ShowView(Shown::Candidates);
    }
}

void Com_CardInfoStrengthen::ScrollSlots(float way) {
    const auto content = slots_.Parent();
    // The strip may move between -hidden and 0. With a content of 1000 in a frame of 700, hidden
    // is 300, so a step of -200 from -200 stops at -300. The max keeps hidden from going negative
    // when the content is narrower than the frame, as std::clamp needs its lower bound not to
    // exceed the upper.
    const float hidden = std::max(content->Width() - content->Parent()->Width(), 0.f);
    KillTweens(content);
    MoveAnchoredXTo(content, std::clamp(content->AnchoredPosition().x + way, -hidden, 0.f), 0.3f).Ease(Ease::OutQuad);
}

// --- The candidates --------------------------------------------------------------------------------------------------

void Com_CardInfoStrengthen::refreshStrengthenUnselect() {
    candidates_.Show(Candidates(), Scroll::ToStart);
    sort_->Show(CardSortKeys(), FodderOrder(), [this](CompareStruct order) {
        // The new order has to be stored before the list is shown again, because Candidates()
        // sorts by what is stored under the key.
        CardManager::Instance().SetCompare(kStrengthenCompareKey, order.Compare, order.Reverse);
        candidates_.Show(Candidates(), Scroll::ToStart);
    });
}

void Com_CardInfoStrengthen::OnCandidateTapped(const CardPtr& candidate) {
    // Taking a card out is possible at any time. One is added only while the cards selected so far
    // don't suffice, so the last one may overshoot but none can follow it.
    if (IsSelected(*candidate))
        std::erase(fodder_, candidate->Uid);
    else if (Guards::Need(!Feeding::HasEnough(*ShownCard(), Feeding::YieldOf(Fodder()).exp), "UI_EXP_OUT_TOO_MUCH"))
        fodder_.push_back(candidate->Uid);
    candidates_.Refill();
}

CardList Com_CardInfoStrengthen::Candidates() const {
    return CardManager::Instance().StrengthenCardsRefresh(kStrengthenCompareKey, ShownCard()->Uid,
                                                          CompareType::CARD_LEVEL_COMPARE);
}

bool Com_CardInfoStrengthen::IsSelected(const Card& card) const { return std::ranges::count(fodder_, card.Uid) > 0; }

// --- The buttons -----------------------------------------------------------------------------------------------------

void Com_CardInfoStrengthen::OnAutoSelect() {
    if (IsAtHighestLevel(*ShownCard())) return Toast("UI_Card_Max_Level");
    // Keeps what the player has selected and adds to it. The toast about missing cards appears
    // only if the selection is still empty after that. Both views have a button for this, hence
    // the choice of what to redraw.
    for (const auto& card : Feeding::AutoSelect(*ShownCard(), Candidates(), Fodder())) fodder_.push_back(card->Uid);
    if (fodder_.empty()) return Toast("HAVE_NO_CAN_STRENGTHEN_CARD");
    if (Tran_StrengthenUnSelect->ActiveSelf())
        candidates_.Refill();
    else
        refreshStrengthenSelect();
}

void Com_CardInfoStrengthen::OnStrengthenLvUp() {
    const CardList fodder = Fodder();
    const Feeding::Yield yield = Feeding::YieldOf(fodder);
    if (fodder.empty()) return log::Error("select count is 0");
    // A card without a row in the tables would make the price and the experience too low, so
    // nothing is sent. YieldOf has logged it by then.
    if (!yield.complete) return;
    const auto ask = [warning = Feeding::WarningKey(*ShownCard(), fodder)](Action agreed) {
        // Without a warning the agreement is given at once and no dialog opens.
        if (warning.empty()) return agreed();
        using LocalizationManager::GetLocalString;
        Page_Dialog::Show(GetLocalString("UI_Card_Strengthen_Page"), GetLocalString(warning), OkAndCancel(agreed));
    };
    // The uid and the selected uids are copied into the request here, so a selection that changes
    // while the question is open doesn't alter what is sent.
    Raise(WhileOpen(), ShownCard(),
          {.allowed = Guards::Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, yield.gold}, "UI_Gold_Not_Enough"),
           .question = ask,
           .send = [uid = ShownCard()->Uid, materials = fodder_](const CardProBox& before) {
               CardRequestDispatcher::Instance().ReqStrengthenCard(uid, materials, before);
           }});
}

} // namespace game
