// The functions of PlayerGuideUtil that find what a step of the tutorial points at.
#include "common/tutorial/PlayerGuideUtil.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace game::PlayerGuideUtil {

Ref<Node> FindTarget(Ref<Node> page, const Strings& steps) {
    Ref<Node> found = page;
    for (size_t i = 0; i < steps.size(); i += 2) {
        for (const auto name : Split(steps[i], "/"))
            if (found && !name.empty()) found = found->FindBelow(name);
        const int index = i + 1 < steps.size() ? ParseNumber<int>(steps[i + 1]).value_or(-1) : -1;
        if (found && index >= 0) found = found->Child(index);
    }
    return found;
}

Vec3 GetTargetPosition(const Node& target) {
    const auto corners = target.WorldCorners();
    return (corners[0] + corners[2]) * 0.5f;
}

} // namespace game::PlayerGuideUtil
