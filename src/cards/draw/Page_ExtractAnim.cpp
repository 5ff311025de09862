/*
 * Stages a draw: the movie plays, the balls fly out to a ring, the player bursts them, and the
 * result appears with buttons to leave or draw again. Play resets everything for a new answer,
 * also while the page is open, and state_ then moves from Movie through FlyingIn, Waiting,
 * AllTapped and AllOpen to Result. Timers and tweens belong to playing_, which ends with the page
 * or the next Play. Without the animation or without cards, Play goes straight to ViewCards.
 */
#include "cards/draw/Page_ExtractAnim.h"

#include "cards/draw/Page_CardRecruit.h"
#include "cards/draw/Page_ExtractCard.h"
#include "cards/model/CardManager.h"
#include "common/model/CommonRewardManager.h"
#include "dormitory/Open.h"
#include "engine/Engine.h"
#include "framework/audio/GameAudioMgr.h"
#include "net/RequestFailed.h"

namespace game {
namespace {

constexpr std::string_view kDrawMovie = "Video/Extract/Extract.mp4";
constexpr float kFlyInSeconds = 0.6333333f, kDrawMusicVolume = 0.15f;
// The turn is counted in frames, so a full circle takes 1200 of them. The drag factor is negative
// so that front balls follow the finger: a drag of 100 turns the ring by -30 degrees, and the ball
// at 180 moves to 150, where x is positive.
constexpr float kRingRestSeconds = 5, kRingDegreesPerFrame = 0.3f, kRingDegreesPerPixel = -0.3f;
/// The balls fly out from here, and a single one stays here.
constexpr Vec2 kRingMiddle{0, 165};

} // namespace

ENGINE_COMPONENT(Page_ExtractAnim);

void Page_ExtractAnim::Play(const CardDrawResult& result, EOpenExtractType extractOpenType, bool hasExractAni) {
    // Ends the timers of the previous draw before the counters that they change are reset.
    playing_.End();
    const auto& answer = result.answer;
    extractOpenType_ = extractOpenType;
    summonConf_ = result.summonConf;
    reward_ = answer.has_reward() ? std::optional(answer.reward()) : std::nullopt;
    infos_.clear();
    newCardFilter_.clear();
    ringAngle_ = 0;
    clickCount_ = boomCount_ = openCount_ = 0;
    ringRest_ = kRingRestSeconds;
    interrupted_ = false;

    const auto listed = [](const auto& field) { return std::vector(field.begin(), field.end()); };
    // Must come before the choice below, which asks for the number of balls.
    FreshCards(listed(answer.card_id()), listed(answer.uids()), listed(answer.new_cards()), hasExractAni);
    GO_TapHint->SetActive(false);
    Tran_Enter->SetActive(false);
    hasExractAni&& balls_.Count() > 0 ? PlayMovie() : ViewCards();
}

void Page_ExtractAnim::FreshCards(const Ints& cardIds, const std::vector<std::int64_t>& uids, const Ints& newCards,
                                  bool showBoomAni) {
    balls_.Show(cardIds, [&](Com_ExtractClick& ball, const int& cardId, int index) {
        // The answer may hold fewer uids than cards; the rest get 0, for which Page_CardRecruit
        // hides its lock.
        const std::int64_t uid = index < std::ssize(uids) ? uids[index] : 0;
        // New goes by the kind of card, so two copies of a new card are both marked. Burst
        // presents the kind only once.
        ball.Load({uid, cardId, std::ranges::count(newCards, cardId) > 0}, showBoomAni);
        ball.OnTap([this, &ball] { Burst(ball); });
    });
    TurnRing(0);
}

void Page_ExtractAnim::OnCreate() {
    buttons_.Bind();
    Tap(GO_Skip, kPlain, [this] { Skip(); });
    Tap(GO_Sure, [this] { Leave(); });
    WhileAlive().Listen(GO_Player->MediaPlayer()->finished, [this] { OnMovieEnd(); });
    UIE_Bg->OnDragAction = [this](Vec2 movement) {
        if (!RingTurns()) return;
        ringRest_ = kRingRestSeconds;
        TurnRing(movement.x * kRingDegreesPerPixel);
    };
}

void Page_ExtractAnim::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::EXTRACT_CARD_RETURN_SUCCESS, [this](const Event& event) {
        Play(event.Data<CardDrawResult>(), EOpenExtractType::PageExtractCard, true);
    });
    WhileOpen(kAnswerLost, [this](const Event& lost) {
        if (!ClosesDrawPage(lost)) return;
        // Its button "Draw one" lies where this page has "again".
        UIManagerEx::Instance().closeUIInRoot<Page_ExtractCard>();
        Leave();
        TellOfLostDraw();
    });
    // The page was closed before the result. The balls are opened without animation, and TurnRing
    // puts back those that were stopped in flight. The reward was dropped on closing, so ViewCards
    // shows none.
    if (!std::exchange(interrupted_, false)) return;
    for (const auto& ball : Balls()) ball->ShowOpen();
    TurnRing(0);
    ViewCards();
}

