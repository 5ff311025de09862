#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Explains one buff, 520 by 168: blue for one that helps, red for one that harms.
class SkillBuffTip final : public UIBase {
public:
    /// Hides itself for an id without a row.
    void Fresh(int buffId);

private:
    View<Image> Img_Bg{this, "Img_Bg"}, Img_IconBg{this, "Img_IconBg"}, Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Des{this, "Txt_Des"};
};

} // namespace game
