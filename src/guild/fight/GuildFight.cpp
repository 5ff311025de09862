/*
 * Steers the tab: it decides which view lies beside the map and which one comes back when a fort's
 * view is closed. ChangeStatus settles the page and keeps the stack below_, Show swaps the views,
 * and Fill redraws the map, the buttons and the current view. Fill also notices a new phase and
 * then goes through ChangeStatus, which ends in Fill again. Taps on forts set the selected fort
 * and the view's MissionId first, because that redraw reads both.
 */
#include "guild/fight/GuildFight.h"

#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/fight/AllocationPages.h"
#include "guild/fight/FightStanding.h"
#include "guild/fight/Page_GuildFortHelper.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

// The cast needs both enums to keep the same numbers. BLANCE is mapped by hand because ViewOf has
// no view for it, and the rankings stay up after the fights.
EGuildFightPage ViewOfPhase(pb::GuildFightStatus phase) {
    return phase == pb::GUILD_FIGHT_BLANCE ? EGuildFightPage::Fighting : static_cast<EGuildFightPage>(phase);
}

std::string NameOfPhase(pb::GuildFightStatus phase) {
    // The keys follow the order of the phases from SIGN_UP on; a phase outside the table gets an
    // empty name.
    constexpr std::string_view kKeys[] = {"UI_GUILD_FIGHT_DATE_SIGN_UP", "UI_GUILD_FIGHT_DATE_DISPATCH",
                                          "UI_GUILD_FIGHT_DATE_DIVIDE", "UI_GUILD_FIGHT_DATE_FIGHTING",
                                          "UI_GUILD_FIGHT_DATE_BALANCE"};
    const int index = phase - pb::GUILD_FIGHT_SIGN_UP;
    return index >= 0 && index < std::ssize(kKeys) ? LocalizationManager::GetLocalString(kKeys[index]) : "";
}

void OpenGuildFightHelp() { UIManagerEx::Instance().OpenUI<Page_GuildFortHelper>(); }

} // namespace

ENGINE_COMPONENT(GuildFight);

void GuildFight::OnCreate() {
    using enum EGuildFightPage;
    // The fort is looked up at the tap and not here, so the handler follows the data of that
    // moment.
    for (int index = 0; index < std::ssize(forts_); ++index)
        Tap(forts_[index], [this, index] { OnFortClick(guildFight::FortAt(index)); });
    Tap(GO_Fight_Tips, [this] { OnTipsClick(); });
    Tap(GO_Ranks, [this] {
        // Selected before the change, so that the view already opens on the guilds.
        rankings_->SelectGuilds();
        ChangeStatus(Fighting);
    });
    Tap(GO_Manage, [] { UIManagerEx::Instance().OpenUI<Page_GuildAllocationNew>(); });
    Tap(GO_HelpInfo, OpenGuildFightHelp);
    fortInfo_->closed = monsters_->closed = [this] { OpenPrevStatus(); };
    fortInfo_->fortChosen = [this](int missionId) { OpenFort(FortInfo, missionId); };
    fortInfo_->monstersChosen = [this] { OpenFort(FortMonster, fortInfo_->MissionId); };
}

void GuildFight::OnOpen() {
    using namespace SharedEventMsg;
    WhileOpen(GUILD_FIGHT_SIGNUP_SUCC, [this] { ChangeStatus(EGuildFightPage::SignUp); });
    FillAfter({GUILD_FIGHT_STATUS_CHANGE, GUILD_FIGHT_FORT_ALLOCATION_CHANGE, GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC,
               GUILD_FIGHT_REMOVE_PEOPLE_FROM_FORT, GUILD_REAMOVE_PLAYER, GUILD_FIGHT_RECV_OUT_RANK,
               GUILD_FIGHT_RECV_FORT_INNER_RANK});
    const auto ranksArrived = [this](bool located) {
        // An answer that comes while another view is open is not passed on.
        if (current_ == EGuildFightPage::FortInfo) fortInfo_->OnRanksArrived(located);
    };
    WhileOpen(GUILD_FIGHT_RECV_FORT_PLAYER_RANK, [ranksArrived] { ranksArrived(false); });
    WhileOpen(GUILD_FIGHT_RECV_FORT_LOCATION, [ranksArrived] { ranksArrived(true); });
    WhileOpen().Every(1, [this] { FreshTime(); });
    // Stored first, so that the Fill within ChangeStatus doesn't take the opening for a new phase.
    // Once there are rankings no view is opened here, and the map stands alone.
    phase_ = guildFight::Phase();
    if (!guildFight::HasRankings()) ChangeStatus(ViewOfPhase(phase_));
}

void GuildFight::OnClose() {
    if (auto* view = ViewOf(current_)) view->Active(false);
    // Show compares with current_, so a page left here would count as open after the next OnOpen
    // and would not be activated.
    current_ = EGuildFightPage::None;
    below_.clear();
    selectedFort_ = guildFight::kNoFort;
}

void GuildFight::AskServer() {
    if (auto* view = ViewOf(current_)) view->AskServer();
}

