/*
 * Plays fights through the battle page, by hand, automatically or with random taps, and checks
 * what the page shows and which result the server receives. Begin starts a stage with a command
 * and returns when the first turn is open; EnterFight goes through the city first. To reach a
 * situation quickly, the tests change health, cooldowns, boosts and buffs directly in the shared
 * battle state and then let the page catch up. Buttons, cards and enemies belong to one fight, so
 * they are looked up again after each Begin.
 */
#include <random>

#include "PlayFight.h"
#include "WalkTest.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/buffs/BuffManager.h"
#include "battle_ui/hud/ChainAttack.h"
#include "battle_ui/hud/Page_Battle.h"
#include "battle_ui/hud/TotalHurtUpdate.h"
#include "battle_ui/units/UnitFigure.h"
#include "common/model/ModelManager.h"
#include "framework/util/Chance.h"
#include "framework/util/PlayerPreferences.h"
#include "proto/system.pb.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

class FightWalk : public WalkTest {
protected:
    static constexpr int kEasyStage = 3001, kTwoWaveStage = 3002, kBossStage = 3006;
    /// A fight of this feature leads back to the bare city.
    static constexpr auto kNoPage = pb::SPEED_UP;

    /// Until the buttons of the first turn are ready, unless the fight is automatic.
    void Begin(int stage) {
        // The fixed seed comes before the command, so that draws made while the fight is set up
        // repeat from run to run too.
        MiscUtil::SeedRandom(1);
        Gm(fmt::format("fight {}", stage));
        FightUntil([] { return Board().FightStart; });
        player_.Wait(0.3);
    }
    void EnterFight(int stage) {
        EnterCity();
        ModelManager::Instance().FightSource = kNoPage;
        Begin(stage);
    }

    static BuffManager& Buffs() { return BuffManager::Instance(); }
    Page_Battle& Hud() { return *pages_.GetUI<Page_Battle>(); }
    // Finds the button by the card's position in the bar, so the battle page must be open. The
    // upper button is the card's first skill, the lower one its second.
    Ref<BattleCardSkill> ButtonOf(const CardDataEx& card, bool up) {
        return Hud().Cards().ItemAt(card.Pos)->Owner().FindBelow(up ? "upSkill" : "downSkill")->Get<BattleCardSkill>();
    }
    void Fire(const CardDataEx& card, bool up) { player_.Tap(Ref<Node>(ButtonOf(card, up)->Owner())); }
    // Takes the boost and the support mark from all cards. A test can then give them to chosen
    // cards and know that no other card starts a chain or an end skill.
    static void CancelBoosts() {
        for (auto* card : Battle().CardData) card->OnUseBoost(), card->GetSkill(true)->mIsSupportSkill = false;
    }

    /// Fires the first skill that can be used, or ends the turn.
    void MoveByHand() {
        player_.Wait(0.4);
        // The fight may be busy or the bar folded away. Nothing is lost by returning, because
        // PlayFight calls this again and again.
        if (!FightWaitsForPlayer() || Hud().Cards().ItemAt(1)->IsShow != CardControllerState::OPEN) return;
        for (const auto* card : Battle().CardData)
            if (ButtonOf(*card, true)->Usable()) return Fire(*card, true);
        player_.Tap("Rect_turn");
    }

    // Kills wave after wave and returns when the player can act against the last one. In a fight
    // that is already at its last wave it does nothing.
    static void SkipToLastWave() {
        while (Board().CurWellenIndex < Board().Sent().MaxWellen) {
            // Works on a copy, because the list of enemies can change while they die.
            for (auto* enemy : std::vector(Battle().EnemyData)) SettleHealth(*enemy, -enemy->curShowHp);
            PostBattleEvent(msg::MgrToState_EndTurn);
            // Having the turn is not enough: the new wave must also have an enemy to aim at.
            FightUntil([] { return FightWaitsForPlayer() && Battle().CurEnemy(); });
        }
    }
    // The bearer also counts as the one who casts the buff. AddBuff can fail, so it is tried up to
    // 100 times and stops at the first success, which lays the buff once. With a chance of one in
    // five, all tries would fail about twice in ten billion runs.
    static void Lay(int buff, EntityTemplateEx& bearer) {
        const auto laid = BuffDataEx::Make(&bearer, buff, &bearer, 0);
        for (int roll = 0; roll < 100 && !Buffs().AddBuff(*laid);) ++roll;
    }
    pb::C2SNotifyBattleResult OnlyResult() {
        const auto results = Received<pb::C2SNotifyBattleResult>();
        // Reports a missing or doubled result. With none at all, the access below throws instead
        // of reading past the end.
        EXPECT_EQ(results.size(), 1u);
        return results.at(0);
    }
};

