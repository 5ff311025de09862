// A paid draw: the player draws several times for free, chooses one of the draws, and buys its cards.

#include "activities/list/AbsActivityListUIBase.h"
#include "activities/model/ActivityExtractPayManager.h"
#include "activities/model/ListDispatchers.h"
#include "activities/widgets/Com_OfferTab.h"
#include "cards/Open.h"
#include "cards/model/CardEvents.h"
#include "framework/base/SharedEventMsg.h"
#include "net/RequestFailed.h"
#include "tables/cards/Summon.h"
#include "tables/system/Localization.h"
#include "ui/kit/Strip.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

const pb::MsgExtractPayInfo* PaidDrawState(int offerId) {
    return ActivityExtractPayManager::Instance().GetMsgExtractPayInfoById(offerId);
}

// An event that carries no offer counts as not being about this one.
bool IsAboutPaidDraw(const Event& event, int offerId) {
    const auto* offer = event.Find<pb::MsgExtractPayInfo>();
    return offer && offer->id() == offerId;
}

// This covers the time from the last free draw to the payment. A choice can still be changed while
// payment is awaited, so both states count.
bool IsChoosingDraw(const pb::MsgExtractPayInfo& offer) {
    return offer.status() == pb::EXTRACT_PAY_WAIT_SELECT || offer.status() == pb::EXTRACT_PAY_WAIT_PAY;
}

} // namespace

/// The buttons that lie over the cards of a draw: they draw again, choose a draw, and buy it.
class Page_ActivityExtractPayResult final : public UIBase {
public:
    /// `justFinished` is set when the draw that is shown was the last free one.
    void Init(const PayExtractCSVDataInfo& row, bool justFinished) {
        row_ = &row;
        justFinished_ = justFinished;
        const auto* offer = PaidDrawState(row.ID);
        // A chosen draw is viewed first. Without one it is the latest draw, whose number equals
        // the size of the list because draws count from 1: with three draws and index 0, the third
        // is viewed.
        viewed_ = !offer ? 0 : offer->index() > 0 ? offer->index() : offer->list_size();
    }

private:
    void OnCreate() override {
        Tap(Tran_Back, [this] { Leave(); });
        Tap(Tran_Go, [this] { GoOn(); });
    }

    void OnOpenUI() override {
        UIBase::OnOpenUI();
        // The page stays until the next draw has come, because the cards below have no way out of their own.
        WhileOpen(SharedEventMsg::Activity_ResExtractPay, [this] { Close(); });
        // A lost answer means that the awaited draw may not come, so the page takes the cards
        // below away with it instead of waiting over them.
        WhileOpen(kAnswerLost, [this] { Leave(); });
        WhileOpen(SharedEventMsg::Activity_ResSetExtractPayIndex, [this] {
            Refill();
            // The button that has chosen the draw now buys it.
            UIManagerEx::Instance().OpenUI("Page_RewardShade");
        });
        WhileOpen(SharedEventMsg::Activity_ExtractPayInfoChange, [this](const Event& event) {
            if (!IsAboutPaidDraw(event, row_->ID)) return;
            // News about the offer ends the pause after the last free draw, so the Fill that
            // follows can show the tabs.
            justFinished_ = false;
            Fill();
        });
    }

    /// An offer that is paid, gone or reset has no cards to show.
    void Fill() override {
        const auto* offer = PaidDrawState(row_->ID);
        if (!offer || offer->status() == pb::EXTRACT_PAY_PAYED || offer->list().empty()) return Leave();
        std::vector<int> draws;
        // The tabs stay empty while free draws remain and also right after the last one. In the
        // second case the player sees the new cards alone until the button is pressed, which
        // clears the flag and fills the tabs.
        if (!justFinished_ && IsChoosingDraw(*offer))
            for (const auto& draw : offer->list()) draws.push_back(draw.index());
        tabs_.Show(
            draws,
            [&](Com_OfferTab& tab, int draw) {
                // The two flags are independent: the first marks the draw whose cards are on view,
                // the second the one that the offer records as chosen. They can fall on different
                // tabs.
                tab.Refresh(LocalizationManager::GetFormatLocalString("UI_EXTRACT_PAY_DRAW", draw), draw == viewed_,
                            draw == offer->index());
            },
            [this](int draw) { ViewDraw(draw); });
        Txt_Go->SetText(ButtonText(*offer));
    }

