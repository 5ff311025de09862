/*
 * Holds the client's picture of the player and keeps it in step with what the server sends. The
 * init message loads that picture, and the later handlers overwrite parts of it; where one posts
 * an event, it has stored the new value first, so a listener that reads back sees it. Questions
 * about counts and costs are answered from these fields, or passed on to the models that own the
 * cards, items, roles and the like. At program start kAnswerPlayer lends the basic facts to other
 * code through ports, and the fight handler compares the server's view with the battle board.
 */
#include "player/model/PlayerDataManager.h"

#include "battle/BattleDataBorad.h"
#include "battle/record/BattleCaches.h"
#include "battle/record/BattleResultManager.h"
#include "battle/server/FightRequestDispatcher.h"
#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/AtStart.h"
#include "framework/util/Bounded.h"
#include "framework/util/PlayerPreferences.h"
#include "framework/util/TimeTexts.h"
#include "maze/model/MarzeManager.h"
#include "net/HeatBeatThread.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/platform/QXBridge.h"
#include "proto/system.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/RoleManager.h"
#include "startup/GameUtil.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/maze/MazeContent.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/shop/Mall.h"
#include "tables/system/Discrete.h"
#include "tables/system/Player.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

const AtStart kAnswerPlayer([] {
    // A pointer to the accessor, not to the object: each port looks the player up when it is
    // called, so none of them holds on to an instance that releasePlayer has disposed of.
    constexpr auto player = &PlayerDataManager::Instance;
    currentPlayerId.Set([] { return player().PlayerId; });
    playerLevel.Set([] { return player().Level; });
    playerProgress.Set([] { return PlayerCache{player().Level, player().GetSpecail(pb::SPECIAL_EXP)}; });
    serverTime.Set([] { return player().CurSystemTime; });
    setServerTime.Set([](std::int64_t time) {
        // Far enough from the ends that spans can be added to it.
        player().CurSystemTime = std::clamp<std::int64_t>(time, 0, std::numeric_limits<std::int64_t>::max() / 2);
    });
    serverTellsFighting.Set([](const auto& push) { player().S2CNotifyRoleInFight_change(push); });
    // ServerFighting is only as fresh as the last message about it, so the board is asked as well:
    // a battle that has ended here since then no longer counts.
    loginPorts::fightGoesOn.Set([] { return player().ServerFighting && !Board().BattleEnd; });
    GameUtil::ports::releasePlayer.Set([] { player().Dispose(); });
});

// Appends the ids that are not owned yet and keeps the order. The list is searched again for each
// id, so repeats within one message are dropped too: {1, 2} with 2, 3, 3 becomes {1, 2, 3}.
void AddNewIds(std::vector<int>& owned, const auto& ids) {
    for (const int id : ids)
        if (std::ranges::count(owned, id) == 0) owned.push_back(id);
}

/// Says that client and server have lost each other. Its only button leads out.
void ShowStateError(Action wayOut) {
    prompts::messageBox(LocalizationManager::GetFormatLocalString("GAME_BATTLE_STATE_ERRE"), std::move(wayOut), {});
}

void ToastMazeBuff(const pb::S2CNotifyAlert& alert) {
    // The id of the buff travels as text in the first parameter. A missing parameter and one that
    // is no number both end in the log, while a number without a row in the table shows nothing.
    const auto id = alert.params().empty() ? std::nullopt : ParseNumber<int>(alert.params(0));
    if (!id) return log::Error("the alert of a maze buff names no buff");
    if (const auto* buff = MarzeBuffCSVData::Instance().getInfoByID(*id)) prompts::toast(buff->Name);
}

} // namespace

// --- What he has -----------------------------------------------------------------------------------------------------

int PlayerDataManager::GetSpecail(pb::SpecialID id) const { return pb::SpecialID_IsValid(id) ? specials_[id] : 0; }

