#pragma once
#include "common/widgets/RankRow.h"
#include "guild/widgets/GuildLooks.h"
#include "proto/fort.pb.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// A player in the ranking of the forts. His place is that in the list, but his rewards go by his record's rank.
class Com_FortPlayerRankItem final : public RankRow {
public:
    void Refresh(const pb::MsgFortPlayer& player, int index);
};

/// A guild in the ranking of the forts, with its emblem in place of a head.
class Com_FortGuildRankItem final : public RankRow {
public:
    void Refresh(const pb::MsgFortGuild& guild, int index);

private:
    GuildSignet signet_{this};
};

/// The rankings of the players and of the guilds.
class Page_FortRank final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;
    pb::FortRankType ShownType() const;

    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"};
    View<Text> Txt_PlayerRank{this, "Txt_PlayerRank"}, Txt_GuildRank{this, "Txt_GuildRank"};
    Tabs tabs_{this, "UITGP_BigMenu", {"Tran_PlayerList", "Tran_GuildList"}};
    RowList<Com_FortPlayerRankItem, pb::MsgFortPlayer> players_{this, "List_PlayerItem", {.cell = {1715, 155}}};
    RowList<Com_FortGuildRankItem, pb::MsgFortGuild> guilds_{this, "List_GuildItem", {.cell = {1715, 155}}};
};

} // namespace game