void Page_ExtractAnim::Fill() {
    const bool over = state_ == State::Result && extractOpenType_ == EOpenExtractType::PageExtractCard;
    buttons_.HideOne();
    buttons_.HideTen();
    GO_Sure->SetActive(over);
    if (!over || !summonConf_ || !CardManager::Instance().GetPool(summonConf_->ID)) return;
    // Show may turn both buttons on, so the one that doesn't match this draw is hidden afterwards:
    // one ball offers another single draw, several offer ten.
    buttons_.Show(*summonConf_);
    balls_.Count() == 1 ? buttons_.HideTen() : buttons_.HideOne();
}

void Page_ExtractAnim::OnCloseUI() {
    UIBase::OnCloseUI();
    playing_.End();
    GO_Player->MediaPlayer()->Stop();
    interrupted_ = state_ != State::Result;
    reward_.reset();
}

void Page_ExtractAnim::OnFrame() {
    if (!RingTurns()) return;
    ringRest_ -= Engine::Get().DeltaTime();
    if (ringRest_ < 0) TurnRing(kRingDegreesPerFrame);
}

void Page_ExtractAnim::PlayMovie() {
    // OnMovieEnd ignores other states, so this must be set before the direct call for a movie that
    // isn't installed.
    state_ = State::Movie;
    Fill();
    balls_.Parent()->SetActive(false);
    GO_Skip->SetActive(true);
    GameAudioMgr::Instance().Play("ui_sound_music_summon_bg", kDrawMusicVolume, true, soundType::BG);

    const bool installed = UIVideoPlayer::GetAbsolutePath(kDrawMovie).has_value();
    GO_Vedio->SetActive(installed);
    if (!installed) return OnMovieEnd();
    GO_Player->Display()->SetAlpha(1);
    GO_Player->Play(kDrawMovie);
}

void Page_ExtractAnim::OnMovieEnd() {
    // Lets the flight start only once, even if the player reports the end again.
    if (state_ != State::Movie) return;
    state_ = State::FlyingIn;
    playing_.Own(FadeTo(GO_Player->Display(), 0, 1).OnComplete([this] {
        GO_Player->MediaPlayer()->Stop();
        GO_Vedio->SetActive(false);
    }));

    Tran_Enter->SetActive(true);
    Tran_Enter->SetLocalScale(0);
    playing_.Own(ScaleTo(Tran_Enter, 1, 1).Ease(Ease::OutBack));
    balls_.Parent()->SetActive(true);
    for (const auto& ball : Balls()) {
        Node& node = ball->Owner();
        // The targets are the places that TurnRing gave the balls, so they have to be read before
        // the node is shrunk and moved to the middle. A single ball already lies there and only
        // grows.
        playing_.Own(ScaleTo(node, node.LocalScale(), kFlyInSeconds).Ease(Ease::OutCubic));
        playing_.Own(MoveAnchoredTo(node, node.AnchoredPosition(), kFlyInSeconds).Ease(Ease::OutCubic));
        node.SetLocalScale(0);
        node.SetAnchoredPosition(kRingMiddle);
    }
    playing_.After(kFlyInSeconds, [this] { OnEnterEnd(); });
}

void Page_ExtractAnim::OnEnterEnd() {
    state_ = State::Waiting;
    GO_TapHint->SetActive(true);
    GameAudioMgr::Instance().Play("ui_sound_music_main_bg", kDrawMusicVolume, true, soundType::BG);
    EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
}

void Page_ExtractAnim::Skip() {
    // During the movie this only jumps to its end, since Burst refuses every state but Waiting.
    // Another tap, once the balls have landed, opens those that are still closed.
    if (state_ == State::Movie) GO_Player->MediaPlayer()->Seek(GO_Player->MediaPlayer()->Duration());
    for (const auto& ball : Balls()) Burst(*ball);
}