int PlayerDataManager::GetActivityCurrency(int currencyId) const {
    // Looked up with find, because operator[] would add an entry for every currency that is merely
    // asked about, and could not be used in a const method.
    const auto found = activityCurrency_.find(currencyId);
    return found == activityCurrency_.end() ? 0 : found->second;
}

int PlayerDataManager::GetResourceNum(pb::ResourceType type, int id) const {
    // Stackable things give their amount. Roles, portraits, frames and experiences are either
    // owned or not, so they give 1 or 0.
    switch (type) {
        case pb::RESOURCE_SPECIAL:
            return GetSpecail(static_cast<pb::SpecialID>(id));
        case pb::RESOURCE_CARD:
            return CardManager::Instance().CountOf(id);
        case pb::RESOURCE_ITEM:
            return BackpackManager::Instance().GetItemByDefIdNum(id);
        case pb::RESOURCE_ROLE:
            return RoleManager::Instance().GetRoleByDefId(id) ? 1 : 0;
        case pb::RESOURCE_HEAD_PORTRIAT:
            return std::ranges::count(HeadPortraits, id) > 0 ? 1 : 0;
        case pb::RESOURCE_HEAD_FRAME:
            return std::ranges::count(HeadFrames, id) > 0 ? 1 : 0;
        case pb::RESOURCE_EXPERIENCE:
            return DormitoryManager::Instance().GetExperience(id) ? 1 : 0;
        case pb::RESOURCE_ACTIVITY_CURRENCY:
            return GetActivityCurrency(id);
        case pb::RESOURCE_MARZE_ITEM: {
            const auto* item = MarzeManager::Instance().GetMarzeItem(id);
            return item ? item->Num : 0;
        }
        default:
            return 0;
    }
}

std::optional<ResourceInfo> PlayerDataManager::GetResourceInfo(pb::ResourceType type, int id) const {
    return CsvUtil::GetResourceInfo(type, id);
}

pb::FirstRechargeStatus PlayerDataManager::GetFirstRechargeStatuByCfgId(int cfgId) const {
    const auto found = firstRecharges_.find(cfgId);
    return found == firstRecharges_.end() ? pb::FirstRechargeStatus{} : found->second;
}

bool PlayerDataManager::CheckEnough(pb::ResourceType type, int id, int num) const {
    if (type == pb::RESOURCE_ITEM) return BackpackManager::Instance().CheckEnough(id, num);
    // Any other type fails here whatever the amount, even if GetResourceNum would find enough of
    // it: a card or a role cannot be spent.
    return (type == pb::RESOURCE_SPECIAL || type == pb::RESOURCE_ACTIVITY_CURRENCY) && GetResourceNum(type, id) >= num;
}

bool PlayerDataManager::CheckEnough(const std::optional<Resource>& cost) const {
    const auto covers = [this](pb::ResourceType type, const Resource::Counted& entries) {
        // An empty list passes, so a cost needs to fill in only the kinds that it uses. The items
        // go to the bag as a whole list instead.
        return std::ranges::all_of(entries,
                                   [&](const LessItem& entry) { return CheckEnough(type, entry.ItemId, entry.Num); });
    };
    return !cost ||
           (covers(pb::RESOURCE_SPECIAL, cost->speicals) && BackpackManager::Instance().CheckEnough(cost->items) &&
            covers(pb::RESOURCE_ACTIVITY_CURRENCY, cost->activityCurrency));
}

bool PlayerDataManager::CanReward(const std::optional<Resource>& reward) const {
    return !reward || (CardManager::Instance().PlaceEnough(reward->cards) &&
                       BackpackManager::Instance().PlaceEnough(reward->items));
}

bool PlayerDataManager::PhyscialFull(std::int64_t rewardPhscial) const {
    // Reaching the cap exactly is still allowed. With a cap of 100 and 90 in hand, 10 more gives
    // false and 11 more gives true. The sum is made in 64 bits, as the parameter is that wide.
    return CurPhysical() + rewardPhscial > *DiscreteCSVData::Instance().DEFAULT_PHYSICS_MAX_UP;
}

