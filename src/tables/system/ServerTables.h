#pragma once
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {

// These are shipped with the rest, but only a server has a use for them.

/// What a fight leaves behind: always, and by chance.
struct DropCSVDataInfo {
    int ID{};
    std::string Fixed, RandomDrop;
    TABLE_COLUMNS(ID, Fixed, RandomDrop)
};
class DropCSVData final : public CsvTable<DropCSVData, DropCSVDataInfo> {};

/// A mail that the game itself sends.
struct MailConfigCSVDataInfo {
    int ID{};
    std::string Name, Content;
    RewardCell Reward;
    TABLE_COLUMNS(ID, Name, Content, Reward)
};
class MailConfigCSVData final : public CsvTable<MailConfigCSVData, MailConfigCSVDataInfo> {};

// These are not even loaded: the tables of Unit.h say the same of cards and roles alike.

struct CardInfoCSVDataInfo {
    int ID{}, InfoType{};
    std::string Title, Content, ActiveConditionTypes, ActiveParams;
    TABLE_COLUMNS(ID, InfoType, Title, Content, ActiveConditionTypes, ActiveParams)
};
class CardInfoCSVData final : public CsvTable<CardInfoCSVData, CardInfoCSVDataInfo> {};

struct CardRecordCSVDataInfo {
    int ID{}, OfUntiID{};
    std::string Name, Desc, ActiveConditionTypes, ActiveParams;
    TABLE_COLUMNS(ID, OfUntiID, Name, Desc, ActiveConditionTypes, ActiveParams)
};
class CardRecordCSVData final : public CsvTable<CardRecordCSVData, CardRecordCSVDataInfo> {};

struct CardVoiceCSVDataInfo {
    int ID{}, OfUntiID{};
    std::string Title, Bundle, AssetName, ActiveConditionTypes, ActiveParams;
    TABLE_COLUMNS(ID, OfUntiID, Title, Bundle, AssetName, ActiveConditionTypes, ActiveParams)
};
class CardVoiceCSVData final : public CsvTable<CardVoiceCSVData, CardVoiceCSVDataInfo> {};

} // namespace game
