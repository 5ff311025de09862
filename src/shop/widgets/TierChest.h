#pragma once
#include "common/widgets/RewardStrip.h"

namespace game {

/// A chest on a bar of points, with the bubble that shows what is in it. Its layout is the theme's piece TierChest.
class TierChest : public UIBase {
public:
    enum class State { Locked, Ready, Claimed };

    /// Shows the chest with its bubble closed. `points` open it.
    void Show(int tierId, int points, State state, std::optional<Resource> reward);
    /// Opens the bubble of a chest, or closes it when it is open. Of all chests on a bar one at most has its bubble.
    static void ToggleBubble(const auto& chests, int tapped) {
        for (int index = 0; index < chests.Count(); ++index) {
            TierChest& chest = *chests.At(index);
            chest.OpenBubble(index == tapped && !chest.Tran_Reward->ActiveSelf());
        }
    }

private:
    void OpenBubble(bool open);

    View<Image> Img_RewardStatus{this, "Img_RewardStatus"};
    View<Text> Txt_Value{this, "Txt_Value"};
    View<Node> Tran_Reward{this, "Tran_Reward"};
    RewardStrip rewards_{this, "Tran_ItemList", {.size = 96, .name = true}};
    std::optional<Resource> reward_;
    bool claimed_ = false;
};

} // namespace game
