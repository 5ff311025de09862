/*
 * Shows one draw pool and keeps its counters, closing time and free draw current. Refresh ends
 * what followed the former pool, stores the new one and its row, and then starts listeners and
 * timers in shown_. The free draw has its own scope, countdown_, in which it either ticks towards
 * the next free time or waits to ask the server again. An answer leads back to ShowFreeDraw, which
 * picks the state anew.
 */
#include "cards/draw/Com_ExtractCardTap.h"

#include "activities/model/ActivityManager.h"
#include "cards/Open.h"
#include "cards/draw/Page_CardTempBack.h"
#include "cards/draw/Page_ChangeCard.h"
#include "cards/draw/Page_ExtractRatio.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/RedPointManger.h"
#include "framework/util/TimeTexts.h"
#include "net/login/LoginDataManager.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Discrete.h"
#include "ui/kit/LoadInto.h"
#include "ui/text/LocalizationText.h"

namespace game {
namespace {

constexpr float kSecondsToAskAgain = 3;

/// What the player gets for a number of draws.
std::optional<ResourceItem> DrawGoalReward() {
    const Ints& reward = *DiscreteCSVData::Instance().EXTRACT_ACCUMULATE_REWARD_REWARD;
    // The three numbers are type, id and count. A shorter list or an unknown type gives no reward,
    // and the callers then skip the picture and the tip.
    if (reward.size() < 3 || !pb::ResourceType_IsValid(reward[0])) return {};
    return ResourceItem{static_cast<pb::ResourceType>(reward[0]), reward[1], reward[2]};
}

/// After how many draws a card of high quality is certain.
int GuaranteeOf(const CardPoolStruct& pool, const SummonCSVDataInfo& summonConf) {
    const auto& constants = DiscreteCSVData::Instance();
    // The separate count for the first card applies only while FirstSSR is set, and only in a
    // circle pool or the normal pool.
    const bool hasFirst =
        summonConf.CardPoolType == pb::CARD_POOL_TYPE_CIRCLE || pool.PoolId == *constants.NORMAL_EXTRACT_POOLID;
    return pool.FirstSSR && hasFirst ? *constants.FIRST_SSR_ACCUMULATE_COUNT : *constants.EXTRACT_ACCUMULATE_COUNT;
}

// A circle pool carries its own time, while a limited one takes that of its activity. Other pools,
// and a limited one whose activity isn't found, have none, which hides the time.
std::optional<std::int64_t> CloseTimeOf(const CardPoolStruct& pool, const SummonCSVDataInfo& summonConf) {
    if (summonConf.CardPoolType == pb::CARD_POOL_TYPE_CIRCLE) return pool.CloseTime;
    if (summonConf.CardPoolType != pb::CARD_POOL_TYPE_LIMIT_ACTIVITY) return {};
    const auto* activity = ActivityManager::Instance().GetActivity(summonConf.ActivityId);
    return activity ? std::optional(activity->LeftCloseTime) : std::nullopt;
}

} // namespace

ENGINE_COMPONENT(Com_ExtractPreview);
ENGINE_COMPONENT(Com_ExtractCardTap);

void Com_ExtractPreview::Refresh(const PreviewCard& preview) {
    const auto* card = CardCSVData::Instance().getInfoByID(preview.CardId);
    if (!card) return Active(false);
    showcase_.Show(*card);
    GO_Limit->SetActive(preview.IsLimit);
    Owner().SetLocalPosition({preview.Position.x, preview.Position.y, 0});
}

void Com_ExtractCardTap::Refresh(const CardPoolPtr& pool) {
    // Comes before pool_ changes, so the listeners and timers of the former pool end before the
    // new ones are added.
    Stop();
    pool_ = pool;
    // CardManager holds no pool without a row.
    summonConf_ = SummonCSVData::Instance().getInfoByID(pool->PoolId);

    Txt_PoolName->SetText(summonConf_->TabName);
    LoadInto(Raw_bg, summonConf_->BundleConductImg, summonConf_->ConductImg);
    previews_.Show(summonConf_->Previews(), &Com_ExtractPreview::Refresh,
                   [](const PreviewCard& preview) { OpenCardPreview(preview.CardId); }, {});

    const bool limited = summonConf_->CardPoolType == pb::CARD_POOL_TYPE_LIMIT_ACTIVITY;
    GO_Ratio->SetActive(!IsFriendPool());
    GO_ExtractGoal->SetActive(!IsFriendPool());
    GO_Tip->SetActive(!IsFriendPool() && !limited && summonConf_->CardPoolType != pb::CARD_POOL_NEW_PLAYER);
    GO_ExechangePoint->SetActive(limited);
    if (const auto reward = DrawGoalReward()) {
        Txt_ExtractGoal->SetText(Format("x{0}", reward->Num));
        if (const auto info = CsvUtil::GetResourceInfo(reward->Type, reward->Id))
            ShowSprite(Img_ExtractGoal, info->Bundle, info->Asset);
    }

    // ExtractRewardCount belongs to CardManager and is shared by the pools, while the other two
    // are the pool's own. The new values are ignored because ShowCounters reads all three again.
    for (auto* counter : {&pool->ExtractAccumulate, &pool->ExechagePoint, &CardManager::Instance().ExtractRewardCount})
        shown_.Listen(counter->OnChange, [this](int, int) { ShowCounters(); });
    shown_.Every(1, [this] { ShowCloseTime(); });
    WatchRedPoint(shown_, GO_Red, [] { return !CardManager::Instance().TempCards().empty(); });
    // These calls fill the view at once instead of leaving it for the first change or tick.
    ShowCounters();
    ShowTenCaption();
    ShowCloseTime();
    RefreshFreeDraw();
}

// Two scopes let the free draw restart its timer without losing the listeners in shown_.
void Com_ExtractCardTap::Stop() {
    shown_.End();
    countdown_.End();
}

// Binds the taps once. The handlers read pool_ and summonConf_ when tapped, so they suit whichever
// pool Refresh set last.
void Com_ExtractCardTap::OnCreate() {
    buttons_.Bind();
    Tap(GO_TempCard, [] { UIManagerEx::Instance().OpenUI<Page_CardTempBack>(); });
    Tap(GO_Ratio, [this] {
        // The row pointer is copied into the inner callback, which so has no need of this widget.
        UIManagerEx::Instance().OpenUI<Page_ExtractRatio>([row = summonConf_](auto& page) { page.Refresh(*row); });
    });
    Tap(GO_ExechangePoint, kPlain, [this] {
        UIManagerEx::Instance().OpenUI<Page_ChangeCard>([poolId = pool_->PoolId](auto& page) { page.Refresh(poolId); });
    });
    Tap(Img_ExtractGoal, kPlain, [] {
        if (const auto reward = DrawGoalReward()) OpenItemTip(*reward);
    });
}

void Com_ExtractCardTap::ShowCounters() {
    const auto& constants = DiscreteCSVData::Instance();
    // Shows the draws that are left: with a guarantee of 60 and 12 draws made, 48.
    LocalizationManager::SetFormatTextDesc(Txt_TenTextTip, "UI_EXTRACT_CARD_TEN_TIP",
                                           GuaranteeOf(*pool_, *summonConf_) - pool_->ExtractAccumulate.Value());
    ShowDrawProgress(Sli_ExtractGoal, Txt_ExtractGoalProgress, CardManager::Instance().ExtractRewardCount,
                     *constants.EXTRACT_ACCUMULATE_REWARD_COUNT);
    ShowDrawProgress(Sli_ExechangePoint, Txt_ExechangePointProgress, pool_->ExechagePoint,
                     *constants.LIMIT_CARD_POOL_NEED_EXECHAGE_POINT);
}

void Com_ExtractCardTap::ShowTenCaption() {
    Txt_TenTextTipLocal->Owner().SetActive(!IsFriendPool());
    // A new player's pool promises its special card before the first draw and names the current
    // discount after that.
    if (summonConf_->CardPoolType != pb::CARD_POOL_NEW_PLAYER)
        LocalizationManager::SetTextDesc(Txt_TenTextTipLocal, "UI_EXTRACT_CARD_TEN");
    else if (pool_->TotalExtract == 0)
        LocalizationManager::SetTextDesc(Txt_TenTextTipLocal, "UI_EXTRACT_SSR_CARD_VIEW");
    else
        LocalizationManager::SetFormatTextDesc(Txt_TenTextTipLocal, "UI_EXTRACT_CURRENT_DISCCOUNT",
                                               CardManager::Instance().ExractCardDiscount(*summonConf_));
}

// Runs every second, so the time also disappears once an activity can no longer be found.
void Com_ExtractCardTap::ShowCloseTime() {
    const auto closeTime = CloseTimeOf(*pool_, *summonConf_);
    GO_ActivityTime->SetActive(closeTime.has_value());
    if (closeTime) Txt_CloseLeftTime->SetText(MiscUtil::timeLeft(*closeTime));
}

void Com_ExtractCardTap::RefreshFreeDraw() {
    // Shows what is known already, so the view is filled while the server is being asked.
    ShowFreeDraw();
    if (CardManager::Instance().CheckOneExtractPoolOutData(*summonConf_)) AskForFreeDraw();
}

void Com_ExtractCardTap::AskForFreeDraw() {
    countdown_.End();
    // When asking isn't allowed yet, the request is put off by three seconds and tried again, not
    // dropped.
    if (!LoginDataManager::Instance().MayAsk()) {
        countdown_.After(kSecondsToAskAgain, [this] { AskForFreeDraw(); });
        return;
    }
    // Guard ties the answer to shown_, which Stop ends, so an answer for a former pool doesn't act
    // on the next one.
    CardRequestDispatcher::Instance().ReqExtractCardInfo(shown_.Guard([this](bool success) {
        if (!success) return;
        // Must precede the new wait, because ShowFreeDraw ends countdown_ and would cancel it.
        ShowFreeDraw();
        // The server's clock may be a little behind, and its answer "not yet".
        const bool due = pool_->NextFreeTime != 0 && CardManager::Instance().CheckOneExtractPoolOutData(*summonConf_);
        if (due) countdown_.After(kSecondsToAskAgain, [this] { AskForFreeDraw(); });
    }));
}

void Com_ExtractCardTap::ShowFreeDraw() {
    countdown_.End();
    // The row says whether the pool has free draws at all, and the pool how many are left now. If
    // the row has 1, the pool 0 and the next time is ten minutes off, the timer shows and the hint
    // doesn't.
    const bool offered = summonConf_->FreeCount > 0, free = offered && pool_->FreeCount > 0;
    const bool coming = offered && !free && pool_->NextFreeTime > MiscUtil::CurrentTimestap();
    buttons_.Show(*summonConf_, pool_);
    GO_Hint->SetActive(free);
    Txt_Timer->Owner().SetActive(coming);
    if (!coming) return;

    const auto tick = [this] {
        // At zero the server is asked instead of the draw being declared free here. AskForFreeDraw
        // also ends this ticking.
        if (pool_->NextFreeTime <= MiscUtil::CurrentTimestap()) return AskForFreeDraw();
        LocalizationManager::SetFormatTextDesc(Txt_Timer, "UI_EXTRACT_TIMER_HINT",
                                               MiscUtil::timeLeft(pool_->NextFreeTime));
    };
    // Starts before the direct tick, so that if the time has just run out, AskForFreeDraw ends
    // this timer too. The direct call spares the text a second of old content.
    countdown_.Every(1, tick);
    tick();
}

bool Com_ExtractCardTap::IsFriendPool() const {
    // Goes by the pool's id from the constants, not by CardPoolType as the other distinctions do.
    return pool_->PoolId == *DiscreteCSVData::Instance().FRIEND_EXTRACT_POOLID;
}

} // namespace game
