#pragma once
#include "battle_ui/stage/BattleEffect.h"

namespace game {

struct SkillCSVDataInfo;

/// What a grand skill does to the whole stage: its backdrop, the close-up and the shake of the camera. It sits on the
/// caster's model and is driven by the SkillSequence there.
class SkillStaging final : public Component {
public:
    /// Fades the row's cut-in effect in. A skill with one target then puts both at their side points, as in a duel.
    void ShowBackdrop(const SkillCSVDataInfo& row);
    /// Fades it out, and puts those who were moved back on their nodes.
    void HideBackdrop();
    void ToggleBackdrop(const SkillCSVDataInfo& row) { backdrop_ ? HideBackdrop() : ShowBackdrop(row); }

    /// The camera closes in on the unit and follows its child "Shock", whose scale is the zoom; or it goes home.
    void ToggleCloseUp() { closeUp_ ? EndCloseUp() : StartCloseUp(); }

    void StartShake(const SkillCSVDataInfo& row);
    void EndShake(const SkillCSVDataInfo& row);

    /// Ends all that is still on.
    void End();

    void OnWake() override;
    void OnLateFrame() override;

private:
    void StandApart();
    void StartCloseUp();
    void EndCloseUp();
    Tween Glide(Vec3 position, float size);
    void SetCameraSize(float size);
    void StopShake();

    Ref<AnimationController> unit_;
    Ref<Node> cameraBone_;
    Ref<BattleEffect> backdrop_, shake_;
    std::vector<Ref<Node>> movedApart_;
    bool closeUp_ = false, follows_ = false, shaking_ = false;
    Tween fadeIn_, glide_;
};

} // namespace game
