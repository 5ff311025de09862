#pragma once
#include "common/widgets/RewardStrip.h"

namespace game {

struct IRank;

/// A row of a reward table: a range of ranks and what it earns. It is 724 by 220.
class Com_GuildFightRewardPreview final : public UIBase {
public:
    void Refresh(const IRank& row);

private:
    View<Text> Txt_Rank{this, "Txt_Rank"};
    RewardStrip rewards_{this, "Tran_Content", {.size = 112}};
};

} // namespace game
