#include "guild/widgets/GuildTexts.h"

#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"

namespace game {

std::string TextAbout(std::string_view key, std::string_view name) {
    return Replaced(LocalizationManager::GetFormatLocalString(key), "{0}", Replaced(name, "\n", " "));
}

std::string DescriptionOf(const pb::MsgBreifGuildInfo& guild) {
    return Trimmed(guild.desc()).empty() ? LocalizationManager::GetLocalString("GUILD_DEFAULT_DESC") : guild.desc();
}

} // namespace game
