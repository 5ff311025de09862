/*
 * Lets the player choose a number of runs and sweep them, either freely or towards a target item.
 * Both pages give their mission to Com_SweepCount through Begin when they open, and it plans,
 * prices and starts the runs. The answer to a sweep opens the reward page and sets the next count
 * here, while a lost answer closes the page.
 */
#include "missions/map/SweepPages.h"

#include "common/model/Guards.h"
#include "framework/util/MiscUtil.h"
#include "missions/Open.h"
#include "net/RequestFailed.h"
#include "proto/system.pb.h"
#include "tables/rewards/CsvUtil.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_SweepCount);
ENGINE_COMPONENT(Page_SweepMission);
ENGINE_COMPONENT(Page_SweepBatch);

namespace {

std::string RedIfShort(int number, bool isShort) {
    return MiscUtil::GetContentColor(isShort ? "ff7f7f" : "ffffff", std::to_string(number));
}

} // namespace

// SetCount comes last because it plans with the two values set before it.
void Com_SweepCount::Begin(const ImssionConf& mission) {
    mission_ = mission;
    useStone_ = false;
    SetCount(1);
}

// The choice is what the plan allows, not what was asked for: 10 wanted runs with means for 4
// leave 4. Plan alone doesn't touch chosen_, which is how Refresh can come back to it.
void Com_SweepCount::SetCount(int wanted) {
    Plan(wanted);
    chosen_ = plan_.count;
}

void Com_SweepCount::Plan(int wanted) {
    const auto means = SweepMeans::For(mission_);
    plan_ = means.Plan(wanted, useStone_);
    // A plan that can't be paid has a count of 1, so the player sees a red 1.
    Txt_Count->SetText(plan_.affordable ? std::to_string(plan_.count) : RedIfShort(plan_.count, true));
    LocalizationManager::SetFormatTextDesc(Txt_Physical, "UI_SWEEP_CONSUME_PHYSCIAL", plan_.stamina, means.stamina);
    LocalizationManager::SetFormatTextDesc(Txt_Stone, "UI_SWEEP_CONSUME_STONE", plan_.stones, means.stones);
    Img_SelectUseStone->SetActive(useStone_);
}

void Com_SweepCount::Sweep(const SweepData& sweep) const {
    if (Guards::Need(plan_.affordable, "UI_SWEEP_PHYSCIAL_NOT_ENOUGH")) StartSweep(sweep, plan_.count);
}

void Com_SweepCount::OnCreate() {
    // The buttons step from the number on show. Plan keeps the result between 1 and what can be
    // paid, so they need no limits of their own.
    Tap(Img_ReduceOne, [this] { SetCount(plan_.count - 1); });
    Tap(Img_AddOne, [this] { SetCount(plan_.count + 1); });
    Tap(Img_ToMax, [this] { SetCount(std::numeric_limits<int>::max()); });
    Tap(Tran_UseStone, kPlain, [this] {
        useStone_ = !useStone_;
        // Switching the stones off may lower the choice, and switching them on again doesn't raise
        // it. The callback runs after this so that the batch page can put its own proposal in
        // place of the count.
        SetCount(chosen_);
        if (onStonesToggled) onStonesToggled();
    });
}

void Page_SweepMission::OnCreate() {
    Tap(Img_Close, [this] { Close(); });
    Tap(Img_StartSweep, [this] { count_->Sweep(SweepData::Create({}, conf_.sweepSourceId, conf_)); });
}

void Page_SweepMission::OnOpenUI() {
    UIBase::OnOpenUI();
    count_->Begin(conf_);
    FillAfter({SharedEventMsg::RefreshPlayerProperty});
    WhileOpen(kAnswerLost, [this] { Close(); });
    WhileOpen(SharedEventMsg::SWEEP_MISSION_RETURN, [this](const Event& answer) {
        OpenSweepReward(answer.Data<pb::ResSweepMission>());
        count_->SetCount(1);
    });
}

void Page_SweepBatch::OnCreate() {
    count_->onStonesToggled = [this] { Propose(); };
    SetCloseInfo(GO_Bg);
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        // Checked at the tap, as the player's stock may have changed since the page was filled.
        if (Guards::Need(StillNeeded(Target()) > 0, "UI_SWEEP_ITEM_ENOUGH")) count_->Sweep(sweep_);
    });
}

void Page_SweepBatch::OnOpenUI() {
    UIBase::OnOpenUI();
    count_->Begin(sweep_.SweepConf);
    // Has to follow Begin, which sets the count back to one run.
    Propose();
    FillAfter({SharedEventMsg::RefreshPlayerProperty});
    WhileOpen(kAnswerLost, [this] { Close(); });
    WhileOpen(SharedEventMsg::SWEEP_MISSION_RETURN, [this](const Event& answer) {
        OpenSweepReward(answer.Data<pb::ResSweepMission>());
        // The page closes once the target is reached. Otherwise Propose sets the count for what is
        // still missing, and Fill renews the item's numbers.
        if (StillNeeded(Target()) <= 0) return Close();
        Propose();
        Fill();
    });
}

void Page_SweepBatch::Fill() {
    // Taking this from the target gives back what the player owns: with a target of 10 and 3
    // missing, the page shows 7 in red.
    const int needed = StillNeeded(Target());
    GO_Item->Refresh(Target(), {.count = false});
    Txt_ItemName->SetText(CsvUtil::ResourceConvert(Target()).value_or(ResourceInfo()).Name);
    LocalizationManager::SetFormatTextDesc(Txt_Have, "UI_SWEEP_HAVE_COUNT",
                                           RedIfShort(Target().Num - needed, needed > 0), Target().Num);
    count_->Refresh();
}

} // namespace game
