/*
 * Drives what the guild fight shows in its phases: two rosters of the members who signed up, and a
 * ranking of guilds or of the members at one fort. The rosters share one Fill and one OnCreate,
 * which the derived versions call first. The ranking view sends a request only when the model
 * calls the shown ranking old, and draws from the model in any case. Its tabs and its Fill all end
 * in RefresList, which also finds the own row for the button that scrolls to it.
 */
#include "guild/fight/PhaseViews.h"

#include "common/widgets/Pictures.h"
#include "guild/fight/FightStanding.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/widgets/GuildLooks.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(FortTap);
ENGINE_COMPONENT(GuildFight_Status_SignUp);
ENGINE_COMPONENT(GuildFight_Status_Divied);
ENGINE_COMPONENT(GuildFight_Status_Fighting);

void GuildFightRoster::Fill() {
    people_.Show(guildFight::SignUps());
    // The number is read from the list, so the list has to be shown first.
    Txt_People->SetText(std::to_string(people_.Count()));
    FreshTime();
}

void GuildFightRoster::FreshTime() { guildFight::ShowCountDown(*Txt_CountDown); }

void GuildFightRoster::OnCreate() {
    people_.Bind([](Com_SignUpUnitItem& row, std::int64_t id) { row.Refresh(id, false, false); });
    // A tap anywhere on the row does the same as a tap on its detail button, so it is passed on to
    // the row's widget.
    people_.OnTap([this](std::int64_t, int index) { people_.RowAt(index)->OnClickDetai(); });
}

void GuildFight_Status_SignUp::Fill() {
    using namespace LocalizationManager;
    // The base writes the number of people; the next step only colours it.
    GuildFightRoster::Fill();
    Txt_People->SetColor(guildFight::HasEnoughPeople() ? colors::kGood : colors::kBad);
    Txt_SignUp_PeopleTip->SetText(
        GetFormatLocalString("UI_GUILD_FIGHT_APPLY_TIP", *DiscreteCSVData::Instance().GUILD_FIGHT_MIN_SIGN_UP_NUM));
    const bool signedUp = guildFight::IsSignedUp();
    Txt_SignUp_SignUp->SetText(GetLocalString(signedUp ? "GUILD_FIGHT_SIGNUPED" : "UI_GUILD_FIGHT_APPLY"));
    // This changes the look of the button only. Its tap handler stays bound, which is why the
    // handler checks the sign-up itself.
    Com_DialogBtn::FreshButton(Img_SignUp_SignUp, Txt_SignUp_SignUp, signedUp ? kUnusedButton : kConfirmButton);
}

void GuildFight_Status_SignUp::OnCreate() {
    GuildFightRoster::OnCreate();
    Tap(Img_SignUp_SignUp, [] {
        using namespace LocalizationManager;
        if (guildFight::IsSignedUp()) return;
        Page_Dialog::Show(GetLocalString("GUILD_FIGHT_SIGNUP_SURE_TITLE"),
                          GetFormatLocalString("UI_GUILD_FIGHT_APPLY_SURE_TIP"),
                          CancelAndOk([] { GuildRequestDispatcher::Instance().ReqGuildFightSignUp(); }));
    });
}

void GuildFight_Status_Divied::OnCreate() {
    GuildFightRoster::OnCreate();
    Tap(Img_Divied_Divied, [] { Toast("GUILD_FIGHT_WAIT_DIVIDE"); });
}

void GuildFight_Status_Fighting::OnOpen() {
    NameFortTabs(*forts_.Group());
    forts_.Begin(0);
    // The tab has to be chosen before AskServer, which decides by the selected tab which ranking
    // to request.
    SelectGuilds();
    AskServer();
}

void GuildFight_Status_Fighting::AskServer() {
    const bool ofGuilds = tabs_.Selected() == kGuilds;
    // Each of the two rankings has its own age. With the members' tab selected, only
    // kMemberRanking is tested, and an old guild ranking waits until its tab is chosen.
    if (!GuildManager::Instance().IsRankingOld(ofGuilds ? GuildManager::kGuildRanking : GuildManager::kMemberRanking))
        return;
    auto& requests = GuildRequestDispatcher::Instance();
    ofGuilds ? requests.ReqGuildFightRank() : requests.ReqGuildFightInnerRank();
}

