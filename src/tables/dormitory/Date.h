#pragma once
#include "tables/core/Derived.h"

/// Dates with those who live in the dormitory. One begins with a story and goes on as a game of questions or of cakes.
/// A row with OpenLv and CloseLv is for a liking from the first up to, but not including, the second.
namespace game {

/// A place to go to.
struct DormitoryDateBgResCSVDataInfo {
    int ID{};
    std::string datesmallRes, DatesmallResBundle, dateRes, DateResBundle;
    LocalText DateBgName;
    int datatype{};              // 1 is questions, anything else cakes
    Cell<Strings> ConditionType; // what opens it
    Cell<Strings> Params;        // for each of those, numbers with "," between them
    TABLE_COLUMNS(ID, datesmallRes, DatesmallResBundle, dateRes, DateResBundle, DateBgName, datatype, ConditionType,
                  Params)

    const Strings& Conditions() const { return *ConditionType; }
    const Strings& Param() const { return *Params; }
    std::vector<Ints> ParamInt() const { return Params.As<std::vector<Ints>>(); }
};
class DormitoryDateBgResCSVData final : public CsvTable<DormitoryDateBgResCSVData, DormitoryDateBgResCSVDataInfo> {};

struct DormitoryDateStoryCSVDataInfo {
    int ID{}, UnitID{};
    LocalText questiontitle; // the DateBgName of the place
    int StoryId{}, OpenLv{}, CloseLv{};
    int RightQuestNum{}; // how many of the three answers offered are right
    TABLE_COLUMNS(ID, UnitID, questiontitle, StoryId, OpenLv, CloseLv, RightQuestNum)

    std::string UnitAndPlace() const { return StringUtil::Add(UnitID, questiontitle.Text()); }
};
class DormitoryDateStoryCSVData final : public CsvTable<DormitoryDateStoryCSVData, DormitoryDateStoryCSVDataInfo> {
public:
    /// The stories of a unit at a place, which is named as the player reads it.
    const Rows& GetCurKeyInfos(int unitId, std::string_view datePoint) const {
        return ofUnitAndPlace_(StringUtil::Add(unitId, datePoint));
    }

private:
    GroupBy<&DormitoryDateStoryCSVDataInfo::UnitAndPlace> ofUnitAndPlace_{*this};
};

/// An answer that the player may be offered.
struct DormitoryDateQuestionCSVDataInfo {
    int ID{}, UnitID{};
    LocalText questiontitle;
    int StoryId{};
    bool Right{};
    int OpenLv{}, CloseLv{};
    TABLE_COLUMNS(ID, UnitID, questiontitle, StoryId, Right, OpenLv, CloseLv)
};
class DormitoryDateQuestionCSVData final
    : public CsvTable<DormitoryDateQuestionCSVData, DormitoryDateQuestionCSVDataInfo> {
public:
    /// The right or the wrong answers for a unit.
    GroupBy<&DormitoryDateQuestionCSVDataInfo::UnitID, &DormitoryDateQuestionCSVDataInfo::Right> GetCurStateList{*this};
};

/// What a unit wishes for one floor of the cake.
struct DormitoryDateCakeCSVDataInfo {
    int ID{}, UnitID{}, CakeFloor{};
    int CakeType{}; // the FlavorType that it likes
    int OpenLv{}, CloseLv{};
    int CakeFloorType{}; // the CakeType of the pieces on offer
    std::string Expression;
    LocalText Phrase;
    TABLE_COLUMNS(ID, UnitID, CakeFloor, CakeType, OpenLv, CloseLv, CakeFloorType, Expression, Phrase)
};
class DormitoryDateCakeCSVData final : public CsvTable<DormitoryDateCakeCSVData, DormitoryDateCakeCSVDataInfo> {
public:
    const DormitoryDateCakeCSVDataInfo* GetCurUnitFloorCakeInfo(int unitId, int floor) const {
        return Find([&](const auto& row) { return row.UnitID == unitId && row.CakeFloor == floor; });
    }
};

/// A piece of cake.
struct DormitoryCakeTypeCSVDataInfo {
    int ID{};
    std::string CakeFlavor;
    int CakeType{}, FlavorType{};
    LocalText CakeName;
    std::string assetBundle, asset; // its icon
    int OpenLv{}, CloseLv{};
    std::string CakeAsset, CakeBundle; // on the stand
    std::string SkinName;              // of the animated cake
    TABLE_COLUMNS(ID, CakeFlavor, CakeType, FlavorType, CakeName, assetBundle, asset, OpenLv, CloseLv, CakeAsset,
                  CakeBundle, SkinName)
};
class DormitoryCakeTypeCSVData final : public CsvTable<DormitoryCakeTypeCSVData, DormitoryCakeTypeCSVDataInfo> {
public:
    GroupBy<&DormitoryCakeTypeCSVDataInfo::CakeType> GetCurTypeItemInfo{*this};
};

/// What a date gives. Only the server has a use for it.
struct DormitoryDateCSVDataInfo {
    int Level{};
    std::string LikingReward;
    int ProsperityValue{};
    RewardCell RandReward;
    TABLE_COLUMNS(Level, LikingReward, ProsperityValue, RandReward)
};
class DormitoryDateCSVData final : public CsvTable<DormitoryDateCSVData, DormitoryDateCSVDataInfo> {};

} // namespace game
