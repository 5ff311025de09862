#include "guild/widgets/Com_GuildFightRewardPreview.h"

#include "tables/Descriptions.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_GuildFightRewardPreview);

void Com_GuildFightRewardPreview::Refresh(const IRank& row) {
    using LocalizationManager::GetFormatLocalString;
    const auto ends = MiscUtil::ToArray(row.range, MiscUtil::leve2split);
    Txt_Rank->SetText(ends.size() >= 2 ? GetFormatLocalString("GUILD_FIGHT_HELPER_RANK_2", ends[0], ends[1])
                                       : GetFormatLocalString("GUILD_FIGHT_HELPER_RANK_1", row.range));
    rewards_.Show(row.ImmediateRewards);
}

} // namespace game