void Page_ExtractAnim::Burst(Com_ExtractClick& ball) {
    if (state_ != State::Waiting || !ball.IsClosed()) return;
    // Counts balls that were tapped but show no face yet. Tapping three in quick succession raises
    // it to 3, and OnRevealed takes it back to 0.
    ++boomCount_;
    if (ball.Info().New && newCardFilter_.insert(ball.Info().CardId).second) infos_.push_back(ball.Info());
    if (++clickCount_ == balls_.Count()) {
        // Only the last ball changes the state, so the loop in Skip gets through all of them.
        state_ = State::AllTapped;
        GO_Skip->SetActive(false);
        GO_TapHint->SetActive(false);
    }
    ball.Burst(playing_, [this] { OnRevealed(); }, [this] { OnBurstOver(); });
}

void Page_ExtractAnim::OnRevealed() {
    // Waits for the last face of a quick series, so that the new cards of the series come up
    // together. Skipping ten closed balls leads to one call of view and not ten.
    if (--boomCount_ > 0) return;
    Action rewards;
    // Handed over only after the last ball was tapped, so the reward follows the new cards instead
    // of interrupting the draw.
    if (clickCount_ == balls_.Count()) rewards = playing_.Guard([this] { ShowReward(); });
    // Any close action takes the skip button away: the new cards of a draw are all shown.
    CardRecruitManager::view(std::exchange(infos_, {}), [] {}, std::move(rewards));
}

void Page_ExtractAnim::OnBurstOver() {
    if (++openCount_ < balls_.Count()) return;
    state_ = State::AllOpen;
    // Runs about 1.7 s after the last burst began: 0.7 s for the burst and 1 s to look at the
    // cards.
    playing_.After(1, [this] { ViewCards(); });
}

void Page_ExtractAnim::ViewCards() {
    state_ = State::Result;
    GO_Skip->SetActive(false);
    GO_TapHint->SetActive(false);
    GO_Vedio->SetActive(false);
    balls_.Parent()->SetActive(true);
    Fill();
    // A paid draw reports its end and returns here, without showing the reward.
    if (extractOpenType_ == EOpenExtractType::PageExtractPay)
        return EventManager::Instance().PostNotification(SharedEventMsg::Activity_ExtractPayAniComplete);

    // If the new cards are still on screen, the reward is left to the action that OnRevealed
    // passed along.
    if (!UIManagerEx::Instance().checkTargetUIActive<Page_CardRecruit>()) ShowReward();
    EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
}

void Page_ExtractAnim::ShowReward() {
    // Emptying reward_ first means that whichever caller comes first shows it, and a later one
    // does nothing.
    if (const auto reward = std::exchange(reward_, {})) CommonRewardManager::Instance().Reward(*reward);
}

void Page_ExtractAnim::Leave() {
    PlayMusicOfPlace();
    Close();
}

// The comparison relies on the order of the states: those from Waiting on must have the higher
// values.
bool Page_ExtractAnim::RingTurns() const { return IsOpen() && state_ >= State::Waiting && balls_.Count() > 1; }

void Page_ExtractAnim::TurnRing(float degrees) {
    // The angle may be negative, as fmod keeps the sign; sine and cosine don't mind. Ten balls lie
    // 36 degrees apart, so at angle 0 the first is at the back and the sixth in front. A turn of 0
    // just lays the balls out and lets them take taps.
    ringAngle_ = std::fmod(ringAngle_ + degrees, 360.f);
    const int count = balls_.Count();
    std::vector<std::pair<float, Ref<Node>>> byNearness;
    for (int index = 0; index < count; ++index) {
        const float angle = ringAngle_ + 360.f * static_cast<float>(index) / static_cast<float>(count);
        const RingPlace place = count == 1 ? RingPlace{kRingMiddle} : PlaceOnRing(angle);
        Node& node = balls_.At(index)->Owner();
        node.SetAnchoredPosition(place.position);
        node.SetLocalScale(place.scale);
        balls_.At(index)->SetCanClick();
        byNearness.emplace_back(place.nearness, node);
    }
    // Sorted from back to front, so the nearest ball gets the highest sibling index. Balls that
    // are equally near keep their order.
    std::ranges::stable_sort(byNearness, {}, [](const auto& ball) { return ball.first; });
    for (int index = 0; index < count; ++index) byNearness[index].second->SetSiblingIndex(index);
}

std::vector<Ref<Com_ExtractClick>> Page_ExtractAnim::Balls() const {
    std::vector<Ref<Com_ExtractClick>> balls;
    for (int index = 0; index < balls_.Count(); ++index) balls.push_back(balls_.At(index));
    return balls;
}

} // namespace game
