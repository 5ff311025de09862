#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct SpeechStyle {
    /// How long the bubble grows out of nothing. With 0 it stands at once.
    float popSeconds = 1;
    float secondsBeforeTyping = 0.5f;
    /// With 0 the whole line stands at once.
    float secondsPerCharacter = 0.05f;
    /// How long the bubble stays, typing included. Without this it doesn't go by itself.
    std::optional<float> stays{};
};

/// A bubble in which somebody's line is typed out. A new line takes the place of the one before, and closing the page
/// hides it.
///
///     Speech speech_{this, "Tran_Phrase", "Txt_Phrase", {.stays = 4}};
///
///     speech_.Say(line.Dialogue, line.Voice);
class Speech {
public:
    Speech(UIBase* page, const char* bubble, const char* text, SpeechStyle style = {});

    /// The line is localised already. The voice is the name of a sound; an empty one or "0" is none. Returns the
    /// seconds until the last character stands.
    float Say(const std::string& line, std::string_view voice = {}) { return Say(line, voice, style_); }
    float Say(const std::string& line, std::string_view voice, const SpeechStyle& style);
    void Hide();

private:
    UIBase& page_;
    View<Node> bubble_;
    View<Text> text_;
    SpeechStyle style_;
    Scope speaking_;
};

} // namespace game
