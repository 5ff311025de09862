/*
 * Lays touch areas over the slots of a skeleton and performs a phrase as an animation with a line
 * of text. BoundingSlot has to run first, because it finds the skeleton and makes the areas; until
 * then Perform plays no animation.
 */
#include "ui/figures/SetSkeletonGraphic.h"

#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr float kLineLingers = 5;

struct BodyArea {
    const char *bone, *slot;
    DialogType part;
};
/// Where two overlap, the touch goes to the later one.
constexpr BodyArea kBodyAreas[]{
    {"Foot_R", "Foot_R", DialogType::FOOT},   {"Foot_L", "Foot_L", DialogType::FOOT},
    {"Leg_R", "Leg_R", DialogType::LEG},      {"Leg_L", "Leg_L", DialogType::LEG},
    {"Body", "Hip", DialogType::BUTTOCKS},    {"Body", "Belly", DialogType::BODY},
    {"Hand_R", "Hand_R", DialogType::HAND},   {"Hand_L", "Hand_L", DialogType::HAND},
    {"Arm_R", "Arm_R", DialogType::ARM},      {"Arm_L", "Arm_L", DialogType::ARM},
    {"Breast", "Breast", DialogType::BREAST}, {"Head", "Face", DialogType::FACE},
    {"Head", "Head", DialogType::HEAD},
};

} // namespace

ENGINE_COMPONENT(SetSkeletonGraphic);

void SetSkeletonGraphic::BoundingSlot(std::function<void(int part)> OnClick) {
    ClickCallback = std::move(OnClick);
    // The phrase in progress is cut off together with its line and its `playing_` state, so that
    // nothing of it carries over to the newly loaded unit.
    phrase_.End();
    HideLine();
    playing_ = false;
    skeg = Owner().Get<SkeletonGraphic>();
    // The areas are made once, in the order of the table, and kept for later units. The loop below
    // only switches them on or off.
    if (followers_.empty()) {
        for (const auto& area : kBodyAreas) {
            const auto node = Node::Create(std::string("Area_") + area.slot, Owner());
            AddArea(node, area.part);
            const auto follower = followers_.emplace_back(node->Add<BoneFollower>());
            follower->SetBone(area.bone);
            follower->SetSlot(area.slot);
        }
    }
    // An area needs both its bone and its slot. A unit without Hand_L has that area switched off,
    // and without a skeleton all of them are off.
    for (const auto& follower : followers_)
        follower->Owner().SetActive(skeg && skeg->HasBone(follower->Bone()) && skeg->HasSlot(follower->Slot()));
}

void SetSkeletonGraphic::Perform(const DialogueCSVDataInfo& phrase) {
    const bool acts = express && skeg && skeg->HasAnimation(phrase.Expression);
    playing_ = acts;
    if (acts) {
        // The return to rest is queued, so that it also comes when the next phrase has no expression.
        skeg->Play(phrase.Expression).Completed().Add(phrase_.Guard([this] { playing_ = false; }));
        skeg->Queue(AnimationUtil::kStanding, true);
    }
    // The copy lets the callback set another ClickCallback while it runs. Where there is a
    // callback, no line is shown here.
    if (const auto callback = ClickCallback) return callback(phrase.BodyParts);
    const float typing = ShowLine(phrase);
    // The wait begins after the typing: a line that types for 2 seconds is hidden after 7.
    phrase_.After(typing + kLineLingers, [this] { HideLine(); });
}

} // namespace game
