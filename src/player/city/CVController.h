#pragma once
#include "engine/skeleton/Skeleton.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Makes a character of a template speak when it is tapped: one of six voice lines, never the same twice in a row. Its
/// mouth is the skeleton on the sibling "zuixing", with the animations "open", "idle" and "close".
class CVController final : public UIBase {
public:
    /// Does nothing until the mouth has closed after the line before.
    void Play();
    /// Hides the mouth and forgets the line. For clips to call.
    void onInterrupt();
    /// The number of the last line, from 1; 0 before the first.
    int LastLine() const { return onPlayingIndex; }

    void OnStart() override;
    static void Describe(Fields& fields);

private:
    Ref<Node> MouthNode() const;
    Ref<Skeleton> Mouth() const;
    void CloseMouth();

    int onPlayingIndex = 0;
    bool isTalking = false;
    Scope line_;
};

/// Claims the waiting gift of stamina when its node is tapped.
class PhysicalRewardController final : public UIBase {
public:
    void OnStart() override;
};

} // namespace game
