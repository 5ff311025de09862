#pragma once
#include <cstdint>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/pages/UIBase.h"

/// What many pages and rows show of a guild and of its members.
namespace game {

inline constexpr std::string_view kGuildAtlas = "atlas/23_guild.bundle";

/// The emblem of a guild, a mark on a flag. In a layout it is the piece "Signet".
class GuildSignet {
public:
    explicit GuildSignet(UIBase* page) : flag_(page, "Img_SignetBg"), mark_(page, "Img_SignetIcon") {}
    /// A picture that the tables lack is hidden.
    void Show(int flagId, int markId);

private:
    View<Image> flag_, mark_;
};

/// The picture of a rank in the guild's atlas. Ordinary members have none.
std::string_view AccessTagOf(pb::GuildAccess access);
/// Shows that picture, or hides the image.
void ShowAccessTag(Ref<Image> image, pb::GuildAccess access);

/// "12/30"
std::string MemberCountText(const pb::MsgBreifGuildInfo& guild);

/// Says that a player is online, which a negative time means, or for how long he has been away.
std::string OnlineText(std::int64_t offlineTime, std::int64_t now);
void ShowOnlineText(Text& label, std::int64_t offlineTime);

} // namespace game
