#pragma once
#include "proto/guild.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The text of a key with a name that a player has chosen in the place of {0}. An "@" breaks the line in the text, but
/// not in the name.
std::string TextAbout(std::string_view key, std::string_view name);

/// Whether a text that a player has written shows nothing. The wide blanks of ideographic scripts count as blanks, too.
bool IsBlank(std::string_view text);

/// Returns how a guild describes itself, or the text for a guild that says nothing.
std::string DescriptionOf(const pb::MsgBreifGuildInfo& guild);

} // namespace game
