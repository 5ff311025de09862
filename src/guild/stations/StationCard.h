#pragma once
#include "engine/ui/Image.h"
#include "guild/stations/Stations.h"

namespace game {

/// The base of a station in a fort or on an island: a pedestal, and the figure and names of the player who stands on
/// it. Its layout is the piece "StationCard".
class StationCard : public UIBase {
protected:
    void OnCreate() override;
    virtual void OnClickRole() = 0;

    void ShowEmpty() { Tran_Role->SetActive(false); }
    /// Takes a pb::MsgStation or a pb::MsgFIStation, and what to write for its guild. Returns whether the player is on
    /// the own side.
    bool ShowPlayer(const auto& station, const std::string& guild) {
        Tran_Role->SetActive(true);
        Txt_PlayerName->SetText(station.player_name());
        Txt_GuildName->SetText(guild);
        Txt_ServerName->SetText(station.server_name());
        figure_.Show(DefaultLookOf(station.assitor_id()));
        return ShowSide(station.player_id(), station.guild_id());
    }

    View<Text> Txt_GuildName{this, "Txt_GuildName"};

private:
    bool ShowSide(std::int64_t playerId, std::int64_t guildId);

    View<Node> Tran_Role{this, "Tran_Role"};
    View<Image> Img_Frame{this, "Img_Frame"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_ServerName{this, "Txt_ServerName"};
    IdleFigure figure_{this, "SkeG_Role"};
};

} // namespace game