std::optional<std::int64_t> PlayerDataManager::GetPhysicalStone() const {
    const int defId = GetValueByIndex(*DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM, 0);
    const auto& bag = BackpackManager::Instance();
    // Has to come before front(), which needs at least one stack to exist.
    if (!bag.CheckEnough(defId, 1)) return {};
    return bag.GetItemByDefId(defId).front()->Uid;
}

int PlayerDataManager::GetPhyscialStoneNum() const {
    // Counts the stack that GetPhysicalStone picks, so further stacks of the same item are not
    // included. Without a stone the answer is 0.
    const auto stone = GetPhysicalStone();
    return stone ? BackpackManager::Instance().GetItem(*stone)->Num : 0;
}

// --- The level table -------------------------------------------------------------------------------------------------

int PlayerDataManager::GetMax() {
    const auto levels = PlayerLevelExpCSVData::Instance().mDataInfoList();
    // Takes the last row for the highest level, which relies on the table being in ascending
    // order. An empty table gives 0.
    return levels.empty() ? 0 : levels.back().Level;
}

int PlayerDataManager::CanLevelUp(int addExp) {
    // Climbs while the next level exists and its threshold is met. Exp is the total needed to
    // reach a level, not the step from the one before. If level 2 needs 100 and level 3 needs 250,
    // a total of 249 stops at 2 and 250 gives 3. At the end of the table the last level is
    // returned, and the result is never below 1.
    for (int level = 1;; ++level)
        if (const auto* next = PlayerLevelExpCSVData::Instance().Lookup(level + 1); !next || addExp < next->Exp)
            return level;
}

float PlayerDataManager::LevelProgress(int level, int exp) {
    const auto* row = PlayerLevelExpCSVData::Instance().Lookup(level);
    if (!row) return 0;
    const auto* next = PlayerLevelExpCSVData::Instance().Lookup(level + 1);
    // The highest level shows a full bar. The second test also keeps the divisor below above zero.
    if (!next || next->Exp <= row->Exp) return 1;
    // With thresholds of 100 and 250, a total of 175 gives 75 / 150 = 0.5. The subtraction from
    // exp is done in double so that it cannot overflow an int, and a total outside the level is
    // clamped to an end of the bar.
    return static_cast<float>(std::clamp((static_cast<double>(exp) - row->Exp) / (next->Exp - row->Exp), 0.0, 1.0));
}

// --- What the server tells -------------------------------------------------------------------------------------------

void PlayerDataManager::S2CNotifyPlayerInit_init(const pb::S2CNotifyPlayerInit& data) {
    // exchange stores the new id and returns the old one, so the block runs only when the player
    // is a different one. If the same player is initialised again, LastLevel and the known offers
    // survive.
    if (std::exchange(PlayerId, data.player_id()) != data.player_id()) {
        LastLevel = Bounded(data.level());
        firstRecharges_.clear();
    }
    PlayerName = data.nick_name();
    Sign = data.sign();
    FreeRename = data.free_rename();
    PlayerCreateTime = data.create_time();
    Level = Bounded(data.level());
    Sex = data.sex();
    PortraitId = data.portrait_id();
    HeadFrame = data.head_frame();
    HeadPortraits.assign(data.head_portrait_id().begin(), data.head_portrait_id().end());
    HeadFrames.assign(data.head_frames().begin(), data.head_frames().end());
    AssistorId = data.assistor_id();
    MysteryTraderLv = data.mystery_trader();
    // Goes through the port rather than to the field, so that the clamp in kAnswerPlayer applies
    // here too.
    setServerTime(data.server_time());
    Sweep.reset();

    // Emptied first, so that a currency which the message leaves out reads as 0 and not as its
    // earlier amount.
    specials_ = {};
    for (const auto& special : data.specials()) SetSpecial(special);
    // SetSpecial has just recorded the emptied value as the old stamina. Without this line,
    // loading 80 would look like a gain from 0 to 80.
    oldPhysiclal = CurPhysical();
    PhysicalNextFlushTime = data.next_physical_time();
    PhysicalReward = data.physical_reward();
    LeftBuyGoldCount = data.left_buy_gold_count();
    UseBuyPhyscialCount = data.use_physical_count();

    // Replaced as a whole, unlike the offers below.
    activityCurrency_.clear();
    for (const auto& currency : data.currency()) activityCurrency_[currency.currency_id()] = currency.num();
    // Those that the server leaves out are as they were.
    for (const auto& offer : data.first_recharges()) firstRecharges_[offer.id()] = offer.status();
}

