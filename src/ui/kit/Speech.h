#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct SpeechStyle {
    /// The bubble grows out of nothing, and the typing waits for it.
    bool pops = true;
    float secondsPerCharacter = 0.05f;
    /// How many seconds after the last character the bubble goes. Without this it stays.
    std::optional<float> lingers{};
    /// A bubble that goes stays at least so many seconds in all.
    float atLeast = 0;
};

/// A bubble in which somebody's line is typed out. A new line takes the place of the one before, and closing the page
/// hides it.
///
///     Speech speech_{this, "Tran_Phrase", "Txt_Phrase", {.lingers = 4}};
///
///     speech_.Say(line.Dialogue, line.Voice);
class Speech {
public:
    Speech(UIBase* page, const char* bubble, const char* text, SpeechStyle style = {});

    /// The line is localised already. The voice is the name of a sound; an empty one or "0" is none. Returns the
    /// seconds until the last character stands.
    float Say(const std::string& line, std::string_view voice = {});
    void Hide();

private:
    UIBase& page_;
    View<Node> bubble_;
    View<Text> text_;
    SpeechStyle style_;
    Scope speaking_;
};

} // namespace game
