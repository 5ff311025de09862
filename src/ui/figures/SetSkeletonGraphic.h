#pragma once
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "ui/figures/TouchableFigure.h"

namespace game {

/// Makes the skeleton on its node touchable. Thirteen areas follow the slots of the body, and the expression of a
/// phrase is an animation.
class SetSkeletonGraphic final : public TouchableFigure {
public:
    /// Fits the areas to the skeleton and sets `ClickCallback`. Call it whenever another unit was loaded.
    void BoundingSlot(std::function<void(int part)> OnClick = {});

private:
    void Perform(const DialogueCSVDataInfo& phrase) override;

    Ref<SkeletonGraphic> skeg;
    std::vector<Ref<BoneFollower>> followers_;
};

} // namespace game
