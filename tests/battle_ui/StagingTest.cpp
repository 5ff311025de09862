/*
 * Checks what a fight shows on its stage: effects and where they hang, camera shakes and motions,
 * sorting layers, the mask, cut-ins and the crystal. The fixture begins a fight and stops at the
 * player's first card, so the tests can drive BattleEffectPlayer, BattleLayerUtil and the view
 * themselves while nothing else moves. Effects come from table rows that a test loads, or from two
 * points of the sample game. Many tests end by comparing the log with an empty text, so an
 * unexpected warning fails them too.
 */
#include "battle/BattleEvents.h"
#include "battle_ui/StageTest.h"
#include "battle_ui/stage/BattleCamera.h"
#include "battle_ui/stage/BattleLayerUtil.h"
#include "engine/draw/Screen.h"
#include "engine/skeleton/Skeleton.h"
#include "tables/TableTest.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

using enum eCamp;

/// Effect points of the sample game.
constexpr int kShake = 5, kCloseUp = 6;

/// A fight that waits for the player's first card.
class StagingTest : public StageTest {
protected:
    StagingTest() {
        Begin(InitOf(kTwoWaves));
        // Waits below are measured against the lengths of animations, so time has to run at its
        // plain speed whatever speed the fight began with.
        engine_.SetTimeScale(1);
        card_ = ModelAt(Player, 1);
        enemy_ = ModelAt(Enemy, Battle().CurEnemy()->Pos);
        // Attacker and target are set for both sides, so that a point aimed at the target finds
        // the other unit whichever of the two plays it.
        card_->CurTargetControler = {enemy_};
        enemy_->CurTargetControler = {card_};
        // Spark has two animations of 0.2 seconds each. Bare has no components at all and serves
        // the case of an effect without a skeleton.
        StoreBundle(
            "sparks.bundle",
            {{AssetKind::Skeleton, "spark",
              R"({"bones": [{"name": "Root"}], "animations": {"a": {"length": 0.2}, "b": {"length": 0.2}}})"},
             {AssetKind::Template, "Spark",
              R"({"components": [{"type": "SkeletonAnimation", "data": "spark"}, {"type": "SkeletonRenderer"}]})"},
             {AssetKind::Template, "Bare", "{}"}});
    }

    /// A point that shows a spark on the attacker, but for these cells.
    static TestRow Spark(int id, TestRow cells = {}) {
        // Inserting leaves keys that are already there untouched, so the cells given by a test win
        // over these defaults.
        cells.insert({{"ID", std::to_string(id)},
                      {"Bundle", "sparks.bundle"},
                      {"Asset", "Spark"},
                      {"Node", "Local"},
                      {"Layer", "RoleEff"},
                      {"Anim", "a;b"}});
        return cells;
    }
    // Clears earlier effects first, because Playing finds whichever effect is active and could
    // otherwise return an old one. The result is an absent reference when the point could not be
    // played.
    static Ref<BattleEffect> Play(const TestRow& cells, Ref<AnimationController> attacker, int count = 0) {
        BattleEffectPlayer::Clear();
        Load<CardEffPointCSVData>({Spark(1, cells)});
        BattleEffectPlayer::Play(1, attacker, count, false);
        return Playing();
    }
    static Ref<BattleEffect> Playing() { return FindActive<BattleEffect>(); }

    void Focus(Ref<AnimationController> model, bool replace) { View().Focus({&model->Entity, 1}, replace); }
    // Any layer but the units' usual one counts as raised.
    static bool IsRaised(Ref<AnimationController> model) { return model->Renderer->SortingLayer() != "Role"; }
    // A motion changes both place and size, so both have to be back before the camera counts as
    // home.
    static bool CameraIsHome() {
        return OnStage().BattleCamera->Owner().Position() == CameraUtil::OrigeCameraPos &&
               OnStage().BattleCamera->Size() == 5;
    }

    Ref<AnimationController> card_, enemy_;
};

