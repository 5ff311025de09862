/*
 * Draws a chest in its state and fills its bubble on demand.
 */
#include "shop/widgets/TierChest.h"

#include "common/widgets/Pictures.h"

namespace game {

void TierChest::Show(int tierId, int points, State state, std::optional<Resource> reward) {
    Owner().SetName(fmt::format("Tier{}", tierId));
    Txt_Value->SetText(std::to_string(points));
    ShowSprite(Img_RewardStatus, "art/map.bundle",
               state == State::Claimed ? "chest_open"
               : state == State::Ready ? "chest_full"
                                       : "chest");
    // The reward and the claimed mark are kept for OpenBubble, which needs them when a later tap
    // opens the bubble.
    reward_ = std::move(reward);
    claimed_ = state == State::Claimed;
    OpenBubble(false);
}

void TierChest::OpenBubble(bool open) {
    Tran_Reward->SetActive(open);
    if (open) rewards_.Show(reward_, claimed_);
}

} // namespace game
