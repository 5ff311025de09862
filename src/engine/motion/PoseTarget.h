#pragma once
#include <string_view>

namespace engine {

/// A component whose pose a clip can set: skeletons. A clip that names a skeleton animation shows it, moment by moment,
/// on the first such component on its node or below.
class PoseTarget {
public:
    virtual bool HasAnimation(std::string_view name) const = 0;
    /// Shows the animation as it is at that time, in seconds from its start. Raises none of its events.
    virtual void PoseAt(std::string_view animation, float time) = 0;

protected:
    ~PoseTarget() = default;
};

} // namespace engine
