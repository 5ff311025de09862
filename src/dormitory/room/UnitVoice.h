#pragma once
#include <string>

#include "tables/dormitory/Dialogue.h"
#include "ui/kit/Speech.h"
#include "ui/kit/UnitPicture.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Lets the unit of a page speak, while the figure plays the expression of the line.
class UnitVoice {
public:
    UnitVoice(UIBase* page, UnitPicture& unit, const char* bubble, const char* text);

    /// The line stays in its bubble for five seconds. `then` runs when the bubble goes, unless another line has taken
    /// its place or the page has closed.
    void Say(const std::string& line, std::string_view expression, Action then = {});
    /// The unit's phrase for an occasion. Without one, `then` runs at once.
    void Say(DialogType type, int unitId, Action then = {});
    /// The answer to a touch. It has a voice, and stays for five seconds after its last character.
    void Answer(const DialogueCSVDataInfo& phrase);
    void Hide();

private:
    /// Returns the seconds until the line is typed out.
    float Begin(const std::string& line, std::string_view expression, std::string_view voice, const SpeechStyle& style);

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
