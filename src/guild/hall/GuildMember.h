#pragma once
#include "common/widgets/Com_Menu.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/hall/GuildPage.h"
#include "guild/hall/GuildUnitMenu.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"
#include "ui/kit/UnitPicture.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The entries of the sort menu. The last two give the same order.
enum class MemberSort { Access, Level, Liveness, TotalLiveness };
/// Descending, the leader and the highest numbers come first. Equal members stand by their ids, either way.
std::vector<pb::MsgGuildPlayerInfo> SortedMembers(std::vector<pb::MsgGuildPlayerInfo> members, MemberSort sort,
                                                  bool descending);

class Com_GuildUnitItem final : public UIBase {
public:
    void Fresh(const pb::MsgGuildPlayerInfo& member, bool selected);

private:
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Image> Img_PlayerTag{this, "Img_PlayerTag"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Fight{this, "Txt_Fight"};
    View<Text> Txt_Active{this, "Txt_Active"}, Txt_Tag{this, "Txt_Tag"};
    View<Node> GO_Select{this, "GO_Select"};
};

/// The second tab: the list of the members, and the selected one with his sign and his menu.
class GuildMember final : public GuildPage, private IMenuController {
private:
    void OnCreate() override;
    void OnOpen() override;
    void OnClose() override { menu_->OnClose(); }
    void AskServer() override;
    void Fill() override;
    void ShowSelected();

    int GetMenuCount() override { return 4; }
    std::string GetMenuValueByIndex(int index) override;
    void SelectMenu(int index) override;
    /// Shows the members in another order, for which old ones are fetched anew.
    void Reorder();

    RowList<Com_GuildUnitItem, pb::MsgGuildPlayerInfo> members_{this, "List_Member", {.cell = {980, 148}}};
    View<Com_Menu> sortMenu_{this, "TogGr_SortMenu"};
    View<Node> GO_SortOrderBtn{this, "GO_SortOrderBtn"}, Tran_SortOrderBtn{this, "Tran_SortOrderBtn"};
    View<Text> Txt_SortOrderBtn{this, "Txt_SortOrderBtn"}, Txt_Desc{this, "Txt_Desc"};
    UnitPicture assistant_{this, "SkeG_Lithography", "Img_Lithography"};
    View<GuildUnitMenu> menu_{this, "TogGr_Member"};
    MemberSort sort_ = MemberSort::Access;
    bool descending_ = true;
};

} // namespace game
