#pragma once
#include "engine/ui/InputField.h"
#include "roles/model/Group.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The popup in which the player renames a team. The new name appears when the server has confirmed it.
class Page_EditGroupName final : public UIBase {
public:
    void Fresh(const Group& group);

private:
    void OnCreate() override;
    void OnClickOK();

    View<InputField> Ipt_Name{this, "Ipt_Name"};
    View<Node> GO_OK{this, "GO_OK"}, GO_Cancle{this, "GO_Cancle"}, GO_Bg{this, "GO_Bg"};
    int groupId_ = 0;
    std::string groupName_;
};

} // namespace game
