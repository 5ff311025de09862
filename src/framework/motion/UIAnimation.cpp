/*
 * Builds tween sequences from lists of scale, alpha and position parameters and plays them by
 * index. The first Play of an index does the building: MakeTracks finds what to animate, applies
 * original values and records where each track starts, and MakeSequence joins the tracks into one
 * paused sequence. built_ keeps both, so later plays only rewind and restart. SetAnimations throws
 * all of it away, and the next Play builds from the new lists.
 */
#include "framework/motion/UIAnimation.h"

#include "engine/motion/TweenValue.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/base/LogUtil.h"
#include "framework/base/SchedulerManager.h"

namespace game {

ENGINE_COMPONENT(UIAnimation);

namespace {

/// The value with these axes taken from another one.
Vec3 WithAxes(Vec3 value, UIAnimAxial axial, Vec3 from) {
    switch (axial) {
        case UIAnimAxial::X:
            return {from.x, value.y, value.z};
        case UIAnimAxial::Y:
            return {value.x, from.y, value.z};
        case UIAnimAxial::Z:
            return {value.x, value.y, from.z};
        // ALL takes the whole vector.
        default:
            return from;
    }
}

// Tells whether OriginalValue is written before the start is read. A zero vector counts as not
// set, so an alpha entry with 0 starts from the present alpha. The exception is a local position
// on all axes, where zero means the origin.
bool StartsFromOriginal(const UIAnimParam& param) {
    return param.OriginalValue != Vec3() ||
           (param.Type == UIAnimType::Position && param.Axial == UIAnimAxial::ALL && !param.PositionIsAnchors);
}

} // namespace

// The argument only selects the overload; its value is not read.
std::span<const std::pair<std::string_view, UIAnimType>> EnumNames(UIAnimType) {
    static constexpr std::pair<std::string_view, UIAnimType> kNames[] = {
        {"scale", UIAnimType::Scale}, {"alpha", UIAnimType::Alpha}, {"position", UIAnimType::Position}};
    return kNames;
}

std::span<const std::pair<std::string_view, UIAnimAxial>> EnumNames(UIAnimAxial) {
    static constexpr std::pair<std::string_view, UIAnimAxial> kNames[] = {
        {"x", UIAnimAxial::X}, {"y", UIAnimAxial::Y}, {"z", UIAnimAxial::Z}, {"all", UIAnimAxial::ALL}};
    return kNames;
}

void UIAnimation::SetAnimations(std::vector<UIAnimArray> animations) {
    // SequenceOf goes by built_ alone, so an entry left here would replay the old list under the
    // same index.
    for (const auto& [index, built] : std::exchange(built_, {})) built.sequence.Kill();
    animations_ = std::move(animations);
}

void UIAnimation::Play(int index, bool isForward) {
    if (!Owner().ActiveSelf()) return;
    const Tween sequence = SequenceOf(index);
    if (!sequence) return;
    sequence.Pause().Rewind();
    isForward_ = isForward;
    // A backward call never runs the tweens in reverse. With closeBack_ set it stops at the
    // rewound start; without it the sequence plays forward as usual.
    if (isForward || !closeBack_) sequence.Restart();
}

void UIAnimation::Pause(int index) {
    // Asks built_ first, because SequenceOf would build an index that was never played.
    if (built_.contains(index)) SequenceOf(index).Pause().Rewind();
}

void UIAnimation::PlayAnim(Ref<UIAnimation> anim, int index, bool isForward) {
    if (anim) anim->Play(index, isForward);
}

void UIAnimation::PlayAnim(Ref<UIAnimation> anim, int index, bool isForward, Ref<FadeGroup> cg, float defaultAlpha,
                           float delayTime) {
    // A negative delay drops the whole call, before the alpha is touched.
    if (delayTime < 0) return LogUtil::Log("If you don't need delay,call method PlayAnim");
    // Set before the wait, so the group already has defaultAlpha while the delay runs.
    if (cg) cg->SetAlpha(defaultAlpha);
    if (delayTime == 0) return PlayAnim(anim, index, isForward);
    SchedulerManager::Instance().WaitTime(delayTime, 0, 1, false, [=] { PlayAnim(anim, index, isForward); });
}

void UIAnimation::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<UIAnimation>("closeBack", &UIAnimation::closeBack_)
        .Add<UIAnimation>("animations", &UIAnimation::Animations, &UIAnimation::SetAnimations);
}

