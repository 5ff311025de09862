#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {

class Toggle;

/// Keeps at most one of its toggles on, and exactly one unless all may be off. Toggles join by Toggle::SetGroup and
/// belong to it also while they are hidden.
class RadioGroup : public Component {
public:
    /// Sets whether the one that is on can be turned off by itself.
    void SetAllOffAllowed(bool allowed) { allOffAllowed_ = allowed; }

    /// The toggles in the order in which they joined.
    std::vector<Ref<Toggle>> Members() const;
    /// The first that is on, or none.
    Ref<Toggle> FirstOn() const;
    /// Turns all off, allowed or not. Each tells its change.
    void TurnAllOff();

    static void Describe(Fields& fields);

private:
    friend class Toggle;
    void Add(Toggle& toggle);
    void Remove(Toggle& toggle);
    bool MayTurnOff(const Toggle& toggle) const;
    void TurnOffOthers(const Toggle& stays);

    std::vector<Ref<Toggle>> members_;
    bool allOffAllowed_ = false;
    bool turningAllOff_ = false;
};

} // namespace engine
