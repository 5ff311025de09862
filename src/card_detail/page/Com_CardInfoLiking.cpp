/*
 * Previews what gifts do for a card's liking and sends them. Pieces picked by a hold wait in
 * `gathered_`: the list leaves them out and the preview adds them, so the screen runs ahead of the
 * bag until the request is sent. A tap passes through GiveOne straight to GiveGathered, while a
 * hold calls GatherOne repeatedly and GiveGathered at its end. The event of a level-up then
 * redraws the tab and starts Celebrate.
 */
#include "card_detail/page/Com_CardInfoLiking.h"

#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Raising.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/Guards.h"
#include "framework/input/EventTriggerListener.h"
#include "roles/model/BackpackManager.h"
#include "tables/cards/CardLiking.h"
#include "tables/items/Item.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Com_GiftCell);
ENGINE_COMPONENT(Com_CardInfoLiking);

namespace {

/// A refusal posts no event, so the tab looks at the bag again by itself after so many seconds.
constexpr float kGiftAnswerWait = 0.5f;

// The effects of a gift hold its liking first and its price second: with 50 and 200, a piece adds
// 50 liking and costs 200 gold.
int LikingOfGift(const Item& gift) { return GetValueByIndex(gift.ItemConfig()->Effects(), 0); }
int PriceOfGift(const Item& gift) { return GetValueByIndex(gift.ItemConfig()->Effects(), 1); }
void AddOne(GatheredGifts& gathered, const Item& gift) {
    gathered.AddPiece(gift, LikingOfGift(gift), PriceOfGift(gift));
}
// Counts on one row per level, starting at level 0 without gaps: 11 rows make 10 the highest
// level.
int TopLikingLevel() { return CardLikingLevelExpCSVData::Instance().RowCount() - 1; }

// Level 0 and a missing row both give zeros, so the gain from level 0 to 1 is the whole value of
// level 1.
std::array<int, 3> LikingAttributes(int cardId, int level) {
    const auto* row = CardLikingLevelExpAttributeCSVData::Instance().Lookup(CompositeKey(cardId, level));
    return row && level > 0 ? std::array{row->MaxHP, row->AP, row->DP} : std::array{0, 0, 0};
}

} // namespace

void Com_GiftCell::Refresh(const ItemPtr& gift, bool selected) {
    icon_->Active(gift != nullptr);
    if (!gift) return;
    icon_->InitItemData(*gift, {.name = true});
    icon_->Select(selected);
}

void Com_CardInfoLiking::OnCreate() {
    // The cell compares its index with `selected_` whenever it is filled, so a new selection needs
    // only a Refill.
    gifts_.Bind([this](Com_GiftCell& cell, const ItemPtr& gift, int index) { cell.Refresh(gift, selected_ == index); });
    gifts_.OnTap([this](const ItemPtr& gift, int index) {
        // A free slot has no gift, and a tap on it leaves the selection as it was.
        if (gift) OnGiftTapped(index);
    });
    Tap(Img_LikingGift, [this] { GiveOne(); });
    const auto button = EventTriggerListener::Get(Img_LikingGift);
    button->onLongPressFrequence.Set([this](auto...) { GatherOne(); });
    button->onLongPressFrequenceEnd.Set([this](auto...) { GiveGathered(); });

    AniData.SetActionAniData(ECardAniData::Top, {Tran_LikingProgressTop});
    AniData.SetActionAniData(ECardAniData::LikingBar, {Txt_NeedLiking, slider_});
    AniData.SetActionAniData(ECardAniData::LikingFill, {Tran_SliderFill});
    AniData.SetActionAniData(ECardAniData::Text, {attributes_.Parent()});
    AniData.SetActionAniData(ECardAniData::Item, {Tran_Gifts});
    AniData.SetActionAniData(ECardAniData::GoldNum, {Txt_LongPressDesc});
    AniData.SetActionAniData(ECardAniData::SureBtn, {Img_LikingGift});
}

