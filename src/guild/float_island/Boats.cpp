/*
 * Moves the markers on the island map with one shared flight: FlyTo sets a destination and a
 * speed, OnFrame moves the node, and ArriveTarget is called at the end. The own boat and the role
 * marker compare the ids in FloatIslandManager with the last ones they saw, frame by frame, and
 * start again when these change. The own boat takes the target out of the model, while the role
 * marker leaves it there. Both open the island's page on arrival, whereas another player's boat
 * just disappears.
 */
#include "guild/float_island/Boats.h"

#include "engine/Engine.h"
#include "guild/float_island/Page_FightFloatIslandInfo.h"
#include "guild/model/FloatIslandManager.h"
#include "player/model/PlayerDataManager.h"
#include "tables/contests/FloatIsland.h"

namespace game {
namespace {

void OpenIslandPage(int fiId) {
    UIManagerEx::Instance().OpenUI<Page_FightFloatIslandInfo>([fiId](auto& page) { page.OnInit(fiId); });
}

} // namespace

ENGINE_COMPONENT(FloatIslandMapMyFlyBoat);
ENGINE_COMPONENT(FloatIslandMapOtherFlyBoat);
ENGINE_COMPONENT(FloatIslandMapRole);

std::optional<Vec2> IslandPosition(int fiId) {
    const auto* row = FloatIslandCSVData::Instance().Lookup(fiId);
    // Three numbers are required, although only the first two are used.
    if (!row || (*row->Position).size() != 3) return std::nullopt;
    return Vec2{(*row->Position)[0], (*row->Position)[1]};
}

// For an island at (500, 300), a boat coming from x 200 stops at (380, 280), and one from x 800 at
// (620, 280). An equal x counts as coming from the right.
Vec2 MooringAt(Vec2 island, Vec2 from) {
    constexpr float POS_OFFSET_DX = 120, POS_OFFSET_DY = 20;
    return {island.x + (from.x < island.x ? -POS_OFFSET_DX : POS_OFFSET_DX), island.y - POS_OFFSET_DY};
}

void FloatIslandFlyer::OnFrame() {
    if (!flight_) return;
    const Vec2 way = flight_->destination - Place();
    const float step = flight_->speed * Engine::Get().DeltaTime();
    // The step is shorter than the way here, so the length cannot be 0 in the division. At speed
    // 800 and a frame of 0.02 seconds the step is 16; with 10 units left, the code below places
    // the boat exactly on the destination instead of flying past it.
    if (step < way.Length()) return PlaceAt(Place() + way * (step / way.Length()));
    PlaceAt(flight_->destination);
    // The flight has to end before ArriveTarget, so that IsFlying is false there and a flight
    // started from there is not wiped out.
    Halt();
    ArriveTarget();
}

void FloatIslandFlyer::Describe(Fields& fields) {
    UIBase::Describe(fields);
    fields.Add("BaseFlySpeed", &FloatIslandFlyer::BaseFlySpeed).Add("FlyTimeLimit", &FloatIslandFlyer::FlyTimeLimit);
}

Vec2 FloatIslandFlyer::Place() const {
    const Vec3 position = Owner().LocalPosition();
    return {position.x, position.y};
}

void FloatIslandFlyer::PlaceAt(Vec2 position) { Owner().SetLocalPosition({position.x, position.y, 0}); }

void FloatIslandFlyer::FlyTo(Vec2 destination) {
    Halt();
    const float distance = (destination - Place()).Length();
    // ArriveTarget then runs inside this call, before the caller's next line.
    if (distance == 0) return ArriveTarget();
    // With the default values, 1000 units are flown at 800, in 1.25 seconds. For 2400 units the
    // limit of 2 seconds demands 1200, which is the larger speed and is used.
    flight_ = Flight{destination, std::max(BaseFlySpeed, distance / FlyTimeLimit)};
}

void FloatIslandMapMyFlyBoat::OnInitMap() {
    if (!FloatIslandManager::Instance().IsFIOpen()) return;
    running_ = true;
    RefreshFly(true);
}

void FloatIslandMapMyFlyBoat::StopRunning() {
    running_ = false;
    // Both ids are forgotten, so a later start does not take an old target for the current one.
    lastMyFiId_ = lastTargetFiId_ = 0;
    Halt();
    GoFlyBoat->SetActive(false);
}

void FloatIslandMapMyFlyBoat::OnFrame() {
    if (!running_) return;
    const auto& islands = FloatIslandManager::Instance();
    // RefreshFly sets the model's target back to 0, so a positive value means a new tap. A tap on
    // the island that the boat is already flying to does not restart the flight.
    const bool newTarget = islands.CurTargetFiId > 0 && islands.CurTargetFiId != lastTargetFiId_;
    if (newTarget || islands.MyFiId() != lastMyFiId_) RefreshFly(false);
    FloatIslandFlyer::OnFrame();
}

void FloatIslandMapMyFlyBoat::RefreshFly(bool init) {
    auto& islands = FloatIslandManager::Instance();
    lastMyFiId_ = islands.MyFiId();
    // Takes the target out of the model, so that the same island can be chosen again after the
    // arrival.
    lastTargetFiId_ = std::exchange(islands.CurTargetFiId, 0);
    const auto target = IslandPosition(lastTargetFiId_);
    GoFlyBoat->SetActive(target.has_value());
    if (target) {
        TxtPlayerName->SetText(PlayerDataManager::Instance().PlayerName);
        // The side is chosen from where the boat is now, which may be the middle of an earlier
        // flight.
        FlyTo(MooringAt(*target, Place()));
    } else if (const auto home = IslandPosition(lastMyFiId_); init && home) {
        // The boat is hidden at this point, but its place matters because the next flight starts
        // from it. Passing the home as both arguments puts it on the right side of the island.
        Halt();
        PlaceAt(MooringAt(*home, *home));
    }
}

void FloatIslandMapMyFlyBoat::ArriveTarget() {
    const int target = std::exchange(lastTargetFiId_, 0);
    // The target is 0 when the own island changed during the flight and no new one was chosen.
    // RefreshFly has then hidden the boat but left it flying, and it ends here without opening a
    // page.
    if (target < 1) return;
    auto& islands = FloatIslandManager::Instance();
    // A second tap on the island during the flight would open its page again in the next frame.
    if (islands.CurTargetFiId == target) islands.CurTargetFiId = 0;
    if (target == islands.MyFiId()) GoFlyBoat->SetActive(false);
    OpenIslandPage(target);
}

void FloatIslandMapOtherFlyBoat::StartFly(int fromFiId, int toFiId) {
    const auto from = IslandPosition(fromFiId), to = IslandPosition(toFiId);
    // Nothing changes on such a call, so a flight that is already under way goes on.
    if (fromFiId == toFiId || !from || !to) return;
    PlaceAt(*from);
    GoFlyBoat->SetActive(true);
    FlyTo(*to);
}

void FloatIslandMapOtherFlyBoat::StopFly() {
    Halt();
    GoFlyBoat->SetActive(false);
}

void FloatIslandMapRole::OnInitMap() {
    figure_.Show(OwnAssistantLook());
    RefreshRole(true);
}

void FloatIslandMapRole::OnOpenUI() {
    UIBase::OnOpenUI();
    Halt();
    // With both ids at 0, the next OnFrame takes any other id in the model for a change and calls
    // RefreshRole.
    lastMyFiId_ = lastTargetFiId_ = 0;
    Show(false, false);
}

void FloatIslandMapRole::OnFrame() {
    const auto& islands = FloatIslandManager::Instance();
    if (islands.MyFiId() != lastMyFiId_ || islands.CurTargetFiId != lastTargetFiId_) RefreshRole(false);
    FloatIslandFlyer::OnFrame();
}

// Only the first call places the marker on the own island; later ones leave it where it is when
// there is no target.
void FloatIslandMapRole::RefreshRole(bool init) {
    const auto& islands = FloatIslandManager::Instance();
    lastMyFiId_ = islands.MyFiId();
    lastTargetFiId_ = islands.CurTargetFiId;
    const auto target = IslandPosition(lastTargetFiId_);
    if (target) {
        FlyTo(*target);
    } else if (init) {
        const auto home = IslandPosition(lastMyFiId_);
        if (!home) return Show(false, false);
        PlaceAt(*home);
    }
    // After the arrival it stays a boat as long as the target is not the own island. With home 3
    // and target 5, the figure returns once MyFiId is 5. This is worked out after FlyTo, which may
    // have arrived at once.
    const bool moving = IsFlying() || (target && lastTargetFiId_ != lastMyFiId_);
    Show(!moving, moving);
}

void FloatIslandMapRole::ArriveTarget() {
    if (lastTargetFiId_ < 1) return;
    const bool atHome = lastTargetFiId_ == FloatIslandManager::Instance().MyFiId();
    Show(atHome && FloatIslandManager::IsBornByFiId(lastTargetFiId_), !atHome);
    OpenIslandPage(lastTargetFiId_);
}

// Both can be false, which hides the marker altogether.
void FloatIslandMapRole::Show(bool figure, bool boat) {
    SGAnimation->SetActive(figure);
    GoFlyBoat->SetActive(boat);
}

} // namespace game
