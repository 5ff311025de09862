/*
 * Keeps the list of toggles that joined and answers whether one of them may go off. Loops that
 * switch toggles run over a copy, since a change may make toggles join or leave meanwhile.
 */
#include "engine/ui/RadioGroup.h"

#include "engine/ui/Toggle.h"

namespace engine {

ENGINE_COMPONENT(RadioGroup);

std::vector<Ref<Toggle>> RadioGroup::Members() const {
    auto members = members_;
    std::erase_if(members, [](const auto& toggle) { return !toggle; });
    return members;
}

Ref<Toggle> RadioGroup::FirstOn() const {
    for (const auto& toggle : members_)
        if (toggle && toggle->IsOn()) return toggle;
    return {};
}

void RadioGroup::TurnAllOff() {
    // The former value is put back at the end, so a call from within another doesn't end the
    // permission early.
    const bool before = std::exchange(turningAllOff_, true);
    for (const auto& toggle : Members())
        if (toggle) toggle->SetOn(false);
    turningAllOff_ = before;
}

void RadioGroup::Add(Toggle& toggle) {
    std::erase_if(members_, [](const auto& member) { return !member; });
    members_.emplace_back(toggle);
}

void RadioGroup::Remove(Toggle& toggle) { std::erase(members_, Ref<Toggle>(toggle)); }

bool RadioGroup::MayTurnOff(const Toggle& toggle) const {
    // Unless all may be off, another toggle must be on already, so a new choice has to go on
    // before the old one goes off.
    return allOffAllowed_ || turningAllOff_ || std::ranges::any_of(members_, [&](const auto& other) {
               return other && other.Get() != &toggle && other->IsOn();
           });
}

void RadioGroup::TurnOffOthers(const Toggle& stays) {
    for (const auto& toggle : Members())
        if (toggle && toggle.Get() != &stays) toggle->SetOn(false);
}

void RadioGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<RadioGroup>("allOffAllowed", &RadioGroup::allOffAllowed_);
}

} // namespace engine