Tween UIAnimation::SequenceOf(int index) {
    if (!built_.contains(index)) {
        auto tracks = MakeTracks(index);
        // Nothing is stored on failure, so a later Play tries again, for instance once the node
        // has a graphic.
        if (!tracks) return {};
        built_[index].tracks = std::move(*tracks);
    }
    Built& built = built_[index];
    // A sequence that is no longer valid is made anew from the kept tracks. Making new tracks
    // instead could take a half-played value for the start.
    if (!built.sequence) built.sequence = MakeSequence(index, built.tracks);
    return built.sequence;
}

std::optional<std::vector<UIAnimation::Track>> UIAnimation::MakeTracks(int index) {
    if (index < 0 || index >= std::ssize(animations_) || animations_[index].Anims.empty()) {
        LogUtil::Log("Not set UIAnimation Params");
        return {};
    }
    std::vector<Track> tracks;
    for (const UIAnimParam& param : animations_[index].Anims) {
        auto value = ValueOf(param);
        // An alpha entry without a target gives up the whole index, while a position on Z is
        // merely left out.
        if (!value && param.Type == UIAnimType::Alpha) return {};
        if (!value) continue;
        if (StartsFromOriginal(param)) value->write(param.OriginalValue);
        tracks.push_back({param, std::move(*value), {}});
    }
    // Only now, since several entries may have set the same value.
    for (Track& track : tracks) track.start = track.value.read();
    return tracks;
}

std::optional<UIAnimation::Value> UIAnimation::ValueOf(const UIAnimParam& param) {
    const Ref<Node> node = Owner();
    // Writing reads the node afresh and replaces only the chosen axes, so tracks for X and Y can
    // run side by side. With the node at (1, 2, 3) and axis X, writing (9, 9, 9) gives (9, 2, 3).
    const auto onAxes = [node, axial = param.Axial](auto read, auto write) {
        return Value{node, [=] { return std::invoke(read, *node); },
                     [=](Vec3 value) { std::invoke(write, *node, WithAxes(std::invoke(read, *node), axial, value)); }};
    };
    switch (param.Type) {
        case UIAnimType::Alpha:
            // Alpha travels in x, so y and z of TargetValue don't count. The fade group is
            // preferred, and a graphic on the same node then keeps its own alpha.
            if (const auto group = node->Get<FadeGroup>())
                return Value{group, [=] { return Vec3{group->Alpha(), 0, 0}; },
                             [=](Vec3 to) { group->SetAlpha(to.x); }};
            if (const auto graphic = node->Get<Graphic>())
                return Value{graphic, [=] { return Vec3{graphic->GetColor().a, 0, 0}; },
                             [=](Vec3 to) { graphic->SetAlpha(to.x); }};
            LogUtil::LogFormat("The alpha animation of {0} found neither a graphic nor a fade group", node->Path());
            return {};
        case UIAnimType::Scale:
            return onAxes(&Node::LocalScale, [](Node& self, Vec3 to) { self.SetLocalScale(to); });
        case UIAnimType::Position:
            if (param.Axial == UIAnimAxial::Z) {
                LogUtil::Log("UI的Position不支持Z轴的操作！");
                return {};
            }
            if (!param.PositionIsAnchors) return onAxes(&Node::LocalPosition, &Node::SetLocalPosition);
            return onAxes([](Node& self) { return Vec3{self.AnchoredPosition().x, self.AnchoredPosition().y, 0}; },
                          [](Node& self, Vec3 to) { self.SetAnchoredPosition({to.x, to.y}); });
    }
    LogUtil::LogFormat("Not Support {0} Animtion", static_cast<int>(param.Type));
    return {};
}

Tween UIAnimation::MakeSequence(int index, const std::vector<Track>& tracks) {
    const auto sequence = Sequence();
    for (const auto& [param, value, start] : tracks) {
        // The target may be gone since the tracks were made; the remaining tracks still play.
        if (!value.holder) continue;
        value.write(start); // a sequence before this one has left it at its end
        const Tween part = TweenValue(value.holder, value.read, param.TargetValue, param.Duration, value.write);
        if (param.Type == UIAnimType::Position && param.IsOffset) part.Relative();
        // Alpha ignores the curve, and an empty curve leaves the easing as it is.
        if (param.Type != UIAnimType::Alpha && !param.Curve.Empty()) part.Ease(param.Curve);
        // Each part goes in at its own Delay and not behind the one before, so parts may overlap.
        sequence.Insert(param.Delay, part);
    }
    // The pause comes before OnPause is set, so building a sequence has no callback to call.
    return sequence.Keep()
        .Owner(this)
        .Pause()
        .OnComplete([this, index] { OnCompleteCallback(index); })
        .OnPause([this, index] { OnPuseCallback(index); });
}

} // namespace game
