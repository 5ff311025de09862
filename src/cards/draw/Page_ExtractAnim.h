#pragma once
#include <set>

#include "cards/draw/Com_ExtractClick.h"
#include "cards/model/CardEvents.h"
#include "ui/kit/Strip.h"
#include "ui/widgets/Com_Drag.h"
#include "ui/widgets/UIVideoPlayer.h"

namespace game {

/// Who has opened the page: the card draw, or the activity that sells draws for money.
enum class EOpenExtractType { PageExtractCard, PageExtractPay };

/// Reveals a draw. After the movie the cards fly in as balls, which the player bursts one by one or all at once.
class Page_ExtractAnim final : public UIBase {
public:
    /// Begins to reveal a draw. If `hasExractAni` is false, there is no movie and the cards lie open at once.
    void Play(const CardDrawResult& result, EOpenExtractType extractOpenType, bool hasExractAni);
    /// Puts cards on the stage, as balls if `showBoomAni`. There may be fewer uids than cards.
    void FreshCards(const Ints& cardIds, const std::vector<std::int64_t>& uids, const Ints& newCards, bool showBoomAni);

private:
    enum class State { Movie, FlyingIn, Waiting, AllTapped, AllOpen, Result };

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    /// Shows the buttons that draw again, once the result is there.
    void Fill() override;
    void OnCloseUI() override;
    void OnFrame() override;

    void PlayMovie();
    void OnMovieEnd();
    void OnEnterEnd();
    void Skip();
    void Burst(Com_ExtractClick& ball);
    void OnRevealed();
    void OnBurstOver();
    void ViewCards();
    void ShowReward();
    void Leave();

    bool RingTurns() const;
    void TurnRing(float degrees);
    std::vector<Ref<Com_ExtractClick>> Balls() const;

    Strip<Com_ExtractClick> balls_{this, "GO_Node"};
    DrawButtons buttons_{this};
    View<Com_Drag> UIE_Bg{this, "UIE_Bg"};
    View<UIVideoPlayer> GO_Player{this, "GO_Player"};
    View<Node> GO_Vedio{this, "GO_Vedio"}, GO_Skip{this, "GO_Skip"}, GO_Sure{this, "GO_Sure"},
        Tran_Enter{this, "Tran_Enter"}, GO_TapHint{this, "GO_TapHint"};

    State state_ = State::Result;
    EOpenExtractType extractOpenType_ = EOpenExtractType::PageExtractCard;
    const SummonCSVDataInfo* summonConf_ = nullptr;
    /// The reward of the draw, until it has been shown.
    std::optional<pb::MsgReward> reward_;
    /// The new cards that are still to be presented, and the ids of all that ever were: two copies are shown once.
    std::vector<CardViewData> infos_;
    std::set<int> newCardFilter_;
    /// The balls that were tapped, those of them whose face is still to appear, and those whose burst is over.
    int clickCount_ = 0, boomCount_ = 0, openCount_ = 0;
    float ringAngle_ = 0;
    /// The seconds before the ring turns by itself.
    float ringRest_ = 0;
    /// The page was closed or covered before the result.
    bool interrupted_ = false;
    Scope playing_;
};

} // namespace game
