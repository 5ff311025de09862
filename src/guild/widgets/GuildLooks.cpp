/*
 * Turns guild ids, ranks and times into what pages show: sprites from the flag and mark tables, a
 * rank picture, a member count and an online text. ShowAccessTag and ShowOnlineText put on screen
 * what AccessTagOf and OnlineText return. A missing picture is passed on as an empty sprite name,
 * which hides the image. Times are in milliseconds.
 */
#include "guild/widgets/GuildLooks.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "tables/contests/GuildFight.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {

void GuildSignet::Show(int flagId, int markId) {
    const auto* flag = GuildFlagCSVData::Instance().Lookup(flagId);
    const auto* mark = GuildMarkCSVData::Instance().Lookup(markId);
    flag ? ShowSprite(flag_, flag->BunldeFlagImg, flag->FlagImg) : ShowSprite(flag_, {}, {});
    mark ? ShowSprite(mark_, mark->BunldeMarkImg, mark->MarkImg) : ShowSprite(mark_, {}, {});
}

std::string_view AccessTagOf(pb::GuildAccess access) {
    if (access == pb::GUILD_STAFF) return {};
    return access == pb::GUILD_LEADER ? "23_pic_tz" : "23_pic_gs";
}

void ShowAccessTag(Ref<Image> image, pb::GuildAccess access) { ShowSprite(image, kGuildAtlas, AccessTagOf(access)); }

std::string MemberCountText(const pb::MsgBreifGuildInfo& guild) {
    return fmt::format("{}/{}", guild.num(), *DiscreteCSVData::Instance().GUILD_PLAYER_NUM);
}

std::string OnlineText(std::int64_t offlineTime, std::int64_t now) {
    using namespace LocalizationManager;
    if (offlineTime < 0) return GetLocalString("UI_GUILD_HALL_MENBER_4");
    const auto roundedUp = [](std::int64_t amount, std::int64_t unit) { return (amount + unit - 1) / unit; };
    // Rounding up happens twice, first to minutes and then to the larger unit: 61 minutes show as
    // 2 hours, 1439 as 24 hours and 1441 as 2 days. A start that lies after `now` counts as 0
    // minutes.
    const auto minutes = roundedUp(std::max<std::int64_t>(now - offlineTime, 0), MiscUtil::MILLIS_PER_MINUTE);
    if (minutes >= 24 * 60) return GetFormatLocalString("UI_GUILD_HALL_MENBER_7", roundedUp(minutes, 24 * 60));
    if (minutes >= 60) return GetFormatLocalString("UI_GUILD_HALL_MENBER_6", roundedUp(minutes, 60));
    return GetFormatLocalString("UI_GUILD_HALL_MENBER_5", minutes);
}

void ShowOnlineText(Text& label, std::int64_t offlineTime) {
    constexpr Color kOnline{57 / 255.f, 242 / 255.f, 166 / 255.f, 1}, kAway{214 / 255.f, 204 / 255.f, 227 / 255.f, 1};
    label.SetText(OnlineText(offlineTime, MiscUtil::CurrentTimestap()));
    label.SetColor(offlineTime < 0 ? kOnline : kAway);
}

} // namespace game
