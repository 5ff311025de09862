#pragma once
#include "FakeServer.h"
#include "UITest.h"
#include "battle/BattleManager.h"
#include "battle/ConnectBattle.h"
#include "battle/FightDriver.h"
#include "battle_ui/stage/StageBattleView.h"
#include "battle_ui/stage/StageManager.h"
#include "framework/base/AtStart.h"
#include "framework/util/Chance.h"
#include "framework/util/PlayerPreferences.h"

namespace game {

/// A connected client with the sample game, whose fights come by the real switch of scenes.
class StageTest : public UITest {
protected:
    static constexpr int kOneWave = 3001, kTwoWaves = 3002;

    explicit StageTest(const Engine::Options& options = {.draw = false}) : UITest(options) {
        MiscUtil::SeedRandom(1);
        ConnectBattle();
        AtStart::RunAll();
        server_.Connect();
    }

    static pb::S2CNotifyPveBattleInit InitOf(int stage, const FightDriver::Team& team = {.level = 6}) {
        auto init = FightDriver::InitOf(stage, team);
        init.set_rand(7);
        return init;
    }

    /// Lets time pass in long frames, since most of a fight is waiting.
    void Until(const std::function<bool()>& condition, double frameSeconds = 0.25) {
        for (int frame = 0; !condition(); ++frame) {
            if (frame == 5000) throw std::runtime_error("waited in vain\n" + TakeLog());
            engine_.Step(frameSeconds);
        }
    }

    /// Lets time pass until the player may play the first card.
    void Begin(const pb::S2CNotifyPveBattleInit& init) {
        server_.Send(init);
        Until([] { return Board().FightStart; });
    }

    /// The page of the fight reads this when it is made.
    static void PlayAutomatically() { MiscUtil::SetInt("BATTLE_AUTO", static_cast<int>(eBattleOperation::Auto)); }

    /// Starts the fight without its story, which nobody would read here.
    void UntilResultIsSent() {
        Board().IsPlayDrama = false;
        Until([] { return Board().isSendBattleOver; });
    }

    static StageBattleView& View() { return dynamic_cast<StageBattleView&>(Battle().View()); }
    static const Stage& OnStage() { return StageManager::Current(); }
    /// Returns an absent reference when nobody stands there.
    static Ref<AnimationController> ModelAt(eCamp camp, int pos) {
        const auto models = StageManager::GetNode(camp, pos, false)->GetBelow<AnimationController>();
        return models.empty() ? nullptr : models.front();
    }

    /// Rows are const to all but their table.
    template <class Row>
    static Row& Edit(const Row* row) {
        return const_cast<Row&>(*row);
    }

    FakeServer server_;
};

} // namespace game
