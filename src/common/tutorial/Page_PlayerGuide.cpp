/*
 * Runs the tutorial on top of the other windows. Messages about windows lead to Refresh, which
 * picks a step whose conditions hold; PlayInfo runs its operations, and ShowContent points the
 * spotlight at its target or shows its words. A tap in the right place leads to RunNext and the
 * step after it. shown_ holds only what is on the screen and is emptied often, while the manager
 * behind Guide() keeps the running step and the head of its guide, so a guide can wait for its
 * window. Operations can change the window or hide the page, so the state is read again after
 * them.
 */
#include "common/tutorial/Page_PlayerGuide.h"

#include "battle/BattleClock.h"
#include "battle/BattleDataBorad.h"
#include "common/model/PlayerGuideManager.h"
#include "common/model/PlayerGuideRequestDispatcher.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "engine/draw/Screen.h"
#include "framework/util/StringUtil.h"
#include "net/RequestFailed.h"
#include "net/login/LoginDataDispatcher.h"
#include "ui/kit/LoadInto.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr int kMostTargetSearches = 30, kTapsThatSkipAGuide = 31, kMostRepeats = 3;
constexpr float kSpeakerMargin = 73;

PlayerGuideManager& Guide() { return PlayerGuideManager::Instance(); }

Ref<UIBase> TopWindow() { return UIManagerEx::Instance().GetTopUI(); }

// Null ends the guide, both for a Next of 0 and for an ID that has no row.
const PlayerGuideCSVDataInfo* StepAfter(const PlayerGuideCSVDataInfo& step) {
    return step.Next > 0 ? PlayerGuideCSVData::Instance().getInfoByID(step.Next) : nullptr;
}

void SetNodeActive(Ref<UIBase> page, const Strings& paths, bool on) {
    if (!page) return;
    for (const auto& path : paths) {
        // The whole path is one step for FindTarget, so it can name nodes but not pick a child by
        // its index.
        if (const auto node = PlayerGuideUtil::FindTarget(page->Owner(), {path}))
            node->SetActive(on);
        else
            log::Error("{} Has No Node: {}", page->Owner().Name(), path);
    }
}

// Hiding comes first, so a node in both lists ends up shown.
void SwitchNodesOfStep(Ref<UIBase> page, const PlayerGuideCSVDataInfo& step) {
    SetNodeActive(page, step.HidePaths(), false);
    SetNodeActive(page, step.ShowPaths(), true);
}

void ResetStep() {
    Guide().StepHead = 0;
    Guide().StepsRecord.clear();
}

/// Reports the running guide as complete.
void DoneStep() {
    // A head of 0 means that no guide is under way. This lets FinishStep call here after a step
    // marked End has already reported.
    if (Guide().StepHead < 1) return;
    PlayerGuideRequestDispatcher::Instance().FinishStep(Guide().StepHead);
    ResetStep();
}

} // namespace

ENGINE_COMPONENT(Page_PlayerGuide);

bool Page_PlayerGuide::CheckRun(Ref<UIBase> window, const Step* step) const {
    if (!step || hide_) return false;
    // A step that names no window fits any.
    if (!StringUtil::IsEmpty(step->Window) && (!window || step->Window != window->Type().Name())) return false;
    return PlayerGuideUtil::CheckTriggerCondition(*step, window) && Guide().CheckStepDone(step->PreGuides());
}

void Page_PlayerGuide::OnFrame() {
    // A window may rebuild or hide its nodes while the step is shown, so a target that is gone or
    // inactive is searched for again in each frame.
    if (!shown_.begun || shown_.step->PathParser().empty()) return;
    if (!shown_.target || !shown_.target->Active()) SearchTarget();
}

void Page_PlayerGuide::OnCreate() {
    using namespace SharedEventMsg;
    mIsMaskUI = true;
    spotlight_->MaskTapped = [this] { OnMaskClick(); };
    spotlight_->TargetTapped = [this] { OnTargetClick(); };
    spotlight_->Arrived = [this] { ShowInfo(true); };
    // Also while it is closed: the way back to the city closes and opens it behind a wipe that has hidden it.
    WhileAlive(MsgGuideHide, [this] {
        hide_ = true;
        ResetState();
    });
    WhileAlive(MsgGuideShow, [this] {
        hide_ = false;
        Refresh();
    });
}

