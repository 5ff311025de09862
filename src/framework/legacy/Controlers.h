#pragma once
#include "engine/scene/Node.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "framework/Namespace.h"

namespace game::Tarnex::View {

/// A skeleton that opens and closes a circle. The bone followers below it show their child "Pic" while it is open.
class CircleControler final : public Component {
public:
    /// Plays "start" and "end" in turn. All circles share whose turn it is.
    void Play();
    /// Plays "idle".
    void OnReStart();

    void OnWake() override;
    static void Describe(Fields& fields);

private:
    void ShowPictures() const;

    Ref<SkeletonGraphic> figure_;
};

/// Marks a node as that of a talent.
class TalentControler final : public Component {
public:
    int TalentID = 0;
    bool Selected = false;

    static void Describe(Fields& fields);
};

} // namespace game::Tarnex::View
