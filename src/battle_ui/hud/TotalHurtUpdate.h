#pragma once
#include "battle/skills/SkillResult.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"
#include "ui/kit/Scope.h"

namespace game {

class AnimationController;

/// One digit of a damage number on its way to its place.
class TotalHpTarget final : public Component, public OwnsWidgets {
public:
    /// Flies from `x + offset` to `x`, and stays there until it is returned to the pool.
    Tween Run(char digit, float x, float offset, Color color);

private:
    View<Text> text{this, "Char"};
};

/// A damage number over a unit, whose digits fly in one by one. It returns to the pool by itself.
class TotalHurtUpdate final : public Component, public OwnsWidgets {
public:
    /// Shows one hit, or with `showTotal` the sum of a skill. A unit that has no anchor for numbers shows none.
    static void Show(const AnimationController& unit, const DamageData& damage, float size, bool showTotal);
    /// Removes all numbers.
    static void Clear();

private:
    void Start(const DamageData& damage, bool showTotal, bool onPlayer);
    void LaunchDigit(size_t index);
    void OnTargetComplete(size_t index);
    void OnFade();
    void Release();

    View<FadeGroup> group{this, "group"};
    View<Text> text{this, "text"}, tempText{this, "tempText"}, exposeTxt{this, "exposeTxt"};
    View<Node> total{this, "total"}, exposeObj{this, "exposeObj"};
    View<Image> exposeSpr{this, "exposeSpr"};
    std::string digits_;
    /// The digits that still fly, by their index. Absent once a digit has landed.
    std::vector<Ref<TotalHpTarget>> flying_;
    Scope motion_;
};

} // namespace game