TEST_F(FightWalk, AFightIsWonByHand) {
    EnterFight(kTwoWaveStage);
    Settle();
    EXPECT_EQ(TextOf("Txt_wllenTime"), "1/2");
    EXPECT_EQ(TextOf("Txt_TimeVal"), "1/30");
    EXPECT_EQ(TextOf("Txt_HPValue"), fmt::format("{0}/{0}", Board().MaxHP));
    PlayFight([this] { MoveByHand(); });
    EXPECT_TRUE(OnlyResult().win());
    EXPECT_EQ(engine_.TimeScale(), 1);
}

TEST_F(FightWalk, AFightIsLostByEndingEachTurn) {
    EnterFight(kBossStage);
    // The change is added to the health, so this leaves exactly 1: with 500 shown it is 1 - 500 =
    // -499.
    SettleHealth(*Battle().CardData.front(), 1 - Board().CurShowHP);
    player_.Tap("Rect_turn");
    // Gives up each turn without a move, so the enemies decide the fight.
    PlayFight([] { PostBattleEvent(msg::MgrToState_EndTurn); });
    EXPECT_FALSE(OnlyResult().win());
}

TEST_F(FightWalk, AutomaticFightsRunAtEachSpeedAndTheChoiceIsKept) {
    EnterFight(kEasyStage);
    player_.Tap("Tran_AutoFight");
    for (const float speed : {1.5f, 2.f, 4.f}) {
        // The first fight runs at 1.5. Each later one gets a single tap, so it reaches 2 and then
        // 4 only if the speed of the fight before was kept. Automatic play is switched on just
        // once for the same reason.
        if (speed > 1.5f) {
            Begin(kEasyStage);
            player_.Tap("Img_Multiple");
        }
        EXPECT_EQ(engine_.TimeScale(), speed);
        PlayFight([] {});
        // The results of the three fights add up, so the last one belongs to this round.
        EXPECT_TRUE(Received<pb::C2SNotifyBattleResult>().back().win());
    }
}

TEST_F(FightWalk, ThePlayerPausesGoesOnAndGivesUp) {
    EnterFight(kEasyStage);
    Tap("Img_Multiple");
    Tap("Tran_Pause");
    EXPECT_EQ(engine_.TimeScale(), 0);
    Tap("GO_Continue");
    // Going on must restore the chosen speed and not the normal one.
    EXPECT_EQ(engine_.TimeScale(), 2);
    Tap("Tran_Pause");
    Tap("GO_ToolClose");
    ExpectPage("Page_MainCity");
    EXPECT_EQ(engine_.TimeScale(), 1);
    EXPECT_TRUE(Received<pb::C2SNotifyBattleResult>().empty());
}

TEST_F(FightWalk, AResultThatWasLostWithTheConnectionIsSentAgain) {
    EnterFight(kEasyStage);
    player_.Tap("Tran_AutoFight");
    FightUntil([] { return Board().isSendBattleOver; });
    // Makes sure of the moment that the test needs: the client believes that it has sent the
    // result, but the server has not received it.
    ASSERT_TRUE(Received<pb::C2SNotifyBattleResult>().empty());
    CutConnection();
    FightUntil([] { return Board().BattleEnd; });
    // The result must arrive after the new connection, and only once.
    EXPECT_TRUE(OnlyResult().win());
    EXPECT_EQ(engine_.TimeScale(), 1);
}

TEST_F(FightWalk, SkillsThatAreNotPaidYetCountAgainstTheActionPoints) {
    EnterFight(kBossStage);
    CancelBoosts();
    const auto& cards = Battle().CardData;
    // Every first skill now costs all the points there are, so any one of them can be paid but
    // never two. With 5 points, the first takes 5 and leaves none for the second.
    for (auto* card : cards) card->GetSkill(true)->CurAP = Board().CurAp;
    // The costs were changed behind the page's back, so the buttons have to be told.
    Hud().Cards().UpdateAp();
    ASSERT_TRUE(ButtonOf(*cards[1], true)->Usable());

    // Called directly and without an engine step in between, so the first skill is chosen but not
    // yet paid when the second is checked.
    Hud().Cards().ItemAt(cards[0]->Pos)->OnEndDrag(true);
    EXPECT_FALSE(ButtonOf(*cards[1], true)->Usable());
    Hud().Cards().ItemAt(cards[1]->Pos)->OnEndDrag(true);
    ExpectToast("AP_IS_NOT_ENOUGH");
}