    std::string ButtonText(const pb::MsgExtractPayInfo& offer) const {
        // The flag is tested before the status, because after the last free draw the status
        // already allows a choice while the button still has to announce the end.
        if (justFinished_) return LocalizationManager::GetLocalString("EXTRACT_PAY_OVER");
        // With 2 draws made and an ExtractCount of 5, the text is given 2 and 5.
        if (!IsChoosingDraw(offer))
            return LocalizationManager::GetFormatLocalString("EXTRACT_PAY_RESULT_CONTINUE", offer.list_size(),
                                                             row_->ExtractCount);
        if (ViewsTheChosen(offer)) {
            const auto currency = CsvUtil::GetResourceInfo(pb::RESOURCE_SPECIAL, row_->MoneyType);
            return LocalizationManager::GetFormatLocalString("EXTRACT_PAY_RESULT_SELECTED", row_->MoneyNum,
                                                             currency ? currency->Name : "");
        }
        return LocalizationManager::GetLocalString("EXTRACT_PAY_RESULT_WAIT_SELECTE");
    }

    // This decides whether the button buys or chooses. With draw 2 chosen and viewed it buys; when
    // the player turns to draw 3 it chooses that one instead. The button's text and its action
    // both ask here, so they stay in step.
    bool ViewsTheChosen(const pb::MsgExtractPayInfo& offer) const {
        return offer.status() == pb::EXTRACT_PAY_WAIT_PAY && offer.index() == viewed_;
    }

    void ViewDraw(int draw) {
        const auto* offer = PaidDrawState(row_->ID);
        if (draw == viewed_ || !offer) return;
        // The cards are fetched before viewed_ changes, so a draw without cards leaves the tab and
        // the cards on view as they were.
        const auto cards = ActivityExtractPayManager::GetCardIdByEPInfoAndIndex(*offer, draw);
        if (cards.empty()) return log::Error("Page_ActivityExtractPayResult Cards is empty");
        viewed_ = draw;
        ChangePaidDraw(cards);
        Fill();
    }

    void GoOn() {
        const auto* offer = PaidDrawState(row_->ID);
        // The exchange stands first so that the flag is cleared on any press. The first press
        // after the last free draw therefore sends nothing and just brings up the tabs. An offer
        // that is gone or paid also goes to Fill, which leaves the page.
        if (std::exchange(justFinished_, false) || !offer || offer->status() == pb::EXTRACT_PAY_PAYED)
            Fill();
        else if (ViewsTheChosen(*offer))
            ActivityExtractPayManager::SendBuy(*row_);
        else if (IsChoosingDraw(*offer))
            PayExtractDispatcher::Instance().SendSetExtractPayIndex(row_->ID, viewed_);
        else
            PayExtractDispatcher::Instance().SendPayExtract(row_->ID);
    }

    void Leave() {
        Close();
        ClosePaidDraw();
    }

    View<Node> Tran_Back{this, "Tran_Back"}, Tran_Go{this, "Tran_Go"};
    View<Text> Txt_Go{this, "Txt_Go"};
    Strip<Com_OfferTab> tabs_{this, "Tran_ExractPayCount"};
    // Points at the row given to Init, which must outlive the page. Init has to run before the
    // page opens, since Fill reads the row unchecked.
    const PayExtractCSVDataInfo* row_ = nullptr;
    bool justFinished_ = false;
    /// The draw whose cards are shown, counted from 1.
    int viewed_ = 0;
};
ENGINE_COMPONENT(Page_ActivityExtractPayResult);

/// The panel in the list. It goes on listening while the page of the cards covers the list.
class Com_ActivityExtractPay final : public AbsActivityListUIBase {
public:
    pb::ActivityListType Type() const override { return pb::ACTIVITY_LIST_PAY_EXTRACT; }

