/*
 * Runs the screen of an exploration: it draws the map, morale, health and buffs, and turns taps on
 * boxes into walks, box pages or uses of an item. A tap passes through onMove and SetOutFor to
 * moveTo, and WalkOn then plays the way box by box. The server hears of the walk only afterwards,
 * when SendHeldMove sends the whole way, or when the page closes on it. way_, waits_ and walk_
 * describe one walk and are reset together by StopWalk. While selectItemConf_ is set, taps aim
 * that item instead.
 */
#include "maze/map/Page_MarzeMap.h"

#include "common/model/Guards.h"
#include "maze/Open.h"
#include "maze/boxes/MazeCamp.h"
#include "maze/boxes/MazeFight.h"
#include "maze/boxes/MazeItems.h"
#include "maze/boxes/MazeShop.h"
#include "maze/map/MapPopups.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "ui/kit/LoadInto.h"

namespace game {

namespace {

// Both maps step for this long, and the next step waits for the same time, however far apart the
// boxes lie.
constexpr float kSecondsPerBox = 1;

Color MoraleColor(int morale) {
    // The bands are below 0, 0 to 49, and 50 or more, so a morale of exactly 0 still has the
    // middle colour.
    return MiscUtil::ParseHexToColor(morale < 0 ? "C05062" : morale < 50 ? "F6945F" : "51DB74");
}

/// The function on which an item is used.
pb::MarzeBoxFuncType TargetOf(const MarzeItemCSVDataInfo& item) {
    if (item.ItemType == pb::MARZE_ITEM_TRAP_DESTORY) return pb::MARZE_FUNC_TRAP;
    // Other kinds of item can be aimed only at a box that contains the default function.
    return item.ItemType == pb::MARZE_ITEM_MONSTER_REDUCE ? pb::MARZE_FUNC_MISSION : pb::MARZE_FUNC_DEFAULT;
}

bool AsksBeforeEntering(const MarzeBoxInfo& box) {
    return box.ContainFuncType(pb::MARZE_FUNC_TRAP) || box.ContainFuncType(pb::MARZE_FUNC_MISSION) ||
           box.ContainFuncType(pb::MARZE_FUNC_PORTAL);
}

void TellOfClosedDoor(const MarzeBoxFuncitionCSVDataInfo& door) {
    using namespace LocalizationManager;
    Page_Dialog::Show(GetLocalString("ui_marze_group_tips"),
                      GetFormatLocalString("UI_MARZE_DOOR_CANNOUT_UNLOCK_MSG", door.Desc), {{"UI_CLOSE"}});
}

void OfferToEndTheExploration() {
    using LocalizationManager::GetLocalString;
    const auto* maze = ExploredMaze();
    if (!maze) return;
    MazeQuestion{.text = GetLocalString("marze_explore_compete_ensure_question"),
                 .secondText = GetLocalString("marze_explore_compete_ensure_question_second"),
                 .yesKey = "ui_marze_end_explore"}
        .Ask([maze] { MarzeRequestDispatcher::SendBalanceMarze(*maze); });
}

template <class Page>
void OpenForBox(int boxId) {
    UIManagerEx::Instance().OpenUI<Page>([boxId](Page& page) { page.InitData(boxId); });
}

} // namespace

ENGINE_COMPONENT(Page_MarzeMap);

void Page_MarzeMap::OnCreate() {
    Tap(Tran_Bg, [] { Page_MarzeBackpack::Open(false); });
    Tap(Tran_Btn, [] { UIManagerEx::Instance().OpenUI<Page_MarzeMapPause>(); });
    Tap(Tran_Revive, [] { UIManagerEx::Instance().OpenUI<Page_MarzeTeamRevive>(); });
    Tap(Tran_Cancle, [this] { onCancle(); });
    Tap(Tran_MiniMap, kPlain, [this] {
        // The marker is read at the moment of the tap, so the page follows the one of the corner
        // map that is loaded then.
        UIManagerEx::Instance().OpenUI<Page_MarzeMiniMap>(
            [marker = cornerMap_.Marker()](auto& page) { page.Follow(marker); });
    });
}

void Page_MarzeMap::OnOpenUI() {
    UIBase::OnOpenUI();
    ListenToTheMaze();
    // The completion may have been noted while this page was not listening, so it is asked for on
    // opening too.
    AskIfCompleted();
}

void Page_MarzeMap::OnCloseUI() {
    UIBase::OnCloseUI();
    // Who leaves during a walk has walked.
    waits_ = IsWalking();
    // Ends in SendHeldMove, which sends the whole way if waits_ was set just above, even though
    // the figure had not arrived. An aimed item is dropped as well.
    onCancle();
    StopWalk();
}

void Page_MarzeMap::ListenToTheMaze() {
    using namespace SharedEventMsg;
    WhileOpen(kMazeMapReplaced, [this] { StopWalk(); });
    WhileOpen(MARZE_MORALE_CHANGE, [this] { refreshMorale(); });
    WhileOpen(MARZE_GROUP_ATTRIBUTE_CHANGE, [this] { refreshTeam(); });
    WhileOpen(MARZE_BUFF_CHANGE, [this] { refreshBuffs(); });
    WhileOpen(MARZE_MOVE_END, [this] { openMarzeFunc(); });
    WhileOpen(TRANSFER_TO_BOX, [this] {
        // The walk ends before the jump, or its running moves would pull the marker and the map
        // away from the new box.
        StopWalk();
        JumpToCurrentBox();
        refreshMorale();
    });
    WhileOpen(MARZE_BOX_ALL_COMPLETE, [this] { AskIfCompleted(); });
    WhileOpen().Listen(EventManagerEx::Instance(), MsgWindowHide, [this] { AskIfCompleted(); });
    WhileOpen(MARZE_CHEST_REWARD_VIEW, [](const Event& chest) {
        const Resource reward = Resource().Merge(chest.Data<pb::MsgReward>());
        UIManagerEx::Instance().OpenUI<Page_MarzeBoxReward>([reward](auto& page) { page.InitData(reward); });
    });
    WhileOpen(ITEM_USE_TO_MARZE_MAP, [this](const Event& use) { onItemUse(*use.Data<const MarzeItemCSVDataInfo*>()); });
    for (const auto event : {DEL_MARZE_BOX_FUNCIDS, MARZE_MYSTER_SHOP_GOODS_INIT})
        WhileOpen(event, [this] { refreshBoxList(); });
    // After a trap question the walk may still be held while the item is used or declined. Both
    // outcomes pass through onCancle, which then sends it.
    for (const auto event : {MARZE_ITEM_USE_RETURN, CANCLE_USER_MARZEITEM}) WhileOpen(event, [this] { onCancle(); });
    for (const auto event : {GIVE_UP_MARZE_RETURN, MARZE_BALACE_REWARD}) WhileOpen(event, [this] { release(); });
}

void Page_MarzeMap::AskIfCompleted() {
    // Returns before the flag is touched, so a completion under another page stays pending. Each
    // hidden window asks again, until this page is on top.
    if (UIManagerEx::Instance().GetTopUI().Get() != this) return;
    // Reading the flag also clears it, so the question is put once for a completion.
    if (std::exchange(MarzeManager::Instance().HasJustBeenCompleted, false)) OfferToEndTheExploration();
}

// --- What it shows ---------------------------------------------------------------------------------------------------

void Page_MarzeMap::Fill() {
    const auto* maze = ExploredMaze();
    if (!maze || !MarzeManager::Instance().Map()) {
        // The exploration has ended while the client was away.
        release();
        UIManagerEx::Instance().CloseAllSuperPositionUI();
        OpenMaze();
        return CloseExplorationPages();
    }
    Tran_Cancle->SetActive(selectItemConf_ != nullptr);
    if (bigMap_.MapId() != maze->MapId) initMap(*maze);
    // During a walk the figure and both maps are left alone: Refresh would end in the idle
    // animation, and the jump would take the marker back to the box where the walk began.
    if (!IsWalking()) {
        if (role_) role_->Refresh();
        cornerMap_.Show(*maze, Tran_MiniMap);
        JumpToCurrentBox();
    }
    refreshBoxList();
    refreshMorale();
    refreshTeam();
    refreshBuffs();
}

void Page_MarzeMap::initMap(const MarzeCSVDataInfo& maze) {
    const auto* row = MarzeMapCSVData::Instance().getInfoByID(maze.MapId);
    if (!row) return;
    // A missing background is only logged; the boxes are loaded all the same.
    if (row->BackgroundBundle.empty() || row->BackgroundAsset.empty())
        log::Error("沒有配置背景图片信息 Id:{}", row->MapId);
    else
        LoadInto(Raw_Map, row->BackgroundBundle, row->BackgroundAsset);

    // The widgets are destroyed with the old root in LoadMap, so the references to them are
    // dropped before it.
    funcs_.clear();
    const auto addBox = [this](int boxId, Ref<Node> spot) {
        const auto widget = UIManagerEx::Instance().OnCreatUI<Com_MarzeBoxFunc>(spot);
        if (!widget) return;
        widget->Owner().SetName(fmt::format("Box{}", boxId));
        Tap(widget, [this, boxId] { onMove(boxId); });
        funcs_[boxId] = widget;
    };
    if (!bigMap_.LoadMap(*row, scroll_->Owner(), addBox)) return;
    scroll_->SetContent(bigMap_.Root());
    // The figure is a child of the root, so it moves with the map and shares the coordinates of
    // the boxes. It can be made only now, because LoadMap replaces the root.
    role_ = UIManagerEx::Instance().OnCreatUI<Com_MarzeRole>(bigMap_.Root());
    if (role_) bigMap_.SetMarker(role_->Owner());
}

void Page_MarzeMap::refreshBoxList() {
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!map) return;
    for (const auto& [boxId, widget] : funcs_) {
        const MarzeBoxInfo* box = map->Boxs.Find(boxId);
        // A place in the template for which the exploration has no box is hidden.
        widget->Active(box != nullptr);
        if (box) widget->Refresh(*map, *box, IsTarget(*box));
    }
    bigMap_.ShowFog(*map);
    cornerMap_.RefreshBoxes();
}

