#pragma once
#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "engine/skeleton/Affine.h"

namespace engine {

/// Holds its node on a bone, with the turn and scale that the bone has, and gives the HitArea beside it the shape of a
/// slot. It moves right after the skeletons, before their events and before anybody's OnFrame.
class BoneFollower final : public Component {
public:
    /// The node of the skeleton; absent means the nearest one above.
    Ref<Node> Figure() const { return figure_; }
    void SetFigure(Ref<Node> figure) { figure_ = figure; }
    /// While the skeleton has no such bone the node stays where it is.
    const std::string& Bone() const { return bone_; }
    void SetBone(std::string bone) { bone_ = std::move(bone); }
    /// While the skeleton has no such slot the area keeps its shape.
    const std::string& Slot() const { return slot_; }
    void SetSlot(std::string slot) { slot_ = std::move(slot); }

    /// Does so at once.
    void Follow();

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    void StandOn(const Affine& bone, const Node& figure);
    void TakeShape(std::vector<Vec2> box, const Node& figure);

    Ref<Node> figure_;
    std::string bone_, slot_;
};

} // namespace engine
