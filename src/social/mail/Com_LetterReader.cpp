/*
 * Lays the letters of a series side by side on a strip and turns them by swipes. SetItemGrid takes
 * over a series, builds sheets and dots and ends in ShowLetter, which fills in names, replies and
 * reward for the letter at page_. Swipe changes page_ at once but leaves ShowLetter to the end of
 * the motion, with canDrag_ false in between. Reply and Claim first ask mayAct, then send through
 * PrivateLetterDispatcher and see to the read mark.
 */
#include "social/mail/Com_LetterReader.h"

#include "common/widgets/Pictures.h"
#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "framework/input/EventTriggerListener.h"
#include "player/model/PlayerDataManager.h"
#include "social/mail/Com_SyllabusItem.h"
#include "social/model/PrivateLetterDispatcher.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_LetterSheet);
ENGINE_COMPONENT(Com_LetterDot);
ENGINE_COMPONENT(ReplyItem);
ENGINE_COMPONENT(Com_LetterReader);

namespace {

// A drag counts as a swipe when it is longer than 5 and takes less than 1 second. A bounce goes 20
// out and back in the same half second that a turn takes.
constexpr float kShortestSwipe = 5, kLongestSwipeSeconds = 1, kTurnSeconds = 0.5f, kBounceWay = 20;

std::string WithPlayerName(std::string_view text) {
    return Replaced(text, "{name}", PlayerDataManager::Instance().PlayerName);
}

/// The option of a letter that leads to another one; null when there is none.
const ReplyOption* OptionTo(const PrivateLetterCSVDataInfo& letter, const PrivateLetterCSVDataInfo& next) {
    const auto found = std::ranges::find(letter.replys(), next.ID, &ReplyOption::opId);
    return found == letter.replys().end() ? nullptr : &*found;
}

} // namespace

std::string LetterText(std::string_view content, std::string_view playerName) {
    std::string text;
    char before = ' ';
    for (const char letter : content) {
        // The bytes of UTF-8 characters beyond ASCII fall outside this range whether char is
        // signed or not. When two blanks follow "Hi", the first comes after a letter and stays;
        // the second comes after a blank and becomes two no-break spaces.
        const bool followsLatin = before > ' ' && before <= '~';
        letter != ' ' || followsLatin ? text += letter : text += "\u00A0\u00A0";
        before = letter;
    }
    return Replaced(text, "{name}", playerName);
}

void Com_LetterSheet::Write(std::string text) {
    Txt_Desc->SetText(std::move(text));
    Scro_Desc->SetPosition({0, 1});
}

void ReplyItem::FreshUI(const std::string& text, bool isSelected) {
    Txt_Checked_Desc->SetText(text);
    Img_Selected->SetActive(isSelected);
}

void Com_LetterReader::SetItemGrid(const PrivateLetterData& series) {
    const bool lastIsEarly =
        PrivateLetterManager::IsLetterStatusCanReply(series) && !PrivateLetterManager::IsLetterTimeCanReply(series);
    const int count = static_cast<int>(series.Letters.size()) - (lastIsEarly ? 1 : 0);
    if (count <= 0) return;

    Clear();
    seriesId_ = series.SeriesId;
    // Keeps a letter that is not due as well, so that ShowLetter can find the reply that led to
    // it. With three letters and the last one early, count is 2 and page_ is 1; letters_[2] still
    // follows, so the second letter shows the reply given and offers no options.
    letters_ = series.Letters;
    page_ = count - 1;
    Tran_Letter->SetActive(true);
    sheets_.Show(count, [this](Com_LetterSheet& sheet, int index) {
        sheet.Write(LetterText(letters_[index]->Content, PlayerDataManager::Instance().PlayerName));
        sheet.Owner().SetAnchoredPosition({static_cast<float>(index) * Tran_GridRoot->Width(), 0});
        ListenToSwipes(sheet);
    });
    sheets_.Parent()->SetAnchoredPosition({StripPosition(), 0});
    ShowDots();
    ShowLetter();
}

void Com_LetterReader::SetRewardItem() {
    if (letters_.empty() || !*Letter().Reward) return GO_Awardbg->Owner().SetActive(false);
    const bool isClaimed = PrivateLetterManager::Instance().HasGotAward(Letter().ID);
    ShowSprite(GO_Awardbg, atlas::kCourtyard, isClaimed ? "13_icon_lw" : "13_icon_lw2");
}

void Com_LetterReader::Clear() {
    // Ended before the letters go, since a completed swipe calls ShowLetter, and Letter() throws
    // on an empty list. canDrag_ is then set here, not left to that completion.
    swipe_.End();
    canDrag_ = true;
    letters_.clear();
    Tran_Letter->SetActive(false);
}

void Com_LetterReader::OnCreate() {
    Tap(Tran_SureBtn1, [this] { Reply(); });
    Tap(GO_Awardbg, [this] { Claim(); });
}

