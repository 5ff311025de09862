#pragma once
#include <utility>

#include "engine/scene/Node.h"

namespace engine {

/// Notes the operations that the events of clips call on its node.
class ClipProbe final : public Component {
public:
    /// All since the last time, on any node.
    static std::string Told() { return std::exchange(told_, {}); }
    std::function<void()> atDeed, whenEnabled;

    void Mark() { told_ += "mark "; }
    void Hit(float number) { told_ += fmt::format("hit{:g} ", number); }
    void Deed() {
        told_ += "deed ";
        if (atDeed) atDeed();
    }
    void OnEnabled() override {
        if (whenEnabled) whenEnabled();
    }
    static void Describe(Fields& fields) {
        Component::Describe(fields);
        fields.AddCall<ClipProbe>("Mark", &ClipProbe::Mark)
            .AddCall<ClipProbe>("Hit", &ClipProbe::Hit)
            .AddCall<ClipProbe>("Deed", &ClipProbe::Deed);
    }

private:
    static inline std::string told_;
};

} // namespace engine
