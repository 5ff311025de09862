/*
 * Keeps a list of clips with distinct names and plays one by its name, by the object itself or,
 * without an argument, the first of the list. The other forms of Play end in the one that takes a
 * clip, which refuses while the component isn't active and enabled. That one doesn't ask whether
 * the clip is in the list.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

namespace engine {

ENGINE_COMPONENT(ClipPlayer);

void ClipPlayer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<ClipPlayer>("clips", &ClipPlayer::Clips, &ClipPlayer::SetClips)
        .Add<ClipPlayer>("playsWhenEnabled", &ClipPlayer::PlaysWhenEnabled, &ClipPlayer::SetPlaysWhenEnabled);
}

void ClipPlayer::SetClips(std::vector<Clip> clips) {
    Stop();
    clips_.clear();
    for (auto& clip : clips) Add(std::move(clip));
}

void ClipPlayer::Add(Clip clip) {
    if (!clip) return;
    // The new clip goes to the end, so the first one can change: adding a new "a" to "a", "b"
    // gives "b", "a", and Play() then begins "b".
    Remove(clip->Name());
    clips_.push_back(std::move(clip));
}

void ClipPlayer::Remove(std::string_view name) {
    const auto known = std::ranges::find(clips_, name, &AnimationClip::Name);
    if (known == clips_.end()) return;
    // Has to come before the erase, after which known can't be read any more.
    if (*known == Newest()) Stop();
    clips_.erase(known);
}

bool ClipPlayer::Has(std::string_view name) const { return std::ranges::count(clips_, name, &AnimationClip::Name) > 0; }

bool ClipPlayer::Play(std::string_view name) {
    const auto known = std::ranges::find(clips_, name, &AnimationClip::Name);
    if (known != clips_.end()) return Play(*known);
    log::Warning("{} has no clip {}", Owner().Name(), name);
    return false;
}

bool ClipPlayer::Play() { return !clips_.empty() && Play(clips_.front()); }

bool ClipPlayer::Play(const Clip& clip) {
    if (!ActiveAndEnabled()) return false;
    Begin(clip);
    return true;
}

void ClipPlayer::OnEnabled() {
    PlaysClips::OnEnabled();
    if (playsWhenEnabled_) Play();
}

} // namespace engine
