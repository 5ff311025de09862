/*
 * Edits the guild's notice, starting from the text that GuildManager holds on opening. Confirming
 * compares the field with the notice as it is at that moment, so a text that has arrived meanwhile
 * and is the same counts as unchanged. Sending the request does not itself close the page.
 */
#include "guild/settings/Page_EditGuildNotice.h"

#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/widgets/GuildTexts.h"
#include "tables/system/Discrete.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

std::string CurrentGuildNotice() {
    const auto* guild = GuildManager::Instance().GuildInfo();
    return guild ? guild->announce() : std::string();
}

} // namespace

ENGINE_COMPONENT(Page_EditGuildNotice);

void Page_EditGuildNotice::OnCreate() {
    Ipt_Desc->SetLimit(*DiscreteCSVData::Instance().GUILD_ANNOUNCE_LEN);
    Tap(GO_Sure, [this] { OnClickSure(); });
    Tap(GO_Cancle, [this] { Close(); });
}

void Page_EditGuildNotice::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::GUILD_DISMISS, [this] { Close(); });
    Ipt_Desc->SetText(CurrentGuildNotice());
}

void Page_EditGuildNotice::OnClickSure() {
    const auto& text = Ipt_Desc->GetText();
    if (CheckIncorrect(text, false)) return;
    // A blank text is refused, so a notice can be replaced here but not cleared.
    if (IsBlank(text)) return Toast("UI_PAGE_GUILD_SEARCH_INPUT_TIP");
    if (text == CurrentGuildNotice()) return Toast("UI_GUILD_EDIT_NOTICE_TIP_1");
    GuildRequestDispatcher::Instance().ReqGuildAnnounceEdit(text);
}

} // namespace game
