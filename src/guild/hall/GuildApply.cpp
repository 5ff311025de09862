/*
 * Lists the players who have applied to the guild and lets those with enough access accept or
 * refuse them. A tap on either button opens a dialog, and the request goes out from the dialog's
 * callback. Nothing is removed from the list here; it is filled again from GuildManager after an
 * event.
 */
#include "guild/hall/GuildApply.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "guild/widgets/GuildLooks.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_DialogTip.h"

namespace game {

ENGINE_COMPONENT(Com_GuildApplyItem);
ENGINE_COMPONENT(GuildApply);

void Com_GuildApplyItem::Fresh(const pb::MsgApplyGuildPlayer& applicant) {
    // The test excludes staff instead of naming the ranks that may answer, so a new kind of access
    // would get the buttons as well.
    const bool mayAnswer = OwnGuildAccess() != pb::GUILD_STAFF;
    GO_Agree->SetActive(mayAnswer);
    GO_Refuse->SetActive(mayAnswer);
    head_.Show(applicant.head_portrait_id(), applicant.head_frame_id());
    Txt_Lv->SetText(std::to_string(applicant.level()));
    Txt_PlayerName->SetText(applicant.name());
    Txt_Fight->SetText(std::to_string(applicant.power()));
    ShowOnlineText(*Txt_Tag, applicant.offline_time());
}

void GuildApply::OnCreate() {
    using LocalizationManager::GetLocalString;
    applicants_.Bind(&Com_GuildApplyItem::Fresh);
    applicants_.OnTap(&Com_GuildApplyItem::GO_Agree, [](const pb::MsgApplyGuildPlayer& applicant) {
        // The dialog calls this later, when the applicant's record may be gone from the list. The
        // id is therefore copied, and no reference to the record is kept.
        const auto agree = [id = applicant.player_id()] { GuildRequestDispatcher::Instance().ReqAgreeEnterGuild(id); };
        Page_DialogTip::Show(GetLocalString("UI_GUILD_APPLY_TIP_1"), agree, true);
    });
    applicants_.OnTap(&Com_GuildApplyItem::GO_Refuse, [](const pb::MsgApplyGuildPlayer& applicant) {
        const auto refuse = [id = applicant.player_id()] {
            GuildRequestDispatcher::Instance().ReqRefuseEnterGuild(id);
        };
        Page_DialogTip::Show(GetLocalString("UI_GUILD_APPLY_TIP_2"), refuse, true);
    });
}

// The second event matters for the buttons too: Fresh reads the own access, so a refill shows or
// hides them after a change of rank.
void GuildApply::OnOpen() { FillAfter({SharedEventMsg::GUILD_PLAYER_APPLY, SharedEventMsg::GUILD_UPDATE_PLAYER}); }

void GuildApply::Fill() { applicants_.Show(GuildManager::Instance().GuildApplys()); }

} // namespace game
