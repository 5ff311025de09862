#pragma once
#include "battle_ui/widgets/Com_PvpGroupHead.h"
#include "engine/ui/Image.h"
#include "guild/stations/Stations.h"
#include "ui/kit/Strip.h"

namespace game {

/// The base of the pages that show the line-up of a player at a station, with the button that challenges him. Its
/// layout is the piece "StationRivalPage".
class StationRivalPage : public UIBase {
protected:
    void OnCreate() override;
    virtual void OnClickEnsure() = 0;

    /// Takes a pb::MsgFortChangeView or a pb::MsgFIView. Returns false, with an error, for a view of nobody.
    bool ShowRival(const auto& view, const std::string& guild, const std::string& server) {
        ClearHeads();
        if (view.player_id() == 0) {
            log::Error("查看的玩家信息为空");
            return false;
        }
        Txt_PlayerName->SetText(view.name());
        Txt_GuildName->SetText(guild);
        Txt_Server->SetText(server);
        Txt_Power->SetText(std::to_string(view.power()));
        ShowRole(view.role().role_id(), view.role().liking_lv());
        for (const auto& line : view.lines())
            for (const auto& card : line.card()) ShowHead(line.index(), card.position(), card.card_id(), card.power());
        return true;
    }

    View<Text> Txt_Title{this, "Txt_Title"};
    View<Node> Tran_Ensure{this, "Tran_Ensure"};

private:
    static constexpr int LINENUM = 3, POSNUM = 6;

    void ClearHeads();
    void ShowRole(int unitId, int likingLevel);
    void ShowHead(int line, int position, int cardId, int power);

    View<Node> Img_Close{this, "Img_Close"}, GO_MyTeam{this, "GO_MyTeam"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_GuildName{this, "Txt_GuildName"};
    View<Text> Txt_Server{this, "Txt_Server"}, Txt_Power{this, "Txt_Power"};
    View<Text> Txt_Friend{this, "Txt_Friend"}, Txt_RoleName{this, "Txt_RoleName"};
    View<Image> Img_Head{this, "Img_Head"};
    /// Line by line.
    Strip<Com_PvpGroupHead> heads_{this, "Tran_Lines"};
};

} // namespace game
