// The panels that list tasks in rows: plain tasks, tasks by level, and the growth fund.

#include "activities/list/AbsActivityListUIBase.h"
#include "activities/list/ListedTask.h"
#include "activities/model/ActivityGrowManager.h"
#include "activities/model/ListDispatchers.h"
#include "activities/widgets/RowStateOf.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "framework/util/StringUtil.h"
#include "tables/system/Features.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/RowList.h"

namespace game {

/// The row of all three lists.
class Com_ActivityTasks final : public TaskRow {
public:
    void Refresh(const ListedTask& task) {
        const State state = RowStateOf(task.Status);
        const bool leadsNowhere = state == State::Doing && !SourceCSVData::Instance().Lookup(task.source);
        Show(task.name, task.Progress, task.target, ItemsOf(task.award), leadsNowhere ? State::Unknown : state);
        Txt_Progress->SetText(fmt::format("{}/{}", task.Progress, task.target));
        Txt_NotComplete->SetActive(leadsNowhere);
    }

private:
    View<Text> Txt_Progress{this, "Txt_Progress"};
    View<Node> Txt_NotComplete{this, "Txt_NotComplete"};
};
ENGINE_COMPONENT(Com_ActivityTasks);

/// Lists the tasks of a task activity, unless a subclass has other ones.
class TaskListPanel : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_TASK; }
    void Repaint() override { tasks_.Show(Tasks(), Scroll::ToStart); }

protected:
    void OnCreate() override {
        tasks_.Bind(&Com_ActivityTasks::Refresh);
        tasks_.OnTap(&TaskRow::Btn_Go, [](const ListedTask& task) { GoToSource(task.source); });
        tasks_.OnTap(&TaskRow::Btn_Claim, [this](const ListedTask& task) { Claim(task); });
    }

private:
    virtual std::vector<ListedTask> Tasks() const { return ListedActivityTasks(Subject()); }
    virtual void Claim(const ListedTask& task) { ClaimListedTask(task); }

    RowList<Com_ActivityTasks, ListedTask> tasks_{this, "Tran_TaskList", {.cell = {1280, 184}}};
};

/// With the dates of the activity, and a note when its tasks begin anew each day.
class Com_ActivityTaskPage final : public TaskListPanel {
public:
    void Repaint() override {
        TaskListPanel::Repaint();
        Txt_Time->SetText(Dates());
    }

private:
    void OnSelected() override {
        const auto& rows = ActivityTaskCSVData::Instance().GetActivityConfs(Subject());
        Txt_ResetTime->SetActive(!rows.empty() && rows.front()->DailyReset);
    }

    View<Text> Txt_Time{this, "Txt_Time"};
    View<Node> Txt_ResetTime{this, "Txt_ResetTime"};
};
ENGINE_COMPONENT(Com_ActivityTaskPage);

/// Parameters: the activity, and the bundle and asset of the background.
class Com_ActivityTaskLevelPage final : public TaskListPanel {
    void OnSelected() override { ShowBackground(Param(1), Param(2)); }
};
ENGINE_COMPONENT(Com_ActivityTaskLevelPage);

/// The growth fund. Parameters: the activity, and the bundles and assets of the background, a lettering and a figure.
class Com_ActivityGrowPage final : public TaskListPanel {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_GROW; }
    void Repaint() override {
        TaskListPanel::Repaint();
        Img_Buy->SetActive(!IsBought());
    }

private:
    void OnCreate() override {
        TaskListPanel::OnCreate();
        Tap(Img_Buy, [this] { Buy(); });
    }

    void OnSelected() override {
        ShowBackground(Param(1), Param(2));
        Raw_Txt->Owner().SetActive(!StringUtil::IsEmpty(Param(4)));
        LoadInto(Raw_Txt, Param(3), Param(4));
        ShowSprite(Img_Role, Param(5), Param(6));
        const auto* row = ActivityGrowManager::PriceRow(Subject());
        Tran_Price->SetActive(row && row->MoneyNum > 0);
        if (row) Txt_Money->SetText(ToText(row->MoneyNum));
    }

    std::vector<ListedTask> Tasks() const override { return ListedFundTasks(Subject()); }

    void Claim(const ListedTask& task) override {
        if (Guards::RoomFor(task.award) && Guards::Need(IsBought(), "UI_ACTIVITY_GROW_PLEASE_BUY"))
            ActivityGrowDispatcher::Instance().sendReceiveReward(task.TaskId);
    }

    bool IsBought() const {
        const auto* fund = ActivityGrowManager::Instance().GetGrow(Subject());
        return fund && fund->Accept;
    }

    void Buy() {
        const auto* row = ActivityGrowManager::PriceRow(Subject());
        if (!Guards::Need(!IsBought(), "UI_ACTIVITY_GROW_BUY_BEFORE") || !row) return;
        if (row->RealMoney || !row->Consumes() || std::ranges::all_of(row->Consumes()->ToItem(), AffordFund))
            ActivityGrowDispatcher::Instance().SendBuyAGsystem(Subject());
    }

    /// A player who is short of the paid currency is offered more of it.
    static bool AffordFund(const ResourceItem& price) {
        if (price.Type != pb::RESOURCE_SPECIAL || price.Id != pb::SPECIAL_PAY_MONEY || CanAfford(price))
            return Guards::Afford(price);
        DialogTipsMgr::Instance().ResNotEnough(pb::SPECIAL_PAY_MONEY);
        return false;
    }

    View<RawImage> Raw_Txt{this, "Raw_Txt"};
    View<Image> Img_Role{this, "Img_Role"};
    View<Text> Txt_Money{this, "Txt_Money"};
    View<Node> Img_Buy{this, "Img_Buy"}, Tran_Price{this, "Tran_Price"};
};
ENGINE_COMPONENT(Com_ActivityGrowPage);

} // namespace game