void PlayerDataManager::S2CNotifyPlayerSpecailChange_change(const pb::S2CNotifyPlayerSpecailChange& data) {
    // All the currencies are stored before the single event, so a listener never sees half of the
    // message.
    for (const auto& special : data.currencies()) SetSpecial(special);
    EventManager::Instance().PostNotification(SharedEventMsg::RefreshPlayerProperty);
}

void PlayerDataManager::S2CNotifyPlayerLevel_change(const pb::S2CNotifyPlayerLevelChange& data) {
    // Going from 5 to 6 leaves Level at 6, and LastLevel and oldLevel at 5. The local copy keeps
    // the old level for the page below, even if LastLevel is set anew while the event is handled.
    const int oldLevel = LastLevel = std::exchange(Level, Bounded(data.level()));
    EventManager::Instance().PostNotification(SharedEventMsg::RefreshPlayerLevelChange);
    if (GameSceneManager::Instance().CurrentScene != SceneType::BATTLE) screens::openLevelUp(oldLevel, Level);
    QXBridge::Instance().TrackingEvent("LevelAchieved", std::to_string(Level));
}

void PlayerDataManager::S2CNotifyAddHeadPortrait_change(const pb::S2CNotifyAddHeadPortrait& data) {
    AddNewIds(HeadPortraits, data.head_portrait_id());
}

void PlayerDataManager::S2CNotifyAddHeadFrame_change(const pb::S2CNotifyAddHeadFrame& data) {
    AddNewIds(HeadFrames, data.head_frame());
}

void PlayerDataManager::S2CNotifyPhysicalTimeChange_change(const pb::S2CNotifyPhysicalTimeChange& data) {
    PhysicalNextFlushTime = data.next_flush_time();
}

void PlayerDataManager::S2CNotifyPhyscialReward_handel() {
    PhysicalReward = true;
    EventManager::Instance().PostNotification(SharedEventMsg::HasPhyscialReward);
}

void PlayerDataManager::S2CNotifyBuyGoldCountChange_handler(const pb::S2CNotifyBuyGoldCountChange& data) {
    LeftBuyGoldCount = data.left_buy_gold_count();
    EventManager::Instance().PostNotification(SharedEventMsg::BuyGoldCountChange);
}

void PlayerDataManager::S2CNotifyActivityCurrencyChange(const pb::S2CNotifyActivityCurrencyChange& data) {
    // The message carries the new total, not a difference, so it overwrites.
    activityCurrency_[data.currency_id()] = data.num();
    EventManager::Instance().PostNotification(SharedEventMsg::ACTIVITY_CURRENCY_CHANGE);
}

void PlayerDataManager::S2CNotifyMysteryTraderLikingChange_handler(const pb::S2CNotifyMysteryTraderLikingChange& data) {
    const int oldLevel = std::exchange(MysteryTraderLv, data.liking_lv());
    const int oldLiking = std::exchange(specials_[pb::SPECIAL_MYSTERY_TRADER_LIKING], data.liking_val());
    // The message has the new total, so the gain is worked out against the stored one: from 120 to
    // 150 it is 30. The old value is widened before it is negated, as the lowest int has no
    // positive counterpart.
    const int gain = ClampedSum(data.liking_val(), -std::int64_t{oldLiking});
    EventManager::Instance().PostNotification(SharedEventMsg::MYSTERY_TRADER_LIKING_CHANGE, gain);
    FixedToast("神秘商人增加好感度+{0}", gain);
    if (data.liking_lv() != oldLevel) FixedToast("神秘商人好感升级Lv{0}", data.liking_lv());
}

