#pragma once
#include <map>

#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

/// Runs of columns that stand alike in the tables of several kinds of missions.
namespace game {

/// What winning a mission gives.
struct MissionRewardColumns {
    RewardCell FirstReward; // for the first win
    RewardCell FixedReward; // for each win
    RewardCell ViewReward;  // what the pages promise

    const std::optional<Resource>& First() const { return *FirstReward; }
    const std::optional<Resource>& View() const { return *ViewReward; }
};

/// The stars of a mission.
struct MissionStarColumns {
    Cell<Ints> StarCondition;    // a SandTableStarCondition for each star
    RewardMatrixCell StarReward; // in the same order

    const Ints& StarConditionInts() const { return *StarCondition; }
    const std::vector<std::optional<Resource>>& Star() const { return *StarReward; }
    /// Returns what is shown for each star, counted from 0.
    std::map<int, ResourceItems> GetStarReward() const;
};

/// An area of a map, and what the stars of all its missions together win.
struct AreaColumns {
    int AreaId{};
    Cell<Ints> Star;           // so many stars...
    RewardRowsCell StarReward; // ...win the entry in the same place
    std::string Name;          // a key of the localisation table
    std::string Folder;        // of the backgrounds, below texture/map
    Cell<Strings> BgImgs;      // the backgrounds, side by side
    int PreId{};
    int Difficulty{}; // a MissionDifficultyType
    bool First{};     // of its difficulty

    const Ints& StarInts() const { return *Star; }
    /// The rewards in the order of StarInts; there may be fewer. A malformed entry is logged and reads as an empty
    /// item.
    const ResourceItems& StarRewardList() const;

private:
    Lazy<ResourceItems> starRewards_;
};

/// The base of the tables whose rows have the AreaColumns.
template <class Table, class Row>
class AreaTable : public CsvTable<Table, Row> {
public:
    /// Returns the first area of a difficulty. When several rows claim to be it, the first one counts.
    const Row* GetDifficultyFirstArea(int difficulty) const {
        return this->Find([&](const Row& area) { return area.First && area.Difficulty == difficulty; });
    }
    /// Returns 0 for an unknown area.
    int GetDiffcultyByAreaId(int areaId) const {
        const Row* area = this->getInfoByID(areaId);
        return area ? area->Difficulty : 0;
    }
};

} // namespace game