void Page_PlayerGuide::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    playerTip_.emplace(playerTipNode);
    // The count covers what began before this page listened for the messages.
    playUE_ = CurUICount() > 0;
    WhileOpen(Msg_UE_Begin, [this] { playUE_ = true; });
    WhileOpen(Msg_UE_End, [this] {
        playUE_ = false;
        ShowContent();
    });
    for (const auto event : {MsgWindowShow, MsgWindowHide})
        WhileOpen().Listen(EventManagerEx::Instance(), event, [this] {
            // Once a window has opened or closed, a failed request no longer brings back the step
            // tapped before.
            tapped_ = {};
            OnWindowOpen();
        });
    WhileOpen().Listen(EventManagerEx::Instance(), kRequestFailed, [this] { RepeatTappedStep(); });
    WhileOpen(kReconnected, [] { PlayerGuideRequestDispatcher::Instance().ReportAgain(); });
    WhileOpen().Listen(EventManagerEx::Instance(), MsgGuideCardLevel, [this] { Refresh(); });
    WhileOpen().Listen(Guide().Pause.OnChange, [](bool paused, bool /*before*/) {
        auto& clock = BattleClock::Instance();
        paused ? clock.Pause(BattleClock::Holder::Tutorial) : clock.Resume(BattleClock::Holder::Tutorial);
    });
    OnWindowOpen();
}

void Page_PlayerGuide::Fill() {
    if (shown_.valid) ShowInfo(true); // the place of the words depends on the size of the window
}

void Page_PlayerGuide::OnCloseUI() {
    UIBase::OnCloseUI();
    ResetState();
    Guide().Reset();
    // The listener that passes Pause on to the clock lives only while the page is open, so the
    // clock is let go here directly.
    BattleClock::Instance().Resume(BattleClock::Holder::Tutorial);
    playerTip_.reset();
    tapped_ = {};
    operated_ = nullptr; // Reset has undone its switches
}

// --- Choosing and showing a step -------------------------------------------------------------------------------------

void Page_PlayerGuide::OnWindowOpen() {
    if (playerTip_) playerTip_->FreshChange();
    Refresh();
}

void Page_PlayerGuide::Refresh() {
    if (!IsOpen() || hide_ || operating_) return;
    const auto window = TopWindow();
    const auto* step = window ? GetGuideInfo(window) : nullptr;
    step ? PlayInfo(window, *step) : ResetState();
}

const Page_PlayerGuide::Step* Page_PlayerGuide::GetGuideInfo(Ref<UIBase> window) {
    auto& guide = Guide();
    if (const auto* running = guide.GuideInfo) {
        if (CheckRun(window, running)) return running;
        // A guide that is under way waits for its next step. One that has not got past its head gives way to others.
        if (guide.StepHead != 0 && guide.StepHead != running->ID) return nullptr;
        guide.GuideInfo = nullptr;
        ResetStep();
    }
    // A head without a running step also blocks new guides.
    if (guide.StepHead != 0 || guide.Steps.empty()) return nullptr;
    // When several steps are due, the first in the table wins.
    for (const auto& step : PlayerGuideCSVData::Instance().mDataInfoList())
        if (guide.Steps.contains(step.ID) && CheckRun(window, &step)) return &step;
    return nullptr;
}

void Page_PlayerGuide::PlayInfo(Ref<UIBase> window, const Step& step) {
    if (!window) return ResetState();
    // Events come at any time. Showing the step anew would drop a press that is under way.
    if (shown_.step == &step && shown_.window == window && Guide().GuideInfo == &step) return;

    Record(step);
    SwitchNodesOfStep(window, step);
    // Showing the same step again must not repeat its operations. One that plays a story hides
    // this page and shows it again afterwards; without the check the story would start over.
    if (std::exchange(operated_, &step) != &step) Operate(step.PreOperations());
    if (hide_ || !IsOpen()) return;
    // The operations may have put another window on top, and the step was chosen for the old one.
    if (TopWindow() != window) return Refresh();

    shown_ = {&step, window};
    ShowInfo(false);
    spotlight_->Cover();
    ShowContent();
}

