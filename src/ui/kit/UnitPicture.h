#pragma once
#include "ui/pages/UIBase.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

/// A card or a role at full length: its moving figure, or its still picture where it has no figure or the player has
/// turned those off. Closing the page gives the still picture back to the pool, so OnOpenUI shows the unit.
///
///     UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
///
///     unit_.Show(unitId);
///     unit_.Act(line.Expression, [this] { ShowChoices(); });
class UnitPicture {
public:
    /// The still picture is hung below `stillHolder`. A figure that lacks the animation `resting` just stands.
    UnitPicture(UIBase* page, const char* figure, const char* stillHolder,
                std::string_view resting = AnimationUtil::kStanding);

    /// Shows the role with this id, or else the card. The skin 0 is the one that the card wears. An unknown id shows
    /// nothing.
    void Show(int unitId, int skinId = 0);
    void Show(const IAssetInfo& unit, int skinId = 0);
    void Clear();

    /// Plays an animation once and then stands again. `done` comes at once when the unit can't play it, and never when
    /// another act or unit has taken its place.
    void Act(std::string_view animation, Action done = {});

    /// Of these two only the one that is shown exists.
    Ref<SkeletonGraphic> Figure() const { return figureShown_; }
    Ref<StaticCardController> Still() const { return still_; }
    /// Lets the unit answer touches until the next Show. Returns null while nothing is shown.
    Ref<TouchableFigure> Touchable();

private:
    void Release();

    UIBase& page_;
    const std::string_view resting_;
    View<SkeletonGraphic> figure_;
    View<Node> holder_;
    Ref<SkeletonGraphic> figureShown_;
    Ref<StaticCardController> still_;
    Ref<TouchableFigure> touchable_;
    std::optional<IAssetInfo> unit_;
    Scope shown_;
};

} // namespace game
