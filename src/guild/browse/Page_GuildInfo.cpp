/*
 * Shows one guild in full from a copy taken at opening, and shares the button's action with the
 * rows of the lists.
 */
#include "guild/browse/Page_GuildInfo.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/widgets/GuildTexts.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_GuildInfo);

void Page_GuildInfo::Open(const pb::MsgBreifGuildInfo& guild) {
    UIManagerEx::Instance().OpenUI<Page_GuildInfo>([guild](auto& page) { page.guild_ = guild; });
}

void Page_GuildInfo::OnCreate() {
    Tap(Img_Button, [this] { Com_GuildListItem::DoOperate(guild_); });
    Tap(GO_Close, kPlain, [this] { Close(); });
}

void Page_GuildInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_FRESH_FRESH_APPLYS, SharedEventMsg::GUILD_ENTER});
}

void Page_GuildInfo::Fill() {
    // Once the player is in a guild there is nothing left to join. Otherwise the summary is drawn
    // again, because the button's label depends on his applications.
    if (GuildManager::Instance().GuildInfo()) return Close();
    summary_.Show(guild_);
    Txt_Desc->SetText(DescriptionOf(guild_));
}

} // namespace game