void Page_MarzeMap::JumpToCurrentBox() {
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!map) return;
    // A scroll that is still gliding would carry the map away from the box after the jump.
    scroll_->Stop();
    bigMap_.JumpToTarget(map->CurBoxId);
    cornerMap_.JumpToTarget(map->CurBoxId);
}

// `spent` is the morale that a walk has cost so far and that the model does not contain yet. It
// changes only the number and its colour: with 52 in the model and 5 spent, 47 is shown in the
// middle colour, while the penalty below is still worked out from 52.
void Page_MarzeMap::refreshMorale(int spent) {
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!map) return;
    const int left = ClampedSum(map->Morale, -std::int64_t{spent});
    LocalizationManager::SetFormatTextDesc(Txt_Morale, "ui_marze_morale", left);
    Txt_Morale->SetColor(MoraleColor(left));

    const int penalty = MoralePenalty(DiscreteCSVData::Instance().GetMoraleAttributeLower(), map->Morale);
    Img_AttrDown->SetActive(penalty > 0);
    // The penalty counts in ten-thousandths: 1500 gives -0.15, which is minus 15 percent.
    LocalizationManager::SetFormatTextDesc(Txt_AttrDown, "ui_marze_attribute_down",
                                           MiscUtil::ToPercent(-penalty / 10000., 0));
}

