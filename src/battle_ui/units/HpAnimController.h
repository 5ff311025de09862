#pragma once
#include "battle/skills/SkillResult.h"
#include "battle_ui/units/AnimationController.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"

namespace game {

/// A number that floats over a unit for a second: one hit of several, a healing or a miss. It comes from the pool, and
/// goes back when both its animation and its fade have ended. A unit that has no anchor for numbers shows none.
class HpAnimController final : public Component {
public:
    /// Shows the damage without the part that is owed to the element.
    static void ShowHit(const AnimationController& unit, const DamageData& hit);
    static void ShowCure(const AnimationController& unit, int amount);
    static void ShowMiss(const AnimationController& unit);
    /// Returns all that are shown to the pool.
    static void Clear();

    static void Describe(Fields& fields);

private:
    static Ref<HpAnimController> Load(const AnimationController& unit);
    void Show(Node& part, Graphic& graphic, std::string_view animation);
    void Release();

    View<Node> Miss{this, "Miss"}, Sub{this, "Sub"}, Add{this, "Add"};
    View<Image> MissSprite{this, "MissSprite"};
    View<Text> SubText{this, "SubText"}, AddText{this, "AddText"};
    View<SkeletonGraphic> skeletonAnimation{this, "skeletonAnimation"};

    /// The seconds until the number has faded, and until it begins to.
    float totalTime = 1, waitTime = 0.15f;
    Tween fade_;
};

} // namespace game