void PlayerDataManager::S2CNotifyFirstRechargeChange_change(const pb::S2CNotifyFirstRechargeChange& data) {
    for (const auto& offer : data.first_recharge()) firstRecharges_[offer.id()] = offer.status();
    EventManager::Instance().PostNotification(SharedEventMsg::FIRST_RECHANGE_UPDATE, data);
}

void PlayerDataManager::RecevResReceiveFirstRecharge(const pb::ResReceiveFirstRecharge& data) {
    // Of the answer only the id is read; the status is set here, without waiting for a change
    // message.
    firstRecharges_[data.id()] = pb::FIRST_RECHARGE_RECIVED;
    EventManager::Instance().PostNotification(SharedEventMsg::FIRST_RECHANGE_RECEIVE_AWARD, data.id());
}

void PlayerDataManager::S2CNotifyAlert_change(const pb::S2CNotifyAlert& data) {
    switch (data.alert_type()) {
        case pb::PLAYER_FIGHTING:
            // The server reports a fight when this alert arrives, and the reply is that the player
            // is not in one.
            return FightRequestDispatcher::NotifyRoleNotInFight();
        case pb::PLAYER_NOT_LOGIN:
            // The log-out waits for the button, so the player can read the message first.
            return ShowStateError([] { QXBridge::Instance().LogOut(); });
        case pb::MARZE_BUFF_GET:
            return ToastMazeBuff(data);
        case pb::SYSTEM_ERROR:
        case pb::PLAYER_NOT_IN_FIGHT:
        case pb::PLAYER_FIGHT_NOT_MATCH:
        case pb::PLAYER_FIGHT_STATUS_ERR:
        case pb::PLAYER_BAG_IS_FULL:
        case pb::PLAYER_FIGHT_INVALID:
        case pb::PLAYER_MAIL_NOT_EXSIT:
        case pb::PLAYER_MARZE_NOT_IN_EXPLORE:
        case pb::PLAYER_FIGHT_CHEAT:
        case pb::BACKPACK_NOT_ENOUGH_TO_MAIL:
            return Toast(pb::EnumName(data.alert_type()));
        default:
            return;
    }
}

void PlayerDataManager::S2CNotifyRoleInFight_change(const pb::S2CNotifyRoleInFight& data) {
    const BattleDataBorad& fight = Board();
    // True only when both sides hold that the fight is on. It is set before the branches, which
    // settle the cases where they differ.
    ServerFighting = data.in() && !fight.BattleEnd;
    // The client's fight is over: if the server still counts one, it is told otherwise, and if
    // not, the two agree and nothing is left to do.
    if (fight.BattleEnd) {
        if (data.in()) FightRequestDispatcher::NotifyRoleNotInFight();
    } else if (!data.in()) {
        ShowStateError([] { loginPorts::loadMainCity(); });
    } else if (fight.isSendBattleOver) {
        // The result was lost with the connection.
        const auto& result = BattleResultManager::Instance();
        FightRequestDispatcher::NotifyBattleResult(fight.Sent().FightId, false, result.battleRecord, result.time,
                                                   result.isWin);
    }
}

void PlayerDataManager::SetSpecial(const pb::MsgSpecailStruct& special) {
    // A number that has no name reads as absent.
    if (!special.has_type()) return log::Error("the server has sent a currency of an unknown kind");
    // Must come before the store below, which overwrites the amount. When stamina goes from 60 to
    // 50, oldPhysiclal becomes 60.
    if (special.type() == pb::SPECIAL_PHYSICAL) oldPhysiclal = CurPhysical();
    specials_[special.type()] = special.type() == pb::SPECIAL_EXP ? Bounded(special.num()) : special.num();
}

} // namespace game
