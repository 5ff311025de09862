#include "roles/team/Page_EditGroupName.h"

#include "roles/model/GroupRequestDispatcher.h"
#include "roles/team/Com_Group.h"

namespace game {
namespace {

constexpr int kLongestTeamName = 4;

} // namespace

ENGINE_COMPONENT(Page_EditGroupName);

void Page_EditGroupName::Fresh(const Group& group) {
    groupId_ = group.Id;
    Ipt_Name->SetText(TeamName(group));
    // As the field has cut it, so that confirming a longer name of the table changes nothing.
    groupName_ = Ipt_Name->GetText();
}

void Page_EditGroupName::OnCreate() {
    Ipt_Name->SetLimit(kLongestTeamName);
    Ipt_Name->SetFilter([](const std::string&, int, char32_t added) {
        return added == U'\n' || added == U'\r' || added == U' ' ? U'\0' : added;
    });
    Tap(GO_OK, [this] { OnClickOK(); });
    Tap(GO_Cancle, [this] { Close(); });
    SetCloseInfo(GO_Bg);
}

void Page_EditGroupName::OnClickOK() {
    const std::string name = Ipt_Name->GetText();
    if (CheckIncorrect(name)) return;
    Close();
    if (name != groupName_) GroupRequestDispatcher::Instance().EditGroupName(groupId_, name);
}

} // namespace game