void Page_MarzeMap::refreshTeam() {
    LocalizationManager::SetFormatTextDesc(Txt_Team1, "ui_marze_group_name", 1);
    LocalizationManager::SetFormatTextDesc(Txt_Team2, "ui_marze_group_name", 2);
    ShowShare(Sli_Team1, Txt_Progress1, HealthOfTeam(0));
    ShowShare(Sli_Team2, Txt_Progress2, HealthOfTeam(1));
}

void Page_MarzeMap::refreshBuffs() {
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!map) return;
    // The buff is copied into the callback, so the page does not depend on the list of the map
    // staying as it is.
    buffs_.Show(map->Buffs, &Com_MarzeBuff::Refresh, [](const MarzeBuff& buff) {
        UIManagerEx::Instance().OpenUI<Page_MarzeBuffDesc>([buff](auto& page) { page.Init(buff); });
    });
}

void Page_MarzeMap::release() {
    // The walk moves nodes of both maps, so it ends before they are destroyed. The scroll lets go
    // of the root for the same reason. Both map ids are 0 afterwards, which makes the next Fill
    // load the maps anew.
    StopWalk();
    funcs_.clear();
    scroll_->SetContent({});
    bigMap_.Release();
    cornerMap_.Release();
}

// --- Taps and walks --------------------------------------------------------------------------------------------------

void Page_MarzeMap::onMove(int boxId) {
    // The question about a trap was closed without an answer.
    if (waits_) return AskAboutTrap();
    const MarzeMap* map = MarzeManager::Instance().Map();
    const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId);
    if (IsWalking() || !box) return;

    // While an item is aimed, a tap either uses it or gives a hint, and starts no walk. The aim
    // outlasts a wrong tap, so the player can try another box.
    if (selectItemConf_) {
        if (Guards::Need(IsTarget(*box) && map->IsInReach(*box), "please_select_correct_func"))
            MarzeRequestDispatcher::SendUseMarzeItem(selectItemConf_->ID, -1, boxId);
        return;
    }
    if (boxId == map->CurBoxId) return openMarzeFunc();
    const auto* func = box->GetBoxFunc();
    // Only an explored portal offers the jump; the teams have to walk to any other one.
    if (func && func->Type == pb::MARZE_FUNC_PORTAL && box->Explored) return AskForPortalJump(boxId);
    SetOutFor(*map, boxId);
}

