#pragma once
#include "guild/stations/Stations.h"

/// What flies between the floating islands.
namespace game {

/// Returns where an island lies on the map. Returns nothing when it has no row, or when its Position is not three
/// numbers.
std::optional<Vec2> IslandPosition(int fiId);
/// Returns where the own boat waits: beside the island, on the side from which it comes.
Vec2 MooringAt(Vec2 island, Vec2 from);

/// The base of the boats. It flies its node in a straight line.
class FloatIslandFlyer : public UIBase {
public:
    /// Map units for each second. A way that would take longer than the limit, in seconds, is flown faster.
    float BaseFlySpeed = 800, FlyTimeLimit = 2;

    bool IsFlying() const { return flight_.has_value(); }
    void OnFrame() override;
    static void Describe(Fields& fields);

protected:
    Vec2 Place() const;
    void PlaceAt(Vec2 position);
    /// Calls ArriveTarget at the end, and at once when it is there already.
    void FlyTo(Vec2 destination);
    void Halt() { flight_.reset(); }
    virtual void ArriveTarget() = 0;

    View<Node> GoFlyBoat{this, "GoFlyBoat"};

private:
    struct Flight {
        Vec2 destination;
        float speed = 0;
    };
    std::optional<Flight> flight_;
};

/// The player's boat. It flies to the model's CurTargetFiId and opens the page of that island.
class FloatIslandMapMyFlyBoat final : public FloatIslandFlyer {
public:
    /// Starts beside the own island, if the mode is open.
    void OnInitMap();
    /// Stops and hides it until the next OnInitMap.
    void StopRunning();
    void OnFrame() override;

private:
    void RefreshFly(bool init);
    void ArriveTarget() override;

    View<Text> TxtPlayerName{this, "TxtPlayerName"};
    int lastMyFiId_ = 0, lastTargetFiId_ = 0;
    bool running_ = false;
};

/// Shows that another player moves to an island.
class FloatIslandMapOtherFlyBoat final : public FloatIslandFlyer {
public:
    void StartFly(int fromFiId, int toFiId);
    void StopFly();

private:
    void ArriveTarget() override { StopFly(); }
};

/// A marker that a map may carry in place of the own boat: the assistant stands on the own island, and is a boat while
/// it is away. It leaves the model's CurTargetFiId set.
class FloatIslandMapRole final : public FloatIslandFlyer {
public:
    void OnInitMap();
    void OnOpenUI() override;
    void OnFrame() override;

private:
    void RefreshRole(bool init);
    void ArriveTarget() override;
    void Show(bool figure, bool boat);

    View<Node> SGAnimation{this, "SGAnimation"};
    IdleFigure figure_{this, "SGAnimation"};
    int lastMyFiId_ = 0, lastTargetFiId_ = 0;
};

} // namespace game
