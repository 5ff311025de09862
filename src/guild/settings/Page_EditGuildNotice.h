#pragma once
#include "engine/ui/InputField.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The leader or a secretary writes the notice above the guild's chat.
class Page_EditGuildNotice final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void OnClickSure();

    View<InputField> Ipt_Desc{this, "Ipt_Desc"};
    View<Node> GO_Sure{this, "GO_Sure"}, GO_Cancle{this, "GO_Cancle"};
};

} // namespace game
