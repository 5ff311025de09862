/*
 * Runs messages through a band one at a time. Events fill the queue and call NextRun, which takes
 * a due message from MarqueeManager before the queued ones. play opens the page and moves the
 * text, and its end calls NextRun again until nothing is left and the page closes.
 */
#include "common/popups/Page_Marquue.h"

#include "common/model/Screens.h"

namespace game {
namespace {

/// For a text that fits into the band. A longer one takes longer.
constexpr float kMarqueeSeconds = 5;

void OpenMarquee() { UIManagerEx::Instance().TryOpenUI<Page_Marquue>(); }

const AtStart kConnectMarquee([] { screens::openMarquee.Set(OpenMarquee); });

} // namespace

ENGINE_COMPONENT(Page_Marquue);

void Page_Marquue::OnCreate() {
    mIsMaskUI = true;
    auto& bus = EventManagerEx::Instance();
    WhileAlive().Listen(bus, SharedEventMsg::MARQUEE_ADD_EVENT, [this](const Event& event) {
        std::ranges::copy(event.Data<std::vector<Marquee>>(), std::back_inserter(run));
        NextRun();
    });
    WhileAlive().Listen(bus, SharedEventMsg::MARQUEE_UPDATE_EVENT, [this] { NextRun(); });
    WhileAlive().AtEnd([this] { Finish(); });
}

void Page_Marquue::NextRun() {
    if (running) return;
    running = MarqueeManager::Instance().TakeDue();
    if (!running && !run.empty()) {
        running = std::move(run.front());
        run.pop_front();
    }
    running ? play(*running) : Close();
}

void Page_Marquue::play(const Marquee& message) {
    OpenMarquee();
    Node& text = Txt_content->Owner();
    text.SetActive(true);
    Txt_content->SetText(message.Content);
    const float width = Txt_content->PreferredWidth(), band = std::max(Tran_Marquee->Width(), 1.f);
    text.SetWidth(width);
    text.SetAnchoredPosition({});
    // A text of 1600 in a band of 800 takes 10 seconds, and one of 400 takes 5.
    const float seconds = kMarqueeSeconds * std::max(1.f, width / band);
    WhileAlive().Own(MoveAnchoredXTo(text, -band - width, seconds).Ease(Ease::Linear).OnComplete([this] {
        Txt_content->Owner().SetActive(false);
        // Finish has to empty running first, or NextRun would return at once and the queue would
        // stop.
        Finish();
        NextRun();
    }));
}

// Also runs when the page is destroyed in the middle of a message, so that a MARZE_FOREVER message
// still goes back to the manager.
void Page_Marquue::Finish() {
    const auto message = std::exchange(running, {});
    if (message && message->Type == pb::MARZE_FOREVER) MarqueeManager::Instance().PutBack(message->Uid);
}

} // namespace game
