/*
 * Fills in the summary of a guild and carries out its join button. Show picks the label and look
 * of the button from the guild's data and the model, while DoOperate works out the action for
 * itself when the button is tapped. It therefore acts on the model as it is at that moment, not on
 * the label last drawn.
 */
#include "guild/browse/Com_GuildListItem.h"

#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_GuildListItem);

void GuildSummary::Show(const pb::MsgBreifGuildInfo& guild) {
    using LocalizationManager::GetLocalString;
    signet_.Show(guild.flag(), guild.mark());
    name_->SetText(guild.name());
    leader_->SetText(guild.leader_name());
    count_->SetText(MemberCountText(guild));
    liveness_->SetText(std::to_string(guild.liveness()));

    const auto showButton = [this](std::string text, ButtonLook look) {
        label_->SetText(std::move(text));
        Com_DialogBtn::FreshButton(button_, label_, look);
    };
    if (!guild.examine())
        showButton(GetLocalString("UI_PAGE_GUILD_JOIN_3"), kConfirmButton);
    else if (GuildManager::Instance().CheckInApplys(guild.uid()))
        showButton(GetLocalString("UI_PAGE_GUILD_JOIN_2"), kPlainButton);
    else
        showButton(GetLocalString("UI_PAGE_GUILD_JOIN_1"), kRequestButton);
}

void Com_GuildListItem::DoOperate(const pb::MsgBreifGuildInfo& guild) {
    using LocalizationManager::GetLocalString;
    const auto& model = GuildManager::Instance();
    const auto uid = guild.uid();
    // The handler of the dialog copies uid and the request method, so it depends neither on the
    // locals nor on the guild reference once DoOperate has returned.
    const auto ask = [&](std::string title, std::string_view question, auto request) {
        Page_Dialog::Show(std::move(title), RichTextAbout(question, guild.name()),
                          OkAndCancel([=] { (GuildRequestDispatcher::Instance().*request)(uid); }));
    };

    if (model.GuildInfo()) return Toast("GUILD_YOU_IN_GUILD");
    // Comes before the waiting time is checked, so a player who may not yet enter a guild can
    // still take an application back.
    if (model.CheckInApplys(uid))
        return ask(GetLocalString("UI_PAGE_GUILD_JOIN_2"), "UI_GUILD_CANCLE_ENTER_GUILD",
                   &GuildRequestDispatcher::ReqCancleApplyGuild);
    if (!model.CanEnterGuild())
        return Toast("UI_GUILD_LEAVE_GUILD_TIME_LEFT", MiscUtil::timeLeft(model.WidthdrawEndTime()));
    // Such a guild is entered without a question. No application is left behind, so the limit on
    // applications doesn't concern this path.
    if (!guild.examine()) return GuildRequestDispatcher::Instance().ReqDirectEnterGuild(uid);
    if (std::ssize(model.ApplyGuilds()) > *DiscreteCSVData::Instance().GUILD_PLAYER_APPLY_GUILD_LIMIT)
        return Toast("GUILD_PLAYER_APPLY_GUILD_LIMIT");
    ask(GetLocalString("UI_PAGE_GUILD_JOIN_1"), "UI_GUILD_ENSURE_ENTER_GUILD", &GuildRequestDispatcher::ReqEnterGuild);
}

} // namespace game
