/*
 * Fills the rows for members, guilds and past contests in the pages of the guild fight. Rows about
 * the player's own guild get their data by id from GuildManager, while rows that can show other
 * guilds rely on the message they are given. Face and place are shared parts, so that own entries
 * are highlighted alike in the rankings.
 */
#include "guild/fight/FightRows.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/RankRow.h"
#include "guild/fight/FightStanding.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "guild/widgets/GuildLooks.h"
#include "social/model/FriendDispatcher.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

namespace {

// The colour channels run from 0 to 1, hence the division: 106 becomes about 0.42.
Color RankNameColor(bool own) { return own ? Color{106 / 255.f, 246 / 255.f, 1, 1} : colors::kText; }

} // namespace

ENGINE_COMPONENT(Com_SignUpUnitItem);
ENGINE_COMPONENT(Com_GuildRankUnitItem);
ENGINE_COMPONENT(Com_PeopleGuildRank);
ENGINE_COMPONENT(Com_PeopleFortRank);
ENGINE_COMPONENT(Com_GuildFightHistory);

// The member may be null when the id is unknown to the model. The level then falls back to 0, and
// the pointer goes to the GuildUtil helpers as it is, so they have to accept null.
void GuildMemberFace::Show(const pb::MsgGuildPlayerInfo* member, bool highlighted) {
    head_.Show(GuildUtil::GetGuildPlayerHeadPortraitId(member), GuildUtil::GetGuildPlayerHeadFrameId(member));
    ShowAccessTag(tag_, GuildUtil::GetGuildPlayerAccess(member));
    level_->SetText(std::to_string(member ? member->level() : 0));
    name_->SetText(GuildUtil::GetGuildPlayerName(member));
    name_->SetColor(RankNameColor(highlighted));
}

void Com_SignUpUnitItem::Refresh(std::int64_t playerId, bool removeFlag, bool allocFlag) {
    const auto* member = GuildManager::Instance().GetGuildPlayer(playerId);
    playerId_ = playerId;
    // The profile opens only for a known member in a plain row. GO_Detai stays visible in an
    // allocated row, but a tap on it does nothing.
    showsProfile_ = member && !removeFlag && !allocFlag;
    face_.Show(member);
    Txt_Fight->SetText(std::to_string(member ? member->power() : 0));
    GO_Detai->SetActive(!removeFlag);
    GO_Remove->SetActive(removeFlag);
    GO_Alloced->SetActive(allocFlag);
    // Each filling clears the mark of choice, so a caller that wants it set must call Toggle after
    // Refresh, as the crew editor does.
    Toggle(false);
}

void Com_SignUpUnitItem::OnClickDetai() {
    if (showsProfile_) FriendDispatcher::Instance().SendFriendBriefInfo(playerId_);
}

void Com_SignUpUnitItem::OnCreate() {
    Tap(GO_Detai, [this] { OnClickDetai(); });
    Tap(GO_Remove, [this] { OnClickRemove(); });
}

void Com_SignUpUnitItem::OnClickRemove() {
    // The id is copied, since the row may show another member by the time the dialog is answered.
    // The fort is looked up only then, so the request names the one he is at when the player
    // confirms.
    const auto recall = [id = playerId_] {
        GuildRequestDispatcher::Instance().ReqRemoveDipatchPlayer(
            GuildManager::Instance().GetMissionIdByAllocPeopleId(id), id);
    };
    const auto name = GuildUtil::GetGuildPlayerName(GuildManager::Instance().GetGuildPlayer(playerId_));
    Page_Dialog::Show(LocalizationManager::GetLocalString("GUILD_FIGHT_REMOVE_FORT_PEOPLE_TITLE"),
                      RichTextAbout("GUILD_FIGHT_REMOVE_FORT_PEOPLE_TIPS", name), CancelAndOk(recall));
}

void GuildFightPlace::Show(int rank, int score, bool own) {
    // A score below 1 counts as no placing: a score of 0 shows "--" for the place and "-" for the
    // score, whatever the rank is.
    rank_->SetText(score < 1 ? "--" : std::to_string(PlaceOf(rank)));
    rank_->SetColor(RankNameColor(own));
    score_->SetText(score < 1 ? "-" : std::to_string(score));
}

void Com_GuildRankUnitItem::Refresh(const pb::MsgGuildFightRank& guild) {
    const auto* ownGuild = GuildManager::Instance().GuildInfo();
    // A player without a guild gets no highlighted row.
    const bool own = ownGuild && ownGuild->uid() == guild.guild_id();
    place_.Show(guild.rank(), guild.score(), own);
    signet_.Show(guild.flag(), guild.mark());
    Txt_GuildName->SetText(guild.name());
    Txt_GuildName->SetColor(RankNameColor(own));
    Txt_ServerName->SetText(guild.server_name());
}

// The place comes from the position in the list, so the caller must pass the ids already sorted. A
// member missing from the model counts with a score of 0 and so shows no place.
void Com_PeopleGuildRank::Refresh(std::int64_t playerId, int index) {
    const auto& guild = GuildManager::Instance();
    const auto* member = guild.GetGuildPlayer(playerId);
    const bool own = playerId == guildFight::OwnId();
    place_.Show(index, member ? member->score() : 0, own);
    face_.Show(member, own);
    Txt_TotalDamage->SetText(std::to_string(member ? member->hurt() : 0));
    Txt_FortName->SetText(guildFight::FortName(guild.GetMissionIdByAllocPeopleId(playerId)));
}

// Everything is read from the message, because the player may belong to another guild, whose
// members GuildManager can't be expected to know. Here too the position in the list gives the
// place.
void Com_PeopleFortRank::Refresh(const pb::MsgGuildFightPlayerRank& player, int index) {
    const bool own = player.player_id() == guildFight::OwnId();
    place_.Show(index, player.score(), own);
    head_.Show(player.head_portrait_id(), player.head_frame_id());
    Txt_Lv->SetText(std::to_string(player.level()));
    Txt_PlayerName->SetText(player.name());
    Txt_PlayerName->SetColor(RankNameColor(own));
    Txt_GuildName->SetText(player.guild_name());
    Txt_GuildName->SetColor(own ? colors::kGold : colors::kSoft);
    Txt_ServerName->SetText(player.server_name());
    Txt_TotalDamage->SetText(std::to_string(player.hurt()));
}

void Com_GuildFightHistory::Refresh(const pb::MsgGuildFightHistory& past) {
    using LocalizationManager::GetFormatLocalString;
    Txt_HistoryNum->SetText(GetFormatLocalString("GUILD_FIGHT_REWARD_HIS_NUM", past.cycle()));
    Txt_Rank->SetText(GetFormatLocalString("GUILD_FIGHT_REWARD_HIS_RANK", PlaceOf(past.rank())));
    // The reward is stored as text and has to be parsed before it can be shown.
    rewards_.Show(Resource::Parse(past.reward()));
}

} // namespace game
