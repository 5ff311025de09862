/*
 * Draws one menu entry either as a team or as the add button. While it shows a team, a listener
 * redraws both labels whenever the team's name changes.
 */
#include "roles/team/Com_Group.h"

#include "tables/system/Player.h"

namespace game {

ENGINE_COMPONENT(Com_Group);

std::string TeamName(const Group& group) {
    if (!group.GroupName.Value().empty()) return group.GroupName;
    const auto* row = GroupCSVData::Instance().getInfoByID(group.Id);
    return row ? std::string(row->Name) : std::string();
}

void Com_Group::Init(const GroupPtr& group, GroupItemState state) {
    // Ends the listening before the early return, so that an entry which turns from a team into
    // the add button stops following the old name.
    watchingName_.End();
    GO_Group->SetActive(group != nullptr);
    GO_Add->SetActive(!group);
    if (!group) return;

    watchingName_.Listen(group->GroupName.OnChange, [this, &team = *group](auto&, auto&) { ShowName(team); });
    ShowName(*group);
    GO_Flag->SetActive(state == GroupItemState::EDIT);
    GO_Select->SetActive(state == GroupItemState::SELECT);
    Txt_Text->Owner().SetActive(state != GroupItemState::SELECT);
}

void Com_Group::ShowName(const Group& group) {
    Txt_Text->SetText(TeamName(group));
    Txt_SelectText->SetText(TeamName(group));
}

} // namespace game
