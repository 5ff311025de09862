#pragma once
#include "common/widgets/RewardStrip.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/kit/PlayerHead.h"

namespace game {

/// The head, level, name and rank mark of a member. One who has left the guild gets the defaults.
class GuildMemberFace {
public:
    explicit GuildMemberFace(UIBase* row)
        : head_(row, "Img_Head", "Img_HeadBg"),
          tag_(row, "Img_PlayerTag"),
          level_(row, "Txt_Lv"),
          name_(row, "Txt_PlayerName") {}
    void Show(const pb::MsgGuildPlayerInfo* member, bool highlighted = false);

private:
    PlayerHead head_;
    View<Image> tag_;
    View<Text> level_, name_;
};

/// A member in the lists of sign-ups and of the crews of the forts.
class Com_SignUpUnitItem final : public UIBase {
public:
    /// `removeFlag` offers to recall him in place of his profile. `allocFlag` dims him, as he can't be chosen.
    void Refresh(std::int64_t playerId, bool removeFlag, bool allocFlag);
    void Toggle(bool selected) { GO_SelectFlag->SetActive(selected); }
    bool Alloced() const { return GO_Alloced->ActiveSelf(); }
    /// Asks for his profile, unless the row is dimmed or offers to recall him.
    void OnClickDetai();

private:
    void OnCreate() override;
    void OnClickRemove();

    GuildMemberFace face_{this};
    View<Text> Txt_Fight{this, "Txt_Fight"};
    View<Node> GO_Detai{this, "GO_Detai"}, GO_Remove{this, "GO_Remove"};
    View<Node> GO_SelectFlag{this, "GO_SelectFlag"}, GO_Alloced{this, "GO_Alloced"};
    std::int64_t playerId_ = 0;
    bool showsProfile_ = false;
};

/// The place and the score in a row of a ranking. Without a score there is no place.
class GuildFightPlace {
public:
    explicit GuildFightPlace(UIBase* row) : rank_(row, "Txt_Rank"), score_(row, "Txt_Score") {}
    /// `rank` counts from 0.
    void Show(int rank, int score, bool own);

private:
    View<Text> rank_, score_;
};

/// A guild in the ranking of the guilds.
class Com_GuildRankUnitItem final : public UIBase {
public:
    void Refresh(const pb::MsgGuildFightRank& guild);

private:
    GuildFightPlace place_{this};
    GuildSignet signet_{this};
    View<Text> Txt_GuildName{this, "Txt_GuildName"}, Txt_ServerName{this, "Txt_ServerName"};
};

/// A member in the ranking within the guild.
class Com_PeopleGuildRank final : public UIBase {
public:
    void Refresh(std::int64_t playerId, int index);

private:
    GuildFightPlace place_{this};
    GuildMemberFace face_{this};
    View<Text> Txt_TotalDamage{this, "Txt_TotalDamage"}, Txt_FortName{this, "Txt_FortName"};
};

/// A player of any guild in the ranking at a fort.
class Com_PeopleFortRank final : public UIBase {
public:
    /// The place is that in the list, which holds all pages by their damage.
    void Refresh(const pb::MsgGuildFightPlayerRank& player, int index);

private:
    GuildFightPlace place_{this};
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_PlayerName{this, "Txt_PlayerName"}, Txt_TotalDamage{this, "Txt_TotalDamage"};
    View<Text> Txt_GuildName{this, "Txt_GuildName"}, Txt_ServerName{this, "Txt_ServerName"};
};

/// A past guild fight with the guild's place and rewards.
class Com_GuildFightHistory final : public UIBase {
public:
    void Refresh(const pb::MsgGuildFightHistory& past);

private:
    View<Text> Txt_HistoryNum{this, "Txt_HistoryNum"}, Txt_Rank{this, "Txt_Rank"};
    RewardStrip rewards_{this, "Tran_Reward", {.size = 112}};
};

} // namespace game
