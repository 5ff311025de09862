#include "engine/input/EventSystem.h"

#include "engine/draw/Screen.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"
#include "engine/scene/ActiveList.h"
#include "engine/scene/Life.h"
#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_COMPONENT(EventSystem);

namespace {

/// The seconds after a tap in which another one may be half of a double tap.
constexpr double kDoubleTap = 0.3;

/// The end of a press or drag is told even to what was hidden meanwhile, so that nothing stays pressed for ever.
bool ReachesHidden(PointerKind kind) {
    return kind == PointerKind::Release || kind == PointerKind::EndDrag || kind == PointerKind::Exit;
}

bool Handles(const Ref<PointerHandler>& handler, PointerKind kind) {
    if (!handler) return false;
    const auto& component = dynamic_cast<const Component&>(*handler);
    if (!component.Enabled() || !(component.Owner().Active() || ReachesHidden(kind))) return false;
    bool handles = false;
    Life::Call(component, "Handles", [&] { handles = handler->Handles(kind); });
    return handles;
}

/// The node itself or the nearest one above that handles the kind.
Ref<Node> NearestHandler(Ref<Node> node, PointerKind kind) {
    for (; node; node = node->Parent())
        for (const auto& handler : node->GetAll<PointerHandler>())
            if (Handles(handler, kind)) return node;
    return {};
}

Hit TopHit(Vec2 position) {
    const auto hits = RayCast(position);
    return hits.empty() ? Hit{} : hits.front();
}

/// The page that a node lies on; absent for a thing of the scene.
Ref<Canvas> PageOf(const Ref<Node>& node) {
    const auto canvas = node ? Canvas::Of(*node) : Ref<Canvas>();
    return canvas ? canvas->RootCanvas() : canvas;
}

/// Makes pointer events of touches.
class Dispatcher final : public System {
public:
    Dispatcher() {
        // These two have to act first in the phase: what was typed belongs to the component that had the focus before
        // the press.
        Keyboard::Get();
        Touches::Get();
        Engine::Get().During(Phase::Pointer, [this] { Dispatch(); });
    }

private:
    struct Press {
        PointerEventPtr event = std::make_shared<PointerEvent>();
        /// Who would get the click.
        Ref<Node> clickable;
        /// The thing under the finger and all above it.
        std::vector<Ref<Node>> under;
    };
    struct Click {
        Vec2 position;
        double time = -1;
        /// A press before this moment may be the rest of a double tap.
        double end = -1;
        /// The id of the page, which may be gone by now; 0 for the scene.
        std::int64_t page = 0;
        /// What took it.
        Ref<Node> clickable;
        /// Whether a press has already been taken for the rest of the double tap.
        bool continued = false;
    };

    void Dispatch();
    void Begin(Press& press, const Touch& touch);
    void Follow(Press& press, const Touch& touch, int threshold);
    void BeginDrag(Press& press);
    void End(Press& press, bool mayClick);
    void Hover(Press& press, const Ref<Node>& top);
    bool BelongsToLastClick(const Ref<Node>& top, Vec2 position) const;