void Page_PlayerGuide::Record(const Step& step) {
    auto& guide = Guide();
    // A new head closes the guide before it, unless the old head counts this step among its own.
    // DoneStep sets the head to 0, so that the next lines can take the new one.
    if (step.Head && guide.StepHead != 0 && guide.StepHead != step.ID) {
        const auto* head = PlayerGuideCSVData::Instance().getInfoByID(guide.StepHead);
        if (!head || !head->CheckContainApped(step.ID)) {
            log::Error("<{}> 引导未完成，接入后一个引导<1>", guide.StepHead);
            DoneStep();
        }
    }
    if (step.Head && guide.StepHead == 0) guide.StepHead = step.ID;
    // RunNext has already recorded a step that it left waiting as GuideInfo, so it isn't added
    // twice.
    if (guide.StepHead != 0 && guide.GuideInfo != &step) guide.StepsRecord.push_back(&step);
    guide.GuideInfo = &step;
}

void Page_PlayerGuide::ShowContent() {
    // Waits while an effect plays, and Msg_UE_End calls again. begun lets the content start once
    // for each showing.
    if (!shown_.step || shown_.begun || playUE_) return;
    shown_.begun = true;
    if (!shown_.step->PathParser().empty()) return SearchTarget();
    ShowInfo(true);
    // With nothing to tap, the step goes on by itself.
    if (FinishOf(*shown_.step) == GuideFinish::Nothing) RunNext();
}

void Page_PlayerGuide::SearchTarget() {
    if (!shown_.window) return ResetState();
    const auto& step = *shown_.step;
    const auto found = PlayerGuideUtil::FindTarget(shown_.window->Owner(), step.PathParser());
    ShowInfo(false);
    if (found && found->Active()) {
        shown_.target = found;
        shown_.searches = 0;
        return spotlight_->PointAt(found, step);
    }
    // ShowContent makes the first search and OnFrame one more in each frame. The first 29 failures
    // keep the screen covered, and the 30th decides below.
    if (++shown_.searches < kMostTargetSearches) return spotlight_->Cover();
    // When the request has got through and only its answer was lost, there is nothing left to tap.
    if (found && repeated_.step == &step) return RunNext();
    // The page may show a hidden target later, or only after a tap. The player is free until then. A later step than
    // the first would keep all other guides waiting.
    if (found && Guide().StepHead == step.ID) return spotlight_->Lift();
    if (!found) log::Error("{} : Find <{}> Error!", shown_.window->Owner().Name(), fmt::join(step.PathParser(), ";"));
    SkipGuide();
}

void Page_PlayerGuide::ShowInfo(bool shown) {
    // Taps count by this flag, so a target tap does nothing until the hole has arrived.
    shown_.valid = shown;
    for (const Ref<Node>& node : {Ref<Node>(left_.head), Ref<Node>(right_.head), Ref<Node>(Tran_GoOn)})
        node->SetActive(false);
    // ResetState calls this without a step, so shown has to be tested before the step is read.
    tip->Owner().SetActive(shown && !StringUtil::IsEmpty(shown_.step->Tip));
    if (!shown) return;

    const auto& step = *shown_.step;
    if (tip->Owner().ActiveSelf()) LoadInto(tip, step.TipBundle, step.Tip);
    Tran_GoOn->SetActive(FinishOf(step) == GuideFinish::Anywhere);
    const std::string text = step.Info;
    if (StringUtil::IsEmpty(text)) return;
    const auto& speaker = step.Left ? left_ : right_;
    // A position of zero in the table stands for this place, at 73 for the left speaker and -73
    // for the right.
    const Vec2 usualPlace{step.Left ? kSpeakerMargin : -kSpeakerMargin, 0};
    Vec2 place = step.PositionParser() == Vec2() ? usualPlace : step.PositionParser();
    // The table gives the place on the design screen. On a higher one, what it keeps clear of lies further up or down.
    place.y *= speaker.head->Parent()->Height() / kDesignSize.y;
    speaker.head->SetActive(true);
    speaker.head->SetAnchoredPosition(place);
    speaker.info->SetText(text);
}

void Page_PlayerGuide::ResetState() {
    shown_ = {};
    ShowInfo(false);
    spotlight_->Lift();
    // Without a step on the screen nothing would end the pause, and the fight would stand still.
    Guide().Pause.SetValue(false);
}

// --- Completing it ---------------------------------------------------------------------------------------------------