TEST_F(FightWalk, ALongPressShowsTheTipAndATapUsesTheSkillAtAnySpeed) {
    EnterFight(kBossStage);
    for (const float speed : {1.5f, 2.f, 4.f}) {
        if (speed > 1.5f) {
            Begin(kBossStage);
            Tap("Img_Multiple");
        }
        ASSERT_EQ(engine_.TimeScale(), speed);
        const auto& card = *Battle().CardData.front();
        const auto item = Hud().Cards().ItemAt(card.Pos);
        const Ref<Node> button = ButtonOf(card, true)->Owner();
        player_.Hold(button, 0.6);
        EXPECT_FALSE(item->IsUse);
        EXPECT_EQ(Hud().Owner().FindBelow("GO_SkillTips")->FindBelow("Txt_Name")->Get<Text>()->GetText(),
                  std::string(card.SkillOrderList()[0]->SkillData.Name));
        // A press measured in game time would fail here: at speed 4, these 0.3 seconds would count
        // as 1.2 and show the tip instead of using the skill.
        player_.Hold(button, 0.3);
        EXPECT_TRUE(item->IsUse);
    }
}

TEST_F(FightWalk, TheLeadersSkillAlwaysHitsAndThenCoolsDown) {
    EnterFight(kBossStage);
    auto& role = *Battle().RoleData;
    role.ActiveSkill->CD.SetValue(0);
    role.ResetData(BattleProperty::MustHit, 1); // as an earlier use has left it
    player_.Tap("GO_Hero");
    // The value is still 1, although it was 1 before the use. Adding to it would have given 2.
    EXPECT_EQ(role.GetData(BattleProperty::MustHit), 1);
    FightUntil([&] { return role.ActiveSkill->CD > 0; });
    EXPECT_EQ(Hud().Owner().FindBelow("uAuto_Tran_SkillRoleAnim")->FindBelow("progress")->Get<Image>()->Fill(), 0);
    EXPECT_FALSE(Sees("tipNode"));
}

TEST_F(FightWalk, TheLeaderWaitsForHisCooldownAndForThePlayersTurn) {
    EnterFight(kBossStage);
    auto& cooldown = Battle().RoleData->ActiveSkill->CD;
    // The two refusals are tested apart: first the cooldown during the player's turn, then the
    // enemy's turn with the cooldown gone.
    cooldown.SetValue(1);
    player_.Tap("GO_Hero");
    ExpectToast("ROLE_SKILL_CANNOUT_USE_AGAIN");
    cooldown.SetValue(0);
    player_.Tap("Rect_turn");
    FightUntil([] { return Board().FightStart && Board().CurCamp == eCamp::Enemy; });
    player_.Tap("GO_Hero");
    ExpectToast("CURRENT_NOT_MINE_TURN");
}

TEST_F(FightWalk, TheBossPanelShowsItsLinesBuffsAndSkills) {
    EnterFight(kBossStage);
    SkipToLastWave();
    // The result of the search is used without a check, so the wave with the boss must have been
    // reached before.
    auto& boss = **std::ranges::find_if(Battle().EnemyData, &EnemyDataEx::IsBoss);
    Lay(202, boss);
    Lay(201, boss);
    Lay(101, *Battle().CardData.front());
    Wait(2);

    SettleHealth(boss, 10 - boss.curShowHp);
    // The health falls through several bars one after the other, so the wait grows with their
    // number.
    Wait(boss.EnemyInfo.HPBars);
    EXPECT_EQ(TextOf("Txt_BossHP"), fmt::format("10/{}", boss.MaxHp));
    const auto bar = Hud().Owner().FindBelow("bossHP")->GetBelow<Com_EffectProgressBar>().front();
    // The bar shows the part of the current line and not of the whole health. With 1000 health in
    // 5 lines, a line holds 200, and the remaining 10 fill 10 * 5 / 1000 = 0.05 of it.
    EXPECT_NEAR(bar->ShownFraction(), 10.0 * boss.EnemyInfo.HPBars / boss.MaxHp, 1e-4);

    Tap("Tran_buffbg");
    EXPECT_TRUE(Sees(Saying("Cracked")) && Sees(Saying("Nettles")));
    Tap("Tran_BuffTips");
    Tap("Tran_Skillbg/BossSkillMoveOn");
    ExpectPage("Page_BossSkillTips");
    Tap("Page_BossSkillTips/GO_Mask");
    ExpectClosed("Page_BossSkillTips");
}

