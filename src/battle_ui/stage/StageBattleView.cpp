/*
 * Carries out what a fight wants shown by passing each request to the stage, the models, the
 * camera, the moving scenery or the battle page. Results of asynchronous loads are delivered only
 * while alive_ still exists, so nothing reaches a view that is gone. Mask and focus share the
 * layers of BattleLayerUtil: the end of the mask's fade-out resets them, which is why ShowMask and
 * Focus both finish a running fade-out before they go on.
 */
#include "battle_ui/stage/StageBattleView.h"

#include "battle/BattleEvents.h"
#include "battle/units/Units.h"
#include "battle_ui/hud/Page_Battle.h"
#include "battle_ui/stage/BattleCamera.h"
#include "battle_ui/stage/BattleLayerUtil.h"
#include "battle_ui/units/Models.h"
#include "battle_ui/units/UnitFigure.h"
#include "framework/scenery/Drifting.h"
#include "framework/scenery/MobileBG.h"
#include "tables/cards/Card.h"

namespace game {
namespace {

constexpr int kMaskPoint = 2;
constexpr float kMaskSeconds = 0.2f;
constexpr std::string_view kMaskColor = "_Color";
constexpr Color kUnseen{1, 1, 1, 0};

} // namespace

void StageBattleView::LoadStage(const StageCSVDataInfo& stage, Action done) {
    StageManager::LoadSceneTemplate(stage, [alive = std::weak_ptr(alive_), done = std::move(done)] {
        if (!alive.expired()) done();
    });
}

void StageBattleView::LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) {
    const auto* skin = card.CardInfo.Info();
    // Without a skin row the caller still gets a figure, one without a model, and gets it inside
    // this call.
    if (!skin) return done(std::make_unique<UnitFigure>(nullptr));
    // The card is held by reference until the model has loaded, so it must live at least that
    // long.
    Models::LoadAsync(*skin, [alive = std::weak_ptr(alive_), &card, skin, done = std::move(done)](const auto& pattern) {
        if (!alive.expired()) done(std::make_unique<UnitFigure>(Models::PlaceCard(pattern, card, *skin)));
    });
}

std::unique_ptr<UnitView> StageBattleView::LoadEnemy(EnemyDataEx& enemy) {
    return std::make_unique<UnitFigure>(Models::LoadEnemy(enemy));
}

void StageBattleView::PlayCutin(SkillDataEx& skill) {
    const auto page = UIManagerEx::Instance().GetUI<Page_Battle>();
    // Without a page there is no player to report the end of the cut-in, so the end is posted at
    // once.
    page ? page->CutinPlayer()->Play(skill) : PostBattleEvent(msg::MgrToData_CutinUIEnd, &skill);
}

void StageBattleView::ZoomCamera(float size, float seconds) { CameraUtil::CamerScale(size, seconds); }

void StageBattleView::ResetCamera() { CameraUtil::ResetCamera(); }

void StageBattleView::SetWalking(bool walking) {
    walking ? MobileBG::AllStart() : MobileBG::AllStop();
    walking ? CloudsMovement::SpeedUp() : CloudsMovement::SpeedDown();
}

void StageBattleView::Strike(const EntityTemplateEx& caster) { PlayAttackSound(caster); }

void StageBattleView::ShowCards(bool shown, float speed, bool fresh) {
    if (const auto page = UIManagerEx::Instance().GetUI<Page_Battle>()) page->Cards().ShowCards(shown, speed, fresh);
}

void StageBattleView::ShowMask(bool shown) {
    if (!shown && maskGoes_) return; // it fades already, and then ends the focus
    // Finishing the fade-out now hides the old mask and resets the layers before a new mask is
    // played, not in the middle of it.
    maskGoes_.Complete();
    if (shown) {
        if (mask_) return;
        mask_ = BattleEffectPlayer::Play(kMaskPoint, {}, 0, false);
        if (const auto renderer = mask_ ? mask_->Renderer() : nullptr) {
            renderer->OwnMaterial().SetColor(kMaskColor, kUnseen);
            maskComes_ = ColorTo(renderer, std::string(kMaskColor), kWhite, kMaskSeconds);
        }
        return;
    }

    // Otherwise the fade-in would go on writing the same colour as the fade-out.
    maskComes_.Kill();
    // Emptied before the fade ends, so that a ShowMask(true) in the meantime plays a new mask and
    // does not return early.
    const auto mask = std::exchange(mask_, {});
    const auto takeAway = [mask] {
        if (mask) mask->Hide();
        BattleLayerUtil::ResetLayer();
    };
    const auto renderer = mask ? mask->Renderer() : nullptr;
    // With nothing to fade, the layers are still reset, and at once.
    if (!renderer) return takeAway();
    maskGoes_ = ColorTo(renderer, std::string(kMaskColor), kUnseen, kMaskSeconds).OnComplete(takeAway);
}

void StageBattleView::Focus(std::span<EntityTemplateEx* const> units, bool replace) {
    // A mask that is still going would take this focus with it.
    maskGoes_.Complete();
    if (replace) BattleLayerUtil::ResetLayer();
    for (const auto* unit : units) BattleLayerUtil::Append(ModelOf(*unit));
}

void StageBattleView::ShowCrystal(bool shown) {
    if (shown && !CurCrystal) CurCrystal = Models::CreatCryStal();
    // CurCrystal is emptied before the exit plays, so a strike no longer reaches the leaving
    // figure and a new one can be created beside it.
    if (!shown && CurCrystal) std::exchange(CurCrystal, {})->OnExit();
}

void StageBattleView::CrystalStrikes() {
    if (CurCrystal) CurCrystal->UseSkill();
}

} // namespace game