void GuildFight_Status_Fighting::Fill() {
    FreshTime();
    guildFight::ShowFightButton(Img_Rank_Fight, Txt_Rank_Fight);
    RefresList();
}

void GuildFight_Status_Fighting::FreshTime() { guildFight::ShowCountDown(*Txt_Rank_CountDown); }

void GuildFight_Status_Fighting::OnCreate() {
    guilds_.Bind([this](Com_GuildRankUnitItem& row, const pb::MsgGuildFightRank& guild, int index) {
        row.Refresh(guild);
        // A row is bound when it comes into sight, so its index tells how far the list has been
        // scrolled.
        OfferLocation(index);
    });
    members_.Bind([this](Com_PeopleGuildRank& row, std::int64_t id, int index) {
        row.Refresh(id, index);
        OfferLocation(index);
    });
    tabs_.Load([this](int) {
        AskServer();
        RefresList();
    });
    // Another fort needs no request: RefresList picks its crew from the allocation that the model
    // holds.
    forts_.Load([this](int) { RefresList(); });
    Tap(Img_Rank_Fight, guildFight::CheckGuildFight);
    Tap(GO_Rank_Location,
        [this] { tabs_.Selected() == kGuilds ? guilds_.ScrollTo(selfIndex_) : members_.ScrollTo(selfIndex_); });
}

// Redraws the list of the selected tab. The button is hidden and selfIndex_ is set before Show,
// because the rows that Show binds call OfferLocation, which reads selfIndex_ and may show the
// button again.
void GuildFight_Status_Fighting::RefresList() {
    const auto& guild = GuildManager::Instance();
    const auto indexIn = [](const auto& list, auto found) {
        // The value -1 stands for a player or guild that is not in the list, and OfferLocation
        // then keeps the button hidden.
        return found == list.end() ? -1 : static_cast<int>(found - list.begin());
    };
    GO_Rank_Location->SetActive(false);
    if (tabs_.Selected() == kMembers) {
        const auto crew =
            guild.SortedByScore(guild.GetFortAllocationInfoByMissionId(guildFight::FortAt(forts_.Selected())));
        selfIndex_ = indexIn(crew, std::ranges::find(crew, guildFight::OwnId()));
        return members_.Show(crew);
    }
    // A ranking that has not arrived is shown as an empty list.
    const auto ranks = guild.GuildFightOutRanks().value_or(std::vector<pb::MsgGuildFightRank>());
    // Without a guild the id is 0, which is then searched for like any other id.
    const auto ownId = guild.GuildInfo() ? guild.GuildInfo()->uid() : 0;
    selfIndex_ = indexIn(ranks, std::ranges::find(ranks, ownId, &pb::MsgGuildFightRank::guild_id));
    guilds_.Show(ranks);
}

// Compares the row just bound with the own row. A list 900 high with cells of 148 has 6.08 rows in
// sight, rounded up to 7. With the own row at index 10, rows 10 to 16 hide the button, while row 9
// or row 17 shows it.
void GuildFight_Status_Fighting::OfferLocation(int index) {
    const auto list = tabs_.Selected() == kGuilds ? guilds_.Widget() : members_.Widget();
    const auto inSight = static_cast<int>(std::ceil(list->Owner().Height() / kRows.cell.y));
    GO_Rank_Location->SetActive(selfIndex_ >= 0 && (index < selfIndex_ || index >= selfIndex_ + inSight));
}

void NameFortTabs(ToggleGroup& tabs) {
    for (int index = 0; index < tabs.Count(); ++index) {
        // A bar may have more tabs than there are forts. The surplus ones get kNoFort and are
        // hidden, but FortName is still called for them and has to accept that value.
        const int fort = guildFight::FortAt(index);
        const auto tab = tabs.Item(index);
        tab->Active(fort != guildFight::kNoFort);
        // A tab without a FortTap component keeps its own text.
        if (const auto label = tab->Owner().Get<FortTap>()) label->ShowName(guildFight::FortName(fort));
    }
}

} // namespace game
