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

} // namespace game
