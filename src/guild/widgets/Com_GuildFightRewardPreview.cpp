/*
 * Writes a range of ranks and its rewards into widgets that the caller supplies; the row component
 * passes its own.
 */
#include "guild/widgets/Com_GuildFightRewardPreview.h"

#include "tables/Descriptions.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_GuildFightRewardPreview);

void ShowRankRewards(Text& ranks, RewardStrip& rewards, const IRank& row, std::string_view keys) {
    using LocalizationManager::GetFormatLocalString;
    const auto ends = MiscUtil::ToArray(row.range, MiscUtil::leve2split);
    // A range that splits into 4 and 10 fills the key ending in 2 with both ends, while a single
    // rank fills the key ending in 1.
    ranks.SetText(ends.size() >= 2 ? GetFormatLocalString(fmt::format("{}2", keys), ends[0], ends[1])
                                   : GetFormatLocalString(fmt::format("{}1", keys), row.range));
    rewards.Show(row.ImmediateRewards);
}

void Com_GuildFightRewardPreview::Refresh(const IRank& row) {
    ShowRankRewards(*Txt_Rank, rewards_, row, "GUILD_FIGHT_HELPER_RANK_");
}

} // namespace game
