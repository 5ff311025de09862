// The panels of the two series of daily rewards.

#include "activities/list/AbsActivityListUIBase.h"
#include "activities/model/ActivitySevenDayManager.h"
#include "activities/model/ListDispatchers.h"
#include "activities/model/SevenDayManager.h"
#include "activities/widgets/Com_SevenDay.h"
#include "cards/Open.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "ui/kit/Strip.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// The days side by side, and a button that takes the first reward that waits.
class DaySeriesPanel : public AbsActivityListUIBase {
protected:
    // An override has to call this one, as Com_SevenDayPage does, or the button gets no handler.
    // Sign is virtual, so a tap runs the version of the panel at hand.
    void OnCreate() override {
        Tap(Tran_Sign, [this] { Sign(); });
    }

    // Both panels pass the row from DayToReceive as `rewardWaits`: a null pointer turns into false
    // and means that nothing can be taken now.
    void ShowDays(const std::vector<DayReward>& days, bool rewardWaits) {
        const auto fill = [](Com_SevenDay& cell, const DayReward& day) {
            cell.Refresh(day);
            // The scale is written for ordinary days too, so that a cell filled again after
            // showing the last day goes back to 1.
            cell.Owner().SetLocalScale(day.last ? 1.1f : 1);
        };
        days_.Show(days, fill, [](const DayReward& day) {
            if (day.item) OpenItemTip(*day.item);
        });
        // Exactly one of the two nodes is active after each call.
        Tran_Sign->SetActive(rewardWaits);
        Tran_SignMask->SetActive(!rewardWaits);
    }

    // Works for the rows of both tables, as long as they name these columns alike. The mark of the
    // last day and the ground picture are left to the caller.
    static DayReward DayOf(const auto& row, const DaySeries& series) {
        return {.day = row.Day,
                .item = row.RewardItem(),
                .waiting = series.IsNext(row.Day),
                .received = series.Received(row.Day),
                .iconBundle = row.BundleIcon,
                .icon = row.Icon};
    }

private:
    virtual void Sign() = 0;

    Strip<Com_SevenDay> days_{this, "Tran_SevenDayList"};
    View<Node> Tran_Sign{this, "Tran_Sign"}, Tran_SignMask{this, "Tran_SignMask"};
};

/// The sign-in of a new player, whose last day gives a card.
class Com_SevenDayPage final : public DaySeriesPanel {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_SEVEN_SIGN; }

    void Repaint() override {
        const auto& signIn = SevenDayManager::Instance();
        std::vector<DayReward> days;
        for (const auto* row : AllDays()) days.push_back(DayOf(*row, signIn.Days()));
        // The last day is the last row in table order, whatever its number. Without rows there is
        // no back() to mark.
        if (!days.empty()) days.back().last = true;
        ShowDays(days, signIn.DayToReceive());
    }

private:
    void OnCreate() override {
        DaySeriesPanel::OnCreate();
        Tap(Btn_Preview, [] {
            if (const auto card = LastCard()) OpenCardPreview(*card);
        });
    }

    void OnSelected() override {
        const auto card = LastCard();
        Btn_Preview->SetActive(card.has_value());
        // Clearing matters when the series ends without a card, or a card shown earlier would
        // stay.
        card ? card_.Show(*card) : card_.Clear();
    }

    // The row is looked up at the tap, not kept from the last Repaint. Nothing is sent when no day
    // waits or when Guards finds no room for the rewards.
    void Sign() override {
        const auto* row = SevenDayManager::Instance().DayToReceive();
        if (row && Guards::RoomFor(row->Rewards())) SevenDayDataDispatcher::Instance().SendReceiveSevenDay(row->Day);
    }

    static std::vector<const SevenDayCSVDataInfo*> AllDays() {
        return SevenDayCSVData::Instance().FindAll([](const auto&) { return true; });
    }

    // If the last row gives a RESOURCE_CARD with the id 305, this returns 305. It is empty when
    // that row gives another kind of item or none, or when the table has no rows.
    static std::optional<int> LastCard() {
        const auto days = AllDays();
        const auto item = days.empty() ? std::nullopt : days.back()->RewardItem();
        return item && item->Type == pb::RESOURCE_CARD ? std::optional<int>(item->Id) : std::nullopt;
    }

    View<Node> Btn_Preview{this, "Btn_Preview"};
    UnitPicture card_{this, "SkeG_Card", "Tran_Card"};
};
ENGINE_COMPONENT(Com_SevenDayPage);

/// A seven-day activity. Parameters: the activity, the bundle and asset of the background, and the unit that is shown.
class Com_SevenDayActivityPage final : public DaySeriesPanel {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_TYPE_SEVEN_DAY; }

    void Repaint() override {
        const auto& activities = ActivitySevenDayManager::Instance();
        const DaySeries series = activities.Days(Subject());
        std::vector<DayReward> days;
        for (const auto* row : ActivitySevenDayCSVData::Instance().GetSevenDays(Subject())) {
            // The reference is used only until the next emplace_back, which may move the elements.
            auto& day = days.emplace_back(DayOf(*row, series));
            day.groundBundle = row->BundleDayBg;
            day.ground = row->DayBg;
        }
        ShowDays(days, activities.DayToReceive(Subject()));
    }

private:
    // With the parameters "12;a.bundle;sky;305", the background is sky from a.bundle and the unit
    // is 305. Without the fourth, the unit is 0.
    void OnSelected() override {
        ShowBackground(Param(1), Param(2));
        unit_.Show(NumberParam(3));
    }

    // The request carries the activity next to the day, because a day number alone doesn't tell
    // which activity's series it belongs to.
    void Sign() override {
        const auto* row = ActivitySevenDayManager::Instance().DayToReceive(Subject());
        if (row && Guards::RoomFor(row->Rewards()))
            ActivitySevenDayDispatcher::Instance().SendRecvReward(Subject(), row->Day);
    }

    UnitPicture unit_{this, "SkeG_Card", "Tran_Card"};
};
ENGINE_COMPONENT(Com_SevenDayActivityPage);

} // namespace game
