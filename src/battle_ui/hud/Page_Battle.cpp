/*
 * Builds the main page of a fight and ties its widgets to the blackboard. OnCreate registers the
 * listeners, and most of them reread the board when an event comes instead of trusting a payload.
 * Some traffic goes the other way: the end-turn button and the finished action-point bar post
 * events that the fight's states wait for. OnBattleOver takes the controls out of charge and
 * passes the result on.
 */
#include "battle_ui/hud/Page_Battle.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleTest.h"
#include "battle/record/BattleResultManager.h"
#include "battle_ui/hud/HudAssets.h"
#include "battle_ui/result/ResultRules.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "engine/ui/Layout.h"
#include "guild/model/GuildManager.h"
#include "missions/model/WorldBossManager.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

/// How far from the right edge the middle of the button lies, inside the screen or outside it.
constexpr float kEndTurnX = 105;

/// The damage that the player has dealt to this enemy in earlier fights. None where that isn't counted.
std::optional<std::int64_t> RecordedDamage(pb::ModelType source) {
    // Where damage is counted, a missing record gives 0 and the panel stays visible. An empty
    // result, for other sources, makes InitDamagePanel hide it.
    if (source == pb::GUILD_MODEL) {
        const auto* member = GuildManager::Instance().SelfGuildPlayerInfo();
        return member ? member->hurt() : 0;
    }
    if (source == pb::WORLD_BOSS_MODEL) {
        const auto& rank = WorldBossManager::Instance().mineRank;
        return rank ? rank->hurt() : 0;
    }
    return {};
}

void EndTurnByHand() {
    const auto& board = Board();
    // Automatic play is tested first, so a tap then does nothing at all, without the message about
    // the other side's turn.
    if (board.CurOperation == eBattleOperation::Auto) return;
    if (board.CurCamp != eCamp::Player) return Toast("NOT_IN_MINE_TURN");
    if (board.FightStart) PostBattleEvent(msg::MgrToState_EndTurn);
}

} // namespace

ENGINE_COMPONENT(Page_Battle);

void Page_Battle::OnCreate() {
    InitEndTurn();
    InitCounters();
    InitSidePanel();
    InitDamagePanel();
    // The side panel starts with zeros from InitSidePanel; the real values are drawn once the card
    // bar has been built.
    cards->Build([this] {
        ShowHealth();
        ShowAp();
    });

    Tap(Tran_Property, [this] { OpenElementChart(Tran_Property); });
    Tap(Tran_BuffTips, kPlain, [this] { Tran_BuffTips->SetActive(false); });
    heads->OnBuffsTapped = std::bind_front(&Page_Battle::ShowBuffTip, this);
    WhileAlive(msg::MgrToUI_BattleOver, [this](const Event& event) { OnBattleOver(event.Data<bool>()); });
    WhileAlive(BattleTest::kHideUI,
               [this](const Event& event) { Tran_WillHide->SetLocalScale(event.Data<bool>() ? 0.f : 1.f); });
}

void Page_Battle::OnOpenUI() {
    UIBase::OnOpenUI();
    // The page can be opened again after the result was sent, and then the controls must stay out
    // of charge.
    controls->SetInCharge(!Board().isSendBattleOver);
}

void Page_Battle::OnCloseUI() {
    UIBase::OnCloseUI();
    auto& pages = UIManagerEx::Instance();
    // These tips are closed by name and type at the root, as closing this page doesn't reach them.
    pages.closeUIInRoot("Page_PropertyRestraintTips");
    pages.closeUIInRoot<Page_BossSkillTips>();
    controls->SetInCharge(false);
}

void Page_Battle::InitEndTurn() {
    Tap(Rect_turn, EndTurnByHand);
    // The mere presence of data means "show"; its content isn't read.
    WhileAlive(msg::MgrToUI_CircleSwitch, [this](const Event& event) { ShowEndTurn(event.HasData()); });
}

