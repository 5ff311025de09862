#pragma once
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The ring around the leader's portrait. It fills as the cool-down runs out, and glows when the skill is ready.
class SkillCdAnim final : public UIBase {
public:
    void FreshcdState(int remaining, int length);
    /// Shows the cooling look with an empty ring.
    void RestCd();

private:
    void ShowReady();

    View<Node> bg{this, "bg"}, frameChange{this, "frameChange"}, frameIdle{this, "frameIdle"}, tipNode{this, "tipNode"};
    View<Image> progress{this, "progress"};
    Scope motion_;
};

} // namespace game
