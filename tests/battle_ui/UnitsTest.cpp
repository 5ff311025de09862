/*
 * Plays whole fights on the drawn stage and checks what a player would see: figures that jump and
 * return, missiles, hit numbers, markers, shields and the camera. Most tests call BeginDuel for a
 * slow, harmless fight, start one skill with Use, and then poll for the moment that matters before
 * reading positions, sizes or texts. The fight, its clock and the board are reached through
 * singletons, so a test that begins a second fight must fetch its figures again. Some tests build
 * single parts from bare nodes, one replaces the models with broken ones, and the last saves
 * pictures instead of checking values.
 */
#include "battle/BattleClock.h"
#include "battle/BattleEvents.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/Deaths.h"
#include "battle_ui/StageTest.h"
#include "battle_ui/hud/Com_Shield.h"
#include "battle_ui/stage/BattleCamera.h"
#include "battle_ui/stage/EffectParts.h"
#include "battle_ui/units/HpAnimController.h"
#include "battle_ui/units/UnitFigure.h"
#include "engine/base/Json.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/motion/AnimationExtendUtil.h"
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

constexpr int kRamStage = 3006, kQueenStage = 3012;
/// Skills of the first two cards: three blows, the same boosted so that it plays alone, and a missile.
constexpr int kThreeBlows = 10010012, kFinale = 20010012, kMissile = 10010021;

class UnitsTest : public StageTest {
protected:
    using StageTest::StageTest;

    /// Begins a fight of weak cards, in which the first enemy survives any skill.
    void BeginDuel() {
        Begin(InitOf(kRamStage, {.level = 1}));
        // Pins the clock to normal speed, because the waits of the tests are tuned to it and
        // StageIsAtRest compares the time scale with this speed.
        BattleClock::Instance().SetSpeed(1);
        // Both references are renewed with each duel; those of an earlier fight must not be used
        // after a new Begin.
        card_ = ModelAt(eCamp::Player, 1);
        enemy_ = ModelOf(*Battle().CurEnemy());
    }

    /// Returns when the figure has begun to play it.
    void Use(int pos, int id) {
        // Marks the skill as chosen by hand and triggers it directly, so no button or automatic
        // play is involved. The caster must own the skill, since the result of FindSkill is used
        // without a check.
        auto& caster = *Battle().UnitAt(eCamp::Player, pos);
        auto& skill = *caster.FindSkill(id);
        skill.Operation = eBattleOperation::Manual;
        Battle().SkillPlayer().TriggerSkillHandle(skill);
        Closely([&] { return caster.Performing != nullptr; });
    }
    // Uses a small step, for conditions that hold briefly or whose first moment counts, such as a
    // missile in flight or the first loss of health.
    void Closely(const std::function<bool()>& condition) { Until(condition, 0.02); }
    void UntilSkillsEnd() {
        Closely([] { return Battle().SkillPlayer().IsEnd(); });
    }

    // Collects the active texts of the number animations below the unit's HpParent. A number that
    // has no active Text adds nothing, so an empty result does not prove that no number is there;
    // count the HpAnimController components for that.
    static Strings NumbersOver(Ref<AnimationController> unit) {
        Strings numbers;
        for (const auto& number : unit->HpParent->GetBelow<HpAnimController>())
            for (const auto& text : number->Owner().GetBelow<Text>(Node::Which::Active))
                numbers.push_back(text->GetText());
        return numbers;
    }

    // All that a skill may alter on the stage must be back: camera place, camera size 5, no active
    // effect, and a time scale equal to the clock's speed. The comparisons are exact, so a camera
    // that is still easing back fails.
    static bool StageIsAtRest() {
        return OnStage().CameraRoot->Position() == CameraUtil::OrigeCameraPos && OnStage().BattleCamera->Size() == 5 &&
               !FindActive<BattleEffect>() && Engine::Get().TimeScale() == BattleClock::Instance().Speed();
    }