TEST_F(FightWalk, TheHealthOfAnEnemyCanBeReadBelowItsBuffs) {
    EnterFight(kEasyStage);
    auto& enemy = *Battle().CurEnemy();
    for (const int buff : {201, 202, 204}) Lay(buff, enemy);
    Wait(2);
    const auto icons = player_.All("BuffIconAnim");
    EXPECT_EQ(icons.size(), 3u);
    for (const auto& icon : icons) {
        const auto health = icon->GetInParents<ModleHeadData>()->Owner().FindBelow("hp");
        // Screen coordinates grow upwards, so the lower edge of each icon must not be below the
        // upper edge of the health bar of the same enemy.
        EXPECT_GE(sight::ScreenRect(*icon)->min.y, sight::ScreenRect(*health)->max.y);
    }
}

TEST_F(FightWalk, OnlyTheFirstOfSeveralBossesGetsThePanel) {
    EnterFight(kTwoWaveStage);
    const auto enemies = Battle().GetCurWellenEnemy();
    const std::vector<EnemyDataEx*> wave(enemies.begin(), enemies.end());
    // Makes the whole wave bosses and then announces it again, so that the page builds its health
    // bars anew.
    for (auto* enemy : wave) enemy->IsBoss = true;
    PostBattleEvent(msg::MgrToUI_InitEnmeyHp, wave);
    Wait(1);
    EXPECT_EQ(TextOf("Txt_EnemyName"), std::string(wave.at(0)->EnemyInfo.Name));
    // All but the first keep the small bar over their heads: a wave of three shows two.
    EXPECT_EQ(Count("HpBar"), std::ssize(wave) - 1);

    // Hurts the second boss only. The panel must stay full, and the change must show in the small
    // bar.
    SettleHealth(*wave.at(1), -10);
    Wait(1);
    EXPECT_EQ(TextOf("Txt_BossHP"), fmt::format("{0}/{0}", wave[0]->MaxHp));
    EXPECT_EQ(TextOf("HpBar/hp"), ToText(wave[1]->MaxHp - 10));
}

TEST_F(FightWalk, ABoostedSkillSendsTheBarAwayAndAShieldHasItsOwnBar) {
    EnterFight(kBossStage);
    SkipToLastWave();
    auto& card = *Battle().CardData.front();
    card.TriggerBoost(false);
    Buffs().Fire(Buffs().AddBuff(*BuffDataEx::Make(&card, 103, &card, 0)));
    Wait(2);
    EXPECT_TRUE(Sees("boostHeadBoder") && Sees("GO_Shield/playerShield"));
    // Opens a tip beforehand, so that the check below can show that firing the skill takes it away
    // together with the bar.
    Hud().Cards().ShowTip(*card.SkillOrderList()[1], {600, 100});
    Settle();

    // The boost must have turned the second skill into an end skill. Otherwise the bar would have
    // no reason to leave.
    ASSERT_TRUE(card.GetSkill(false)->IsEndSkill);
    Fire(card, false);
    player_.Wait(0.4);
    EXPECT_FALSE(Sees("upSkill") || Sees("GO_SkillTips"));
    FightUntil(FightWaitsForPlayer);
    EndShield(card);
    Wait(2);
    EXPECT_TRUE(Sees("upSkill"));
    // The bar is back, but this card has already acted in the turn.
    EXPECT_FALSE(ButtonOf(card, true)->Usable() || Sees("GO_Shield/playerShield"));
}

TEST_F(FightWalk, TheBarComesBackAfterAChainWhetherItHappensOrNot) {
    EnterFight(kBossStage);
    SkipToLastWave();
    Wait(1);
    CancelBoosts();
    auto& cards = Battle().CardData;
    // Just one card supports now, so firing it offers a chain to the others, and the bar must
    // return after it.
    cards[0]->GetSkill(true)->mIsSupportSkill = true;
    Fire(*cards[0], true);
    FightUntil(FightWaitsForPlayer);
    Wait(1);
    EXPECT_TRUE(ButtonOf(*cards[1], true)->Usable() && Sees("upSkill"));

    int ended = 0;
    const auto strip = Hud().Owner().GetBelow<ChainAttack>().front();
    // Both pairs are shown in the same moment, the first two cards and the next two. Each must
    // appear and each must report its end, or a fight waiting for the second would stand still.
    for (const int first : {0, 2}) strip->Show(cards[first]->CardInfo, cards[first + 1]->CardInfo, [&] { ++ended; });
    player_.Wait(0.4);
    EXPECT_EQ(Count("trigger"), 2);
    Wait(1);
    EXPECT_EQ(ended, 2);
    EXPECT_FALSE(Sees("Tran_ChainAttack/bg"));
}

