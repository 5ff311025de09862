#pragma once
#include "activities/maps/MapIcons.h"
#include "missions/widgets/Com_AreaMap.h"
#include "missions/widgets/Com_AreaStars.h"
#include "missions/widgets/Com_DifficultySwitch.h"

namespace game {

/// An event map. It shows one area at a time, with its missions and the trial or the bosses of the event. The three
/// classes below only give each map its own name, by which it has a layout, a help text and a place in the cache.
class Page_ActivitySandTable : public UIBase {
public:
    /// Returns the class of the page of a map.
    static std::string NameOf(const EventMap& map);

    /// Makes the visit begin in this area.
    void InitData(int areaId) { wantedAreaId_ = areaId; }
    /// Tells whether the map shows a trial that is open. The figure is then put on it.
    bool CheckOpenTrial();
    /// Returns the place where the figure stands or to which it walks.
    Vec2 GetInitRolePos() const { return map_->FigureGoal(); }

protected:
    explicit Page_ActivitySandTable(ActivityModuleType module);

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    /// The place of a marker. An `areaId` of 0 means that it stands on all areas.
    struct Spot {
        int areaId;
        Vec2 position;
    };
    /// Returns the place of the trial or the boss that the player has opened last, unless he has opened a mission
    /// since.
    std::optional<Spot> SelectedSpot() const;
    void ShowFirstArea(const ActivitySandTable& progress);
    /// Puts the figure at `figure`, or else at the mission where the player is.
    void ShowArea(int areaId, std::optional<Vec2> figure);
    void RefreshMissions();
    void RefreshTrial();
    void RefreshBosses();
    void RefreshLines();
    void RefreshStars();
    void RefreshActivityIcons();

    void OnMission(int missionId);
    void OnTrial(const TrialColumns& trial);
    void OnBoss(const ActivityBossMissionCSVDataInfo& boss);

    /// Returns the ids of the neighbouring areas; 0 where there is none or the player doesn't hold it.
    int PreviousArea() const;
    int NextArea() const;
    void SwitchDifficulty(pb::MissionDifficultyType difficulty);
    void SwitchArea(int areaId);

    View<Com_AreaMap> map_{this, "Map"};
    View<Com_AreaStars> stars_{this, "AreaStars"};
    Strip<Com_ActivityMapLine> lines_{this, "Map/Tran_Map/Tran_lineParent"};
    Strip<Com_ActivitySandMissionTrial> trialMarker_{this, "Map/Tran_Map/Tran_Markers"};
    Strip<Com_ActivityBossSandMission> bosses_{this, "Map/Tran_Map/Tran_Markers"};
    Strip<Com_SandTableIconItem> icons_{this, "Tran_Rightdown"};
    /// This works, but the layouts hide it: an event map follows the player's progress by itself.
    View<Com_DifficultySwitch> difficulty_{this, "Difficulty"};
    /// An arrow is shown while there is an area to go to.
    View<Node> Tran_AreaLeft{this, "Tran_AreaLeft"}, Tran_AreaRight{this, "Tran_AreaRight"};

    const EventMap& event_;
    /// The kind of the trial of this map. It is null on the map that has bosses.
    const TrialKind* const trialKind_;
    /// The area that is shown. It is null until the first one is.
    const ActivitySandTableAreaCSVDataInfo* area_ = nullptr;
    /// The trial whose marker is shown, or null.
    const TrialColumns* trial_ = nullptr;
    /// The area of a jump, for one opening.
    int wantedAreaId_ = 0;
    /// The area that the player has switched to. Every opening shows it, until he leaves by the back button.
    int designatedAreaId_ = 0;
};

class Page_ActivitySandTable_1 final : public Page_ActivitySandTable {
public:
    Page_ActivitySandTable_1() : Page_ActivitySandTable(ActivityModuleType::SandTableActivity) {}
};

class Page_ActivitySandTable_2 final : public Page_ActivitySandTable {
public:
    Page_ActivitySandTable_2() : Page_ActivitySandTable(ActivityModuleType::SandTableBossActivity) {}
};

class Page_ActivitySandTable_3 final : public Page_ActivitySandTable {
public:
    Page_ActivitySandTable_3() : Page_ActivitySandTable(ActivityModuleType::SandTableActivity3) {}
};

} // namespace game
