/*
 * Keeps a node on a bone of a skeleton and gives its HitArea the shape of a slot. Enabling
 * registers the component with Skeletons, disabling takes it out again. Follow looks up the
 * skeleton anew on each call and places the node before it converts the box, because the corners
 * go through the node's new matrix; the other order would fit them to the old place.
 */
#include "engine/skeleton/BoneFollower.h"

#include "engine/input/HitArea.h"
#include "engine/skeleton/Skeletons.h"

namespace engine {

ENGINE_COMPONENT(BoneFollower);

void BoneFollower::OnEnabled() { Skeletons::Get().Add(*this); }
void BoneFollower::OnDisabled() { Skeletons::Get().Remove(*this); }

void BoneFollower::Follow() {
    const auto parent = Owner().Parent();
    const auto skeleton = figure_ ? figure_->Get<Skeleton>() : parent ? parent->GetInParents<Skeleton>() : nullptr;
    if (!skeleton) return;
    const Node& figure = skeleton->Self().Owner();
    if (const auto bone = skeleton->Bone(bone_)) StandOn(*bone, figure);
    if (!slot_.empty()) TakeShape(skeleton->Box(slot_), figure);
}

void BoneFollower::StandOn(const Affine& bone, const Node& figure) {
    Matrix place{{{bone.x.x, bone.y.x, 0, bone.at.x}, {bone.x.y, bone.y.y, 0, bone.at.y}, {0, 0, 1, 0}}};
    // The bone comes in the units of the figure, so a direct child takes it unchanged. Elsewhere
    // it goes out to the world and back into the parent; a root node stops at the world.
    if (const auto parent = Owner().Parent(); parent.Get() != &figure) {
        place = figure.ToWorld() * place;
        if (parent) place = parent->ToWorld().Inverse() * place;
    }
    const Vec3 at = place.Shift();
    Owner().SetLocalPosition({at.x, at.y, Owner().LocalPosition().z});
    Owner().SetLocalRotation(place.Rotation());
    Owner().SetLocalScale(place.Scale());
}

void BoneFollower::TakeShape(std::vector<Vec2> box, const Node& figure) {
    const auto area = Owner().Get<HitArea>();
    if (!area || box.empty()) return;
    const Matrix fromFigure = Owner().ToWorld().Inverse() * figure.ToWorld();
    for (Vec2& corner : box) corner = fromFigure.Point(corner).XY();
    area->SetPolygon(std::move(box));
}

void BoneFollower::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<BoneFollower>("figure", &BoneFollower::Figure, &BoneFollower::SetFigure)
        .Add<BoneFollower>("bone", &BoneFollower::Bone, &BoneFollower::SetBone)
        .Add<BoneFollower>("slot", &BoneFollower::Slot, &BoneFollower::SetSlot);
}

} // namespace engine
