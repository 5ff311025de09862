/*
 * Runs the map of the islands: it places them from the table, redraws them on server events, and
 * moves the own boat and those of other players. OnCreate builds the islands once, and OnOpenUI
 * registers the listeners and then tells the server that the player is watching; OnCloseUI takes
 * that back. Events with an island id redraw one island, whereas InitMap and the closing of the
 * mode redraw them all. A timer updates the countdowns each second.
 */
#include "guild/float_island/Page_FloatIslandMain.h"

#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Chance.h"
#include "guild/float_island/IslandFightPages.h"
#include "guild/float_island/IslandRankPages.h"
#include "guild/float_island/Page_FloatIslandTask.h"
#include "guild/model/FloatIslandDispatcher.h"
#include "shop/Open.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

constexpr int kIslandStoreType = 8;

} // namespace

ENGINE_COMPONENT(Page_FloatIslandMain);

void Page_FloatIslandMain::OnCreate() {
    Tran_Map->InitNoScale();
    Tran_Map->LocateSpriteAlignmentPos(Align::BottomLeft);
    BuildIslands();
    // The boats are made once and wait here; OnFloatIslandPlayerEnter later picks one that is
    // idle.
    otherBoats_.Show(MAP_OTHER_FLYBOAT_MAXNUM, [](FloatIslandMapOtherFlyBoat& boat, int) { boat.StopFly(); });
    Tap(GO_Achievement, [] { UIManagerEx::Instance().OpenUI<Page_FloatIslandTask>(); });
    Tap(GO_Rank, [] { UIManagerEx::Instance().TryOpenUI<Page_FloatIslandRank>(); });
    Tap(GO_Shop, [] { OpenStore(kIslandStoreType); });
}

void Page_FloatIslandMain::OnOpenUI() {
    UIBase::OnOpenUI();
    // A departure noted during an earlier showing must not become the start of a new flight.
    lastLeftFiId_ = 0;
    ListenToMode();
    ListenToMap();
    ShowTopBar(*this, {.title = "UI_FLOATISLAND_TITLE"});
    WhileOpen().Every(1, [this] { RefreshTimer(); });
    // The listeners are registered before this request, so that no event it causes is missed.
    FloatIslandDispatcher::Instance().ReqInOrOutFloatIsland(true);
    Tran_MyFlyBoat->StopRunning();
    WatchRedPoint(WhileOpen(), Img_AchievementRp, [] { return FloatIslandManager::Instance().HasTaskComplete(); });
    if (FloatIslandManager::Instance().IsFIOpen()) popups_.Return();
}

void Page_FloatIslandMain::OnCloseUI() {
    UIBase::OnCloseUI();
    // A boat that flew on would open the page of its island over whatever comes next.
    Tran_MyFlyBoat->StopRunning();
    popups_.Leave(*this);
    TryCloseLinkPage();
    FloatIslandDispatcher::Instance().ReqInOrOutFloatIsland(false);
}

void Page_FloatIslandMain::BuildIslands() {
    std::vector<const FloatIslandCSVDataInfo*> rows;
    // A row without a position can't be placed, so it gets no island and no entry in the lists
    // below.
    for (const auto& row : FloatIslandCSVData::Instance().mDataInfoList())
        if (IslandPosition(row.ID)) rows.push_back(&row);
    // Islands that lie lower are drawn over the higher ones.
    std::ranges::stable_sort(rows, std::greater(), [](const auto* row) { return (*row->Position)[1]; });

    // Creation follows the sorted order: an island at height 300 is made before one at height 100,
    // which therefore covers it where they overlap.
    for (const auto* row : rows) {
        const auto island = UIManagerEx::Instance().OnCreatUI<Com_MapFloatIsland>(Tran_Islands);
        if (!island) continue;
        const Floats& position = *row->Position;
        island->Owner().SetName(std::to_string(row->ID));
        island->Owner().SetLocalPosition({position[0], position[1], 0});
        island->InitCfg(*row, position[2]);
        islands_[row->ID] = island;
        // The birth island fails this level test as well, so it is in the list of havens and also
        // kept by its own id.
        if (!FloatIslandManager::IsIslandByLevel(row->Level)) havens_.push_back(row->ID);
        if (FloatIslandManager::IsBornByLevel(row->Level)) bornId_ = row->ID;
    }
}

void Page_FloatIslandMain::ListenToMode() {
    using namespace SharedEventMsg;
    // Opening the page anew runs OnOpenUI, which resets the state of the map and reports to the
    // server again.
    WhileOpen(FLOATISLAND_FIGHT_INIT, [this] {
        Close();
        UIManagerEx::Instance().OpenUI<Page_FloatIslandMain>();
    });
    WhileOpen(FLOATISLAND_FIGHT_OPEN, [this] {
        TryCloseLinkPage();
        RefreshTimer();
    });
    WhileOpen(FLOATISLAND_FIGHT_CLOSE, [this] { OnFloatIslandClose(); });
    WhileOpen(FLOATISLAND_FIGHT_NEXTFLUSHTIME, [this] { RefreshTimer(); });
    // Only a defeat is handled here; the page of the island shows the victory.
    WhileOpen(FLOATISLAND_FIGHT_OVER, [this](const Event& won) {
        if (won.Data<bool>()) return;
        popups_.Close();
        UIManagerEx::Instance().OpenUI<Page_FloatIslandFightLose>();
    });
    WhileOpen(FLOATISLAND_FIGHT_REBORN, [this] { OnReborn(); });
}