TEST_F(StagingTest, AnEffectHangsWhereItsPointSays) {
    const Vec3 plain{1, 1, 1}, mirrored{-1, 1, 1};
    // Without a Target the effect hangs on the attacker, with 1 on its target and with 2 on the
    // camera, which needs no attacker. SidePos depends on the side of the attacker and EnemyPos
    // lies opposite the card. The depth differs as well: -0.9 on a unit or its shadow, -0.1 on the
    // points of the stage.
    const struct {
        TestRow cells;
        Ref<AnimationController> attacker;
        Ref<Node> parent;
        float z;
        Vec3 scale;
    } cases[] = {
        {{}, enemy_, enemy_->Owner(), -0.9f, plain},
        {{{"Node", "shadow"}, {"Target", "1"}}, card_, enemy_->Owner().Find("shadow"), -0.9f, mirrored},
        {{{"Target", "2"}}, {}, OnStage().BattleCamera->Owner(), 630, plain},
        {{{"Node", "CenterPos"}}, card_, OnStage().CenterTran, -0.1f, plain},
        {{{"Node", "SidePos"}}, enemy_, OnStage().RightTran, -0.1f, mirrored},
        {{{"Node", "SidePos"}}, card_, OnStage().LeftTran, -0.1f, plain},
        {{{"Node", "EnemyPos"}}, card_, OnStage().RightTran, -0.1f, plain},
        {{{"Node", "Tail"}, {"Target", "1"}}, card_, enemy_->Owner().Parent(), -0.1f, plain},
    };
    for (const auto& [cells, attacker, parent, z, scale] : cases) {
        SCOPED_TRACE(testing::PrintToString(cells));
        const auto node = Play(cells, attacker)->Effect();
        EXPECT_EQ(node->Parent(), parent);
        EXPECT_EQ(node->LocalPosition(), (Vec3{0, 0, z}));
        EXPECT_EQ(node->LocalScale(), scale);
    }

    // A detached effect has no parent to follow but still starts where the attacker stands.
    const auto detached = Play({{"Detach", "true"}}, card_)->Effect();
    EXPECT_FALSE(detached->Parent());
    EXPECT_NEAR(detached->Position().x, card_->Owner().Position().x, 1e-4);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, TheFlagsOfAPointScatterPlaceSizeAndAngle) {
    // The flags stand for place, size and angle in this order, and those left out are off. A
    // single "true" is the exception and turns on all three. The random values are seeded by
    // StageTest, so they are the same in each run.
    const std::pair<const char*, std::array<bool, 3>> cases[] = {{"true", {true, true, true}},
                                                                 {"true;false", {true, false, false}},
                                                                 {"false;false;true", {false, false, true}},
                                                                 {"0", {false, false, false}}};
    for (const auto& [flags, expected] : cases) {
        const auto node = Play({{"Control", flags}}, card_)->Effect();
        const std::array scattered{node->LocalPosition().x != 0, node->LocalScale().x != 1,
                                   node->LocalRotation().z != 0};
        EXPECT_EQ(scattered, expected) << flags;
    }
}

TEST_F(StagingTest, TheHitPicksFromSequencesAndAnimations) {
    // Semicolons separate the choices for successive hits, and a hit beyond the last takes the
    // last. Hit 0 therefore plays point 11 with animation a, and hit 5 plays point 13 with b.
    // Point 12 has no row and is passed over without a warning.
    Load<CardEffPointCSVData>({Spark(1, {{"SeqID", "11,12;13"}}), Spark(2, {{"SeqID", "2"}}),
                               Spark(3, {{"SeqID", "99"}}), Spark(11, {{"Order", "11"}}),
                               Spark(13, {{"Order", "13"}})});
    for (const auto& [hit, order, animation] : {std::tuple{0, 11, "a"}, {5, 13, "b"}}) {
        EXPECT_FALSE(BattleEffectPlayer::Play(1, card_, hit, false));
        EXPECT_EQ(Playing()->Renderer()->Order(), order);
        EXPECT_EQ(Playing()->Effect()->Get<Skeleton>()->Current().Name(), animation);
        // Longer than the 0.2 seconds of an animation, so the next round cannot find the effect of
        // this one.
        player_.Wait(0.3);
    }
    // Point 2 names itself as its sequence and point 3 names one without a row. Both must end
    // quietly with nothing played, not in an endless chain.
    EXPECT_TRUE(BattleEffectPlayer::Play({2, 3}, card_, 0, false).empty());
    EXPECT_FALSE(Playing());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, AnEffectThatLoopsStaysUntilItIsHiddenAndItsObjectIsUsedAgain) {
    Load<CardEffPointCSVData>({Spark(1, {{"ShowController", "2"}})});
    const auto node = BattleEffectPlayer::Play(1, card_, 0, false)->Effect();
    // Hiding gives the object back for later use, which is why the next effect is expected on the
    // same node.
    Playing()->Hide();
    Battle().IsEnterSupporState = true;
    const auto effect = BattleEffectPlayer::Play(1, card_, 0, true);
    // Five times the length of the animation, so an effect that did not loop would be gone by now.
    player_.Wait(1);

    EXPECT_EQ(effect->Effect(), node);
    EXPECT_EQ(effect->Renderer()->SortingLayer(), "HightRole");
    EXPECT_FALSE(card_->Renderer->Enabled());
    EXPECT_TRUE(enemy_->Renderer->Enabled());
    effect->Hide();
    // The reference to the effect is void after hiding, but the node itself lives on, inactive.
    EXPECT_FALSE(effect || node->Active());
}

