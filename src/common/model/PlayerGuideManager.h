#pragma once
#include <set>
#include <span>
#include <vector>

#include "battle/BattlePorts.h"
#include "framework/base/DataModel.h"
#include "framework/base/DataWacher.h"
#include "tables/Protocol.h"
#include "tables/system/Tutorial.h"

namespace ProtoNetWorkMessage {
class S2CNotifyPlayerGuideInit;
}

namespace game {

/// The state of the tutorial: which guides are still to come, which step runs, and the switches by which its steps
/// steer other features. A guide is a chain of steps, and is known by the id of its first step, the head.
class PlayerGuideManager final : public DataModel<PlayerGuideManager> {
public:
    /// The guide with which a new player begins, before he sees the city, and the one that ends the tutorial proper.
    static constexpr int kFirstGuide = 1, kLastGuide = 1802;

    /// The heads that are not complete yet. The tutorial counts as running while there are any.
    std::set<int> Steps;
    std::set<int> CompleteSteps;
    /// The heads that were completed since the server's last list. They stay complete when a new connection brings one
    /// without them, since the report may have been lost with the old one.
    std::set<int> NewlyComplete;

    // --- The running guide. Set by the tutorial page -----------------------------------------------------------------
    int StepHead = 0;
    const PlayerGuideCSVDataInfo* GuideInfo = nullptr;
    /// The steps that were entered so far, in order.
    std::vector<const PlayerGuideCSVDataInfo*> StepsRecord;

    // --- Switches. Set by the operations of the steps ----------------------------------------------------------------
    /// The tutorial page stops the time while this is true. Its listeners stay attached through Reset.
    DataWacher<bool> Pause{false};
    /// Cards cannot release their skills by touch.
    bool StopSkill = false;
    game::GuideSkillRate GuideSkillRate = game::GuideSkillRate::NONE;
    /// Who is boosted in a fight: 0 leaves it to chance, 1 is nobody, 2 is everybody, all else is the id of a card.
    int GuideBoost = 0;
    /// All taps on widgets are ignored.
    bool StopTouch = false;
    /// The city ignores all taps but those on the dormitory.
    bool DormitoryTouch = false;
    /// Maps can be dragged, and the dormitory takes taps.
    bool SceneTouch = true;
    /// The tutorial card that is being added to the fight, or 0.
    int ConstructCard = 0;
    /// The result page may offer to fight again.
    bool OpenTryAgain = true;
    /// The tool menu of the city can be opened but not closed.
    bool OpenToolFlag = false;
    /// The tab with which the task page opens; 0 leaves the choice to the page.
    pb::TaskType TaskType{};

    /// The first step of the first guide while that is pending. It runs in place of loading the city.
    const PlayerGuideCSVDataInfo* CheckGuideToFight() const;
    /// Returns whether none of these heads is pending.
    bool CheckStepDone(std::span<const int> steps) const;
    /// Marks a pending guide as complete, with the pending ones that are appended to it, and returns them all in that
    /// order. PlayerGuideRequestDispatcher::FinishStep calls this and tells the server.
    std::vector<int> Complete(int head);
    /// Ends the running guide, and undoes the pause and the switches of the fight.
    void Reset();

    void InitGuides(const pb::S2CNotifyPlayerGuideInit& data);
};

} // namespace game
