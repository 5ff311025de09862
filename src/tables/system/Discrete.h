#pragma once
#include <array>

#include "engine/base/Log.h"
#include "tables/core/Derived.h"

namespace game {

struct ActivityCurrencyCSVDataInfo;

/// A tuning value: a cost, a limit, a time, the id of something special.
struct DiscreteCSVDataInfo {
    std::string Key;
    std::string Value;    // its form is that which the reader of the key expects
    std::string Describe; // for those who edit the table
    TABLE_COLUMNS(Key, Value, Describe)
};

/// What a Cell is to a column, for the value of one key: read on first use, and again after the table was loaded anew.
/// A key without a row is logged and reads like an empty text.
template <class T, char Separator = ';'>
class Constant {
public:
    /// The key is a literal.
    Constant(const TableOf<DiscreteCSVDataInfo>& table, const char* key) : table_(table), key_(key), value_(table) {}

    const T& Value() const {
        return value_.Get([this] {
            static constexpr char kSeparators[] = {Separator, ',', 0};
            const auto* row = table_.getInfoByID(key_);
            T value{};
            Fenced(key_, [&] { ReadCell({key_, row ? row->Value : std::string_view(), kSeparators}, value); });
            return value;
        });
    }
    const T& operator*() const { return Value(); }
    const T* operator->() const { return &Value(); }

private:
    const TableOf<DiscreteCSVDataInfo>& table_;
    std::string_view key_;
    Derived<T> value_;
};

/// How much weaker a team in the maze gets while its morale lies between two thresholds.
struct MoraleBand {
    static constexpr int kNoEnd = -1;
    int threshold = 0, nextThreshold = kNoEnd, value = 0;
    bool operator==(const MoraleBand&) const = default;
};
/// Pairs of a depth below 0 and a value: "0,1000;20,2500". What is no such pair is skipped.
void ReadCell(const CellText& cell, std::vector<MoraleBand>& bands);

/// The tuning values by their keys. Those without a member here are read by one feature, which knows their form.
class DiscreteCSVData final : public CsvTable<DiscreteCSVData, DiscreteCSVDataInfo> {
public:
    static constexpr int RECHARGE_PERNCENT = 100;
    /// The share of the price for the first ten draws from the pool of new players, for the next ten, and for the rest.
    static constexpr std::array NEW_PLAYER_POOL_DISCOUNT{1.0, 0.5, 0.7};

    // Card draws
    Constant<int> EXTRACT_TICKET_ID{*this, "EXTRACT_TICKET_ID"};
    Constant<int> FRIEND_EXTRACT_POOLID{*this, "FRIEND_EXTRACT_POOLID"};
    Constant<int> NORMAL_EXTRACT_POOLID{*this, "NORMAL_EXTRACT_POOLID"};
    Constant<int> EXTRACT_ACCUMULATE_COUNT{*this, "EXTRACT_ACCUMULATE_COUNT"};
    Constant<int> EXTRACT_ACCUMULATE_REWARD_COUNT{*this, "EXTRACT_ACCUMULATE_REWARD_COUNT"};
    Constant<Ints, ','> EXTRACT_ACCUMULATE_REWARD_REWARD{*this, "EXTRACT_ACCUMULATE_REWARD_REWARD"};
    Constant<int> FIRST_SSR_ACCUMULATE_COUNT{*this, "FIRST_SSR_ACCUMULATE_COUNT"};
    Constant<int> LIMIT_CARD_POOL_NEED_EXECHAGE_POINT{*this, "LIMIT_CARD_POOL_NEED_EXECHAGE_POINT"};

    // Cards and grain prints
    Constant<int> CARD_RESET_CONSUME_DIAMOND{*this, "CARD_RESET_CONSUME_DIAMOND"};
    Constant<int> CARD_INLAY_BOX_COUNT{*this, "CARD_INLAY_BOX_COUNT"};
    Constant<Ints> GRAIN_PRINT_LV_STAR_RELATION{*this, "GRAIN_PRINT_LV_STAR_RELATION"};
    Constant<float> GRAIN_PRINT_LEVEL_UP_PARAM{*this, "GRAIN_PRINT_LEVEL_UP_PARAM"};

    // Roles and equipment
    /// The factor of damage against a weak element, before what equipment and talents add.
    Constant<float> RDAC{*this, "RDAC"};
    Constant<float> DEFAULT_EQUIP_STRENGTHEN_CONSTANT{*this, "DEFAULT_EQUIP_STRENGTHEN_CONSTANT"};

    // The player
    Constant<int> DEFAULT_PORTRAIT{*this, "DEFAULT_PORTRAIT"};
    Constant<int> DEFAULT_FRAME{*this, "DEFAULT_FRAME"};
    Constant<int> DEFAULT_PHYSICS_MAX_UP{*this, "DEFAULT_PHYSICS_MAX_UP"};
    Constant<Ints> BUY_PHSCIAL_ITEM{*this, "BUY_PHSCIAL_ITEM"};
    Constant<Ints> POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE{*this, "POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE"};
    Constant<int> CAPTION_SKIP_TIME{*this, "CAPTION_SKIP_TIME"};
    Constant<int> SEND_CHAT_DURATION_TIME{*this, "SEND_CHAT_DURATION_TIME"};
    Constant<int> PRIVATE_LETTER_REPLY_INTER_MINUTE{*this, "PRIVATE_LETTER_REPLY_INTER_MINUTE"};

    // Friends
    Constant<int> DEFAULT_FRIEND_MAX_SIZE{*this, "DEFAULT_FRIEND_MAX_SIZE"};
    Constant<int> DEFAULT_FRIEND_SEND_MAX_COUNT{*this, "DEFAULT_FRIEND_SEND_MAX_COUNT"};
    Constant<int> DEFAULT_FRIEND_RECEIVED_MAX_COUNT{*this, "DEFAULT_FRIEND_RECEIVED_MAX_COUNT"};
    Constant<float> FriendPushCD{*this, "FriendPushCD"};