void Page_MarzeMap::SetOutFor(const MarzeMap& map, int boxId) {
    const auto& graph = MarzeMapBoxCSVData::Instance().GetCurMapInfos(bigMap_.MapId());
    // The way may end before the tapped box. If 4, 5, 6, 7 is cut after 6, then box 6 decides
    // everything below: the door, the question and the goal.
    const Path tappedWay = CutAtFirstStop(map, FindMazePath(graph, map.CurBoxId, boxId));
    const MarzeBoxInfo* end = tappedWay.empty() ? nullptr : map.Boxs.Find(tappedWay.back());
    if (!end) return;
    if (!map.DoorEventComplete(*end)) return TellOfClosedDoor(*end->FindFunc(pb::MARZE_FUNC_DOOR));
    if (end->BoxId == map.CurBoxId) return end->AllFuncComplete() ? Toast("CURRENT_BOX_NOT_COMPLETE") : openMarzeFunc();

    // The teams take the way to the box at which they stop. That may be another way, and is no use if it is blocked.
    const Path path = FindMazePath(graph, map.CurBoxId, end->BoxId);
    // The direct way counts only if cutting leaves it whole. If 4, 8, 6 would be cut at 8, the
    // teams keep to 4, 5, 6 from the tapped way.
    const Path& taken = CutAtFirstStop(map, path) == path ? path : tappedWay;
    if (!AsksBeforeEntering(*end)) return moveTo(taken);
    // The callback holds its own copy of the way, since the local ones are gone by the time the
    // player answers.
    MazeQuestion{.text = LocalizationManager::GetLocalString("UI_MARZE_FUNC_ENSURE_MOVE_LOCAL"), .noKey = "UI_CLOSE"}
        .Ask(walk_.Guard([this, taken] { moveTo(taken); }));
}

void Page_MarzeMap::moveTo(const Path& path) {
    way_ = path;
    scroll_->Stop();
    // Dragging would work against the moves of the map. StopWalk turns the scroll on again, so
    // each end of a walk has to go through it.
    scroll_->SetEnabled(false);
    // The big map sets the time for both, so that they are centred together when the figure
    // starts.
    const float seconds = bigMap_.CentringTime(way_.front());
    bigMap_.Centre(walk_, way_.front(), seconds);
    cornerMap_.Centre(walk_, way_.front(), seconds);
    walk_.Own(Sequence().Interval(seconds).OnComplete([this] {
        if (role_) role_->MoveStart();
        // Index 0 is the box on which the teams already stand, so the walk begins with the next
        // one and the first costs no morale.
        WalkOn(1, 0);
    }));
}

// Each call plays one step, and its end starts the next call. A way of three boxes runs with next
// = 1 and 2, taking two seconds, and at 3 it has arrived. `spent` grows along the way: costs of 3
// and 2 lower the shown morale by 3, then by 5.
void Page_MarzeMap::WalkOn(size_t next, int spent) {
    if (next == way_.size()) return moveEnd();
    const int boxId = way_[next];
    bigMap_.Step(walk_, boxId, kSecondsPerBox);
    cornerMap_.Step(walk_, boxId, kSecondsPerBox);
    if (const auto* row = MarzeMapBoxCSVData::Instance().getInfoByID(boxId)) spent += row->Morale;
    walk_.Own(Sequence().Interval(kSecondsPerBox).OnComplete([this, next, spent] {
        refreshMorale(spent);
        WalkOn(next + 1, spent);
    }));
}

void Page_MarzeMap::moveEnd() {
    if (role_) role_->MoveStop();
    // Marks the way as walked but not sent. SendHeldMove does nothing without it, and a tap on a
    // box meanwhile brings the trap question back.
    waits_ = true;
    const auto& mazes = MarzeManager::Instance();
    const MarzeBoxInfo* end = mazes.GetBox(way_.back());
    // The question makes sense only if the player holds an item against traps; otherwise the move
    // is sent at once.
    if (end && end->ContainFuncType(pb::MARZE_FUNC_TRAP) && mazes.GetMarzeItemByType(pb::MARZE_ITEM_TRAP_DESTORY))
        return AskAboutTrap();
    SendHeldMove();
}

