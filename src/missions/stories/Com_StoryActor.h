#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Canvas.h"
#include "missions/model/StoryData.h"
#include "ui/figures/StaticCardController.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Where the picture of a speaker lies.
struct ActorArt {
    bool animated = false;
    /// A skeleton with its skin, or the sprite of a still picture, whose template is "Static_<asset>".
    std::string bundle{}, asset{}, skin{};

    /// Returns the picture that the script names. In a story about a unit it is always the picture of that unit.
    static ActorArt For(std::string_view scriptName);
};

/// The picture on one side of a story: a moving figure or a still picture.
class Com_StoryActor final : public UIBase {
public:
    /// Figures are drawn looking to the right, so the one on the right side is turned round.
    void FaceLeft() { SkeG_Role->Owner().SetLocalScale({-1, 1, 1}); }
    /// Shows the picture of a side with its expression, and plays its voice.
    void Show(const StorySide& side);
    /// What is not highlighted is grey.
    void Highlight(bool highlighted);
    /// Makes it invisible, and puts it there if a place is given.
    void BeginEntrance(std::optional<Vec3> from);
    /// Moves and fades at once, and shakes on arrival.
    void Move(Vec3 to, float alpha, float seconds, RoleShackType shake);
    /// Ends the shake before it, even for the kind None.
    void Shake(RoleShackType shake);
    void Clear();

private:
    void ShowFigure(const ActorArt& art, const StorySide& side);
    void ShowStill(const ActorArt& art, const StorySide& side);
    void ReleaseStill();

    View<FadeGroup> Tran_Body{this, "Tran_Body"};
    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    View<Node> Tran_Card{this, "Tran_Card"};
    Ref<StaticCardController> still_;
    std::string stillAsset_;
    /// A move belongs to the whole actor and a shake to its body, so neither disturbs the other.
    Tween move_, shake_;
};

} // namespace game
