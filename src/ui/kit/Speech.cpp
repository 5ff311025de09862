/*
 * Types a line into a bubble that pops up, with an optional voice. One scope holds the tweens, the
 * timer and the hiding of the bubble, so ending it stops a line as a whole.
 */
#include "ui/kit/Speech.h"

#include "framework/audio/GameAudioMgr.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"

namespace game {

Speech::Speech(UIBase* page, const char* bubble, const char* text, SpeechStyle style)
    : page_(*page), bubble_(page, bubble), text_(page, text), style_(style) {}

float Speech::Say(const std::string& line, std::string_view voice, const SpeechStyle& style) {
    // Must come before SetActive(true), since ending the previous line hides the bubble.
    speaking_.End();
    speaking_.AtEnd([bubble = Ref<Node>(bubble_)] { Util::SetActive(bubble, false); });
    page_.WhileOpen().AtEnd(speaking_.Guard([this] { speaking_.End(); }));

    bubble_->SetActive(true);
    text_->SetText("");
    bubble_->SetLocalScale({0, 0, 1});
    speaking_.Own(ScaleTo(bubble_, 1, style.popSeconds).Ease(Ease::OutBack));
    // With the default style, 20 characters take 1 second to type, and Say returns 1.5.
    const float typing = style.secondsPerCharacter * static_cast<float>(utf8::Count(line));
    speaking_.Own(TypeText(text_, line, typing).Delay(style.secondsBeforeTyping));
    if (style.stays) speaking_.After(*style.stays, [this] { Hide(); });
    if (!StringUtil::IsEmpty(voice)) GameAudioMgr::Instance().Play(voice, 1, false, soundType::Cv);
    return style.secondsBeforeTyping + typing;
}

void Speech::Hide() {
    // Before the first line the scope is empty and hides nothing, so the bubble is also hidden
    // directly.
    speaking_.End();
    bubble_->SetActive(false);
}

} // namespace game
