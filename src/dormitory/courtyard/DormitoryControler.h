#pragma once
#include <optional>

#include "dormitory/model/DormitoryRecords.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

namespace game {

/// Lies on the top node of the courtyard. It turns the courtyard between its four areas, also on a swipe, and plays the
/// flights into the rooms.
class DormitoryControler final : public Component {
public:
    DormitoryStatus Status() const { return status_; }
    bool Turning() const { return static_cast<bool>(turn_); }

    /// Faces an area at once.
    void InitDormitoryStatus(DormitoryStatus target);
    /// Returns from a flight to the view of the whole courtyard.
    void InitShow();
    /// Turns to another area. Does nothing during a turn.
    void Trigger(DormitoryStatus target);
    /// Plays the clip that is named like the id of the room. Without one the player arrives at once.
    void EnterBuild(int roomId);

    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    /// The area that lies so many steps further round.
    DormitoryStatus Neighbour(int steps) const;

    Ref<Node> node_;
    Ref<ClipPlayer> anim_;
    DormitoryStatus status_ = DormitoryStatus::idle1;
    Tween turn_;
    std::optional<float> pressedAt_;
};

/// Gets the event at the end of a flight into a room.
class DormitoryEffectEvent final : public Component {
public:
    void OnEnterCenter();

    static void Describe(Fields& fields);
};

/// Turns the ring of clouds that is its parent, when the courtyard turns. A ring named "cloudplus" turns against it.
class CloudRotateForEver final : public Component {
public:
    /// A quarter of a turn. `speed` counts only with `ignoreContinue`.
    void onCircle(bool next, float speed = 1, bool ignoreContinue = false);

    void OnWake() override;

private:
    float yaw_ = 0;
    Tween turn_;
};

/// Keeps a flat picture facing the camera while its parents turn.
class CloudRoundLookAt final : public Component {
public:
    void OnLateFrame() override { Owner().SetRotation({}); }
};

/// Gives the courtyard its depth, since cameras have no perspective. The further back the parent stands, the higher,
/// smaller and darker this picture is drawn.
class CourtyardDepth final : public Component {
public:
    void OnLateFrame() override;
};

} // namespace game