void GuildFight::Fill() {
    using namespace guildFight;
    // The new phase is stored before ChangeStatus runs. The nested Fill then finds both sides
    // equal and draws; otherwise the two would call each other without end.
    if (std::exchange(phase_, Phase()) != Phase()) return ChangeStatus(ViewOfPhase(phase_));
    ShowForts();
    GO_Ranks->SetActive(HasRankings() &&
                        StatusInfo().signups_size() > *DiscreteCSVData::Instance().GUILD_FIGHT_MIN_SIGN_UP_NUM);
    GO_Fight_Tips->SetActive(current_ == EGuildFightPage::Fighting || current_ == EGuildFightPage::FortInfo);
    if (auto* view = ViewOf(current_)) view->Fill();
    FreshTime();
}

void GuildFight::ShowForts() {
    using namespace guildFight;
    for (int index = 0; index < std::ssize(forts_); ++index) {
        const int fort = FortAt(index);
        // FortAt gives kNoFort past the end of the list, so with two forts the third tile is
        // hidden.
        forts_[index]->Active(fort != kNoFort);
        if (fort != kNoFort) forts_[index]->Refresh(fort, fort == OwnFort(), fort == selectedFort_);
    }
}

void GuildFight::FreshTime() {
    if (auto* view = ViewOf(current_)) view->FreshTime();
    Txt_GuildFightTime->SetText(LocalizationManager::GetFormatLocalString(
        "UI_GUILD_DATE_TIME", NameOfPhase(guildFight::Phase()), MiscUtil::timeLeft(guildFight::StatusInfo().time())));
}

void GuildFight::ChangeStatus(EGuildFightPage page) {
    using enum EGuildFightPage;
    // Without enough sign-ups there is nothing to divide or rank, so the map alone is shown.
    if ((page == Divied || page == Fighting) && !guildFight::HasEnoughPeople()) page = Allocation;
    if (page < FortInfo) {
        if (current_ >= FortInfo && below_.empty()) selectedFort_ = guildFight::kNoFort;
        below_.clear();
    } else if (current_ != page && current_ != None && current_ != FortMonster) {
        // From Fighting to a fort and on to its monsters, below_ becomes Fighting, FortInfo, and
        // closing twice leads back through both. The monsters themselves are not remembered, so
        // closing a fort opened from them doesn't return there.
        below_.push_back(current_);
    }
    // Keeps a page from lying below itself. Going from the monsters to FortInfo leaves only
    // Fighting in the example above.
    std::erase(below_, page);
    Show(page);
}

// Calls Show directly, as ChangeStatus would push the view that is being closed.
void GuildFight::OpenPrevStatus() {
    if (below_.empty()) {
        selectedFort_ = guildFight::kNoFort;
        return Show(EGuildFightPage::None);
    }
    const auto page = below_.back();
    below_.pop_back();
    Show(page);
}

void GuildFight::Show(EGuildFightPage page) {
    if (page == current_) {
        // The view stays open and only asks anew. Turning to the next fort takes this way, which
        // frees its request from the wait for the former one.
        AskServer();
    } else {
        if (auto* view = ViewOf(current_)) view->Active(false);
        current_ = page;
        if (auto* view = ViewOf(page)) {
            view->Active(true);
            view->OnOpen();
        }
    }
    Fill();
}

GuildFight_StatusBase* GuildFight::ViewOf(EGuildFightPage page) {
    switch (page) {
        case EGuildFightPage::SignUp:
            return &*signUp_;
        case EGuildFightPage::Divied:
            return &*divided_;
        case EGuildFightPage::Fighting:
            return &*rankings_;
        case EGuildFightPage::FortInfo:
            return &*fortInfo_;
        case EGuildFightPage::FortMonster:
            return &*monsters_;
        default:
            return nullptr;
    }
}

void GuildFight::OpenFort(EGuildFightPage page, int missionId) {
    selectedFort_ = missionId;
    (page == EGuildFightPage::FortInfo ? fortInfo_->MissionId : monsters_->MissionId) = missionId;
    ChangeStatus(page);
}

void GuildFight::OnFortClick(int missionId) {
    selectedFort_ = missionId;
    // Marks the fort at once, since the returns below open no view and would leave the map
    // undrawn.
    ShowForts();
    if (guildFight::Phase() == pb::GUILD_FIGHT_DEFAULT) return;
    if (!guildFight::HasRankings()) return OpenFort(EGuildFightPage::FortMonster, missionId);
    if (!guildFight::HasEnoughPeople()) return Toast("GUILD_NOT_IN_NEXT_STATUS");
    OpenFort(EGuildFightPage::FortInfo, missionId);
}

void GuildFight::OnTipsClick() {
    // The button shows the help, except during the fights on a view other than the rankings, where
    // it leads to the monsters of the player's own fort.
    if (guildFight::Phase() != pb::GUILD_FIGHT_FIGHTING || current_ == EGuildFightPage::Fighting)
        return OpenGuildFightHelp();
    const int fort = guildFight::OwnFort();
    if (fort == guildFight::kNoFort) return log::Error("没有被分配，点击事件暂无");
    // They lie on the map alone, which has no mark then.
    below_.clear();
    // With below_ empty this ends on None, so ChangeStatus has nothing to push and closing the
    // monsters leads to the bare map.
    OpenPrevStatus();
    monsters_->MissionId = fort;
    ChangeStatus(EGuildFightPage::FortMonster);
}

} // namespace game
