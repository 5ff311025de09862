#pragma once
#include <deque>

#include "cards/draw/CardRecruitManager.h"
#include "cards/draw/DrawWidgets.h"
#include "engine/ui/RawImage.h"
#include "ui/kit/Strip.h"

namespace game {

/// Presents gained cards on the whole screen, each until the player taps. Opened by CardRecruitManager::view.
class Page_CardRecruit final : public UIBase {
public:
    /// Adds the cards and the callbacks to those that wait. Each card has a row in the table.
    void Fresh(const std::vector<CardViewData>& datas, Action closeAction, Action rewardsAction);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override { ShowLock(); }
    void OnCloseUI() override;

    void ShowNext();
    void ShowCard();
    void ShowLock();
    void SayPhrase();
    void Skip();

    CardShowcase showcase_{this, kNewCardMark};
    Strip<Com_CardRecruitFunc> funcs_{this, "Tran_Func"};
    View<RawImage> Raw_Bg{this, "Raw_Bg"}, Raw_Ring{this, "Raw_Ring"}, Raw_Light{this, "Raw_Light"};
    View<Image> Img_Lock{this, "Img_Lock"}, Img_Cover{this, "Img_Cover"};
    View<Node> GO_New{this, "GO_New"}, GO_Lock{this, "GO_Lock"}, GO_Enlarge{this, "GO_Enlarge"},
        GO_Skip{this, "GO_Skip"}, Tran_Phrase{this, "Tran_Phrase"};
    View<Text> Txt_Phrase{this, "Txt_Phrase"};

    std::deque<CardViewData> queues_;
    CardViewData curCardView_;
    std::vector<Action> closeActions_, rewardsActions_;
    bool isSkip_ = false;
    /// Ends when the player moves on to the next card.
    Scope showing_;
};

} // namespace game
