#pragma once
#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

/// The dormitory: its levels, its rooms, and the memories of those who live there.
namespace game {

/// A level of prosperity.
struct DormitoryLevelExpCSVDataInfo {
    int Level{};
    LocalText Name;
    int Exp{}; // the prosperity at which it begins
    /// Parts in 10000 of the daily quests; rank 1 has the rest.
    int MissionRateRank5{}, MissionRateRank4{}, MissionRateRank3{}, MissionRateRank2{};
    Cell<Ints> UnlockRoomID;
    LocalText UnlockDesc; // its text has ";" between the lines
    RewardCell Award;
    int LikingReward{}; // for a unit that is stationed in a room
    RewardCell ItemReward;
    TABLE_COLUMNS(Level, Name, Exp, MissionRateRank5, MissionRateRank4, MissionRateRank3, MissionRateRank2,
                  UnlockRoomID, UnlockDesc, Award, LikingReward, ItemReward)

    const Ints& UnlockRoomIDInts() const { return *UnlockRoomID; }
    Strings UnlockDescStrs() const { return StringUtil::ToStringArray(UnlockDesc.Text(), ';'); }
    const std::optional<Resource>& Reward() const { return *Award; }
};
class DormitoryLevelExpCSVData final : public CsvTable<DormitoryLevelExpCSVData, DormitoryLevelExpCSVDataInfo> {
public:
    /// The first level that opens the room.
    const DormitoryLevelExpCSVDataInfo* GetUnlock(int roomId) const;
};

struct DormitoryRoomCSVDataInfo {
    int ID{}, Type{};
    int AreaID{}, AreaLocation{}; // the building, and the place in it
    LocalText Name;
    std::string BundleRoomBackground, RoomBackground;
    std::string BundleRoomEnterImg, RoomEnterImg;
    std::string BundleRoomLittleImg, RoomLittleImg;
    bool RoleRoom{};      // that of the leader
    Cell<Strings> Status; // what a unit in it may be doing
    TABLE_COLUMNS(ID, Type, AreaID, AreaLocation, Name, BundleRoomBackground, RoomBackground, BundleRoomEnterImg,
                  RoomEnterImg, BundleRoomLittleImg, RoomLittleImg, RoleRoom, Status)

    /// Returns an empty text when the room has none.
    std::string RandStatus() const;
};
class DormitoryRoomCSVData final : public CsvTable<DormitoryRoomCSVData, DormitoryRoomCSVDataInfo> {
public:
    /// The rooms of a building.
    GroupBy<&DormitoryRoomCSVDataInfo::AreaID> GetDormitoryRoom{*this};
    const DormitoryRoomCSVDataInfo* GetDormitoryByRoom(int roomId) const { return Lookup(roomId); }
};

/// A memory of a role or a card, which the player finds and gives back.
struct ExperienceCSVDataInfo {
    int ID{}, NPCType{}, NPCID{};
    LocalText Name;
    std::string BundlePic, Pic; // in the list
    std::string BundleImg, Img; // as a reward
    Cell<pb::ConditionType> ActiveConditionTypes;
    Cell<Ints, ','> ActiveParams;
    int DramaStageID1{}; // told in a chat while it is not yet found
    int DramaStageID2{}; // told when it is given back
    int LikingAdd{};
    RewardCell ItemReward;
    TABLE_COLUMNS(ID, NPCType, NPCID, Name, BundlePic, Pic, BundleImg, Img, ActiveConditionTypes, ActiveParams,
                  DramaStageID1, DramaStageID2, LikingAdd, ItemReward)

    /// Returns what unlocks the memory, or none when it has no condition or names an unknown one.
    std::optional<ICondition> Condition() const;
    const std::optional<Resource>& Awards() const { return *ItemReward; }
};
class ExperienceCSVData final : public CsvTable<ExperienceCSVData, ExperienceCSVDataInfo> {};

} // namespace game
