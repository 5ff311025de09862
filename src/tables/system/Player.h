#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// A level of the player.
struct PlayerLevelExpCSVDataInfo {
    int Level{};
    int Exp{};          // all that was gathered up to it
    int PhyscalLimit{}; // the most stamina
    RewardCell LevelUpReward;
    LocalText FuncUnlock; // what opens with it
    TABLE_COLUMNS(Level, Exp, PhyscalLimit, LevelUpReward, FuncUnlock)

    const std::optional<Resource>& Award() const { return *LevelUpReward; }
};
class PlayerLevelExpCSVData final : public CsvTable<PlayerLevelExpCSVData, PlayerLevelExpCSVDataInfo> {};

/// A picture that stands for a player.
struct UserHeadPortraitCSVDataInfo {
    int ID{};
    LocalText Name;
    std::string BundleHeadPic, HeadPic;
    TABLE_COLUMNS(ID, Name, BundleHeadPic, HeadPic)

    /// Describes the portrait as a reward, which has nothing but its picture.
    operator ResourceInfo() const {
        return {.Type = pb::RESOURCE_HEAD_PORTRIAT,
                .Quality = pb::QUALITY_WHITE,
                .Bundle = BundleHeadPic,
                .Asset = HeadPic};
    }
};
class UserHeadPortraitCSVData final : public CsvTable<UserHeadPortraitCSVData, UserHeadPortraitCSVDataInfo> {};

/// A frame that lies over such a picture.
struct UserHeadFrameCSVDataInfo {
    int ID{};
    std::string BundleHeadPic, HeadPic;
    LocalText Name;
    TABLE_COLUMNS(ID, BundleHeadPic, HeadPic, Name)

    operator ResourceInfo() const {
        return {.Type = pb::RESOURCE_HEAD_FRAME,
                .Quality = pb::QUALITY_WHITE,
                .Bundle = BundleHeadPic,
                .Asset = HeadPic,
                .Name = Name};
    }
};
class UserHeadFrameCSVData final : public CsvTable<UserHeadFrameCSVData, UserHeadFrameCSVDataInfo> {};

/// An honour that the page of a player shows.
struct BadgeCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    std::string Icon, IconBundle;
    TABLE_COLUMNS(ID, Name, Desc, Icon, IconBundle)
};
class BadgeCSVData final : public CsvTable<BadgeCSVData, BadgeCSVDataInfo> {};

/// A place for a team. The server decides who has which.
struct GroupCSVDataInfo {
    int ID{};
    LocalText Name; // until the player gives one
    int Level{};
    std::string MissionId;
    bool Pay{};
    RewardCell Consume;
    TABLE_COLUMNS(ID, Name, Level, MissionId, Pay, Consume)
};
class GroupCSVData final : public CsvTable<GroupCSVData, GroupCSVDataInfo> {};

} // namespace game
