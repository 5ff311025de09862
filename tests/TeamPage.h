#pragma once
#include "PlayFight.h"
#include "WalkTest.h"

namespace game {

/// A walk with the moves on the team page, which lies on the way into every fight.
///
///     class DailyWalk : public WalkWithTeam {};
///
///     Tap("Page_DailyMission/Btn_Fight");
///     FightWithTheTeam();
class WalkWithTeam : public WalkTest {
protected:
    using WalkTest::WalkTest;

    /// Waits for the team page and starts the fight with the team that it shows.
    void FightWithTheTeam(Line line = Line::current()) {
        ExpectPage("Page_Group", 10, line);
        Tap({"Page_Group/GO_Fight", line});
    }

    /// Begins a run of repeated fights on the team page, which ends after so many victories.
    void StartRun(int fights) {
        Tap("Page_Group/GO_Continue");
        for (int count = 1; count < fights; ++count) Tap("Page_ContinuousFightStart/Btn_Add");
        Tap("Page_ContinuousFightStart/Tran_Count");
        player_.Tap("Page_ContinuousFightStart/Btn_Start");
    }
    /// Wins such a run of two fights, and returns when its summary is open.
    void RepeatTwice() {
        StartRun(2);
        WinFight();
        WinFight();
        ExpectPage("Page_ContinuousFightEnd", 30);
    }
    /// Returns the missions that these requests for a fight name.
    template <class Request>
    static Ints Missions(const std::vector<Request>& requests) {
        Ints missions;
        for (const Request& request : requests) missions.push_back(request.mission_id());
        return missions;
    }

    /// Returns the pedestal of a position. The first one is 1.
    static Ref<Node> Position(int position, Line line = Line::current()) {
        const Thing row("Tran_Group", line);
        const auto found = row.Find();
        if (found.empty()) row.FailAsMissing();
        return found.front()->Child(position - 1);
    }

    /// Lifts a tile out of its row and drops it on a position. A straight line there might scroll the row instead.
    void DragCardTo(const Thing& tile, int position) {
        const Vec2 goal = player_.PointOf(Position(position, tile.Where()));
        player_.Down(tile);
        player_.Frames();
        player_.MoveBy({0, 60});
        player_.Frames();
        player_.Move(goal);
        player_.Frames();
        player_.Up();
        player_.Frames();
        Settle();
    }
};

} // namespace game
