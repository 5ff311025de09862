/*
 * Keeps a switch, its check mark and its group in agreement. Taps and code both go through SetOn,
 * which lets the group object first, then stores the state, and tells listeners last.
 */
#include "engine/ui/Toggle.h"

namespace engine {

ENGINE_COMPONENT(Toggle);

void Toggle::SetOn(bool on) {
    if (on_ == on || (!on && group_ && !group_->MayTurnOff(*this))) return;
    // Stored before the others are turned off, so that the test at the end notices when one of
    // their handlers has changed it.
    on_ = on;
    if (check_) check_->SetEnabled(on);
    if (on && group_) group_->TurnOffOthers(*this);
    // The others' handlers may have ended this one, or changed it again.
    if (Alive() && on_ == on) changed(on);
}

void Toggle::SetCheck(Ref<Graphic> check) {
    check_ = check;
    if (check_) check_->SetEnabled(on_);
}

void Toggle::SetGroup(Ref<RadioGroup> group) {
    if (group_ == group) return;
    if (group_) group_->Remove(*this);
    group_ = group;
    if (!group_) return;
    group_->Add(*this);
    // One that is already on when it joins wins over those in the group.
    if (on_) group_->TurnOffOthers(*this);
}

void Toggle::OnPointer(PointerKind kind, const PointerEventPtr&) {
    if (kind == PointerKind::Click) SetOn(!on_);
}

void Toggle::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Toggle>("on", &Toggle::IsOn, &Toggle::SetOn)
        .Add<Toggle>("check", &Toggle::Check, &Toggle::SetCheck)
        .Add<Toggle>("group", &Toggle::Group, &Toggle::SetGroup);
}

} // namespace engine
