#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/Singleton.h"
#include "proto/player.pb.h"
#include "tables/Descriptions.h"

namespace ProtoNetWorkMessage {
class S2CNotifyAlert;
class S2CNotifyRoleInFight;
} // namespace ProtoNetWorkMessage

namespace game {

class AssistCard;
struct SweepData;

/// The player himself: who he is, his level, his currencies and his stamina. Unlike the other models it is not cleared
/// with the log-in scene, but ends when the player leaves the game. Its events are posted on the bus of the scene.
class PlayerDataManager final : public TSingleton<PlayerDataManager> {
public:
    // --- Who he is ---------------------------------------------------------------------------------------------------
    std::int64_t PlayerId = 0;
    /// The name and the signature are written by the player, so they are shown as plain text.
    std::string PlayerName, Sign;
    /// Whether the next change of the name costs nothing.
    bool FreeRename = false;
    std::int64_t PlayerCreateTime = 0; // milliseconds
    /// A change posts RefreshPlayerLevelChange.
    int Level = 0;
    /// The level that was last announced to the player. The level-up page sets it, and each new level sets it to the
    /// one before.
    int LastLevel = 0;
    /// Always 0: no message fills it.
    int Vip = 0;
    pb::SexType Sex{};
    /// The portrait and the frame that he wears, and all that he owns.
    int PortraitId = 0, HeadFrame = 0;
    std::vector<int> HeadPortraits, HeadFrames;
    /// The card or role that stands in the city. AssistantList has the candidates.
    int AssistorId = 0;
    int MysteryTraderLv = 0;

    /// The time of the server in milliseconds. The heart-beat advances it once a second.
    std::int64_t CurSystemTime = 0;

    // --- Stamina and purchases ---------------------------------------------------------------------------------------
    /// The stamina before its last change, or as it is once the level-up page has counted that change.
    int oldPhysiclal = 0;
    /// The server time of the next recovery of stamina, or -1 while none is pending.
    std::int64_t PhysicalNextFlushTime = -1;
    /// Whether a gift of stamina waits to be collected. A change posts HasPhyscialReward.
    bool PhysicalReward = false;
    /// Today's purchases: those of gold that are left, and those of stamina that are used.
    int LeftBuyGoldCount = 0, UseBuyPhyscialCount = 0;

    // --- Kept here for other features --------------------------------------------------------------------------------
    /// Whether the server believes that the player is in a fight.
    bool ServerFighting = false;
    /// The last sweep that was asked for. Set by the pages that sweep.
    std::shared_ptr<const SweepData> Sweep;
    /// The friend's card that assists in this fight. Set by the team page, and cleared when the fight is released.
    std::shared_ptr<const AssistCard> mAssistData;

    // --- What he has -------------------------------------------------------------------------------------------------
    /// A currency or counter. A change posts refreshPlayerProperty. An id out of range gives 0.
    int GetSpecail(pb::SpecialID id) const;
    int CurPhysical() const { return GetSpecail(pb::SPECIAL_PHYSICAL); }
    /// A change posts ACTIVITY_CURRENCY_CHANGE.
    int GetActivityCurrency(int currencyId) const;
    /// How much he owns of anything that a reward can name. Skins and badges always give 0.
    int GetResourceNum(pb::ResourceType type, int id) const;
    /// The name and icon of anything that a reward can name, except for experiences and badges.
    std::optional<ResourceInfo> GetResourceInfo(pb::ResourceType type, int id) const;
    /// Returns 0 for an offer that the server has not named.
    pb::FirstRechargeStatus GetFirstRechargeStatuByCfgId(int cfgId) const;

    /// Whether he can pay. Only specials, items and activity currencies are means of payment. None of these tells the
    /// player anything; see Guards.h for that.
    bool CheckEnough(pb::SpecialID id, int money) const { return GetSpecail(id) >= money; }
    bool CheckEnough(pb::ResourceType type, int id, int num) const;
    bool CheckEnough(const ResourceItem& item) const { return CheckEnough(item.Type, item.Id, item.Num); }
    /// Where there is no cost, it can be paid.
    bool CheckEnough(const std::optional<Resource>& cost) const;
    /// Whether the card box has room for its cards, and the bag for its items.
    bool CanReward(const std::optional<Resource>& reward) const;

    /// Whether this much more would take the stamina over its cap.
    bool PhyscialFull(std::int64_t rewardPhscial) const;
    /// The uid of the first stack in the bag of the item that restores stamina, and the size of that stack.
    std::optional<std::int64_t> GetPhysicalStone() const;
    int GetPhyscialStoneNum() const;

    // --- The level table ---------------------------------------------------------------------------------------------
    /// The highest level there is.
    static int GetMax();
    /// The level that this total of experience reaches.
    static int CanLevelUp(int addExp);
    /// How far a total of experience is on the way from a level to the next, from 0 to 1.
    static float LevelProgress(int level, int exp);

    // --- What the server tells ---------------------------------------------------------------------------------------
    void S2CNotifyPlayerInit_init(const pb::S2CNotifyPlayerInit& data);
    void S2CNotifyPlayerSpecailChange_change(const pb::S2CNotifyPlayerSpecailChange& data);
    /// Outside a fight it opens the level-up page. In a fight the result page does that.
    void S2CNotifyPlayerLevel_change(const pb::S2CNotifyPlayerLevelChange& data);
    void S2CNotifyAddHeadPortrait_change(const pb::S2CNotifyAddHeadPortrait& data);
    void S2CNotifyAddHeadFrame_change(const pb::S2CNotifyAddHeadFrame& data);
    void S2CNotifyPhysicalTimeChange_change(const pb::S2CNotifyPhysicalTimeChange& data);
    void S2CNotifyPhyscialReward_handel();
    /// Posts BuyGoldCountChange.
    void S2CNotifyBuyGoldCountChange_handler(const pb::S2CNotifyBuyGoldCountChange& data);
    void S2CNotifyActivityCurrencyChange(const pb::S2CNotifyActivityCurrencyChange& data);
    /// Posts MYSTERY_TRADER_LIKING_CHANGE with the gain, an int.
    void S2CNotifyMysteryTraderLikingChange_handler(const pb::S2CNotifyMysteryTraderLikingChange& data);
    /// Posts FIRST_RECHANGE_UPDATE with the message.
    void S2CNotifyFirstRechargeChange_change(const pb::S2CNotifyFirstRechargeChange& data);
    /// For a success. Posts FIRST_RECHANGE_RECEIVE_AWARD with the id of the offer, an int.
    void RecevResReceiveFirstRecharge(const pb::ResReceiveFirstRecharge& data);
    void S2CNotifyAlert_change(const pb::S2CNotifyAlert& data);
    /// Settles it when client and server differ on whether a fight is on, as they may after a reconnect.
    void S2CNotifyRoleInFight_change(const pb::S2CNotifyRoleInFight& data);

private:
    void SetSpecial(const pb::MsgSpecailStruct& special);

    std::array<int, pb::SpecialID_ARRAYSIZE> specials_{};
    std::map<int, int> activityCurrency_;
    std::map<int, pb::FirstRechargeStatus> firstRecharges_;
};

} // namespace game
