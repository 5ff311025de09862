#pragma once
#include <string>
#include <vector>

#include "battle/BattleTypes.h"
#include "engine/draw/SpriteRenderer.h"
#include "tables/Descriptions.h"

namespace game {

struct CardSkinCSVDataInfo;

/// On the model of a card or an enemy, which hangs on the node of its position: who it is, and how it shows itself.
class AnimationController final : public Component {
public:
    // --- Who it is ---------------------------------------------------------------------------------------------------

    /// Null in the arena, whose fights have no units.
    EntityTemplateEx* Entity = nullptr;
    eCamp E_Camp = eCamp::Unknow;
    int E_pos = 0;
    IAssetInfo cardData;
    std::string AnimModleID;
    /// The one model that is turned round to face the cards; all others are mirrored.
    bool IsSpecial = false;

    void Init(CardDataEx& card, const CardSkinCSVDataInfo& skin);
    void Init(EnemyDataEx& enemy);

    // --- Its parts, each of which may be absent ----------------------------------------------------------------------

    Ref<Renderable> Renderer;
    Ref<SpriteRenderer> Img_Shadow;
    /// What stands behind it during a skill that plays alone.
    Ref<Node> CutinBg;

    // --- What it does ------------------------------------------------------------------------------------------------

    /// The targets of the skill that it played last.
    std::vector<Ref<AnimationController>> CurTargetControler;

    /// From then on it stands on its node.
    void OnEnter();
    void OnWalk() { Loop("walk"); }
    void OnStop() { Loop("idle"); }
    /// An enemy leaves the field; a card stays.
    void OnDeath();
    /// Shows or hides the figure, but not what hangs on it.
    void SetActive(bool active);

    void OnWake() override;

private:
    void Bind(EntityTemplateEx& unit, IAssetInfo row, bool useShadow);
    void Loop(std::string_view animation);
};

} // namespace game
