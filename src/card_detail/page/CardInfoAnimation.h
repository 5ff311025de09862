#pragma once
#include <initializer_list>
#include <vector>

#include "framework/objects/AnyNode.h"
#include "ui/kit/Scope.h"

namespace game {

/// How a widget of a tab comes and goes.
enum class ECardAniData {
    Top,       ///< drops in from above
    TitleBar,  ///< fades in at once
    TitleLine, ///< is drawn from its pivot, after the titles
    Text,      ///< slides in from the left, one after another
    Item,      ///< fades in, one after another
    GoldNum,   ///< rises
    SureBtn,   ///< fades in
    SkiiIcon,  ///< fades in
    Labels,    ///< fades in slowly
    LikingBar, ///< the text and the ground of a bar: they fade in one after another, and out together
    LikingFill ///< the fill of that bar: it grows from its pivot, after them
};

/// Plays the widgets of one tab in and out. Widgets that slide must not be children of a row or a column.
class CardInfoAnimation {
public:
    /// Adds widgets to a group. Where they lie at their first animation is their home.
    void SetActionAniData(ECardAniData group, std::initializer_list<AnyNode> elements);
    /// Takes the place of the animation that is running. Hidden widgets take no turn, and are put at home.
    void Play(bool isForward);
    /// Ends the animation, with all widgets at home.
    void KillAllAni();

private:
    struct Element {
        ECardAniData group;
        Ref<Node> node;
        std::optional<Vec2> home{};
    };

    std::vector<Element> elements_;
    Scope playing_;
};

} // namespace game