    /// An animator whose actions, entry and jump all have this clip.
    static std::string AnimatorWith(std::string_view clip) {
        // The idle state has no clip and is the start; the transitions below leave from "*", so an
        // action can begin whatever state is current.
        Json data{{"flags", {"Walk", "Dizzy", "Death"}}, {"triggers", {"Hurt", "Enter"}}, {"start", "idle"}};
        data["states"]["idle"] = Json::object();
        data["states"]["into"]["clip"] = Json::parse(clip);
        data["transitions"].push_back({{"from", "*"}, {"to", "into"}, {"on", "Enter"}});
        // Each name serves as trigger, state and transition at once: "Jump" gives a state "Jump"
        // entered from "*" on the trigger "Jump".
        for (const char* action : {"Jump", "Attack", "Attack2", "Attack3", "Cast", "Cast2", "Bless"}) {
            data["triggers"].push_back(action);
            data["states"][action]["clip"] = Json::parse(clip);
            data["transitions"].push_back({{"from", "*"}, {"to", action}, {"on", action}});
        }
        return data.dump();
    }

    Ref<AnimationController> card_, enemy_;
};

TEST_F(UnitsTest, ACardJumpsBeforeItsTargetStrikesAtItsMarksAndComesBack) {
    BeginDuel();
    const int health = enemy_->Entity->curShowHp;
    Use(1, kThreeBlows);
    player_.Wait(0.3);
    EXPECT_EQ(enemy_->Entity->curShowHp, health) << "it is still in the air";

    // Stops at the first blow, so that the distance and the single number are read before the
    // second one lands.
    Closely([&] { return enemy_->Entity->curShowHp < health; });
    // The jump ends where the two figures touch: the distance of their centres is the sum of their
    // role sizes.
    EXPECT_NEAR(enemy_->Owner().Position().x - card_->Owner().Position().x, card_->RoleSize() + enemy_->RoleSize(),
                1e-3);
    EXPECT_EQ(NumbersOver(enemy_).size(), 1u);
    EXPECT_NE(enemy_->Owner().Get<SkeletonRenderer>()->GetColor(), kWhite);
    // The later blows add their numbers while the first is still displayed, hence three and not
    // one.
    player_.Wait(0.7);
    EXPECT_EQ(NumbersOver(enemy_).size(), 3u);

    UntilSkillsEnd();
    // The figure is a child of its place in the line-up, so a local position of zero means that it
    // has come home.
    EXPECT_EQ(card_->Owner().LocalPosition(), Vec3());
    player_.Wait(1);
    EXPECT_EQ(NumbersOver(enemy_), Strings{});
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(UnitsTest, AMissileFliesFromItsCasterToItsTarget) {
    BeginDuel();
    Use(2, kMissile);
    Closely([] { return static_cast<bool>(FindActive<Missile>()); });
    // Keeps the node itself, so that its position can still be read at the moment of the hit.
    const Ref<Node> missile = FindActive<Missile>()->Owner();
    EXPECT_LT(missile->Position().x, 0);
    const int health = enemy_->Entity->curShowHp;
    Closely([&] { return enemy_->Entity->curShowHp < health; });
    EXPECT_NEAR(missile->Position().x, enemy_->Owner().Position().x, 1);
    EXPECT_EQ(NumbersOver(enemy_), Strings{}) << "a single hit has the large number";
}

// Runs the same skill twice, once to its end and once cut off by the caster's death, and expects
// the same stage afterwards. The death comes while time is slowed, the hardest state to restore.
TEST_F(UnitsTest, ASkillThatPlaysAloneGivesTheStageBackAlsoWhenItsCasterDies) {
    for (const bool dies : {false, true}) {
        BeginDuel();
        Use(1, kFinale);
        player_.Wait(0.6);
        EXPECT_EQ(enemy_->Owner().Position(), OnStage()._RightPos);
        // The camera has zoomed in from its resting size of 5, and the background for the lone
        // skill exists.
        EXPECT_TRUE(card_->CutinBg && OnStage().BattleCamera->Size() < 4.5f);
        Closely([this] { return engine_.TimeScale() < 1; });

        dies ? OnDeath(*card_->Entity) : UntilSkillsEnd();
        player_.Wait(0.6);
        EXPECT_TRUE(StageIsAtRest()) << dies;
        EXPECT_EQ(card_->Owner().LocalPosition(), Vec3());
        // The enemy's figure may be gone by now, so the reference is tested before it is used.
        EXPECT_TRUE(!enemy_ || enemy_->Owner().LocalPosition() == Vec3());
    }
}

TEST_F(UnitsTest, ASupporterJumpsInForItsSkillAndBack) {
    BeginDuel();
    auto& supporter = *Battle().UnitAt(eCamp::Player, 2);
    // The skill type alone turns the missile's caster into a supporter, which acts from the centre
    // of the stage and not from its own place.
    supporter.FindSkill(kMissile)->SkillType = SkillType::SUPPORT;
    const int health = enemy_->Entity->curShowHp;
    Use(2, kMissile);
    Closely([&] { return enemy_->Entity->curShowHp < health; });
    EXPECT_NEAR(ModelOf(supporter)->Owner().Position().x, OnStage()._CenterPos.x, 1e-3);
    UntilSkillsEnd();
    EXPECT_EQ(ModelOf(supporter)->Owner().LocalPosition(), Vec3());
}

TEST_F(UnitsTest, NumbersLeaveOutTheElementAndGiveWayToTheCutinOfAnother) {
    BeginDuel();
    UnitView& view = *enemy_->Entity->Controller();
    const SkillDataEx* skill = card_->Entity->FindSkill(kThreeBlows);
    // The exposed part is taken off the number: 120 - 20 is shown as "-100". A cure arrives as a
    // negative amount, so -7 becomes "+7".
    view.ShowHit({.damage = 120, .exposeDamage = 20}, skill);
    view.ShowCure(-7, skill);
    Board().IsPlayCutin = true;
    // The cut-in now belongs to the enemy, while the skill belongs to the card. The next three
    // calls therefore show nothing, and the hit without a skill still shows "-3".
    Board().CutinEntityId = enemy_->Entity->EntityId;
    view.ShowHit({.damage = 1}, skill);
    view.ShowCure(2, skill);
    view.ShowMiss(*skill);
    view.ShowHit({.damage = 3}, nullptr);
    EXPECT_EQ(NumbersOver(enemy_), (Strings{"-100", "+7", "-3"}));
    // Counts the animations as well as the texts, because a miss could add one without any text.
    EXPECT_EQ(enemy_->HpParent->GetBelow<HpAnimController>().size(), 3u);

    HpAnimController::Clear();
    EXPECT_EQ(NumbersOver(enemy_), Strings{});
    // Lets time pass after the clearing, so that anything still scheduled for the removed numbers
    // would show up in the log.
    player_.Wait(1.5);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(UnitsTest, TheLatestMarkerShowsAndAShieldCanBeRaisedAgain) {
    BeginDuel();
    UnitView& view = *enemy_->Entity->Controller();
    const auto shown = [&](const char* icon) {
        return enemy_->Owner().Find("Vertical")->Child(0)->Find(icon)->Active();
    };
    // The first argument picks the marker and the second shows or hides it. The later marker
    // replaces the earlier one, and hiding either leaves both off.
    view.ShowBuffMark(true, true);
    view.ShowBuffMark(false, true);
    EXPECT_TRUE(!shown("Bufficon") && shown("DeBufficon"));
    view.ShowBuffMark(true, false);
    EXPECT_FALSE(shown("Bufficon") || shown("DeBufficon"));

    enemy_->IsSpecial = true;
    const int parts = enemy_->Owner().ChildCount();
    for (int round = 0; round < 2; ++round) {
        view.ShowShield(true);
        // A repeated request must not add a second shield: the figure has exactly one more child
        // than before.
        view.ShowShield(true);
        // By then the shield has passed its opening and plays "Buff02".
        player_.Wait(1);
        ASSERT_EQ(enemy_->Owner().ChildCount(), parts + 1);
        EXPECT_EQ(enemy_->Owner().Child(parts)->Get<Skeleton>()->Current().Name(), "Buff02");
        view.ShowShield(false);
        player_.Wait(0.5);
        EXPECT_EQ(enemy_->Owner().ChildCount(), parts);
    }
}

TEST_F(UnitsTest, ATextureScrollsAndStopsWhereItBegan) {
    const auto node = Node::Create("Water");
    const auto sprite = node->Add<SpriteRenderer>();
    const auto scroll = node->Add<SpriteOffset>();
    scroll->m_vecSpeed = {1, 0};
    scroll->m_bPlayOnAwake = true;
    player_.Wait(2);
    // A speed of 1 moves the texture by a tenth per second, so two seconds give 0.2.
    EXPECT_NEAR(sprite->OwnMaterial().Get().offset.x, 0.2, 0.01);
    scroll->Stop();
    player_.Frames(2);
    EXPECT_EQ(sprite->OwnMaterial().Get().offset, Vec2());
}

TEST_F(UnitsTest, ABarThatShowsAShieldByItselfDrainsAndBreaks) {
    const auto shield = Node::Create("Shield");
    // These parts are looked up by name, so they have to exist before ShieldManager is added and
    // shown.
    for (const auto* part : {"bg", "Tran_shield_icon", "Tran_shield_icon_hight", "Img_shield_bar",
                             "Tran_Shield_bar_hight", "Tran_Baranim"})
        Node::Create(part, shield)->Add<Image>();
    const auto bar = shield->Find("Img_shield_bar");
    bar->SetSize({290, 20});
    const auto marker = Node::Create("Tran_move_bar", bar)->Add<Image>();
    const auto shieldBar = shield->Add<ShieldManager>();
    shieldBar->ShieldShow();
    player_.Wait(0.6);

    int drained = 0;
    // Takes 30 from 80 of at most 100: (80 - 30) / 100 fills half the bar, and half of its width
    // of 290 puts the marker at the middle, x = 0.
    shieldBar->ReDuceShield(80, 30, 100, [&] { ++drained; });
    player_.Wait(0.6);
    EXPECT_FLOAT_EQ(bar->Get<Image>()->Fill(), 0.5f);
    EXPECT_NEAR(marker->Owner().LocalPosition().x, 0, 0.01);
    EXPECT_EQ(drained, 0) << "the marker is still fading";
    player_.Wait(0.4);
    EXPECT_EQ(drained, 1);

    // The breaking animation shows for a moment and then switches itself off, leaving the bar
    // fully transparent.
    shieldBar->HideShield();
    player_.Wait(0.1);
    EXPECT_TRUE(shield->Find("Tran_Baranim")->Active());
    player_.Wait(0.4);
    EXPECT_FALSE(shield->Find("Tran_Baranim")->Active());
    EXPECT_EQ(bar->Get<Image>()->GetColor().a, 0);
}

// A fight waits for marks in the clips of its figures, so each broken model must still let it
// reach a won result and a stage at rest.
TEST_F(UnitsTest, NoMissingClipMarkOrEffectHoldsAFight) {
    // In turn: no actions at all, clips without marks, a clip that never ends by itself, starts
    // without their ends, and ends that come before their starts in a clip without a length.
    const std::pair<const char*, std::string> animators[] = {
        {"Empty", R"({"start": "idle", "states": {"idle": {}}})"},
        {"NoMarks", AnimatorWith(R"({"length": 0.5})")},
        {"Endless", AnimatorWith(R"({"length": 0.5, "loop": true, "events": [[0.1, "Atk"], [0.2, "JumpStart"]]})")},
        {"Unpaired", AnimatorWith(R"({"length": 0.5, "events": [[0, "IntoStart"], [0, "SlowStart"], [0, "BackStart"],
                                     [0.1, "ExtendStart"], [0.1, "JumpStart"], [0.1, "ShockStart"], [0.2, "AtkEff"]]})")},
        {"Backwards", AnimatorWith(R"({"events": [[0, "EventOver"], [0, "SkillOver"], [0, "IntoEnd"], [0.1, "Atk"],
                                      [0.1, "JumpEnd"], [0.2, "JumpOver"], [0.2, "JumpStart"], [0.3, "IntoEnd"]]})")}};
    std::vector<std::string> models{"NoAnimator"};
    std::vector<StoredAsset> assets{{AssetKind::Template, "NoAnimator", "{}"}};
    // Each animator needs a template that refers to it by name: "Empty" is worn through
    // "Empty_Model".
    for (const auto& [name, animator] : animators) {
        models.push_back(name + std::string("_Model"));
        assets.push_back({AssetKind::Animator, name, animator});
        assets.push_back({AssetKind::Template, models.back(),
                          fmt::format(R"({{"components": [{{"type": "Animator", "data": "{}"}}]}})", name)});
    }
    StoreBundle("broken.bundle", assets);
    // The effects and the numbers are replaced by empty templates too, so nothing in them can
    // report its own end.
    StoreBundle("effect/battlefight/skills.bundle", {{AssetKind::Template, "BlowPlain", "{}"}});
    StoreBundle("effect/battlefight/hpprefab.bundle", {{AssetKind::Template, "HpAnim", "{}"}});

    for (const auto& model : models) {
        SCOPED_TRACE(model);
        const auto wear = [&](auto& row) { row.BundleModelID = "broken.bundle", row.ModelID = model; };
        // The rows must be changed before Begin, which builds the figures from them.
        for (const int card : {1001, 1002, 1003, 1004}) wear(Edit(CardCSVData::Instance().getInfoByID(card)->Info()));
        for (const int enemy : {2001, 2002}) wear(Edit(EnemyCSVData::Instance().getInfoByID(enemy)));
        PlayAutomatically();
        Begin(InitOf(kTwoWaves));
        UntilResultIsSent();
        EXPECT_TRUE(server_.Take<pb::C2SNotifyBattleResult>().win());
        player_.Wait(1);
        EXPECT_TRUE(StageIsAtRest());
        EXPECT_EQ(ModelAt(eCamp::Player, 1)->Owner().LocalPosition(), Vec3());
    }
    // Takes the log without comparing it, since broken assets may well be reported here.
    TakeLog();
}

TEST_F(UnitsTest, EachSkillOfTheSampleGameHasAClipWithAMarkForEachHit) {
    BeginDuel();
    for (const auto& skill : SkillCSVData::Instance().mDataInfoList()) {
        // A skill without an action plays no clip, so there is nothing to check.
        if (StringUtil::IsEmpty(skill.Action)) continue;
        const auto clip = AnimationExtendUtil::FindAnimationClip(card_->Animator, skill.Action);
        ASSERT_TRUE(clip) << skill.ID;
        // More marks than hits are allowed; with fewer, some hits would have no moment in the
        // clip.
        EXPECT_GE(std::ranges::count(clip->events, "Atk", &AnimationClip::Event::call), skill.InjuriesNum) << skill.ID;
    }
}

class UnitsFilm : public UnitsTest {
protected:
    UnitsFilm() : UnitsTest({.draw = true}) {}
};

// For the eye: FILM=DIR saves ten pictures a second of the fight in STAGE, for tools/contact-sheet.
TEST_F(UnitsFilm, AFightFrameByFrame) {
    const char *folder = std::getenv("FILM"), *stage = std::getenv("STAGE");
    if (!folder) GTEST_SKIP() << "FILM names no folder";
    std::filesystem::create_directories(folder);
    AllowErrors("剧情不存在"); // only the whole client has the stories that some stages tell
    PlayAutomatically();
    Begin(InitOf(stage ? std::atoi(stage) : kQueenStage, {.level = 9, .cards = {1001, 1002, 1003, 1004, 1008, 1009}}));
    // Stops after 400 pictures, which is 40 seconds of fight, if no result has been sent before.
    for (int frame = 0; frame < 400 && !Board().isSendBattleOver; ++frame) {
        // Three steps of a thirtieth of a second make up the tenth between two pictures, so the
        // motion is computed more finely than it is saved.
        for (int step = 0; step < 3; ++step) engine_.Step(0.1 / 3);
        player_.Picture().SavePng(fmt::format("{}/{:03}.png", folder, frame));
    }
}

} // namespace
} // namespace game
