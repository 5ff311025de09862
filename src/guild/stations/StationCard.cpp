/*
 * Passes a tap on the figure to the derived card and chooses the frame by side.
 */
#include "guild/stations/StationCard.h"

#include "framework/objects/Util.h"

namespace game {

void StationCard::OnCreate() {
    Tap(Tran_Role, kPlain, [this] { OnClickRole(); });
}

bool StationCard::ShowSide(std::int64_t playerId, std::int64_t guildId) {
    // The player is tested himself, since IsOwnGuildId is false without a guild.
    const bool ownSide = IsOwnStation(playerId) || IsOwnGuildId(guildId);
    Util::SetSprite(Img_Frame, "atlas/fortress.bundle", ownSide ? "fortres_bg_gh_jf" : "fortres_bg_gh_df");
    return ownSide;
}

} // namespace game
