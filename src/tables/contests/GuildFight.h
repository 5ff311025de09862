#pragma once
#include "framework/util/MiscUtil.h"
#include "tables/contests/RankReward.h"
#include "tables/core/CsvTable.h"

/// The emblems of guilds, and the two contests in which they fight over forts.
namespace game {

/// An emblem is a mark on a flag.
struct GuildFlagCSVDataInfo {
    int ID{};
    std::string BunldeFlagImg, FlagImg;
    TABLE_COLUMNS(ID, BunldeFlagImg, FlagImg)

    operator ISignet() const { return {.ID = ID, .Bundle = BunldeFlagImg, .Asset = FlagImg, .Type = ISignet::kFlag}; }
};
class GuildFlagCSVData final : public CsvTable<GuildFlagCSVData, GuildFlagCSVDataInfo> {};

struct GuildMarkCSVDataInfo {
    int ID{};
    std::string BunldeMarkImg, MarkImg;
    TABLE_COLUMNS(ID, BunldeMarkImg, MarkImg)

    operator ISignet() const { return {.ID = ID, .Bundle = BunldeMarkImg, .Asset = MarkImg, .Type = ISignet::kMark}; }
};
class GuildMarkCSVData final : public CsvTable<GuildMarkCSVData, GuildMarkCSVDataInfo> {};

// --- The guild fight -------------------------------------------------------------------------------------------------

/// What the members that are sent to a fort fight there.
struct GuildFightMissionCSVDataInfo {
    int ID{}, FortId{};
    LocalText FortName;
    std::string BundleFortImg, FortImg;
    int StageId{};
    LocalText Recomand; // hints for the team, with ";" between them
    TABLE_COLUMNS(ID, FortId, FortName, BundleFortImg, FortImg, StageId, Recomand)

    Strings RecomandStr() const { return MiscUtil::ToArray(Recomand.Text(), MiscUtil::leve2split); }
    operator ImssionConf() const { return {.missionId = ID, .type = pb::DUNGEON_GUILD}; }
};
class GuildFightMissionCSVData final : public CsvTable<GuildFightMissionCSVData, GuildFightMissionCSVDataInfo> {};

struct GuildFightRewardCSVDataInfo : RankRewardColumns {
    TABLE_COLUMNS(RankRange, Rewards)
};
class GuildFightRewardCSVData final : public CsvTable<GuildFightRewardCSVData, GuildFightRewardCSVDataInfo> {};

/// The points for a rank at a fort.
struct GuildFightScoreCSVDataInfo {
    int ID{}, FortId{};
    std::string RankRange;
    int Score{};
    TABLE_COLUMNS(ID, FortId, RankRange, Score)
};
class GuildFightScoreCSVData final : public CsvTable<GuildFightScoreCSVData, GuildFightScoreCSVDataInfo> {};

// --- The fort fight --------------------------------------------------------------------------------------------------

struct FortCSVDataInfo {
    int ID{};
    LocalText Name;
    std::string BundleBgPicture, BgPicture; // its marker on the map
    Cell<Ints> Position;                    // x and y
    int ImgType{}, Level{};
    bool ProtectFort{};
    int Score{}; // what it yields, before any factor
    TABLE_COLUMNS(ID, Name, BundleBgPicture, BgPicture, Position, ImgType, Level, ProtectFort, Score)
};
class FortCSVData final : public CsvTable<FortCSVData, FortCSVDataInfo> {};

struct FortRankCSVDataInfo : RankRewardColumns {
    int ID{};
    int Type{}; // 1 among players, 2 among guilds
    TABLE_COLUMNS(ID, Type, RankRange, Rewards)
};
class FortRankCSVData final : public CsvTable<FortRankCSVData, FortRankCSVDataInfo> {};

} // namespace game
