/*
 * Plans a date, opens its game and shows afterwards what it brought. PlanDate chooses the story,
 * OpenDate resets the counters in DormitoryManager and hands the plan to the page, and EndDate
 * leaves the page and calls ShowDateResults. The results travel through DormitoryManager, where
 * they wait until the game is over.
 */
#include "dormitory/dates/DatePage.h"

#include "common/Open.h"
#include "dormitory/courtyard/DormitoryTaskFinishView.h"
#include "dormitory/dates/Page_DormitoryDateCake.h"
#include "dormitory/dates/Page_DormitoryDateQuestion.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/room/Page_DormitoryRole.h"
#include "framework/util/Chance.h"
#include "ui/kit/LoadInto.h"

namespace game {

std::optional<DatePlan> PlanDate(int unitId, const DormitoryDateBgResCSVDataInfo* place) {
    if (!place) return {};
    const int level = DormitoryManager::GetUnitLiking(unitId).level;
    auto stories = DormitoryDateStoryCSVData::Instance().GetCurKeyInfos(unitId, place->DateBgName.Text());
    // The upper level is excluded: a story with OpenLv 2 and CloseLv 4 stays for levels 2 and 3
    // and is dropped at 4.
    std::erase_if(stories, [level](const auto* story) { return !FitsLiking(*story, level); });
    // RandomOf below needs at least one story to draw from.
    if (stories.empty()) return {};
    return DatePlan{unitId, place, MiscUtil::RandomOf(stories)};
}

void OpenDate(const DatePlan& date) {
    auto& dormitory = DormitoryManager::Instance();
    dormitory.IsEnterDate = false;
    dormitory.CurSelectNum = dormitory.SelectErrorNum = 0;
    const auto begin = [date](DatePage& page) { page.SetDate(date); };
    if (date.place->datatype == 1)
        UIManagerEx::Instance().OpenUI<Page_DormitoryDateQuestion>(begin);
    else
        UIManagerEx::Instance().OpenUI<Page_DormitoryDateCake>(begin);
}

void ShowDateResults(float delay) {
    auto& dormitory = DormitoryManager::Instance();
    auto& popups = DormitoryTaskFinishView::Instance();
    popups.AddRewards({dormitory.mTipsItem.begin(), dormitory.mTipsItem.end()});
    ResumeRewardTips();

    // Taking the answer out of the manager keeps it from being shown again after a later date. If
    // there is none, an empty message stands in with its fields at their defaults.
    const auto answer = std::exchange(dormitory.mDateReward, {}).value_or(pb::ResDormitoryDate());
    const auto showProsperity = [answer] {
        DormitoryTaskFinishView::Instance().AddProsperity(answer.add_pros_lv(), answer.old_pros_lv(),
                                                          answer.now_pros_lv());
    };
    // The change is taken now, not when the delayed action runs. Both lambdas hold their data by
    // value because this function has returned by then. The room is looked up inside, since it may
    // have closed during the delay.
    const auto showLiking = [change = std::exchange(dormitory.LinkingObj, {}), showProsperity] {
        const auto room = UIManagerEx::Instance().GetUI<Page_DormitoryRole>();
        if (change && room && room->IsOpen()) room->LinkingLvUp(*change, showProsperity);
    };
    popups.AddAction(showLiking, delay);
}

void DatePage::OnOpenUI() {
    UIBase::OnOpenUI();
    if (date_.place) LoadInto(Raw_bg, date_.place->DateResBundle, date_.place->dateRes);
    unit_.Show(date_.unitId);
}

void DatePage::EndDate() {
    // The end can be asked for twice, for example by a tap on the skip bar while the last reaction
    // is still being spoken. The second call finds the page closed and stops here.
    if (!IsOpen()) return;
    Close();
    const auto room = UIManagerEx::Instance().GetUI<Page_DormitoryRole>();
    if (room) room->OpenTab(DormitoryRoleTabType::Date);
    // With the room there, the liking waits for the length of its slide plus 0.1 seconds; without
    // it, for 0.1 seconds alone.
    ShowDateResults((room ? Page_DormitoryRole::kSlideSeconds : 0) + 0.1f);
}

} // namespace game
