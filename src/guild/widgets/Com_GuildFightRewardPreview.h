#pragma once
#include "common/widgets/RewardStrip.h"

namespace game {

struct IRank;

/// Shows a range of ranks and what it earns. The keys of the texts for one rank and for several are `keys` with 1
/// and 2.
void ShowRankRewards(Text& ranks, RewardStrip& rewards, const IRank& row, std::string_view keys);

/// A row of a reward table: a range of ranks and what it earns. It is 724 by 220.
class Com_GuildFightRewardPreview final : public UIBase {
public:
    void Refresh(const IRank& row);

private:
    View<Text> Txt_Rank{this, "Txt_Rank"};
    RewardStrip rewards_{this, "Tran_Content", {.size = 112}};
};

} // namespace game
