/*
 * Shows toasts with a fixed set of rows that move between idle_ and shown_. An event brings a text
 * to NewHurryText, which takes an idle row and starts its delay. FadeOut then dims the row, and
 * Remove hides it and puts it back into idle_. Between these calls a row stands in just one of the
 * two queues.
 */
#include "ui/dialogs/Page_HurryTemplate.h"

#include "engine/ui/Canvas.h"
#include "framework/objects/Util.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_HurryTemplate);
ENGINE_COMPONENT(Page_HurryTemplate);

namespace {

constexpr int kRows = 3;
constexpr float kShownSeconds = 1, kFadeSeconds = 0.5f;

} // namespace

void Com_HurryTemplate::refreshUI(std::string text) {
    // The row may be taken over in the middle of its fade. A tween left running would go on
    // dimming the new text.
    fade_.Kill();
    StopRoutinef();
    Owner().GetOrAdd<FadeGroup>()->SetAlpha(1);
    hurry->SetText(std::move(text));
}

void Com_HurryTemplate::DelayCall(float time, std::function<void(Ref<Com_HurryTemplate>)> action) {
    StopRoutinef();
    delay_ = StartRoutine(OnDelayCall(time, std::move(action)));
}

void Com_HurryTemplate::Vary() {
    fade_.Kill();
    fade_ = FadeTo(Owner().GetOrAdd<FadeGroup>(), 0, kFadeSeconds).Ease(Ease::InQuad);
}

Routine Com_HurryTemplate::OnDelayCall(float time, std::function<void(Ref<Com_HurryTemplate>)> action) {
    co_await FixedStep();
    co_await Seconds(time);
    if (action) action(this);
}

void Page_HurryTemplate::OnCreate() {
    mIsMaskUI = true;
    // Not only while open: each toast closes the page and opens it again, to bring it to the front.
    WhileAlive().Listen(EventManagerEx::Instance(), SharedEventMsg::RefreshHurryTemplate,
                        [this](const Event& event) { RefreshData(event); });
    for (int i = 0; i < kRows; ++i) {
        const auto row = UIManagerEx::Instance().OnCreatUI<Com_HurryTemplate>(this);
        row->Active(false);
        idle_.push_back(row);
    }
}

void Page_HurryTemplate::NewHurryText(std::string text) {
    // With all 3 rows on the screen, the oldest is freed and serves for the new text at once. The
    // second test keeps front() from an empty queue when there was none to free.
    if (idle_.empty()) RemoveHurry();
    if (idle_.empty()) return;
    const auto row = shown_.emplace_back(idle_.front());
    idle_.pop_front();
    Util::SetParent(row, Tran_HurryTemplate);
    row->Active(true);
    row->refreshUI(std::move(text));
    row->DelayCall(kShownSeconds, std::bind_front(&Page_HurryTemplate::FadeOut, this));
}

void Page_HurryTemplate::RemoveHurry() {
    if (!shown_.empty()) Remove(shown_.front());
}

void Page_HurryTemplate::FadeOut(Ref<Com_HurryTemplate> row) {
    row->Vary();
    // Waits as long as the tween of Vary lasts, so the row is not taken away half faded.
    row->DelayCall(kFadeSeconds, [this](auto faded) {
        Remove(faded);
        if (shown_.empty()) Close();
    });
}

void Page_HurryTemplate::Remove(Ref<Com_HurryTemplate> row) {
    // A row pushed out early still has a delay waiting. If that ran, the row would be removed
    // again and stand in idle_ twice.
    row->StopRoutinef();
    row->Active(false);
    Util::SetParent(row, this);
    std::erase(shown_, row);
    idle_.push_back(row);
}

} // namespace game
