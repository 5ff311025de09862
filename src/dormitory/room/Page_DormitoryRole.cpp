/*
 * Runs the page of a room: the row of units, the figure that speaks, the menu with its tabs, the
 * card list and the level-up popup. Show stores its arguments, OnOpenUI turns them into a first
 * state, and events then lead back to Fill, which reads the models again. SwitchUnit changes
 * unitId_ and resets the panels before it fills them. The states tab_, cardPanel_ and levelUp_
 * also decide whether the task head is seen, which FreshTask works out.
 */
#include "dormitory/room/Page_DormitoryRole.h"

#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "dormitory/courtyard/CourtyardWidgets.h"
#include "dormitory/courtyard/DormitoryTaskFinishView.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/dates/DatePage.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/widgets/Com_LikingUpMove.h"
#include "roles/model/RoleManager.h"
#include "ui/figures/TouchableFigure.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_DormitoryRole);

// Without a unit given, the one of the room is shown, and 0 stands for none. An unknown room opens
// nothing.
void Page_DormitoryRole::Show(int roomId, std::optional<int> unitId, DormitoryRoleTabType tab) {
    const auto* room = DormitoryManager::Instance().GetDormitoryRoom(roomId);
    if (!room) return;
    UIManagerEx::Instance().OpenUI<Page_DormitoryRole>([=, shown = unitId.value_or(room->UnitId)](auto& page) {
        page.roomId_ = roomId;
        page.unitId_ = shown;
        page.firstTab_ = tab;
        page.greets_ = true;
    });
}

// --- The frame -------------------------------------------------------------------------------------------------------

void Page_DormitoryRole::OnCreate() {
    // The menu takes no taps while it slides.
    const auto menuTap = [this](AnyNode button, Action action) {
        Tap(button, [this, action = std::move(action)] {
            if (menuSlide_.Shown() && !menuSlide_.Slides()) action();
        });
    };
    menuTap(GO_bg1, [this] { Chat(); });
    menuTap(GO_bg2, [this] { OnMenu(Tab::Experience); });
    menuTap(GO_bg3, [this] { OnMenu(Tab::Gift); });
    menuTap(GO_bg4, [this] { Ask(); });
    menuTap(GO_bg5, [this] { OnMenu(Tab::Date); });
    menuTap(GO_bg6, [this] { OpenCardList(); });
    for (const auto* close : {&GO_GiftSoushuo, &GO_ExperienceSoushuo, &GO_dormitoryDateClose}) {
        Tap(*close, [this] {
            if (!menuSlide_.Slides()) CloseTab();
        });
    }
    for (const auto* cancel : {&Tran_Cancle, &GO_DefendClose}) {
        Tap(*cancel, [this] {
            if (!cardPanel_.Slides()) CloseCardList();
        });
    }
    Tap(GO_defend, kPlain, [this] { OpenCardList(); });
    Tap(Tran_EnsureDefend, [this] { ConfirmCard(); });
    Tap(Img_EnterDate, [this] { OfferDate(); });
    Tap(Tran_Click, kPlain, [this] { ShowLevelUp(); });
    Tap(taskHead_, [this] {
        if (const auto task = FirstTaskOfRoom(roomId_)) TriggerTask(*task);
    });

    units_.Bind(
        [this](Com_BuildRoleHead& head, const unitState& unit) { head.SetItemHead(unit, unit.unitId == unitId_); });
    units_.OnTap([this](const unitState& unit) { SwitchUnit(unit.unitId); }, {});
    gifts_->onAnswer = [this](DialogType answer) { Say(answer); };
    gifts_->onPreview = [this](int liking, int lastAdded) { return liking_->Preview(unitId_, liking, lastAdded); };
    gifts_->onSettled = [this] { Fill(); };
    cards_->onSelected = [this](int cardId) { PreviewCard(cardId); };
    Txt_Execution->SetText(DormitoryConstant("DEFAILT_DORMITORY_DATE_EXECUTE_CONSUME"));
}

void Page_DormitoryRole::OnOpenUI() {
    UIBase::OnOpenUI();
    const auto* room = DormitoryRoomCSVData::Instance().getInfoByID(roomId_);
    ShowTopBar(*this, {.title = room ? room->Name.Key() : "UI_DORMITORY_ROOM", .showExecution = true});
    if (room) LoadInto(Raw_bg, room->BundleRoomBackground, room->RoomBackground);
    Listen();
    // This resets tab_ and the panels, so it has to come before the first tab is opened below.
    ShowUnit();
    units_.ScrollTo(0);
    // The flag is cleared as it is read, so opening again without Show brings no second greeting.
    if (std::exchange(greets_, false)) Say(DialogType::SAY_HELLO);

    const Tab first = std::exchange(firstTab_, Tab::None);
    // A first tab of gifts opens without the checks of OnMenu; None passes through OnMenu without
    // effect.
    first == Tab::Gift ? OpenTab(first) : OnMenu(first);
}

