/*
 * Prepares texts that players have written for display.
 */
#include "guild/widgets/GuildTexts.h"

#include "framework/util/MiscUtil.h"
#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"

namespace game {

std::string TextAbout(std::string_view key, std::string_view name) {
    // The name goes in after the key's text has been formatted, so that the formatting can't touch
    // it.
    return Replaced(LocalizationManager::GetFormatLocalString(key), "{0}", Replaced(name, "\n", " "));
}

// Wide blanks first become ordinary ones, which Trimmed then removes.
bool IsBlank(std::string_view text) { return Trimmed(MiscUtil::ToDBC(text)).empty(); }

std::string DescriptionOf(const pb::MsgBreifGuildInfo& guild) {
    return IsBlank(guild.desc()) ? LocalizationManager::GetLocalString("GUILD_DEFAULT_DESC") : guild.desc();
}

} // namespace game