TEST_F(StagingTest, AnEffectThatCannotBePlayedIsSkipped) {
    // One case for each reason: an animation the skeleton lacks, a cell without an animation name,
    // and an object without a skeleton. Each must leave exactly one warning and nothing below the
    // unit.
    const std::pair<TestRow, const char*> cases[] = {
        {{{"Anim", "c"}}, "（动画名不存在：c）bundle=sparks.bundle asset=Spark anim=c"},
        {{{"Anim", "0"}}, "（特效未配置动画名）bundle=sparks.bundle asset=Spark anim=?"},
        {{{"Asset", "Bare"}}, "（the skeleton data is missing）bundle=sparks.bundle asset=Bare anim=a"}};
    for (const auto& [cells, line] : cases) {
        EXPECT_FALSE(Play(cells, card_));
        EXPECT_EQ(TakeLog(), fmt::format("warning: [BattleEffect] 跳过播放{}\n", line));
    }
    EXPECT_TRUE(card_->Owner().GetBelow<BattleEffect>().empty());
}

TEST_F(StagingTest, AShakeEndsByItselfOrWithTheUnitOfItsEffect) {
    BattleEffectPlayer::Play(kShake, card_, 0, false);
    player_.Frames(3);
    EXPECT_FALSE(CameraIsHome());
    player_.Wait(0.4);
    EXPECT_TRUE(CameraIsHome() && !Playing());

    // This shake belongs to an effect on the enemy, which is destroyed while it plays. The camera
    // must not be left where the shake had moved it.
    Play({{"CameraAnim", "Shake"}}, enemy_);
    player_.Frames(3);
    Destroy(Ref<Node>(enemy_->Owner()));
    player_.Frames(2);
    EXPECT_TRUE(CameraIsHome());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, ACameraMotionFollowsItsBoneAndEndsTheCutin) {
    int barsShown = 0;
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_ShowEnemyHp, card_.Get(),
                                              [&](const Event&) { ++barsShown; });
    // A reference of its own is kept, since the backdrop is still measured below and the end of
    // the motion clears CutinBg.
    const auto backdrop = card_->CutinBg = Node::Create("Backdrop");
    // Set by hand, as no cut-in was started. The end of the motion is expected to reset it and to
    // ask for the health bars once.
    Board().IsPlayCutin = true;
    BattleEffectPlayer::Play(kCloseUp, card_, 0, false);
    player_.Wait(0.6);

    const Vec3 bone = FindActive<CameraBone>()->bone->Position();
    EXPECT_NEAR(OnStage().CameraRoot->Position().x, bone.x, 1e-4);
    EXPECT_EQ(OnStage().CameraRoot->Position().z, -630);
    EXPECT_NEAR(OnStage().BattleCamera->Size(), 2.9, 0.1);
    // The backdrop shrinks with the view so that it keeps covering the same part of it: at a size
    // of 2.9 against the usual 5 the factor is 0.58, before the height of the screen is counted
    // in.
    EXPECT_FLOAT_EQ(backdrop->LocalScale().x, OnStage().BattleCamera->Size() / 5 * Screen::Get().Heightening());
    // A second motion is refused with an error while one is running, and the first goes on to its
    // own end.
    BattleEffectPlayer::Play(kCloseUp, enemy_, 0, false);
    EXPECT_EQ(TakeLog(), "error: CameraBone Play Error :Beast_Prefab => 6 ------ 6\n");

    player_.Wait(0.7);
    EXPECT_TRUE(CameraIsHome());
    EXPECT_FALSE(Board().IsPlayCutin || card_->CutinBg);
    EXPECT_EQ(barsShown, 1);
}

