#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"

namespace game {

/// Where the player and his guild stand in the guild fight. All of it is read from GuildManager at each call.
namespace guildFight {

inline constexpr int kNoFort = -1;

/// Returns an empty record while the player has no guild.
const pb::MsgGuildFightData& StatusInfo();
pb::GuildFightStatus Phase();
/// Whether the fights have begun or are over, so that there are rankings.
bool HasRankings();
std::vector<std::int64_t> SignUps();
bool HasEnoughPeople();

std::int64_t OwnId();
bool IsSignedUp();
int OwnFort();
/// Whether the player may send members to the forts now.
bool MayDispatch();

/// The mission of the fort at an index; kNoFort when there is none.
int FortAt(int index);
/// The next or the previous fort, around the ends. An unknown fort counts as the first.
int FortBeside(int missionId, bool next);
/// Returns an empty name for an unknown fort.
std::string FortName(int missionId);
/// "3/10"
std::string CrewText(size_t count);

/// The time that is left of the phase. It is red while its hours are 0.
void ShowCountDown(Text& label);
/// Gives a fight button its look and its text with the attempts that are left.
void ShowFightButton(Ref<Image> button, Ref<Text> label);
/// Opens the team page for the player's fort, or says why he can't fight.
void CheckGuildFight();

} // namespace guildFight

} // namespace game
