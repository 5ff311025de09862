#pragma once
#include "engine/ui/Text.h"
#include "guild/hall/GuildPage.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"
#include "ui/pages/UIBase.h"

namespace game {

class Com_GuildApplyItem final : public UIBase {
public:
    /// Shows the applicant. The two buttons are there for the leader and the secretaries only.
    void Fresh(const pb::MsgApplyGuildPlayer& applicant);

    View<Node> GO_Agree{this, "GO_Agree"}, GO_Refuse{this, "GO_Refuse"};

private:
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_PlayerName{this, "Txt_PlayerName"};
    View<Text> Txt_Fight{this, "Txt_Fight"}, Txt_Tag{this, "Txt_Tag"};
};

/// The third tab: the players who want to join.
class GuildApply final : public GuildPage {
private:
    void OnCreate() override;
    void OnOpen() override;
    void Fill() override;

    RowList<Com_GuildApplyItem, pb::MsgApplyGuildPlayer> applicants_{this, "List_Apply", {.cell = {1890, 165}}};
};

} // namespace game