void Page_DormitoryRole::OnCloseUI() {
    UIBase::OnCloseUI();
    idle_.End();
    // Unit 0 drops a hold that was not finished and the settling that waits.
    gifts_->SetUnit(0);
    // Whoever waits for the popup still gets the call when the page closes before the popup was
    // opened. The exchange keeps it from being called twice.
    if (const auto unseen = std::exchange(levelUp_, {}); unseen && unseen->done) unseen->done();
    // The page of a date has cleared this before it covers the room, so this is a date that never began.
    if (auto& dormitory = DormitoryManager::Instance(); dormitory.IsEnterDate) {
        dormitory.AbortDate();
        ResumeRewardTips();
    }
}

void Page_DormitoryRole::Listen() {
    using namespace SharedEventMsg;
    FillAfter({DormitoryExperienceChangeUI, DormitoryAskChangeUI, DormitoryTaskDramaChangeUI, BackpackItemChangeUI,
               RoleLikingLevelUpResult, CARD_LIKING_LEVEL_UP_SUCCESS_RETURN, RETURN_ROLE_CONCLUDE,
               ROLE_LIKING_TASK_LIST_CHANGE});
    for (const auto event : {RoleLikingChangeUI, CardLikingChangeUI})
        WhileOpen(event, [this](const Event& change) { OnLikingChange(change.Data<LikingChangeData>()); });
    WhileOpen(ROOM_DEFEND_SUCCESS_RETURN, [this] { OnCardStationed(); });
    WhileOpen(MgrReceiveDormitoryDateSuccess, [this] { BeginDate(); });
    WhileOpen(DormitoryManager::kDateAborted, [] { ShowDateResults(0); });
}

// Redraws from the models. A room that is gone closes the page, and while the card list is shown
// only that list is filled.
void Page_DormitoryRole::Fill() {
    auto& dormitory = DormitoryManager::Instance();
    const auto* room = dormitory.GetDormitoryRoom(roomId_);
    if (!room) return Close();
    if (cardPanel_.Shown()) return cards_->Fill();
    // The unit may have moved out meanwhile, and another one in.
    const bool stays = unitId_ && dormitory.GetCurItemState(unitId_).roomId == roomId_;
    // SwitchUnit calls Fill again, but by then unitId_ equals room->UnitId, so this branch is not
    // taken twice.
    if (!stays && unitId_ != room->UnitId) return SwitchUnit(room->UnitId);

    auto present = dormitory.GetRoomUnits(roomId_);
    std::ranges::stable_partition(present, &unitState::isDefend);
    units_.Show(std::move(present));
    FreshTask();
    if (!unitId_) return;
    RefreshLiking();
    experiences_->RefreshExperience(unitId_);
    RefreshAsk();
    RefreshLocks();
}

// ShowUnit comes before Fill, because Fill would stop at the card list if its panel were still
// shown.
void Page_DormitoryRole::SwitchUnit(int unitId) {
    unitId_ = unitId;
    ShowUnit();
    Fill();
    Say(DialogType::SAY_HELLO);
}

// Brings the page to its resting state at once, without slides. The tab and the card panel are
// reset before ShowControls, whose FreshTask reads them.
void Page_DormitoryRole::ShowUnit() {
    tab_ = Tab::None;
    for (auto* panel : {&giftPanel_, &experiencePanel_, &datePanel_, &cardPanel_}) panel->JumpTo(false);
    for (auto* slide : {&menuSlide_, &likingSlide_, &figureSlide_}) slide->JumpTo(true);
    Tran_Click->SetActive(false);
    Tran_Mask->SetActive(false);
    ShowControls(true);
    liking_->Active(unitId_);
    GO_defend->SetActive(!unitId_);
    GO_defendBtns->SetActive(false);
    defendPhrase_->Active(false);
    gifts_->SetUnit(unitId_);
    ShowFigure(unitId_);
    RestartIdleLine();
}

void Page_DormitoryRole::ShowFigure(int unitId) {
    voice_.Hide();
    if (!unitId) return unit_.Clear();
    unit_.Show(unitId);
    const auto figure = unit_.Touchable();
    if (!figure) return;
    figure->SpeakIn(Owner().FindBelow("Tran_Phrase"), {}); // given the text too, it would hide that when it is released
    // The page speaks for the figure, so that two lines never share the bubble.
    figure->ClickCallback = [this, unitId](int part) {
        // The number of the touched part serves as the DialogType, and a part without a phrase
        // stays silent.
        if (const auto* phrase = PhraseOfUnit(static_cast<DialogType>(part), unitId)) voice_.Answer(*phrase);
    };
}

