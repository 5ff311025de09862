/*
 * Lets a player without a guild found one, browse guilds, or look through his applications, with
 * one tab for each. A change of tab first asks the server where needed and then draws what the
 * model already holds; the events named in OnOpenUI bring later answers to Fill. As soon as the
 * model holds a guild for the player, Fill replaces this page with the hall.
 */
#include "guild/browse/Page_Guild.h"

#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "engine/Engine.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/browse/Page_CreateGuildTip.h"
#include "guild/browse/Page_GuildInfo.h"
#include "guild/hall/Page_GuildHall.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/settings/Page_SignetSet.h"
#include "guild/widgets/GuildTexts.h"
#include "tables/contests/GuildFight.h"
#include "tables/system/Discrete.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_Guild);

void Page_Guild::OnCreate() {
    tabs_.Load([this](int) {
        AskServer();
        Fill();
    });
    joinMode_.Load();
    joinMode_.Select(0);
    Ipt_Name->SetLimit(*DiscreteCSVData::Instance().GUILD_NAME_LEN);
    Ipt_Desc->SetLimit(*DiscreteCSVData::Instance().GUILD_DESC_LEN);
    // Both lists behave alike: a tap on the row opens the guild's page, and a tap on its button
    // acts on the guild directly.
    for (auto* list : {&browsed_, &applied_}) {
        list->Bind(&Com_GuildListItem::Fresh);
        list->OnTap(&Page_GuildInfo::Open);
        list->OnTap(&Com_GuildListItem::Img_Button, &Com_GuildListItem::DoOperate);
    }
    Tap(GO_SignetSet, [this] {
        Page_SignetSet::Open(flag_, mark_,
                             WhileOpen().Guard([this](int flag, int mark) { OnSignetChange(flag, mark); }));
    });
    Tap(GO_Sure, [this] { OnClickCreate(); });
    Tap(GO_Search, [this] { OnClickSearch(); });
    Tap(GO_Fresh, [this] { OnClickFresh(); });
}

void Page_Guild::BeginVisit() {
    const auto flags = GuildFlagCSVData::Instance().mDataInfoList();
    const auto marks = GuildMarkCSVData::Instance().mDataInfoList();
    // The signet starts with the first flag and the first mark of the tables. An empty table gives
    // 0, as front() may not be called on it.
    OnSignetChange(flags.empty() ? 0 : flags.front().ID, marks.empty() ? 0 : marks.front().ID);
    Ipt_Name->SetText("");
    Ipt_Desc->SetText("");
    tabs_.Begin(ToggleGroup::kNone);
}

void Page_Guild::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_PAGE_GUILD"});
    cost_.Show(pb::SPECIAL_DIAMOND, *DiscreteCSVData::Instance().CREATE_GUILD_DIAMOND);
    FillAfter({SharedEventMsg::GUILD_FRESH_FRESH_APPLYS, SharedEventMsg::GUILD_ENTER});
}

// The list is fetched by itself only while the model has none; otherwise the held one is shown
// again. This request doesn't touch refreshedAt_, so it doesn't start the waiting time of the
// refresh button.
void Page_Guild::AskServer() {
    if (tabs_.Selected() == kJoin && GuildManager::Instance().FreshGuilds().empty())
        GuildRequestDispatcher::Instance().ReqFlushGuildList();
}

void Page_Guild::Fill() {
    // A guild may take the player at any time, also while another page lies on this one.
    if (GuildManager::Instance().GuildInfo()) {
        Close();
        UIManagerEx::Instance().OpenUI<Page_GuildHall>();
        return;
    }
    if (tabs_.Selected() == kJoin) browsed_.Show(GuildManager::Instance().FreshGuilds());
    if (tabs_.Selected() == kApplied) applied_.Show(GuildManager::Instance().ApplyGuilds());
}

void Page_Guild::OnSignetChange(int flag, int mark) {
    flag_ = flag;
    mark_ = mark;
    signet_.Show(flag, mark);
}

void Page_Guild::OnClickCreate() {
    const std::string name = Ipt_Name->GetText(), desc = Ipt_Desc->GetText();
    // The price is checked first, then the name, then the wording of both texts. A blank
    // description is allowed, a blank name isn't.
    if (!Guards::Afford(cost_.Price(), "DIAMOND_NOT_ENOUGH")) return;
    if (IsBlank(name)) return Toast("GUILD_CREATE_NAME_EMPTY");
    if (CheckIncorrect(name, false) || CheckIncorrect(desc, false, true)) return;
    // Name and description are copied as they were checked. Flag, mark and join mode are read from
    // the page when the player confirms.
    Page_CreateGuildTip::Open(name, WhileOpen().Guard([this, name, desc] {
        GuildRequestDispatcher::Instance().ReqCreateGuild(name, desc, flag_, mark_, joinMode_.Selected() == 0);
    }));
}

void Page_Guild::OnClickSearch() {
    if (Ipt_Search->GetText().empty()) return Toast("UI_PAGE_GUILD_SEARCH_INPUT_NONE");
    GuildRequestDispatcher::Instance().ReqGuildSelect(Ipt_Search->GetText());
}

void Page_Guild::OnClickFresh() {
    const int interval = *DiscreteCSVData::Instance().GUILD_FRESH_TIME;
    const double now = Engine::Get().RealTime(), elapsed = now - refreshedAt_;
    // The button works again only when more than the whole interval has passed. With an interval
    // of 10 and 3.2 seconds gone, the toast gets 10 - 4 = 6.
    if (elapsed <= interval)
        return Toast("UI_PAGE_GUILD_SEARCHT_TIP_1", interval - static_cast<int>(std::ceil(elapsed)));
    refreshedAt_ = now;
    GuildRequestDispatcher::Instance().ReqFlushGuildList();
}

} // namespace game