void Com_LetterReader::ShowLetter() {
    const auto& letter = Letter();
    Txt_SenderName->SetText(WithPlayerName(letter.Sender));
    Txt_RecipientName->SetText(WithPlayerName(letter.Receiver));
    // Shown when the letter before has an option that leads to this one. The test of page_ keeps
    // the first letter from reading in front of the list.
    Img_Readbg->SetActive(page_ > 0 && OptionTo(*letters_[page_ - 1], letter));

    const bool isLast = page_ + 1 == std::ssize(letters_);
    const auto* given = isLast ? nullptr : OptionTo(letter, *letters_[page_ + 1]);
    Tran_Replybg->SetActive(given != nullptr);
    if (given) Txt_Checked_Desc1->SetText(given->opTxt);

    const bool canReply = isLast && !letter.replys().empty();
    options_.Parent()->SetActive(canReply);
    Tran_SureBtn1->SetActive(canReply);
    chosenReply_ = 0;
    ShowOptions();
    SetRewardItem();
}

void Com_LetterReader::ShowDots() {
    // A single letter gets no dots.
    const int count = sheets_.Count() > 1 ? sheets_.Count() : 0;
    dots_.Show(count, [this](Com_LetterDot& dot, int index) { dot.Light(index == page_); });
}

void Com_LetterReader::ShowOptions() {
    options_.Show(
        Letter().replys(),
        [this](ReplyItem& row, const ReplyOption& option) { row.FreshUI(option.opTxt, option.opId == chosenReply_); },
        [this](const ReplyOption& option) {
            touched();
            chosenReply_ = option.opId;
            // Draws the options again, so that the mark moves to the one just chosen.
            ShowOptions();
        });
}

void Com_LetterReader::Reply() {
    // mayAct is called without a test for being set, so the page must assign it before the player
    // can tap.
    if (!mayAct()) return;
    if (chosenReply_ == 0) return Toast("ui_private_letter_reply_tips");
    MarkRead(); // before the reply, since what comes for that makes the series unread again
    PrivateLetterDispatcher::Instance().SendPrivateLetter(chosenReply_);
}

void Com_LetterReader::Claim() {
    // During a swipe the icon is still that of the letter before.
    if (!mayAct() || !canDrag_) return;
    if (!PrivateLetterManager::Instance().HasGotAward(Letter().ID))
        PrivateLetterDispatcher::Instance().SendGetPrivateLetterReward(Letter().ID);
    MarkRead();
}

void Com_LetterReader::MarkRead() const {
    const auto* series = PrivateLetterManager::Instance().GetSeries(seriesId_);
    // Nothing is sent for a series that the manager no longer has or that is already read.
    if (series && !series->IsRead) PrivateLetterDispatcher::Instance().SendReadPrivateLetter(seriesId_);
}

void Com_LetterReader::ListenToSwipes(Com_LetterSheet& sheet) {
    const auto listener = EventTriggerListener::Get(sheet.Scro_Desc);
    listener->onBeginDrag.Set([this](const PointerEventPtr&) {
        touched();
        dragStartTime_ = Engine::Get().Time();
    });
    listener->onEndDrag.Set([this](const PointerEventPtr& event) {
        if (canDrag_ && Engine::Get().Time() - dragStartTime_ < kLongestSwipeSeconds)
            Swipe(event->position - event->pressPosition);
    });
}

void Com_LetterReader::Swipe(Vec2 way) {
    // A sheet also scrolls up and down, so the sideways part must be the larger one: a way of 30
    // across and 40 down turns no page.
    if (letters_.empty() || std::hypot(way.x, way.y) <= kShortestSwipe || std::abs(way.x) <= std::abs(way.y)) return;
    const auto strip = sheets_.Parent();
    const auto move = Sequence();
    // A move to the right goes back. On page 0, a way of 30 to the right asks for page -1, which
    // does not exist, so the strip moves 20 to the right and returns.
    if (const int wanted = page_ + (way.x > 0 ? -1 : 1); wanted >= 0 && wanted < sheets_.Count()) {
        page_ = wanted;
        ShowDots();
        move.Append(MoveAnchoredXTo(strip, StripPosition(), kTurnSeconds));
    } else {
        const float beyond = StripPosition() + std::copysign(kBounceWay, way.x);
        move.Append(MoveAnchoredXTo(strip, beyond, kTurnSeconds / 2).Ease(Ease::InCubic));
        move.Append(MoveAnchoredXTo(strip, StripPosition(), kTurnSeconds / 2).Ease(Ease::OutCubic));
    }
    canDrag_ = false;
    // Held in swipe_, so that Clear can end the motion early.
    swipe_.Own(move.OnComplete([this] {
        canDrag_ = true;
        ShowLetter();
    }));
}

} // namespace game