void Page_FloatIslandMain::ListenToMap() {
    using namespace SharedEventMsg;
    using Who = FloatIslandManager::PlayerOnIsland;
    WhileOpen(FLOATISLAND_FIGHT_INITMAP, [this] { InitMap(); });
    WhileOpen(FLOATISLAND_FIGHT_FLOATISLAND_STATUS, [this](const Event& event) { RefreshIsland(event.Data<int>()); });
    // This event is used without an island id, so the havens are redrawn together; the events that
    // name an island redraw just that one.
    WhileOpen(FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND, [this] {
        for (const int id : havens_) RefreshIsland(id);
    });
    WhileOpen(FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER,
              [this](const Event& event) { OnFloatIslandPlayerEnter(event.Data<Who>()); });
    WhileOpen(FLOATISLAND_FIGHT_FLOATISLAND_REMOVEPLAYER, [this](const Event& event) {
        const auto who = event.Data<Who>();
        RefreshIsland(who.fiId);
        // Remembered for the next arrival, which is taken as the other end of the same journey.
        // The own player has a separate boat and is left out.
        if (!IsOwnStation(who.playerId)) lastLeftFiId_ = who.fiId;
    });
}

void Page_FloatIslandMain::InitMap() {
    const auto home = IslandPosition(FloatIslandManager::Instance().MyFiId());
    // Without a known island or position there is nothing to centre on, so the map goes to its
    // left edge.
    home ? Tran_Map->FreshPosition(*home) : Tran_Map->LocateSpriteAlignmentPos(Align::Left);
    Fill();
    Tran_MyFlyBoat->OnInitMap();
}

void Page_FloatIslandMain::Fill() {
    for (const auto& [id, island] : islands_) island->RefreshData();
    RefreshTimer();
}

void Page_FloatIslandMain::RefreshIsland(int fiId) {
    if (const auto found = islands_.find(fiId); found != islands_.end()) found->second->RefreshData();
}

void Page_FloatIslandMain::RefreshTimer() {
    const auto& model = FloatIslandManager::Instance();
    const bool open = model.IsFIOpen();
    GO_NextTime->SetActive(!open);
    GO_RemainTime->SetActive(open);
    GO_RefreshTime->SetActive(open);
    GO_Tips->SetActive(open);
    // The same switch time is the opening while the mode is closed and the end while it is open.
    // The islands' own timers are not run while it is closed.
    if (!open) return ShowCountdown(*Txt_NextTime, "FLOATISLAND_NEXTTIME", model.SwitchTime());

    ShowCountdown(*Txt_RemainTime, "FLOATISLAND_L_3", model.SwitchTime());
    ShowCountdown(*Txt_RefreshTime, "FLOATISLAND_REFRESH_STATUS_TIME", model.NextFlushTime());
    // Health is counted in hundredths of a percent: a largest loss of 1250 is shown as 12.5%, and
    // one of 3000 as 30%, without trailing zeros.
    const int largestLoss = FloatIslandManager::FullHpPercent - *DiscreteCSVData::Instance().FLOAT_ISLAND_LOWEST_HP;
    Txt_Tips->SetText(
        LocalizationManager::GetFormatLocalString("FLOATISLAND_TIPS", fmt::format("{:g}%", largestLoss / 100.0)));
    for (const auto& [id, island] : islands_) island->RefreshTimer();
}

void Page_FloatIslandMain::TryCloseLinkPage() const {
    popups_.Close();
    for (const auto* page :
         {"Page_FloatIslandFightWin", "Page_FloatIslandFightLose", "Page_FloatIslandRank", "Page_FloatIslandCount"})
        UIManagerEx::Instance().closeUIInRoot(page);
}

void Page_FloatIslandMain::OnFloatIslandClose() {
    Fill();
    Tran_MyFlyBoat->StopRunning();
    TryCloseLinkPage();
    // Has to come after TryCloseLinkPage, which would otherwise close this page too.
    UIManagerEx::Instance().OpenUI<Page_FloatIslandCount>();
}

void Page_FloatIslandMain::OnFloatIslandPlayerEnter(FloatIslandManager::PlayerOnIsland who) {
    RefreshIsland(who.fiId);
    if (IsOwnStation(who.playerId)) return;
    // Taking the value also clears it, so one departure serves one flight at most.
    int from = std::exchange(lastLeftFiId_, 0);
    // With no departure noted, or one from the very island being entered, the boat starts at a
    // random haven. After a departure from 7, an arrival at 9 flies from 7 to 9, but an arrival at
    // 7 flies from a haven.
    if ((from == 0 || from == who.fiId) && !havens_.empty())
        from = havens_[MiscUtil::RandInt(static_cast<int>(havens_.size()))];
    // The first idle boat takes the flight. If all are in the air, the flight is left out, but the
    // island has already been redrawn above.
    for (int index = 0; index < otherBoats_.Count(); ++index)
        if (const auto boat = otherBoats_.At(index); !boat->IsFlying()) return boat->StartFly(from, who.fiId);
}

void Page_FloatIslandMain::OnReborn() {
    RefreshIsland(bornId_);
    // While the rebirth lasts the own boat stands still. Once it is over, InitMap centres the map
    // on the player's current island and sets the boat going again.
    FloatIslandManager::Instance().IsReborning() ? Tran_MyFlyBoat->StopRunning() : InitMap();
}

} // namespace game
