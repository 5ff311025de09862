#pragma once
#include "common/widgets/Com_Lithography.h"
#include "engine/skeleton/SkeletonGraphic.h"

namespace game {

struct CardSkinCSVDataInfo;

/// The two forms in which a page shows a skin: its art below "Tran_Lithography", and its model "SkeG_Card" below
/// "Tran_Role". It is a member of the page, like a view.
class CardFigure {
public:
    explicit CardFigure(UIBase* page);

    void ShowArt(const CardSkinCSVDataInfo& skin, Com_Lithography::Style style = {});
    void ShowModel(const CardSkinCSVDataInfo& skin);

    /// The model plays an animation once and then stands again: any one, or one of those of a skill slot (0 or 1).
    void PlayAny();
    void PlaySkill(int slot);

    View<Node> Tran_Lithography, Tran_Role;

private:
    void PlayOnce(std::string_view animation);

    View<SkeletonGraphic> SkeG_Card;
    /// The id of the skin that the model shows.
    int model_ = 0;
    Com_Lithography::Handle viewer_;
};

} // namespace game
