/*
 * Lets a unit speak in a bubble and hides the bubble after a while. Every line goes through Begin,
 * which ends the wait of the line before, sets the expression and starts the text; the caller then
 * sets a new timer in shown_. Ending shown_ therefore cancels both the timer and the callback that
 * it carries. Com_DormitoryPhrase works apart from this, with a bubble of its own that it sizes,
 * types and pops up.
 */
#include "dormitory/room/UnitVoice.h"

#include "dormitory/model/DormitoryRules.h"
#include "engine/base/Text.h"

namespace game {
namespace {

constexpr float kBubbleSeconds = 5;
const SpeechStyle kLine{}, kAnswer{.popSeconds = 0.5f, .secondsBeforeTyping = 0};

} // namespace

ENGINE_COMPONENT(Com_DormitoryPhrase);

UnitVoice::UnitVoice(UIBase* page, UnitPicture& unit, const char* bubble, const char* text)
    : page_(*page), unit_(unit), speech_(page, bubble, text) {}

void UnitVoice::Say(const std::string& line, std::string_view expression, Action then) {
    Begin(line, expression, {}, kLine);
    shown_.After(kBubbleSeconds, [this, then = std::move(then)] {
        speech_.Hide();
        if (then) then();
    });
}

void UnitVoice::Say(DialogType type, int unitId, Action then) {
    // Without a phrase, a line that is still showing keeps its bubble and its timer.
    if (const auto* phrase = PhraseOfUnit(type, unitId))
        Say(phrase->Dialogue.Text(), phrase->Expression, std::move(then));
    else if (then)
        then();
}

void UnitVoice::Answer(const DialogueCSVDataInfo& phrase) {
    const float typed = Begin(phrase.Dialogue.Text(), phrase.Expression, phrase.Voice, kAnswer);
    // The typing time is added here: a line that takes 3 seconds to type goes after 8.
    shown_.After(typed + kBubbleSeconds, [this] { speech_.Hide(); });
}

void UnitVoice::Hide() {
    shown_.End();
    speech_.Hide();
}

float UnitVoice::Begin(const std::string& line, std::string_view expression, std::string_view voice,
                       const SpeechStyle& style) {
    shown_.End();
    page_.WhileOpen().AtEnd(shown_.Guard([this] { shown_.End(); }));
    unit_.Act(expression);
    return speech_.Say(line, voice, style);
}

void Com_DormitoryPhrase::SetText(const std::string& line) {
    constexpr float kWidestText = 280;
    Active(true);
    typing_.End();
    const float width = std::min(std::ceil(Util::GetTextWidth(text, line)), kWidestText);
    text->Owner().SetSize({width, 65});
    bg->SetSize({width + 75, 88});
    text->SetText("");
    Owner().SetLocalScale({0, 0, 1});
    // Counts characters and not bytes, so 20 characters take one second in any script.
    typing_.Own(TypeText(text, line, 0.05f * static_cast<float>(utf8::Count(line))));
    typing_.Own(ScaleTo(Owner(), 1, 0.5f).Ease(Ease::OutBack));
}

} // namespace game
