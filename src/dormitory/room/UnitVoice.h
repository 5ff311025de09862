#pragma once
#include <string>

#include "tables/dormitory/Dialogue.h"
#include "ui/kit/Speech.h"
#include "ui/kit/UnitPicture.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Lets the unit of a page speak: the line stays in its bubble for five seconds, while the figure plays its expression.
class UnitVoice {
public:
    UnitVoice(UIBase* page, UnitPicture& unit, const char* bubble, const char* text);

    /// `then` runs when the bubble goes, unless another line has taken its place or the page has closed.
    void Say(const std::string& line, std::string_view expression, Action then = {}, std::string_view voice = {});
    /// The unit's phrase for an occasion. Without one, `then` runs at once.
    void Say(DialogType type, int unitId, Action then = {});
    void Hide();

private:
    UIBase& page_;
    UnitPicture& unit_;
    Speech speech_;
    Scope shown_;
};

/// A small bubble that is as wide as its line.
class Com_DormitoryPhrase final : public UIBase {
public:
    /// Pops up and types the line.
    void SetText(const std::string& line);

private:
    View<Node> bg{this, "Img_Bg"};
    View<Text> text{this, "Txt_Text"};
    Scope typing_;
};

} // namespace game