    void Repaint() override {
        const auto* offer = row_ ? PaidDrawState(row_->ID) : nullptr;
        // A missing offer and a paid one both switch to the inactive button, but with different
        // texts: the first says that the activity is not open, the second takes its text from
        // ButtonKey.
        const bool usable = offer && offer->status() != pb::EXTRACT_PAY_PAYED;
        Img_Go->SetActive(usable);
        Tran_Off->SetActive(!usable);
        (usable ? Txt_Go : Txt_Off)
            ->SetText(LocalizationManager::GetLocalString(offer ? ButtonKey(*offer) : "UI_ACTIVITY_NOT_OPEN"));
    }

private:
    void OnCreate() override {
        Tap(Img_Go, [this] { GoOn(); });
        WhileAlive(SharedEventMsg::Activity_ResExtractPay, [this](const Event& event) {
            if (!row_ || !IsAboutPaidDraw(event, row_->ID)) return;
            // A draw that leaves the offer waiting for a choice was the last free one. The flag is
            // set before the cards open, because it is handed to the result page once they have
            // been revealed.
            justFinished_ = PaidDrawState(row_->ID)->status() == pb::EXTRACT_PAY_WAIT_SELECT;
            ShowCards(true);
        });
        WhileAlive(SharedEventMsg::Activity_ResSetExtractPayIndex, [this](const Event& event) {
            if (row_ && IsAboutPaidDraw(event, row_->ID)) justFinished_ = false;
        });
        WhileAlive(SharedEventMsg::Activity_ExtractPayAniComplete, [this] {
            // The event does not say whose cards were revealed. The flag tells whether this panel
            // opened them, and clearing it lets one reveal open the result page once.
            if (!std::exchange(revealing_, false)) return;
            UIManagerEx::Instance().OpenUI<Page_ActivityExtractPayResult>(
                [row = row_, finished = justFinished_](auto& page) { page.Init(*row, finished); });
        });
    }

    void OnSelected() override {
        // An id without a row leaves this null, which Repaint shows as an activity that is not
        // open.
        row_ = PayExtractCSVData::Instance().getInfoByID(Subject());
        if (row_) ShowBackground(row_->BundleConductImg, row_->ConductImg);
    }

    static std::string_view ButtonKey(const pb::MsgExtractPayInfo& offer) {
        switch (offer.status()) {
            case pb::EXTRACT_PAY_DOING:
                // Without draws the button offers a start; with some draws made it offers to carry
                // on.
                return offer.list().empty() ? "EXTRACT_PAY_INIT" : "EXTRACT_PAY_INTERRUPT";
            case pb::EXTRACT_PAY_WAIT_SELECT:
                return "EXTRACT_PAY_OVER";
            case pb::EXTRACT_PAY_WAIT_PAY:
                return "EXTRACT_PAY_SELECTED";
            default:
                return "EXTRACT_PAY_PAYED";
        }
    }

    void GoOn() {
        const auto* offer = PaidDrawState(row_->ID);
        // Once the free draws are over, the cards are shown again from the state already held, and
        // no request is sent. While they last, the press asks for the next draw, and the cards
        // open when the answer arrives.
        if (offer && IsChoosingDraw(*offer))
            ShowCards(false);
        else if (offer && offer->status() == pb::EXTRACT_PAY_DOING)
            PayExtractDispatcher::Instance().SendPayExtract(row_->ID);
        else
            Repaint();
    }

    void ShowCards(bool justDrawn) {
        // A paid draw has no summon row of its own, so an empty one stands in. It is static so
        // that the pointer in the result stays valid after this method returns.
        static const SummonCSVDataInfo kNoPool;
        const auto& offer = *PaidDrawState(row_->ID);
        CardDrawResult result;
        result.summonConf = &kNoPool;
        for (const int cardId : ActivityExtractPayManager::CardsToShow(offer)) result.answer.add_card_id(cardId);
        if (result.answer.card_id().empty()) return log::Error("Cards is empty");
        // Set after the check for cards, so a failed attempt does not claim a later reveal, and
        // before the opening, so a reveal that ends at once is still recognised.
        revealing_ = true;
        OpenPaidDraw(result, justDrawn);
    }

    View<Node> Img_Go{this, "Img_Go"}, Tran_Off{this, "Tran_Off"};
    View<Text> Txt_Go{this, "Txt_Go"}, Txt_Off{this, "Txt_Off"};
    const PayExtractCSVDataInfo* row_ = nullptr;
    bool revealing_ = false;
    /// Set by the last free draw. It lasts until one of the draws is chosen.
    bool justFinished_ = false;
};
ENGINE_COMPONENT(Com_ActivityExtractPay);

} // namespace game
