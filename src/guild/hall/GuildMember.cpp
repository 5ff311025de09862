/*
 * Fills the members' tab: the rows come from a sorted copy of the manager's members, and the
 * selected one feeds the sign, the picture and the menu. A new order, from the sort menu or the
 * direction button, goes through Reorder, which asks the server if the members are old and draws
 * at once from those it has. The guild's events fill the list again later.
 */
#include "guild/hall/GuildMember.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/widgets/GuildLooks.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_GuildUnitItem);
ENGINE_COMPONENT(GuildMember);

std::vector<pb::MsgGuildPlayerInfo> SortedMembers(std::vector<pb::MsgGuildPlayerInfo> members, MemberSort sort,
                                                  bool descending) {
    // Only the value is negated for descending, not the id. Levels 30, 30 and 12 with the ids 7, 4
    // and 1 give the keys (-30, 7), (-30, 4) and (-12, 1), so the order is 4, 7, 1. The rank is
    // negated beforehand because its smaller numbers are the higher ranks.
    std::ranges::stable_sort(members, {}, [&](const pb::MsgGuildPlayerInfo& member) {
        const std::int64_t value = sort == MemberSort::Access  ? -member.access()
                                   : sort == MemberSort::Level ? member.level()
                                                               : member.liveness();
        return std::pair(descending ? -value : value, member.player_id());
    });
    return members;
}

void Com_GuildUnitItem::Fresh(const pb::MsgGuildPlayerInfo& member, bool selected) {
    head_.Show(member.head_portrait_id(), member.head_frame_id());
    ShowAccessTag(Img_PlayerTag, member.access());
    Txt_Lv->SetText(std::to_string(member.level()));
    Txt_PlayerName->SetText(member.name());
    Txt_Fight->SetText(std::to_string(member.power()));
    Txt_Active->SetText(std::to_string(member.liveness()));
    ShowOnlineText(*Txt_Tag, member.offline_time());
    GO_Select->SetActive(selected);
}

void GuildMember::OnCreate() {
    members_.Bind([this](Com_GuildUnitItem& row, const pb::MsgGuildPlayerInfo& member, int index) {
        row.Fresh(member, members_.IsSelected(index));
    });
    members_.OnTap([this](const pb::MsgGuildPlayerInfo& member) {
        // The member is selected by his id, since a new order can move him to another index.
        members_.Select(member.player_id());
        ShowSelected();
    });
    Tap(GO_SortOrderBtn, [this] {
        descending_ = !descending_;
        Reorder();
    });
    sortMenu_->Init(*this);
}

void GuildMember::OnOpen() {
    using namespace SharedEventMsg;
    FillAfter({GUILD_PLAYER_FLUSH, GUILD_ADD_PLAYER, GUILD_REAMOVE_PLAYER, GUILD_UPDATE_PLAYER});
}

void GuildMember::AskServer() {
    if (GuildManager::Instance().MembersAreOld()) GuildRequestDispatcher::Instance().ReqFlushGuildPlayers();
}

void GuildMember::Fill() {
    using LocalizationManager::GetLocalString;
    Txt_SortOrderBtn->SetText(GetLocalString(descending_ ? "UI_GUILD_HALL_MENBER_3" : "UI_GUILD_HALL_MENBER_2"));
    // A negative height turns the node upside down for the rising order.
    Tran_SortOrderBtn->SetLocalScale({1, descending_ ? 1.f : -1.f, 1});

    members_.Show(SortedMembers(GuildManager::Instance().GuildPlayers(), sort_, descending_),
                  &pb::MsgGuildPlayerInfo::player_id);
    // This needs the rows that Show has just set. Without a selection the first row is taken, so
    // that the details have a member to show.
    if (!members_.Selected()) members_.SelectAt(0);
    ShowSelected();
}

void GuildMember::ShowSelected() {
    const auto member = members_.SelectedRecord();
    // With nobody selected, the details stay as they were.
    if (!member) return;
    Txt_Desc->SetText(member->sign().empty() ? LocalizationManager::GetLocalString("UI_GUILD_MEMBER_TIP")
                                             : member->sign());
    menu_->SelectUnit(member->player_id());
    assistant_.Show(member->assistor(), member->skin_id());
}

std::string GuildMember::GetMenuValueByIndex(int index) {
    // The keys count from 1: index 0 reads UI_GUILD_MENBER_SORT_1.
    return LocalizationManager::GetLocalString(fmt::format("UI_GUILD_MENBER_SORT_{}", index + 1));
}

void GuildMember::SelectMenu(int index) {
    // The menu's entries must keep the order of MemberSort; index 2 is Liveness. A choice made
    // while the tab is closed is just stored, and the next Fill uses it.
    sort_ = static_cast<MemberSort>(index);
    if (IsOpen()) Reorder();
}

void GuildMember::Reorder() {
    AskServer();
    Fill();
}

} // namespace game