void Page_PlayerGuide::OnMaskClick() {
    if (!shown_.step) return;
    // Holds the steps passed since the last tap, which RunNext uses to find a circle.
    passed_.clear();
    // The taps are counted in shown_, so each step starts again from 0, and the 31st tap beside
    // the target gives up the guide.
    if (++shown_.maskTaps >= kTapsThatSkipAGuide) return SkipGuide();
    const auto finish = FinishOf(*shown_.step);
    if (finish == GuideFinish::Nothing || (finish == GuideFinish::Anywhere && shown_.valid)) RunNext();
}

void Page_PlayerGuide::OnTargetClick() {
    if (!shown_.valid) return;
    passed_.clear();
    const Ints& finish = shown_.step->FinishConditions();
    // The second number is how many taps the step takes: {2, 3} goes on at the third, {2} at the
    // first.
    if (++shown_.targetTaps < (finish.size() > 1 ? finish[1] : 1)) return;
    // Copied before RunNext, which may report the guide and clear its head and record.
    // RepeatTappedStep puts these back when the request fails.
    tapped_ = {shown_.step, Guide().StepHead, Guide().StepsRecord, Guide().Steps};
    RunNext();
}

void Page_PlayerGuide::RunNext() {
    // Emptied first, so that what follows finds no old step. The reference stays good, as it
    // points to the table row and not into shown_.
    const auto& step = *std::exchange(shown_, {}).step;
    // Steps that need no tap call each other through PlayInfo. If 5 leads to 6 and 6 back to 5,
    // the second 5 isn't inserted and the guide ends here instead of running forever.
    if (!passed_.insert(step.ID).second) {
        log::Error("The steps of the tutorial run in a circle at {}", step.ID);
        return FinishStep();
    }
    // The guide is complete from this step on, even when others follow it.
    if (step.End) DoneStep();
    Operate(step.PostOperations());
    const auto* next = StepAfter(step);
    if (!next) return FinishStep();

    if (playerTip_) playerTip_->FinshGuide(step.ID);
    if (const auto window = TopWindow(); CheckRun(window, next)) return PlayInfo(window, *next);
    // The next step can't run yet. As GuideInfo it is the first that GetGuideInfo tries at each
    // Refresh.
    Guide().GuideInfo = next;
    Guide().StepsRecord.push_back(next);
    ResetState();
}

// Gives up the guide but still makes the switches and operations of all steps left, so that the
// game isn't stuck halfway, for example with touches turned off. The current step has had its
// first operations, so only the later ones run.
void Page_PlayerGuide::SkipGuide() {
    const auto window = TopWindow();
    const auto* step = std::exchange(shown_, {}).step;
    Operate(step->PostOperations());
    // Ends the walk when the steps run in a circle.
    std::set<int> seen{step->ID};
    while ((step = StepAfter(*step)) && seen.insert(step->ID).second) {
        SwitchNodesOfStep(window, *step);
        Operate(step->PreOperations());
        Operate(step->PostOperations());
    }
    FinishStep();
}

void Page_PlayerGuide::FinishStep() {
    DoneStep();
    ResetState();
    Guide().GuideInfo = nullptr;
    // Looks for another guide at once, which works only after the head and the running step are
    // cleared.
    OnWindowOpen();
}

void Page_PlayerGuide::RepeatTappedStep() {
    // No tap in a fight needs the server.
    if (!tapped_.step || Board().IsFighting) return;
    if (repeated_.step != tapped_.step) repeated_ = {tapped_.step};
    // The same step is brought back three times. After a fourth failure the tutorial stays where
    // it is.
    if (++repeated_.times > kMostRepeats) return;
    passed_.clear();
    auto& guide = Guide();
    // Sets the progress back to the moment of the tap, so that Refresh finds the tapped step as
    // the running one.
    guide.GuideInfo = tapped_.step;
    guide.StepHead = tapped_.head;
    guide.StepsRecord = std::move(tapped_.record);
    guide.Steps = std::move(tapped_.pending);
    tapped_ = {};
    Refresh();
}

// MsgGuideHide still works during this, since its handler sets hide_ without going through
// Refresh. PlayInfo and CheckRun test hide_ for that reason.
void Page_PlayerGuide::Operate(const std::vector<Ints>& operations) {
    // What they post must not start a step in the middle of another. Each caller looks at the state afterwards.
    operating_ = true;
    Fenced("tutorial", [&] { PlayerGuideUtil::RunOperation(operations); });
    operating_ = false;
}

} // namespace game
