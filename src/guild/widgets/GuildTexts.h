#pragma once
#include "proto/guild.pb.h"
#include "tables/Protocol.h"

namespace game {

/// A text with a name that a player has chosen in the place of {0}. An "@" in the name breaks no line.
std::string TextAbout(const std::string& text, std::string_view name);

/// Returns how a guild describes itself, or the text for a guild that says nothing.
std::string DescriptionOf(const pb::MsgBreifGuildInfo& guild);

} // namespace game
