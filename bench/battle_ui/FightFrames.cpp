// A frame of six cards against six enemies at speed 4, with effects, numbers and the battle page, is to take at most
// 2 ms of the main thread, in at most 20 batches.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "battle/BattleClock.h"
#include "battle/BattleManager.h"
#include "battle/BattlePorts.h"
#include "battle/FightDriver.h"
#include "engine/draw/Renderer.h"

namespace game {
namespace {

constexpr double kFightFrame = 1 / 60.0;
/// Forty seconds of the fight's own time, which is several turns of both sides.
constexpr int kFightFrames = 600;

/// One wave of six, who neither fall nor hurt much, so that all twelve stay on the stage.
pb::S2CNotifyPveBattleInit SixAgainstSix() {
    auto init = FightDriver::InitOf(3012, {.level = 12, .cards = {1001, 1002, 1003, 1004, 1007, 1008}});
    const auto kinds = init.defenr().turn(0).unit();
    init.mutable_defenr()->clear_turn();
    auto& wave = *init.mutable_defenr()->add_turn();
    for (int pos = 1; pos <= kPositions; ++pos) {
        auto& unit = *wave.add_unit() = kinds[pos % kinds.size()];
        unit.set_uid(1000 + pos);
        unit.mutable_monster_fighter()->set_pos(pos);
        for (auto& property : *unit.mutable_monster_fighter()->mutable_property()) {
            if (property.property() == pb::MaxHP || property.property() == pb::HP) property.set_value(1'000'000);
            if (property.property() == pb::AP) property.set_value(100);
        }
    }
    return init;
}

void FrameOfSixAgainstSix(benchmark::State& state) {
    SampleGame game(SampleGame::kTinyScreen);
    if (!Board().ReceivBattleInfo(SixAgainstSix())) return state.SkipWithError("the fight is refused");
    enterBattleScene();
    for (int frame = 0; !Board().FightStart; ++frame) {
        if (frame == 5000) return state.SkipWithError("the fight doesn't begin");
        Board().CurOperation = eBattleOperation::Auto;
        game.engine.Step(0.1);
    }
    BattleClock::Instance().SetSpeed(Board().CurTime = 4);

    int batches = 0, quads = 0;
    for (auto _ : state) {
        game.engine.Step(kFightFrame);
        batches = std::max(batches, Renderer::Get().LastWork().batches);
        quads = std::max(quads, Renderer::Get().LastWork().quads);
    }
    if (Board().isSendBattleOver) state.SkipWithError("the fight ended too early");
    state.counters["most batches"] = batches;
    state.counters["most quads"] = quads;
    state.counters["turns"] = static_cast<int>(Board().Turn);
}
BENCHMARK(FrameOfSixAgainstSix)->Iterations(kFightFrames)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace game
