#include "engine/testing/Stillness.h"

#include "engine/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

/// Seconds: without a change until the screen is at rest, and in motion until a node is taken to move for ever.
constexpr double kQuietSeconds = 0.15, kEndlessSeconds = 1.5;

/// A hash of all that can change about one node. None when it hides itself and all below.
std::optional<size_t> LooksOf(const Node& node) {
    if (!node.Active()) return {};
    size_t hash = 0;
    const auto add = [&hash](auto... values) { ((hash = hash * 1000003 + static_cast<size_t>(values)), ...); };
    const auto fine = [](float value) { return std::llround(Finite(value) * 100); };
    const Vec3 place = node.LocalPosition(), scale = node.LocalScale();
    const Vec2 size = node.SizeDelta();
    add(fine(place.x), fine(place.y), fine(scale.x), fine(scale.y), fine(size.x), fine(size.y));

    static const auto &canvas = ComponentType::Of<Canvas>(), &group = ComponentType::Of<FadeGroup>(),
                      &image = ComponentType::Of<Image>(), &text = ComponentType::Of<Text>();
    bool shown = true;
    node.VisitComponents([&](const Component& component) {
        const auto* type = &component.Type();
        if (type == &canvas) {
            shown = component.Enabled();
        } else if (type == &group) {
            add(fine(static_cast<const FadeGroup&>(component).Alpha()));
        } else if (type == &image) {
            const auto& picture = static_cast<const Image&>(component);
            add(fine(picture.GetColor().a), fine(picture.Fill()), picture.GetSprite() != nullptr);
        } else if (type == &text) {
            const auto& label = static_cast<const Text&>(component);
            add(fine(label.GetColor().a), fine(label.TypedPart()), std::hash<std::string>()(label.GetText()));
        }
    });
    return shown ? std::optional(hash) : std::nullopt;
}

} // namespace

void Stillness::Look() {
    lastLook_ = Engine::Get().RealTime();
    ++round_;
    for (const auto& root : RootNodes())
        root->Visit([this](const Node& node) {
            const auto looks = LooksOf(node);
            if (looks) Look(node, *looks);
            return looks.has_value();
        });
    if (std::erase_if(nodes_, [this](const auto& entry) { return entry.second.round != round_; }) > 0) Disturb();
}

void Stillness::Disturb() { lastChange_ = Engine::Get().RealTime(); }

bool Stillness::AtRest() const { return lastLook_ - lastChange_ >= kQuietSeconds - kTimeRounding; }

void Stillness::Look(const Node& node, size_t looks) {
    const auto [entry, isNew] = nodes_.try_emplace(node.Id());
    Seen& seen = entry->second;
    seen.round = round_;
    if (std::exchange(seen.looks, looks) == looks && !isNew) return;
    // What swings back and forth stands still for a moment at each end.
    if (isNew || lastLook_ - seen.lastChange > 2 * kQuietSeconds) seen.movingSince = lastLook_;
    seen.lastChange = lastLook_;
    if (lastLook_ - seen.movingSince < kEndlessSeconds) Disturb();
}

} // namespace engine
