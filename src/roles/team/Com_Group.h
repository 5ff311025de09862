#pragma once
#include "engine/ui/Text.h"
#include "roles/model/Group.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The name that the player has given the team, or else that of its row.
std::string TeamName(const Group& group);

enum class GroupItemState { NONE, UNSELECT, SELECT, EDIT };

/// One entry of the team menu. It follows the name of its team.
class Com_Group final : public UIBase {
public:
    /// Shows a team. Without one it is the entry that leads to buying a team, which looks the same in all states.
    void Init(const GroupPtr& group, GroupItemState state);

private:
    void ShowName(const Group& group);

    View<Text> Txt_Text{this, "Txt_Text"}, Txt_SelectText{this, "Txt_SelectText"};
    View<Node> GO_Group{this, "GO_Group"}, GO_Flag{this, "GO_Flag"}, GO_Select{this, "GO_Select"},
        GO_Add{this, "GO_Add"};
    Scope watchingName_;
};

} // namespace game
