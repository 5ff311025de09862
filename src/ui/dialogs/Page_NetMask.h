#pragma once
#include "engine/ui/Canvas.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Keeps all touches off while the server is waited for. UIManagerEx::NetWorkMaskUI raises and drops it.
class Page_NetMask final : public UIBase {
public:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }
    void OnOpenUI() override;

private:
    View<FadeGroup> Tran_Wait{this, "Tran_Wait"};
    View<Node> Img_Wheel{this, "Img_Wheel"};
};

} // namespace game
