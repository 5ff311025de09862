/*
 * Plays the short animations that mark the start of a fight, a change of turn and a growing combo.
 * Each component subscribes to its battle event when it is created and plays a tween when the
 * event arrives. The two banners also answer: when their sequence completes they hide their node
 * and post an event with the same stage, so a banner that is cut short sends no answer. The combo
 * counter only displays and can be restarted at any moment.
 */
#include "battle_ui/hud/Banners.h"

#include "battle/BattleEvents.h"
#include "battle/skills/DamageFormula.h"
#include "framework/audio/GameAudioMgr.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

// Horizontal distance from the centre at which a turn banner starts, and at which it leaves on the
// other side.
constexpr float kBannerRunUp = 700;

} // namespace

ENGINE_COMPONENT(Com_BattleStart);
ENGINE_COMPONENT(Com_BattleTurn);
ENGINE_COMPONENT(ComboShow);

// --- Com_BattleStart -------------------------------------------------------------------------------------------------

void Com_BattleStart::OnCreate() {
    WhileAlive(msg::MgrToUI_BattleStart, [this](const Event& event) { Play(event.Data<BattleStage>()); });
}

void Com_BattleStart::Play(const BattleStage& stage) {
    GameAudioMgr::Instance().Play("ui_sound_effect_fight", 0.6f, false, soundType::Other);
    frame->Owner().SetActive(true);
    frame->SetAlpha(0);
    Tran_Emblem->SetLocalScale(2.5f);
    const auto banner = Sequence()
                            .Append(FadeTo(Ref<FadeGroup>(frame), 1, 0.15f))
                            .Join(ScaleTo(Tran_Emblem, 1, 0.35f).Ease(Ease::OutBack))
                            .Interval(0.6f)
                            .Append(FadeTo(Ref<FadeGroup>(frame), 0, 0.5f))
                            .Interval(0.5f);
    // The stage is captured by value because this runs about two seconds later, long after the
    // event that carried it has been handled.
    WhileAlive().Own(banner).OnComplete([this, stage] {
        frame->Owner().SetActive(false);
        PostBattleEvent(msg::UIToState_BattleStart, stage);
    });
}

// --- Com_BattleTurn --------------------------------------------------------------------------------------------------

void Com_BattleTurn::OnCreate() {
    WhileAlive(msg::MgrToUI_PlayTurn, [this](const Event& event) { Play(event.Data<BattleStage>()); });
}

// Each banner comes from the side that it announces.
void Com_BattleTurn::Play(const BattleStage& stage) {
    const bool isEnemy = stage.Camp == eCamp::Enemy;
    const Ref<FadeGroup> group = isEnemy ? EnemyTurn : PlayerTurn;
    const Ref<Node> node = group->Owner();
    // The player's banner runs from -700 through 0 to 700, the enemy's from 700 through 0 to -700.
    const float from = isEnemy ? kBannerRunUp : -kBannerRunUp;
    node->SetActive(true);
    node->SetAnchoredPosition({from, node->AnchoredPosition().y});
    group->SetAlpha(0);
    const auto banner = Sequence()
                            .Append(MoveAnchoredXTo(node, 0, 0.25f).Ease(Ease::OutQuad))
                            .Join(FadeTo(group, 1, 0.2f))
                            .Interval(0.6f)
                            .Append(MoveAnchoredXTo(node, -from, 0.25f).Ease(Ease::InQuad))
                            .Join(FadeTo(group, 0, 0.25f));
    WhileAlive().Own(banner).OnComplete([node, stage] {
        node->SetActive(false);
        PostBattleEvent(msg::UIToState_PlayTurn, stage);
    });
}

// --- ComboShow -------------------------------------------------------------------------------------------------------

void ComboShow::OnCreate() {
    WhileAlive(msg::MgrToUI_UpdateCombo, [this](const Event& event) { UpdateCombo(event.Data<int>()); });
    UpdateCombo(0);
}

void ComboShow::UpdateCombo(int count) {
    // Ending the old motion keeps the previous pulse from hiding the effect that this update
    // starts. An interrupted pulse never reaches its own hiding step, so the next line does that.
    motion_.End();
    effect->SetActive(false);
    // The number shows from a combo of 1, its background only from 3.
    bg->SetActive(count > 2);
    Tran_Counter->SetActive(count > 0);
    if (count < 1) return;

    Count->SetText(ToText(count));
    // The factor is asked for with the hits before this one: a combo of 3 shows ComboFactor(2).
    time->SetText(
        LocalizationManager::GetFormatLocalString("UI_BATTLE_COMMBO_HURT_TIME", DamageFormula::ComboFactor(count - 1)));
    Count->Owner().SetLocalScale(1.8f);
    motion_.Own(ScaleTo(Count->Owner(), 1, 0.25f).Ease(Ease::OutBack));
    PlayEffect();
}

void ComboShow::PlayEffect() {
    effect->SetActive(true);
    effect->SetLocalScale(0.4f);
    motion_.Own(ScaleTo(effect, 1.2f, 0.25f).OnComplete([this] { effect->SetActive(false); }));
}

} // namespace game