void Page_DormitoryRole::RefreshLiking() {
    liking_->RefreshLiking(unitId_);
    gifts_->RefreshLikingItemList();
    const bool mayConclude = IsRoleUnit(unitId_) && RoleManager::Instance().HasRoleLikingTaskComplete(unitId_);
    GO_JW_new->SetActive(!DormitoryManager::Instance().GetExperienceList(unitId_).empty());
    GO_Gift_Rp->SetActive(mayConclude);
    GO_GiftDijie->SetActive(mayConclude);
}

void Page_DormitoryRole::RefreshAsk() {
    constexpr Color kSomeLeft{104 / 255.f, 133 / 255.f, 215 / 255.f, 1},
        kNoneLeft{201 / 255.f, 63 / 255.f, 63 / 255.f, 1};
    // Asking is offered for a stationed role and the card list for a stationed card, so at most
    // one of the two buttons shows. Any other unit has neither.
    GO_bg4->SetActive(ShowsStationedUnit() && IsRoleUnit(unitId_));
    GO_bg6->SetActive(ShowsStationedUnit() && !IsRoleUnit(unitId_));
    const int left = DormitoryManager::Instance().AskNumber();
    Txt_Xunwen->SetText(fmt::format("（{}/{}）", left, DormitoryConstant("DEFAULT_DAILY_QUEST_INQUIRY_NUM")));
    Txt_Xunwen->SetColor(left > 0 ? kSomeLeft : kNoneLeft);
}

void Page_DormitoryRole::RefreshLocks() {
    ShowFeatureLock(GO_bg1, Txt_lock1, pb::DORMITORY_CHAT);
    ShowFeatureLock(GO_bg2, Txt_lock2, pb::DORMITORY_EXPERIENCE);
    ShowFeatureLock(GO_bg3, Txt_lock3, GiftFeature());
    ShowFeatureLock(GO_bg4, Txt_lock4, pb::DORMITORY_XunWen);
    ShowFeatureLock(GO_bg5, Txt_lock5, pb::DORMITORY_DATE_MODEL);
}

void Page_DormitoryRole::FreshTask() {
    const auto task = FirstTaskOfRoom(roomId_);
    // The head hides while a tab, the card list or a level-up is in progress, so it needs a fresh
    // look when one of them changes.
    const bool shown = task && task->UnitId && tab_ == Tab::None && !cardPanel_.Shown() && !levelUp_;
    taskHead_->Active(shown);
    if (shown) taskHead_->Fresh({task->UnitId, false, task});
}

void Page_DormitoryRole::Say(DialogType type) {
    if (!unitId_) return;
    voice_.Say(type, unitId_);
    // A spoken line restarts the wait, with the pause before typing added: 0.5 and 30 seconds give
    // 30.5.
    RestartIdleLine(SpeechStyle().secondsBeforeTyping);
}

void Page_DormitoryRole::RestartIdleLine(float secondsBeforeTyping) {
    // At least a second, since a constant of 0 would start one line right after another.
    const int idle = std::max(1, DormitoryNumber("DEFAILT_NO_ROLE_CLICK_TIME"));
    idle_.End();
    idle_.After(secondsBeforeTyping + static_cast<float>(idle), [this] {
        // Say restarts the wait itself. The other ways reach the restart below, so the chain goes
        // on even if nothing was said.
        if (unitId_ && !cardPanel_.Shown() && !levelUp_) return Say(DialogType::WAITNG);
        if (const auto candidate = cards_->Selected(); cardPanel_.Shown() && candidate)
            SayAsCandidate(DialogType::WAITNG, *candidate); // the only one who is in sight
        RestartIdleLine();
    });
}

// --- Tabs ------------------------------------------------------------------------------------------------------------

void Page_DormitoryRole::OnMenu(Tab tab) {
    const auto& gate = ModelManager::Instance();
    // Each check stands behind its own tab, so tapping one does not ask the gate of another.
    const bool open = (tab == Tab::Gift && MayGiveGifts()) ||
                      (tab == Tab::Experience && gate.Check(pb::DORMITORY_EXPERIENCE)) ||
                      (tab == Tab::Date && gate.Check(pb::DORMITORY_DATE_MODEL));
    if (open) OpenTab(tab);
}

bool Page_DormitoryRole::MayGiveGifts() const {
    if (!ModelManager::Instance().Check(GiftFeature())) return false;
    const auto* role = RoleCSVData::Instance().Lookup(unitId_);
    // Cards, and roles that have a room now, may get gifts. For a role without one, the message
    // names the room and the level that unlocks it.
    if (!role || DormitoryManager::Instance().GetDormitoryRoomByUnitId(unitId_)) return true;
    const auto* level = DormitoryLevelExpCSVData::Instance().GetUnlock(role->RoomID);
    Toast("UI_ROLE_GIFT_BUILD_UNLOCK_HINT", level ? level->Name.Text() : "", RoomName(role->RoomID));
    return false;
}

