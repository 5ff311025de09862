#pragma once
#include "engine/ui/Image.h"
#include "tables/missions/SandTable.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The marker of an explore event. A tap begins its fight, plays its story or collects its reward.
class Com_ExploreEvent final : public UIBase {
public:
    /// Moves to the position of the event within its parent.
    void Init(const ExploreEventCSVDataInfo* event);

private:
    void OnCreate() override;

    void Explore() const;

    View<Image> Img_Icon{this, "Img_Icon"};
    const ExploreEventCSVDataInfo* event_ = nullptr;
};

} // namespace game
