/*
 * Fills a page of three tabs: a rules text that is set once at creation, the guild's past results
 * and the rewards. Choosing a tab first asks the server for what that tab needs and then fills
 * both lists from the data already held, so the page does not wait for the answer.
 */
#include "guild/fight/Page_GuildFortHelper.h"

#include "common/Open.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "tables/contests/GuildFight.h"

namespace game {

ENGINE_COMPONENT(Page_GuildFortHelper);

void Page_GuildFortHelper::OnCreate() {
    SetCloseInfo(Shade);
    Txt_Rules->SetText(HelpTextOf("Page_GuildFight"));
    history_.Bind(&Com_GuildFightHistory::Refresh);
    rewards_.Bind(
        [](Com_GuildFightRewardPreview& row, const GuildFightRewardCSVDataInfo* ranks) { row.Refresh(*ranks); });
    tabs_.Load([this](int) {
        AskServer();
        Fill();
    });
    tabs_.Begin(kRules);
    Tap(GO_Close, [this] { Close(); });
}

void Page_GuildFortHelper::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_FIGHT_FORT_HISTORY});
}

void Page_GuildFortHelper::AskServer() {
    // Only the history has to be requested. The rules and the rewards come from local tables, so
    // their tabs send nothing.
    if (tabs_.Selected() == kHistory) GuildRequestDispatcher::Instance().ReqGuildFightHistory();
}

void Page_GuildFortHelper::Fill() {
    if (const auto& history = GuildManager::Instance().GuildFightHistory()) history_.Show(*history);
    std::vector<const GuildFightRewardCSVDataInfo*> rows;
    // The list is given pointers into the table, not copies of its rows.
    for (const auto& row : GuildFightRewardCSVData::Instance().mDataInfoList()) rows.push_back(&row);
    rewards_.Show(std::move(rows));
}

} // namespace game