    std::map<int, Press> presses_;
    Click lastClick_;
};

void Dispatcher::Dispatch() {
    const auto system = EventSystem::Current();
    const int threshold = system ? system->DragThreshold() : 0;
    for (const Touch& touch : std::vector(Touches::Get().All())) {
        if (touch.phase == TouchPhase::Began) {
            if (system) Begin(presses_[touch.id] = {}, touch);
            continue;
        }
        const auto found = presses_.find(touch.id);
        if (found == presses_.end()) continue;
        Press& press = found->second;
        if (system) Follow(press, touch, threshold);
        if (system && !touch.Over()) continue;
        End(press, system && touch.phase == TouchPhase::Ended);
        presses_.erase(found);
    }
}

void Dispatcher::Begin(Press& press, const Touch& touch) {
    auto& event = press.event;
    event->pointerId = touch.id;
    event->position = event->pressPosition = touch.position;
    event->pressTime = Engine::Get().RealTime();

    const Hit hit = TopHit(touch.position);
    event->pressCamera = hit.camera;
    Keyboard::Get().OnPressed(hit.node);
    if (BelongsToLastClick(hit.node, touch.position)) {
        // A third tap may follow. The limit is for those who tap on and on, and would never get a press through.
        lastClick_.end = std::min(event->pressTime + kDoubleTap, lastClick_.time + 2 * kDoubleTap);
        lastClick_.continued = true;
    } else {
        press.clickable = NearestHandler(hit.node, PointerKind::Click);
        event->pressed = NearestHandler(hit.node, PointerKind::Press);
        if (!event->pressed) event->pressed = press.clickable;
    }

    Hover(press, hit.node);
    Deliver(event->pressed, PointerKind::Press, event);
    // Only now, since some decide at the press whether they want to be dragged.
    event->dragged = NearestHandler(hit.node, PointerKind::Drag);
    Deliver(event->dragged, PointerKind::PotentialDrag, event);
}

void Dispatcher::Follow(Press& press, const Touch& touch, int threshold) {
    auto& event = press.event;
    event->delta = touch.position - event->position;
    event->position = touch.position;
    const float strayed = (event->position - event->pressPosition).Length();
    const float allowed = event->dragsAtOnce ? 0 : static_cast<float>(threshold);
    if (!event->dragging && strayed > allowed) BeginDrag(press);
    if (event->dragging && event->delta != Vec2{}) Deliver(event->dragged, PointerKind::Drag, event);
    // After the drag: a thing that moves with the finger is not left by it.
    if (!touch.Over()) Hover(press, TopHit(event->position).node);
}

void Dispatcher::BeginDrag(Press& press) {
    auto& event = press.event;
    event->dragging = true;
    if (!event->dragged) return;
    Deliver(event->dragged, PointerKind::BeginDrag, event);
    if (press.clickable != event->dragged) press.clickable = {};
    if (event->pressed == event->dragged) return;
    press.clickable = {};
    Deliver(std::exchange(event->pressed, {}), PointerKind::Release, event);
}

void Dispatcher::End(Press& press, bool mayClick) {
    auto& event = press.event;
    const bool clicks = mayClick && press.clickable &&
                        NearestHandler(TopHit(event->position).node, PointerKind::Click) == press.clickable;
    Deliver(event->pressed, PointerKind::Release, event);
    if (clicks) {
        const auto page = PageOf(press.clickable);
        const double now = Engine::Get().RealTime();
        lastClick_ = {event->position, now, now + kDoubleTap, page ? page->Id() : 0, press.clickable};
        Deliver(press.clickable, PointerKind::Click, event);
    }
    if (event->dragging) Deliver(event->dragged, PointerKind::EndDrag, event);
    event->dragging = false;
    Hover(press, {});
}

void Dispatcher::Hover(Press& press, const Ref<Node>& top) {
    std::vector<Ref<Node>> now;
    for (auto node = top; node; node = node->Parent()) now.push_back(node);
    const auto before = std::exchange(press.under, now);
    const auto isIn = [](const auto& list, const auto& node) { return std::ranges::find(list, node) != list.end(); };
    for (const auto& node : before)
        if (node && !isIn(now, node)) Deliver(node, PointerKind::Exit, press.event);
    for (const auto& node : now)
        if (node && !isIn(before, node)) Deliver(node, PointerKind::Enter, press.event);
}

/// Whether a press is the rest of a double tap, but no longer finds what the first tap has found: another page has come
/// or was uncovered, or another thing on the same page now lies under the finger.
bool Dispatcher::BelongsToLastClick(const Ref<Node>& top, Vec2 position) const {
    // A tenth of the design's height, so that it covers as much of a page on every screen.
    const float reach = kDesignSize.y / 10 * Screen::Get().Factor();
    // The finger may have come down at any moment of the frame before, which is long when it has opened the page.
    const double before = Engine::Get().RealTime() - Engine::Get().UnscaledDeltaTime();
    if (before >= lastClick_.end - kTimeRounding) return false;
    if ((position - lastClick_.position).Length() >= reach) return false;
    if (lastClick_.continued) return true;
    // Not at the new position, since who taps two neighbours quickly means both.
    const auto there = NearestHandler(TopHit(lastClick_.position).node, PointerKind::Click);
    if (there && there != lastClick_.clickable) return true;
    const auto page = PageOf(top);
    return (page ? page->Id() : 0) != lastClick_.page || (page && page->ShownSince() >= lastClick_.time);
}

} // namespace

bool Deliver(Ref<Node> node, PointerKind kind, const PointerEventPtr& event) {
    if (!node) return false;
    bool handled = false;
    for (const auto& handler : node->GetAll<PointerHandler>()) {
        if (!Handles(handler, kind)) continue;
        handled = true;
        Life::Call(dynamic_cast<const Component&>(*handler), "OnPointer", [&] { handler->OnPointer(kind, event); });
    }
    return handled;
}

Ref<EventSystem> EventSystem::Current() {
    const auto& systems = ActiveList<EventSystem>::All();
    if (systems.empty()) return {};
    return *std::ranges::max_element(systems, {}, [](const auto& system) { return system->Id(); });
}

int EventSystem::DragThreshold() const { return dragThreshold_ >= 0 ? dragThreshold_ : Screen::Get().Height() / 20; }

void EventSystem::OnEnabled() {
    Engine::Get().Part<Dispatcher>();
    ActiveList<EventSystem>::Add(*this);
}

void EventSystem::OnDisabled() { ActiveList<EventSystem>::Remove(*this); }

void EventSystem::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<EventSystem>("dragThreshold", &EventSystem::dragThreshold_);
}

void TurnWheel(Vec2 screen, float notches) {
    if (!EventSystem::Current()) return;
    for (auto node = TopHit(screen).node; node; node = node->Parent())
        for (const auto& handler : node->GetAll<WheelHandler>())
            if (const auto& component = dynamic_cast<const Component&>(*handler); component.Enabled())
                return Life::Call(component, "OnWheel", [&] { handler->OnWheel(notches); });
}

} // namespace engine
