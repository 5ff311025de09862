#include "engine/skeleton/BoneFollower.h"

#include "engine/skeleton/Skeletons.h"

namespace engine {

ENGINE_COMPONENT(BoneFollower);

void BoneFollower::OnEnabled() { Skeletons::Get().Add(*this); }
void BoneFollower::OnDisabled() { Skeletons::Get().Remove(*this); }

void BoneFollower::Follow() {
    const auto parent = Owner().Parent();
    const auto skeleton = figure_ ? figure_->Get<Skeleton>() : parent ? parent->GetInParents<Skeleton>() : nullptr;
    const auto bone = skeleton ? skeleton->Bone(bone_) : std::nullopt;
    if (!bone) return;

    Matrix place{{{bone->x.x, bone->y.x, 0, bone->at.x}, {bone->x.y, bone->y.y, 0, bone->at.y}, {0, 0, 1, 0}}};
    Node& stand = skeleton->Self().Owner();
    if (parent != Ref<Node>(stand)) {
        place = stand.ToWorld() * place;
        if (parent) place = parent->ToWorld().Inverse() * place;
    }
    const Vec3 at = place.Shift();
    Owner().SetLocalPosition({at.x, at.y, Owner().LocalPosition().z});
    Owner().SetLocalRotation(place.Rotation());
    Owner().SetLocalScale(place.Scale());
}

void BoneFollower::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<BoneFollower>("figure", &BoneFollower::Figure, &BoneFollower::SetFigure)
        .Add<BoneFollower>("bone", &BoneFollower::Bone, &BoneFollower::SetBone);
}

} // namespace engine
