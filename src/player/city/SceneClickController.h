#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// Lets a building of the city take taps. The name of its node says where it leads: "dormitoryimg", "activityimg" or
/// "guildimg".
class SceneClickController final : public UIBase {
public:
    void OnStart() override;

private:
    void OnTap(const PointerEvent& tap);
};

} // namespace game