pb::ModelType Page_DormitoryRole::GiftFeature() const {
    return IsRoleUnit(unitId_) ? pb::ROLE_LIKING_MODEL : pb::CARD_LIKING_MODEL;
}

void Page_DormitoryRole::OpenTab(Tab tab) {
    // One tab is open at a time, and another needs CloseTab first.
    if (tab == Tab::None || tab_ != Tab::None || !unitId_) return;
    tab_ = tab;
    if (tab == Tab::Gift) gifts_->RefreshLikingItemList();
    if (tab == Tab::Date) places_->RefreshDate();
    PanelOf(tab).SlideTo(true);
    for (auto* slide : {&menuSlide_, &likingSlide_, &figureSlide_}) slide->SlideTo(false);
    FreshTask();
}

void Page_DormitoryRole::CloseTab() {
    if (tab_ == Tab::None) return;
    // The state turns None at once, so a new tab can open, while the task head waits for the end
    // of the slide.
    PanelOf(std::exchange(tab_, Tab::None)).SlideTo(false, [this] { FreshTask(); });
    for (auto* slide : {&menuSlide_, &likingSlide_, &figureSlide_}) slide->SlideTo(true);
}

SlidePanel& Page_DormitoryRole::PanelOf(Tab tab) {
    // None would get the date panel, so both callers rule it out first.
    return tab == Tab::Gift ? giftPanel_ : tab == Tab::Experience ? experiencePanel_ : datePanel_;
}

// --- Liking ----------------------------------------------------------------------------------------------------------

void Page_DormitoryRole::OnLikingChange(const LikingChangeData& change) {
    // During a date the change is stored for later, and a second one takes the place of the first.
    if (auto& dormitory = DormitoryManager::Instance(); dormitory.IsEnterDate)
        dormitory.LinkingObj = change;
    else
        LinkingLvUp(change);
}

void Page_DormitoryRole::LinkingLvUp(const LikingChangeData& change, Action done) {
    if (!unitId_) return;
    if (change.addLiking > 0) LikingMoveController::Move(Tran_LikingUpMove, unitId_, change.addLiking);
    RefreshLiking();
    const bool rose = change.nowLv != change.oldLv;
    // A rise from 3 to 4 followed by one from 4 to 5 is told as 3 to 5.
    if (rose && levelUp_) levelUp_->nowLv = change.nowLv; // one popup tells of both
    // No popup of its own comes for this change, so done is called right away.
    if (!rose || levelUp_) return done ? done() : void();

    // The open tab is remembered here, before CloseTab clears it, and ShowLevelUp opens it again.
    // This has to be set before ShowControls, or the task head could stay in sight.
    levelUp_ = LevelUp{unitId_, change.oldLv, change.nowLv, tab_, std::move(done)};
    const auto* phrase = PhraseOfUnit(DialogType::LIKING_LEVEL_UP, unitId_);
    Txt_phraseContent->SetText(phrase ? phrase->Dialogue.Text() : "");
    Tran_Click->SetActive(true);
    ShowControls(false);
    WhileOpen().After(0.3f, [this] { CloseTab(); });
    // The tab starts to close at 0.3 seconds, so taps count from 0.2 seconds after a slide of
    // kSlideSeconds has ended.
    WhileOpen().After(kSlideSeconds + 0.5f, [this] {
        if (levelUp_) levelUp_->ready = true;
    });
}

void Page_DormitoryRole::ShowLevelUp() {
    if (!levelUp_ || !levelUp_->ready) return;
    // Taken out first, so a second tap finds nothing and FreshTask can show the task head again.
    const LevelUp up = *std::exchange(levelUp_, {});
    // Bound to the open page. OnMenu checks the tab again, and does nothing if none was open
    // before.
    const auto closed = WhileOpen().Guard([this, tab = up.tab] {
        Tran_Mask->SetActive(true); // keeps taps off until the rewards come
        Tran_Click->SetActive(false);
        ShowControls(true);
        OnMenu(tab);
    });
    const auto rewarding = WhileOpen().Guard([this] { Tran_Mask->SetActive(false); });
    auto& popups = DormitoryTaskFinishView::Instance();
    popups.OnLikingUp(up.unitId, up.oldLv, up.nowLv, kSlideSeconds + 0.3f, closed, rewarding);
    popups.AddAction(up.done);
}

void Page_DormitoryRole::ShowControls(bool shown) {
    Tran_Top->SetActive(shown);
    Tran_HeadList->SetActive(shown);
    // Without a unit the menu stays hidden, even when the rest comes back.
    Tran_Menu->SetActive(shown && unitId_);
    FreshTask();
}

} // namespace game
