/*
 * Reads the states and transitions of an animator from JSON and joins them by pointers.
 * ReadAnimator takes flags, triggers and states before the start and the transitions, because
 * these are checked against them. start, from and to point into the vector of states, so it must
 * not grow or be reordered once the first of them is set.
 */
#include "engine/motion/AnimatorData.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"

namespace engine {
namespace {

using State = AnimatorData::State;
using Transition = AnimatorData::Transition;

State ReadState(const std::string& name, const Json& json, const AssetSource& source) {
    AllowMembers(json, {"clip", "speed"});
    State state{name, nullptr, std::max(0.f, MemberOf(json, "speed", 1.f))};
    const auto clip = json.find("clip");
    if (clip == json.end()) return state;
    if (clip->is_object()) {
        const auto own = ReadClip(*clip);
        // Named while it can still be changed; the state holds its clip as const.
        own->SetName(name);
        state.clip = own;
    } else {
        // The cast gives null for an asset of another type, which leaves the state without a clip.
        state.clip =
            std::dynamic_pointer_cast<AnimationClip>(source.find(AssetKind::Clip, ValueOf<std::string>(*clip)));
    }
    return state;
}

const State* FindState(const AnimatorData& data, const std::string& name) {
    if (const State* state = data.Find(name)) return state;
    throw std::invalid_argument("there is no state " + name);
}

Transition ReadTransition(const Json& json, const AnimatorData& data) {
    AllowMembers(json, {"from", "to", "on"});
    Transition transition;
    const auto from = ValueOf<std::string>(json.at("from"));
    if (from != "*") transition.from = FindState(data, from);
    transition.to = FindState(data, ValueOf<std::string>(json.at("to")));

    auto on = ValueOf<std::string>(json.at("on"));
    // The defaults of Transition already stand for the end of the clip. The word is tested before
    // the names are, so a flag or trigger called "end" can't be reached by it.
    if (on == "end") return transition;
    const bool off = on.starts_with('!');
    if (off) on.erase(0, 1);
    // "!Walk" has become "Walk" by now, with off set. A flag wins over a trigger of the same name,
    // and "!" before a name that is only a trigger throws.
    if (std::ranges::count(data.flags, on))
        transition.on = off ? AnimatorData::On::FlagOff : AnimatorData::On::FlagOn;
    else if (!off && std::ranges::count(data.triggers, on))
        transition.on = AnimatorData::On::Trigger;
    else
        throw std::invalid_argument(fmt::format("there is no {} {}", off ? "flag" : "flag or trigger", on));
    transition.name = std::move(on);
    return transition;
}

std::shared_ptr<AnimatorData> ReadAnimator(const AssetSource& source) {
    const Json json = ParseJson(source.bytes);
    AllowMembers(json, {"flags", "triggers", "start", "states", "transitions"});
    auto data = std::make_shared<AnimatorData>();
    data->flags = MemberOf<std::vector<std::string>>(json, "flags");
    data->triggers = MemberOf<std::vector<std::string>>(json, "triggers");
    for (const auto& [name, state] : json.at("states").items()) data->states.push_back(ReadState(name, state, source));
    data->start = FindState(*data, ValueOf<std::string>(json.at("start")));
    for (const Json& transition : json.value("transitions", Json::array()))
        data->transitions.push_back(ReadTransition(transition, *data));
    return data;
}

[[maybe_unused]] const bool kAnimatorDataReader = RegisterAssetReader(AssetKind::Animator, ReadAnimator);

} // namespace

const State* AnimatorData::Find(std::string_view name) const {
    const auto found = std::ranges::find(states, name, &State::name);
    return found == states.end() ? nullptr : &*found;
}

} // namespace engine
