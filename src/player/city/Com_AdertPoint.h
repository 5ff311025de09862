#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// One of the dots below a row of banners. That of the banner in sight is filled.
class Com_AdertPoint final : public UIBase {
public:
    void Refresh(bool select);

private:
    View<Node> Img_PontEmpty{this, "Img_PontEmpty"}, Img_PointFull{this, "Img_PointFull"};
};

} // namespace game
