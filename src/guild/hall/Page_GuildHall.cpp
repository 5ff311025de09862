/*
 * Shows one of four guild panels over a shared scene and keeps the page closed to a player without
 * guild data. Picking a tab opens its panel, sends the requests of that panel and then fills it
 * from GuildManager. The selection lives in tabs_, and the other methods read it from there to
 * reach the right panel. The fight tab has a lock that is checked both when it is clicked and when
 * it is drawn.
 */
#include "guild/hall/Page_GuildHall.h"

#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/hall/GuildHall.h"
#include "guild/hall/GuildPage.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"

namespace game {
namespace {

// An unlock time of -1 stands for an open fight. Every other value counts as locked, also a moment
// that has already passed, so the lock goes only when new data brings -1.
constexpr std::int64_t kGuildFightIsOpen = -1;

// Without fight data this returns false, so a caller that must not go on without the data has to
// check for null itself, as CheckClick does.
bool IsGuildFightLocked() {
    const auto* fight = GuildManager::Instance().GuildFightData();
    return fight && fight->unlock_time() != kGuildFightIsOpen;
}

bool HasApplicantsToAnswer() {
    return !GuildManager::Instance().GuildApplys().empty() && OwnGuildAccess() != pb::GUILD_STAFF;
}

} // namespace

ENGINE_COMPONENT(Page_GuildHall);

void Page_GuildHall::OnCreate() {
    const auto selected = [this](int tab) {
        OpenTab(tab);
        AskServer();
        Fill();
    };
    tabs_.Load(selected, Ref<IToggleGroupItem>(this, *this));
    // A tap goes to the hall panel whichever tab is selected, since the scene lies under all of
    // them.
    scene_->tapped = [this](GuildUnit& unit) { panels_[kHall]->Get<GuildHall>()->SelectUnit(unit); };
}

void Page_GuildHall::BeginVisit() {
    // Until another fight, the player comes back from the one at his fort.
    tabs_.Begin(ModelManager::Instance().FightSource == pb::GUILD_MODEL ? kFight : kHall);
}

void Page_GuildHall::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    auto& guild = GuildManager::Instance();
    // The player may have lost the guild while another page lay on this one.
    if (!guild.GuildInfo()) return Close();

    ShowTopBar(*this, {.title = "UI_PAGE_GUILD", .showHelp = false});
    guild.UpdateSelfInfo();
    scene_->OnOpen();
    // OnCloseUI closes the panels but leaves the selection in tabs_ alone, so the selected panel
    // has to be opened again here.
    OpenTab(tabs_.Selected());
    tabs_.Group()->OnPageOpen();

    WhileOpen(GUILD_DISMISS, [this] { Close(); });
    // The event can concern another member. The page closes only if the player's own entry is
    // gone.
    WhileOpen(GUILD_REAMOVE_PLAYER, [this] {
        if (!GuildManager::Instance().SelfGuildPlayerInfo()) Close();
    });
    WhileOpen(GUILD_FIGHT_OPEN, [this] { tabs_.Group()->OnPageOpen(); });
    WatchRedPoint(WhileOpen(), GO_ApplyRedPoint, HasApplicantsToAnswer);
    WatchRedPoint(WhileOpen(), GO_HallDonateRed, [] { return GuildManager::Instance().CanApplyDonate(); });
}

void Page_GuildHall::OnCloseUI() {
    UIBase::OnCloseUI();
    OpenTab(ToggleGroup::kNone);
    scene_->OnClose();
}

// The rankings are left on release and not in OnCloseUI, so closing the page alone does not give
// them up.
void Page_GuildHall::OnRelease() {
    UIBase::OnRelease();
    GuildManager::Instance().LeaveFightRankings();
}

void Page_GuildHall::AskServer() {
    GuildRequestDispatcher::Instance().ReqGuildHistoryChat();
    panels_[tabs_.Selected()]->Get<GuildPage>()->AskServer();
}

void Page_GuildHall::Fill() {
    if (!GuildManager::Instance().GuildInfo()) return Close();
    scene_->Fill();
    panels_[tabs_.Selected()]->Get<GuildPage>()->Fill();
}

void Page_GuildHall::OpenTab(int selected) {
    // Panels are handled in index order, so the old one is not always closed first. Going from 3
    // to 1 closes 0, opens 1, then closes 2 and 3.
    for (int index = 0; index < kTabCount; ++index)
        if (const auto tab = panels_[index]->Get<GuildPage>()) index == selected ? tab->Open() : tab->Close();
}

bool Page_GuildHall::CheckClick(ToggleGroupItem& item) {
    if (item.Index() != kFight) return true;
    const auto* fight = GuildManager::Instance().GuildFightData();
    // Missing data refuses the click without a message. The test must come first, because
    // unlock_time() is read from the same pointer.
    return fight &&
           Guards::Need(!IsGuildFightLocked(), "GUILD_FIGHT_OPEN_COUNT_DOWN", MiscUtil::timeLeft(fight->unlock_time()));
}

void Page_GuildHall::OnStateChange(bool selected, ToggleGroupItem& item) {
    auto& tab = static_cast<CheckToggleGroupItem&>(item);
    // A locked fight tab is drawn as not selected even if tabs_ has selected it, which BeginVisit
    // can do after a guild fight.
    const bool locked = item.Index() == kFight && IsGuildFightLocked();
    tab.LockNode()->SetActive(locked);
    // The lock of the theme is a small mark, which needs the plain tab below it.
    tab.OnStateChange(selected && !locked, item);
}

} // namespace game
