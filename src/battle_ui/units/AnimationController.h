#pragma once
#include <string>
#include <vector>

#include "battle/BattleTypes.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "tables/Descriptions.h"

namespace game {

struct CardSkinCSVDataInfo;

/// The component on the model of a card or an enemy. It knows who the unit is, and plays its entry, its reactions and
/// its death. Skills are played by the SkillSequence beside it.
class AnimationController final : public Component {
public:
    // --- Who it is ---------------------------------------------------------------------------------------------------

    /// The unit of this model. Null in the arena, whose fights have no units.
    EntityTemplateEx* Entity = nullptr;
    eCamp E_Camp = eCamp::Unknow;
    int E_pos = 0;
    IAssetInfo cardData;
    std::string AnimModleID;
    /// The one model that is turned round to face the cards, and that has an effect for its shield. All others are
    /// mirrored.
    bool IsSpecial = false;
    bool IsDead = false;

    void Init(CardDataEx& card, const CardSkinCSVDataInfo& skin);
    void Init(EnemyDataEx& enemy);
    float RoleSize() const { return roleSize_; }
    /// A boss that stands on the place of the boss, whatever its position.
    bool IsFullScreen() const { return fullScreen_; }
    /// Model and position, for the log.
    std::string ToString() const;

    // --- Its parts, each of which may be absent ----------------------------------------------------------------------

    Ref<engine::Animator> Animator;
    Ref<Renderable> Renderer;
    Ref<SpriteRenderer> Img_Shadow;
    /// The parent of its numbers. Set by its head anchor on the battle page.
    Ref<Node> HpParent;
    /// What stands behind it during a skill that plays alone.
    Ref<Node> CutinBg;

    /// The targets of the skill that it played last.
    std::vector<Ref<AnimationController>> CurTargetControler;

    // --- What it does ------------------------------------------------------------------------------------------------

    /// Comes onto its node. `done` is called once and never inside this call, whatever the model's clips lack.
    void OnEnter(Action done = {});
    void OnWalk() { SetFlag("Walk", true); }
    void OnStop() { SetFlag("Walk", false); }
    void onDizzy() { SetFlag("Dizzy", true); }
    void outDizzy() { SetFlag("Dizzy", false); }
    /// Flinches, unless it is already doing so.
    void OnHurt();
    /// Turns red for a moment.
    void Flash();
    /// Starts the clip of a skill's action. Without a skill it is only a gesture: nothing moves and nobody is hit.
    void PlayAction(std::string_view action);
    /// Puts the figure into the pose of the dead, without what OnDeath does beside that.
    void PlayDeath() { SetFlag("Death", true); }
    /// Falls. An enemy then fades and is destroyed; a card stays.
    void OnDeath();
    /// Shows or hides the figure, but not what hangs on it.
    void SetActive(bool active);
    /// Hides the figure together with what hangs on it.
    void HideEntity();
    /// The order in which the figure is drawn among the others.
    void SetLayer(int order);
    /// Raises the dust of the scenery, if that has any.
    void PlayJumpEffect();
    /// Slow motion for the whole fight. It also ends with the skill, and with the unit.
    void SlowStart();
    void SlowEnd();

    void OnWake() override;
    void OnDestroyed() override;
    /// Lists the marks of the entry, of sounds and of slow motion.
    static void Describe(Fields& fields);

private:
    void Bind(EntityTemplateEx& unit, IAssetInfo row, bool useShadow);
    void SetFlag(std::string_view flag, bool on);
    void SetColor(Color color);
    Tween BlendColor(Color from, Color to, float seconds);
    std::shared_ptr<const AnimationClip> EntryClip() const;

    Routine Enter();
    void Arrive();
    Routine Flinch();
    Routine FadeCorpse();

    // The marks of its clips.
    void IntoStart();
    void IntoEnd(float withDust);
    void EnterEffect();

    float roleSize_ = 1;
    bool fullScreen_ = false, jumpsIn_ = false, slowsTime_ = false;
    Action entered_;
    RoutineHandle flinch_;
    Tween entry_, shadowFade_, tint_;
};

} // namespace game