void Page_Battle::InitCounters() {
    const auto showWave = [this](int wave) {
        Txt_wllenTime->SetText(Format("{0}/{1}", wave, Board().Sent().MaxWellen));
    };
    WhileAlive(msg::MgrToUI_UpdateWellen, [showWave](const Event& event) { showWave(event.Data<int>()); });
    showWave(0);

    const auto showTurn = [this](int turn, int) {
        // A turn of 0 reads as 1.
        Txt_TimeVal->SetText(Format("{0}/{1}", std::max(turn, 1), BattleDataBorad::MAX_TURN));
    };
    WhileAlive().Listen(Board().Turn.OnChange, showTurn);
    Board().Turn.Fresh(showTurn);
}

void Page_Battle::InitSidePanel() {
    playerHP->Init(0, 1);
    Txt_HPValue->SetText(Format("0/{0}", Board().MaxHP));
    for (const auto name : {msg::MgrToUI_UpdateHp, msg::MgrToData_AddShieldEff, msg::MgrToData_RemoveShieldEff})
        WhileAlive(name, [this] { ShowHealth(); });

    playerAP->Init(0, 1);
    ShowApText(0);
    WhileAlive(msg::MgrToUI_RecoverAp, [this] { ShowAp(); });
    // The first skill of a turn waits for this.
    WhileAlive().Listen(playerAP->OnValueChage, [](bool finished, float) {
        // Reports from the middle of the animation are skipped, so the event goes out when the bar
        // has come to rest.
        if (finished) PostBattleEvent(msg::MgrToState_EndAP);
    });
}

void Page_Battle::InitDamagePanel() {
    const auto recorded = RecordedDamage(ModelManager::Instance().FightSource);
    Txt_HistoryHurt->Owner().Parent()->SetActive(recorded.has_value());
    if (!recorded) return;
    Txt_HistoryHurt->SetText(ToText(*recorded));
    Txt_CurrHurt->SetText("0");
    WhileAlive(msg::MgrToUI_FreshCurrentDamage,
               [this] { Txt_CurrHurt->SetText(ToText(BattleResultManager::Instance().EnemyHurt())); });
}

void Page_Battle::ShowHealth() {
    const auto& board = Board();
    playerShield->Fresh(board.CurShowShield, board.MaxShield);
    playerHP->UpdateValue(static_cast<float>(board.CurShowHP), static_cast<float>(board.MaxHP));
    // Shown health may fall below zero: -20 of 500 reads "0/500".
    Txt_HPValue->SetText(Format("{0}/{1}", std::max(board.CurShowHP, 0), board.MaxHP));
}

void Page_Battle::ShowAp() {
    ShowApText(Board().CurAp);
    playerAP->UpdateValue(static_cast<float>(Board().CurAp), static_cast<float>(Board().MaxAp));
}

void Page_Battle::ShowApText(int ap) { Txt_APValue->SetText(Format("{0}/<size=24>{1}</size>", ap, Board().MaxAp)); }

void Page_Battle::ShowEndTurn(bool shown) {
    // The flag starts as true, matching a button that begins on screen, so a first request to show
    // it changes nothing and a first request to hide it slides it out.
    if (std::exchange(showCircleSwitch_, shown) == shown) return;
    // An unfinished slide would otherwise pull the button towards the opposite side.
    endTurnSlide_.Kill();
    endTurnSlide_ = MoveAnchoredXTo(Rect_turn, shown ? -kEndTurnX : kEndTurnX, 0.5f).Ease(Ease::OutQuad);
}

void Page_Battle::ShowBuffTip(const std::vector<int>& buffIds, Vec2 screenPoint, Vec2 offset) {
    Tran_BuffTips->SetActive(true);
    buffs_.Show(buffIds, [](SkillBuffTip& row, int id) { row.Fresh(id); });
    // PlaceTipAt reads the size of the tip, which is right only after the new rows have been laid
    // out.
    RebuildLayout(BattleBuffTips);
    PlaceTipAt(*BattleBuffTips, screenPoint, offset);
}

void Page_Battle::OnBattleOver(bool won) {
    controls->SetInCharge(false);
    controls->Resume();
    // A defeat counts as a win where the source of the fight can't be lost; for other sources the
    // outcome is passed on unchanged.
    Battle().BattleOver(won || !resultRules::CanBeLost(ModelManager::Instance().FightSource));
}

} // namespace game
