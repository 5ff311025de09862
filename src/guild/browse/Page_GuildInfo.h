#pragma once
#include "engine/ui/Text.h"
#include "guild/browse/Com_GuildListItem.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A guild that the player could join, with its description.
class Page_GuildInfo final : public UIBase {
public:
    static void Open(const pb::MsgBreifGuildInfo& guild);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    GuildSummary summary_{this};
    View<Text> Txt_Desc{this, "Txt_Desc"};
    View<Node> GO_Close{this, "GO_Close"}, Img_Button{this, "Img_Button"};
    pb::MsgBreifGuildInfo guild_;
};

} // namespace game