void Com_CardInfoLiking::OnOpenUI() {
    CardTab::OnOpenUI();
    WhileOpen(SharedEventMsg::CARD_LIKING_LEVEL_UP_SUCCESS_RETURN, [this](const Event& event) {
        Refresh();
        Celebrate(event.Data<CardLikingUpgrade>());
    });
}

void Com_CardInfoLiking::OnCloseUI() {
    CardTab::OnCloseUI();
    Forget();
}

void Com_CardInfoLiking::Refresh() {
    ShowGifts();
    ShowLiking();
}

// Gathered pieces have not been sent yet, so dropping them here takes nothing from the player.
void Com_CardInfoLiking::Forget() {
    selected_ = 0;
    gathered_ = {};
}

// --- Showing ---------------------------------------------------------------------------------------------------------

void Com_CardInfoLiking::ShowGifts() {
    // The gathered pieces are taken out before the list is shown. The sort puts the highest
    // quality first and, being stable, keeps the order of gifts of equal quality.
    gifts_.Show(BackpackManager::Instance().Materials(pb::ITEM_CARD_LIKING, true, [this](ItemList& gifts) {
        gathered_.TakeFrom(gifts);
        std::ranges::stable_sort(gifts, std::greater(), &Item::Quality);
    }));
}

void Com_CardInfoLiking::ShowLiking() {
    const int cardId = ShownCard()->DefId;
    const CardLiking now = CardManager::Instance().GetCardLiking(cardId);
    const ItemPtr gift = SelectedGift();
    // A copy, so that the one piece added for the preview never gets into the gathered gifts and
    // is not sent.
    GatheredGifts given = gathered_;
    if (given.pieces.Empty() && gift) AddOne(given, *gift);
    const int gain = given.liking;
    const int level = CardManager::Instance().CanLikingLevelUp(cardId, gain), total = ClampedSum(now.LikingExp, gain);

    const auto* row = CardLikingLevelExpCSVData::Instance().Lookup(level);
    const auto* next = row ? CardLikingLevelExpCSVData::Instance().Lookup(level + 1) : nullptr;
    heart_->Fresh(level, TopLikingLevel());
    Txt_LikingDesc->SetText(row ? row->Des.Text() : "");
    // The table's Exp counts from the very start, not from the level before. If the level begins
    // at 200 and the next at 300, a total of 250 gives 50 of 100, and 50 are still needed. The
    // highest level has no next row, so its bar is full.
    slider_->SetValue(next ? LevelRatio(total - row->Exp, next->Exp - row->Exp) : 1);
    Txt_NeedLiking->Owner().SetActive(next != nullptr);
    if (next)
        Txt_NeedLiking->SetText(LocalizationManager::GetFormatLocalString("UI_CARD_LIKING_NEED", next->Exp - total));
    // Goes by the level the card has now, not by the preview. Otherwise the button would look
    // unused during a hold that gathers enough for the highest level, before anything is given.
    Com_DialogBtn::FreshButton(Img_LikingGift, Txt_LikingGift,
                               now.LikingLv < TopLikingLevel() ? kConfirmButton : kUnusedButton);
    ShowAttributes(now.LikingLv, level);
}

void Com_CardInfoLiking::ShowAttributes(int nowLv, int previewLv) {
    const auto now = LikingAttributes(ShownCard()->DefId, nowLv),
               then = LikingAttributes(ShownCard()->DefId, previewLv);
    constexpr std::array kShown{pb::MaxHP, pb::AP, pb::DP};
    attributes_.Show(kShown, [&](Com_CardAttribute& line, pb::Property property, int index) {
        // With 100 now and 130 at the previewed level, the line gets 100 and a gain of 30. The
        // last value is true only if the preview reaches another level.
        line.ShowGain({property, ToText(now[index]), ToText(then[index] - now[index]), previewLv != nowLv});
    });
}