TEST_F(StagingTest, ACameraMotionEndsWithItsUnit) {
    BattleEffectPlayer::Play(kCloseUp, enemy_, 0, false);
    player_.Wait(0.1);
    Destroy(Ref<Node>(enemy_->Owner()));
    player_.Wait(0.3);
    EXPECT_TRUE(CameraIsHome());

    // A motion still held as running would make this one fail with an error, so moving again
    // proves that the destroyed unit has released the camera.
    BattleEffectPlayer::Play(kCloseUp, card_, 0, false);
    player_.Wait(0.3);
    EXPECT_FALSE(CameraIsHome());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, RaisedUnitsGetTheirOwnLayerBack) {
    BattleLayerUtil::AddController(enemy_, true);
    BattleLayerUtil::AddController(card_, false);
    EXPECT_FALSE(IsRaised(card_));
    BattleLayerUtil::ChangeLayer();
    // The enemy is destroyed while it is still registered, and the next change of layers has to
    // cope with its absence.
    Destroy(Ref<Node>(enemy_->Owner()));
    BattleLayerUtil::ChangeLayer();
    BattleLayerUtil::Append(card_);

    // Resetting the camera lowers the units again except in the support state, so the same call is
    // tried with the state on and then off.
    Battle().IsEnterSupporState = true;
    View().ResetCamera();
    EXPECT_TRUE(IsRaised(card_));
    Battle().IsEnterSupporState = false;
    View().ResetCamera();
    EXPECT_FALSE(IsRaised(card_));
}

TEST_F(StagingTest, TheMaskTakesItsFocusAwayButNotTheNextOne) {
    View().ShowMask(true);
    Focus(card_, true);
    player_.Wait(5);
    EXPECT_EQ(Playing()->Renderer()->OwnMaterial().GetColor("_Color"), kWhite);
    View().ShowMask(false);
    player_.Wait(0.1);
    // The fade is under way by now. The repeated call must neither cut it short nor start it over:
    // the mask is still there at 0.1 seconds and gone 0.2 seconds later.
    View().ShowMask(false); // a turn that ends hides it once more
    EXPECT_TRUE(Playing() && IsRaised(card_));
    player_.Wait(0.2);
    EXPECT_FALSE(Playing() || IsRaised(card_));

    View().ShowMask(true);
    View().ShowMask(false);
    // This focus is set after the mask began to fade, so the end of that fade must leave it
    // raised.
    Focus(enemy_, true);
    player_.Wait(0.3);
    EXPECT_TRUE(!Playing() && IsRaised(enemy_));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, EachCutinIsAnsweredOnceWhenItHasFaded) {
    std::vector<SkillDataEx*> ended;
    // Has to come before the registration below, which it would remove as well.
    EventManager::Instance().Clear(); // the fight has not asked for these
    EventManager::Instance().RegisterEventMsg(msg::MgrToData_CutinUIEnd, card_.Get(),
                                              [&](const Event& event) { ended.push_back(event.Data<SkillDataEx*>()); });
    auto *ofCard = card_->Entity->SkillList().front(), *ofRole = Battle().RoleData->ActiveSkill;

    View().PlayCutin(*ofCard);
    player_.Wait(1.1);
    EXPECT_TRUE(player_.Sees("staticCard") && !player_.Sees("RoleHead") && ended.empty());
    player_.Wait(0.2);
    EXPECT_FALSE(player_.Sees("staticCard"));

    // The second cut-in takes the place of the first on the screen, yet both are answered. With
    // the one from above that makes three answers, in the order in which they were played.
    View().PlayCutin(*ofCard);
    View().PlayCutin(*ofRole);
    player_.Wait(0.5);
    EXPECT_EQ(player_.Text("SkillName"), ofRole->SkillData.Name.Text());
    player_.Wait(2);
    EXPECT_EQ(ended, (std::vector{ofCard, ofCard, ofRole}));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(StagingTest, TheCrystalComesOnceAndGoes) {
    View().ShowCrystal(true);
    // Asking again while the crystal is there must not add a second one.
    View().ShowCrystal(true);
    EXPECT_EQ(StageManager::GetCrystalNode()->ChildCount(), 1);
    View().CrystalStrikes();
    EXPECT_TRUE(FindActive("trigger"));
    player_.Wait(0.5);
    EXPECT_FALSE(FindActive("trigger"));
    View().ShowCrystal(false);
    player_.Wait(0.2);
    EXPECT_EQ(StageManager::GetCrystalNode()->ChildCount(), 0);
}

TEST_F(StagingTest, NothingThatPlaysReachesIntoTheNextFight) {
    // Mask, focus, cut-in and camera motion are all left in the middle, so the next fight has to
    // clear each of them itself.
    View().ShowMask(true);
    Focus(card_, true);
    View().PlayCutin(*card_->Entity->SkillList().front());
    BattleEffectPlayer::Play(kCloseUp, card_, 0, false);
    player_.Frames(2);

    Begin(InitOf(kOneWave));
    EXPECT_TRUE(CameraIsHome() && !Playing());
    // The unit is looked up again because card_ belongs to the fight before. The motion would be
    // refused if the old one still counted as running.
    BattleEffectPlayer::Play(kCloseUp, ModelAt(Player, 1), 0, false);
    player_.Wait(0.3);
    EXPECT_FALSE(CameraIsHome());
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game
