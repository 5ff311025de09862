#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/pages/UIBase.h"

namespace game {

/// What a row and the page of a guild both show of it, with the button that joins it.
class GuildSummary {
public:
    explicit GuildSummary(UIBase* page)
        : signet_(page),
          name_(page, "Txt_GuildName"),
          leader_(page, "Txt_LeaderName"),
          count_(page, "Txt_Count"),
          liveness_(page, "Txt_Active"),
          label_(page, "Txt_Button"),
          button_(page, "Img_Button") {}
    void Show(const pb::MsgBreifGuildInfo& guild);

private:
    GuildSignet signet_;
    View<Text> name_, leader_, count_, liveness_, label_;
    View<Image> button_;
};

/// A guild in the lists of Page_Guild.
class Com_GuildListItem final : public UIBase {
public:
    void Fresh(const pb::MsgBreifGuildInfo& guild) { summary_.Show(guild); }
    /// What the button does: it joins the guild, applies to it, or takes the application back.
    static void DoOperate(const pb::MsgBreifGuildInfo& guild);

    View<Image> Img_Button{this, "Img_Button"};

private:
    GuildSummary summary_{this};
};

} // namespace game
