#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A label that says what a card is good for, in the colour of its id.
class Com_CardFunc final : public UIBase {
public:
    void Refresh(const int& id);
    static Color GetColor(int id);
    /// Returns the text that explains the label.
    const std::string& TipsContent() const { return tipsContent_; }

private:
    View<Image> Img_Bg{this, "Img_Bg"}, Img_Func{this, "Img_Func"};
    View<Text> Txt_Func{this, "Txt_Func"};
    std::string tipsContent_;
};

} // namespace game
