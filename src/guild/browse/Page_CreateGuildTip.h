#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Asks before a guild is founded, and names the price.
class Page_CreateGuildTip final : public UIBase {
public:
    /// `confirmed` is called after the page has closed.
    static void Open(std::string name, Action confirmed);

private:
    void OnCreate() override;

    View<Text> Txt_GuildName{this, "Txt_GuildName"}, Txt_Cost{this, "Txt_Cost"};
    View<Node> GO_Cancle{this, "GO_Cancle"}, GO_Sure{this, "GO_Sure"};
    Action confirmed_;
};

} // namespace game