// A second tap on the selected gift clears the selection. With nothing gathered, the preview then
// shows the card as it is.
void Com_CardInfoLiking::OnGiftTapped(int index) {
    selected_ = selected_ == index ? std::nullopt : std::optional(index);
    gifts_.Refill();
    ShowLiking();
}

ItemPtr Com_CardInfoLiking::SelectedGift() const {
    // The list can become shorter than the selected place, which then counts as no gift.
    return selected_ && *selected_ < gifts_.Count() ? gifts_.Records()[*selected_] : nullptr;
}

// --- Giving ----------------------------------------------------------------------------------------------------------

bool Com_CardInfoLiking::BelowHighestLevel() const {
    const int level = CardManager::Instance().CanLikingLevelUp(ShownCard()->DefId, gathered_.liking);
    return Guards::Need(level < TopLikingLevel(), "UI_Card_Liking_Max_Level");
}

bool Com_CardInfoLiking::CanGiveOneMore(int gold) const {
    using namespace Guards;
    const ItemPtr gift = SelectedGift();
    // The hold has used up the last gift. It ends without a message, since asking the player to
    // select one would be misleading here.
    const bool ranOut = !gift && !gathered_.pieces.Empty();
    return !Page().IsLikingUpPlaying() && !ranOut && Need(gift != nullptr, "UI_Please_Select_Material") &&
           BelowHighestLevel() && Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, gold}, "UI_Gold_Not_Enough");
}

void Com_CardInfoLiking::GiveOne() {
    const ItemPtr gift = SelectedGift();
    // Without a gift the price doesn't matter, because CanGiveOneMore refuses before it looks at
    // the gold. Past this line the gift is not null.
    if (!CanGiveOneMore(gift ? PriceOfGift(*gift) : 0)) return;
    AddOne(gathered_, *gift);
    GiveGathered();
}

// Runs again and again during a hold. Once `stopped` is set it stays set, so the reason is not
// shown anew each time. It is cleared together with the gathered gifts.
void Com_CardInfoLiking::GatherOne() {
    // The price of the piece itself doesn't count yet.
    gathered_.stopped = gathered_.stopped || !CanGiveOneMore(gathered_.gold);
    if (gathered_.stopped) return;
    AddOne(gathered_, *SelectedGift());
    // Checks again with the new piece included, so the hold stops as soon as the highest level is
    // reached.
    gathered_.stopped = !BelowHighestLevel();
    Refresh();
}

void Com_CardInfoLiking::GiveGathered() {
    // Empties the gathered gifts before sending, so that a second call finds nothing to give and
    // the next hold starts with `stopped` cleared.
    const auto gifts = std::exchange(gathered_, {}).Items();
    if (gifts.empty()) return;
    // Captures `gifts` by reference, so it may be called only until this method returns.
    const auto send = [&](const CardProBox& before) {
        CardRequestDispatcher::Instance().ReqLikingLevelUp(ShownCard()->DefId, gifts, before);
    };
    Raise(WhileOpen(), ShownCard(), {.send = send});
    // After a hold the list still lacks the pieces that were sent. If they were refused, this
    // brings them back.
    WhileOpen().After(kGiftAnswerWait, [this] { Refresh(); });
}

void Com_CardInfoLiking::Celebrate(const CardLikingUpgrade& upgrade) {
    if (upgrade.oldLv == upgrade.nowLv || Page().IsLikingUpPlaying()) return;
    // The steps are built from last to first: PlayLikingUp gets the function that opens the popup,
    // the popup gets `rewind`, and the page's Rewind gets the one that hands over the reward.
    const Action rewind = WhileOpen().Guard([this, reward = upgrade.reward] {
        Page().Rewind([reward] { CommonRewardManager::Instance().Reward(reward); });
    });
    // Copies the card id and both levels, because `upgrade` is only a reference to the data of the
    // event.
    Page().PlayLikingUp([cardId = ShownCard()->DefId, oldLv = upgrade.oldLv, nowLv = upgrade.nowLv, rewind] {
        OpenLikingUp(cardId, oldLv, nowLv, rewind);
    });
}

} // namespace game
