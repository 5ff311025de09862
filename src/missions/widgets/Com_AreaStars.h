#pragma once
#include <set>

#include "common/widgets/Com_Item.h"
#include "tables/missions/MissionColumns.h"
#include "ui/kit/Strip.h"

namespace game {

/// One threshold of an area's stars, and where the player stands with it.
struct StarStep {
    int threshold = 0;
    ResourceItem reward;
    bool reached = false, claimed = false;
    /// The way from the threshold before to this one, from 0 to 1.
    float progress = 0;

    bool CanClaim() const { return reached && !claimed; }
};

/// Returns the steps of an area for a player who has so many stars. A threshold without a reward is left out.
std::vector<StarStep> StarStepsOf(const AreaColumns& area, int stars, const std::set<int>& claimed);

/// The chest of a step, with the bar that leads to it.
class AreaRewardBox final : public UIBase {
public:
    void Refresh(const StarStep& step);

private:
    View<Node> Closed{this, "Closed"}, Full{this, "Full"}, Recive{this, "Recive"};
    View<Image> Img_Progress{this, "Img_Progress"};
    View<Text> Val{this, "Val"};
};

/// The reward of a step.
class AreaStarReward final : public UIBase {
public:
    void Refresh(const StarStep& step);

private:
    View<Com_Item> item{this, "item"};
    View<Node> complete{this, "complete"}, receive{this, "receive"}, RedPoint{this, "RedPoint"};
};

/// The star rewards of an area of any map: the number of stars, a chest for each threshold, and the rewards, which
/// unfold above the chests. It covers its page and lies in the bottom left corner of it.
class Com_AreaStars final : public UIBase {
public:
    /// Sends the request. The panel has checked that there is room for the reward.
    std::function<void(int threshold)> claim;
    /// A chest that cannot be claimed explains its reward. Otherwise a toast says why it stays shut.
    bool chestsExplain = false;

    void Show(const AreaColumns& area, int stars, const std::set<int>& claimed);

private:
    void OnCreate() override;

    void Toggle();
    /// Claims a step. With `explain`, a step that can't be claimed opens the tip of its reward instead.
    void SendReciveReward(const StarStep& step, bool explain) const;

    Strip<AreaRewardBox> boxes_{this, "Tran_RewardBox"};
    Strip<AreaStarReward> rewards_{this, "Tran_AreaReward"};
    View<Node> GO_Star{this, "GO_Star"}, Img_redpoint{this, "Img_redpoint"};
    View<Node> Tran_AreaCloseArea{this, "Tran_AreaCloseArea"}, Tran_Unfolded{this, "Tran_Unfolded"};
    View<Text> Txt_StarCount{this, "Txt_StarCount"};
};

} // namespace game
