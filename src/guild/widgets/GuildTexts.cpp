#include "guild/widgets/GuildTexts.h"

#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"

namespace game {

std::string TextAbout(const std::string& text, std::string_view name) {
    return Replaced(text, "{0}", Replaced(name, "\n", " "));
}

std::string DescriptionOf(const pb::MsgBreifGuildInfo& guild) {
    return Trimmed(guild.desc()).empty() ? LocalizationManager::GetLocalString("GUILD_DEFAULT_DESC") : guild.desc();
}

} // namespace game
