#pragma once
#include <string>

#include "engine/scene/Node.h"

namespace engine {

/// Holds its node on a bone, with the turn and scale that the bone has. It moves right after the skeletons, before
/// their events and before anybody's OnFrame.
class BoneFollower final : public Component {
public:
    /// The node of the skeleton; absent means the nearest one above.
    Ref<Node> Figure() const { return figure_; }
    void SetFigure(Ref<Node> figure) { figure_ = figure; }
    /// While the skeleton has no such bone the node stays where it is.
    const std::string& Bone() const { return bone_; }
    void SetBone(std::string bone) { bone_ = std::move(bone); }

    /// Goes to the bone at once.
    void Follow();

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    Ref<Node> figure_;
    std::string bone_;
};

} // namespace engine