TEST_F(FightWalk, AutomaticPlayThatIsOnlyOnDuringACutinLeavesThePlayerHisTurn) {
    EnterFight(kBossStage);
    CancelBoosts();
    auto& cards = Battle().CardData;
    cards[0]->TriggerBoost(false);
    ASSERT_TRUE(cards[0]->GetSkill(false)->IsEndSkill);
    Battle().RoleData->ActiveSkill->CD.SetValue(0);
    // The leader goes first, because his skill leaves the card free to act. The other way round,
    // the card could not be seen as usable in either round.
    for (const bool byLeader : {true, false}) {
        SCOPED_TRACE(byLeader ? "the leader's" : "a card's");
        byLeader ? player_.Tap("GO_Hero") : Fire(*cards[0], false);
        player_.Wait(0.3);
        // The taps below have to fall into the cutin, so the test stops if it has not begun.
        ASSERT_TRUE(Board().ClickRole);
        // The first tap switches automatic play on and the second switches it off again while the
        // cutin still runs.
        for (int tap = 0; tap < 2; ++tap) {
            player_.Tap("Tran_AutoFight");
            player_.Wait(0.3);
        }
        FightUntil(FightWaitsForPlayer);
        Wait(1);
        EXPECT_TRUE(Sees("upSkill") && ButtonOf(*cards[1], true)->Usable());
        EXPECT_EQ(ButtonOf(*cards[0], true)->Usable(), byLeader) << "it has acted";
    }
    // The turn must still be in the player's hands, so ending it leads to turn 2.
    player_.Tap("Rect_turn");
    FightUntil([] { return Board().Turn == 2; });
}

TEST_F(FightWalk, AGuildFightShowsItsDamageAndIsNeverLost) {
    EnterCity();
    ModelManager::Instance().FightSource = pb::GUILD_MODEL;
    Begin(kBossStage);
    EXPECT_EQ(TextOf("Txt_HistoryHurt"), "0");
    LoseFight();
    // The player has lost all his health, yet a guild fight is reported as won.
    EXPECT_TRUE(OnlyResult().win());
}

TEST_F(FightWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    ModelManager::Instance().FightSource = kNoPage;
    Roam(60, [this] { Begin(kBossStage); });
}

TEST_F(FightWalk, TappingAnythingAtAnyTimeNeverHoldsTheFight) {
    EnterFight(kBossStage);
    // The lower skill is listed twice, which makes it twice as likely as any other control.
    const std::array controls{"upSkill", "downSkill", "downSkill", "GO_Hero", "Img_Multiple", "Tran_AutoFight"};
    std::minstd_rand chance(3);
    // The moves are limited to 150 steps of 0.15, which is 22.5 seconds, and end earlier if the
    // fight does.
    for (int move = 0; move < 150 && Board().IsFighting; ++move) {
        const auto found = player_.All(controls[chance() % controls.size()]);
        // Without a match the move only lets time pass. Drawing from an empty list would also
        // divide by zero.
        if (!found.empty()) {
            const Vec3 point = pages_.UICamera()->WorldToScreen(found[chance() % found.size()]->Position());
            player_.Down({point.x, point.y});
            player_.Up();
        }
        engine_.Step(0.15);
    }
    if (Board().IsFighting) PlayFightOut();
    FightUntil([] { return Board().BattleEnd; });
    // Only the check inside is wanted here: exactly one result was sent, whether won or lost.
    OnlyResult();
}

TEST_F(FightWalk, ANumberShowsAllItsDigitsAndGoesEvenWhenItIsZero) {
    EnterFight(kEasyStage);
    const auto& enemy = *ModelOf(*Battle().CurEnemy());
    // Four digits test that none is dropped, and zero that a number without damage is shown and
    // cleared away too.
    for (const int damage : {1234, 0}) {
        TotalHurtUpdate::Show(enemy, {.damage = damage}, 1, false);
        player_.Wait(0.45);
        EXPECT_TRUE(Sees(Saying(fmt::format("-{}", damage))));
        player_.Wait(1);
        EXPECT_EQ(enemy.HpParent->ChildCount(), 0);
    }
}

TEST_F(FightWalk, ANewMaximumWithTheSameFractionStillLetsTheRoundBegin) {
    EnterFight(kEasyStage);
    Board().SubAp(Board().CurAp);
    Wait(2);
    int answers = 0;
    // Declared after the counter, so it is destroyed first and the listener never outlives the
    // variable it writes to.
    Scope listening;
    listening.Listen(msg::MgrToState_EndAP, [&] { ++answers; });
    Board().MaxAp += 2;
    // The bar's fraction does not move: with a maximum of 5 it goes from 0/5 to 0/7, and both are
    // 0. The round waits for the answer all the same, so it must come, and only once.
    Board().AddAp(0);
    EXPECT_EQ(answers, 1);
}

} // namespace
} // namespace game
