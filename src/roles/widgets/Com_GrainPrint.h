#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

class GrainPrint;

/// A grain print as a round medallion, 160 wide: its picture, level and stars, and a pointer towards its hole. Lists
/// show grain prints with Com_Item instead.
class Com_GrainPrint final : public UIBase {
public:
    void Fresh(const GrainPrint& print);

private:
    View<Text> Txt_Lv{this, "Txt_Lv"};
    View<Node> Tran_Stars{this, "Tran_Stars"};
    View<Image> Img_point{this, "Img_point"}, Img_pic{this, "Img_pic"};
};

} // namespace game