    // Fights, the arena and the maze
    Constant<int> BAP{*this, "BAP"};
    Constant<int> RECOVER_CHANLLENGE_MAX_COUNT{*this, "RECOVER_CHANLLENGE_MAX_COUNT"};
    Constant<int> DAILY_BUY_COUNT_MAX{*this, "DAILY_BUY_COUNT_MAX"};
    Constant<Ints> BUY_CHANLLENGE_COUNT_CONSUME{*this, "BUY_CHANLLENGE_COUNT_CONSUME"};
    Constant<Ints> MARZE_REVIVE_DIAMOND_CONSUME{*this, "MARZE_REVIVE_DIAMOND_CONSUME"};
    Constant<int> MARZE_EXPLORE_RESET_COUNT{*this, "MARZE_EXPLORE_RESET_COUNT"};
    Constant<int> MARZE_ONE_RESET_COUNT{*this, "MARZE_ONE_RESET_COUNT"};

    // Guilds
    Constant<int> CREATE_GUILD_DIAMOND{*this, "CREATE_GUILD_DIAMOND"};
    Constant<Ints> EDIT_GUILD_DIAMOND{*this, "EDIT_GUILD_DIAMOND"};
    Constant<int> GUILD_NAME_LEN{*this, "GUILD_NAME_LEN"};
    Constant<int> GUILD_DESC_LEN{*this, "GUILD_DESC_LEN"};
    Constant<int> GUILD_ANNOUNCE_LEN{*this, "GUILD_ANNOUNCE_LEN"};
    Constant<int> GUILD_PLAYER_NUM{*this, "GUILD_PLAYER_NUM"};
    Constant<int> GUILD_SECRETRAY_COUNT{*this, "GUILD_SECRETRAY_COUNT"};
    Constant<int> GUILD_FRESH_TIME{*this, "GUILD_FRESH_TIME"};
    Constant<int> GUILD_PLAYER_APPLY_GUILD_LIMIT{*this, "GUILD_PLAYER_APPLY_GUILD_LIMIT"};
    Constant<int> WITHDRAW_GUILD_TIME{*this, "WITHDRAW_GUILD_TIME"};
    Constant<int> GUILD_APPLY_DONATE_NUM{*this, "GUILD_APPLY_DONATE_NUM"};
    Constant<int> GUILD_APPLY_DONATE_COUNT{*this, "GUILD_APPLY_DONATE_COUNT"};
    Constant<int> GUILD_DONATE_TOTAL_NUM{*this, "GUILD_DONATE_TOTAL_NUM"};
    Constant<int> GUILD_DONATE_ONE_ITEM_NUM{*this, "GUILD_DONATE_ONE_ITEM_NUM"};
    Constant<int> GUILD_FIGHT_MIN_SIGN_UP_NUM{*this, "GUILD_FIGHT_MIN_SIGN_UP_NUM"};
    Constant<int> GUILD_FIGHT_DISPATCH_NUM_MAX{*this, "GUILD_FIGHT_DISPATCH_NUM_MAX"};
    Constant<int> GUILD_FIGHT_COUNT{*this, "GUILD_FIGHT_COUNT"};
    Constant<int> GUILD_GROUP_COUNT{*this, "GUILD_GROUP_COUNT"};

    // The floating islands
    Constant<Bools> FLOAT_ISLAND_SYSTEM_OPEN{*this, "FLOAT_ISLAND_SYSTEM_OPEN"};
    Constant<int> FLOAT_ISLAND_CAN_STATION_PLAYER_NUM{*this, "FLOAT_ISLAND_CAN_STATION_PLAYER_NUM"};
    Constant<int> FLOAT_ISLAND_LOWEST_HP{*this, "FLOAT_ISLAND_LOWEST_HP"};
    Constant<int> FLOAT_ISLAND_PROTECT_TIME{*this, "FLOAT_ISLAND_PROTECT_TIME"};
    Constant<int> FLOAT_ISLAND_SUB_HP_PERCENT{*this, "FLOAT_ISLAND_SUB_HP_PERCENT"};
    Constant<int> FLOAT_REBORN_TIME{*this, "FLOAT_REBORN_TIME"};

    // Shops and activities
    Constant<int> Exchange{*this, "Exchange"};
    Constant<int> CUMULATIVE_RECHARGE_AWARD_CARD{*this, "CUMULATIVE_RECHARGE_AWARD_CARD"};
    Constant<Ints> CLOSE_SHOP_IDS{*this, "CLOSE_SHOP_IDS"};
    Constant<Ints> ACTIVITY_BOSS_TICKET_ID{*this, "ACTIVITY_BOSS_TICKET_ID"};

    /// The first ticket for a boss whose activity is open; null when there is none.
    const ActivityCurrencyCSVDataInfo* ActivityTicketCurrency() const;
    bool IsCloseShop(int shopId) const;
    /// Whether a card of a friend may help in such a dungeon.
    bool GetAssistMissionType(pb::DungeonType type) const;
    const std::vector<MoraleBand>& GetMoraleAttributeLower() const { return *moraleBands_; }
    /// What the damage is multiplied by at each step of a combo.
    const Floats& Combo_Times() const { return *comboTimes_; }

private:
    Derived<Ints> assistTypes_{*this};
    Constant<std::vector<MoraleBand>> moraleBands_{*this, "MARZE_MORALE_LOWER_ZERO_ATTRIBUTE_DOWN_VAL"};
    Constant<Floats> comboTimes_{*this, "COMBO_TIMES"};
};

} // namespace game