void Page_MarzeMap::AskAboutTrap() {
    using LocalizationManager::GetLocalString;
    const auto useItem = [this](auto) {
        // The item is looked up again when the answer comes, as it may be gone by then. If it is,
        // the move is sent as if the player had declined. Otherwise the move stays held while the
        // item page is open.
        const MarzeItem* item = MarzeManager::Instance().GetMarzeItemByType(pb::MARZE_ITEM_TRAP_DESTORY);
        if (!item) return SendHeldMove();
        Page_MarzeItemTips::Open(*item, false, way_.back());
    };
    Page_Dialog::Show(
        GetLocalString("UI_BASIC_HINT"), GetLocalString("UI_MARZE_TRAP_ITEM_USE_ENSURE"),
        {{"UI_OK", walk_.Guard(useItem), true}, {"UI_CANCLE", walk_.Guard([this](auto) { SendHeldMove(); })}});
}

void Page_MarzeMap::StopWalk() {
    // The running moves and callbacks end before the way is cleared, because WalkOn and moveEnd
    // read way_. Calling this without a walk does no harm, and several handlers do so.
    walk_.End();
    way_.clear();
    waits_ = false;
    scroll_->SetEnabled(true);
    if (role_) role_->MoveStop();
}

void Page_MarzeMap::openMarzeFunc() {
    // Runs both on arrival and on a tap on the current box, so the boxes are brought up to date
    // before a page opens over them.
    refreshBoxList();
    const MarzeMap* map = MarzeManager::Instance().Map();
    const MarzeBoxInfo* box = map ? map->Boxs.Find(map->CurBoxId) : nullptr;
    const auto* func = box ? box->GetBoxFunc() : nullptr;
    if (!func) return;
    const int boxId = box->BoxId;
    switch (func->Type) {
        case pb::MARZE_FUNC_SELECT_BUFF:
            return OpenForBox<Page_MarzeSelectBuff>(boxId);
        case pb::MARZE_FUNC_CAMP:
            return OpenForBox<Page_MarzeDialogue>(boxId);
        case pb::MARZE_FUNC_MYSTERY_SHOP:
            return OpenForBox<Page_MarzeMysteryShop>(boxId);
        case pb::MARZE_FUNC_MISSION:
            UIManagerEx::Instance().OpenUI<Page_MarzeMissionTeam>([func](auto& page) { page.InitData(*func); });
            return;
        case pb::MARZE_FUNC_DOOR:
            return MazeQuestion{LocalizationManager::GetLocalString("UI_MARZE_DOOR_UNLOCK_ENSURE")}.Ask(
                [boxId] { MarzeRequestDispatcher::SendUnlockDoor(boxId); });
        default:
            // The server deals with chests, buffs and traps as soon as the teams arrive.
            return;
    }
}

// --- Aiming an item at a box -----------------------------------------------------------------------------------------

void Page_MarzeMap::onItemUse(const MarzeItemCSVDataInfo& item) {
    const MarzeMap* map = MarzeManager::Instance().Map();
    if (!map) return;
    bool hasTarget = false;
    // One fitting box anywhere on the map is enough to start aiming. Whether a box is in reach is
    // checked only when it is tapped.
    for (const auto& [id, box] : map->Boxs) hasTarget |= box.ContainFuncType(TargetOf(item));
    if (!Guards::Need(hasTarget, "has_none_box_canuse_item")) return;
    // Only the address is kept, so the row must outlive the aiming.
    selectItemConf_ = &item;
    Tran_Cancle->SetActive(true);
    refreshBoxList();
}

bool Page_MarzeMap::IsTarget(const MarzeBoxInfo& box) const {
    // False for all boxes while nothing is aimed, so the same refresh also removes the marks.
    return selectItemConf_ && box.ContainFuncType(TargetOf(*selectItemConf_));
}

void Page_MarzeMap::onCancle() {
    Tran_Cancle->SetActive(false);
    // The boxes are redrawn only if an item was aimed, since only then do they carry marks.
    if (std::exchange(selectItemConf_, nullptr)) refreshBoxList();
    SendHeldMove();
}

void Page_MarzeMap::SendHeldMove() {
    if (!waits_) return;
    // The way is copied because StopWalk clears it. Stopping before sending also resets waits_, so
    // a second call cannot send the same walk again.
    const Path way = way_;
    StopWalk();
    MarzeRequestDispatcher::Instance().SendMoveToBox(way.back(), way);
}

} // namespace game
