#pragma once
#include "battle/stage/BattleView.h"
#include "battle_ui/stage/BattleEffect.h"
#include "battle_ui/units/CrystalRoleController.h"

namespace game {

/// Shows a fight in the scene "Battle_new": scenery, figures, camera, mask and cut-ins. The events of the bus are
/// answered by Page_Battle. What has no art is played without.
class StageBattleView : public BattleView {
public:
    /// The figure of the crystal, which is set while its buff lasts.
    Ref<CrystalRoleController> CurCrystal;

    void LoadStage(const StageCSVDataInfo& stage, Action done) override;
    void LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) override;
    std::unique_ptr<UnitView> LoadEnemy(EnemyDataEx& enemy) override;
    void PlayCutin(SkillDataEx& skill) override;

    void ZoomCamera(float size, float seconds) override;
    void ResetCamera() override;
    void SetWalking(bool walking) override;
    void Strike(const EntityTemplateEx& caster) override;
    void ShowCards(bool shown, float speed, bool fresh) override;
    void ShowMask(bool shown) override;
    void Focus(std::span<EntityTemplateEx* const> units, bool replace) override;
    void ShowCrystal(bool shown) override;
    void CrystalStrikes() override;

private:
    /// Loads hold on to it weakly, and so know when they come too late.
    std::shared_ptr<bool> alive_ = std::make_shared<bool>();
    Ref<BattleEffect> mask_;
    Tween maskComes_, maskGoes_;
};

} // namespace game
