#include "ui/kit/Speech.h"

#include "framework/audio/GameAudioMgr.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"

namespace game {
namespace {

constexpr float kPopSeconds = 1, kSecondsBeforeTyping = 0.5f;

} // namespace

Speech::Speech(UIBase* page, const char* bubble, const char* text, SpeechStyle style)
    : page_(*page), bubble_(page, bubble), text_(page, text), style_(style) {}

float Speech::Say(const std::string& line, std::string_view voice) {
    speaking_.End();
    speaking_.AtEnd([bubble = Ref<Node>(bubble_)] { Util::SetActive(bubble, false); });
    page_.WhileOpen().AtEnd(speaking_.Guard([this] { speaking_.End(); }));

    bubble_->SetActive(true);
    text_->SetText("");
    if (style_.pops) {
        bubble_->SetLocalScale({0, 0, 1});
        speaking_.Own(ScaleTo(bubble_, 1, kPopSeconds).Ease(Ease::OutBack));
    }
    const float wait = style_.pops ? kSecondsBeforeTyping : 0;
    const float typing = style_.secondsPerCharacter * static_cast<float>(utf8::Count(line));
    speaking_.Own(TypeText(text_, line, typing).Delay(wait));
    if (style_.lingers) speaking_.After(std::max(wait + typing + *style_.lingers, style_.atLeast), [this] { Hide(); });
    if (!StringUtil::IsEmpty(voice)) GameAudioMgr::Instance().Play(voice, 1, false, soundType::Cv);
    return wait + typing;
}

void Speech::Hide() {
    speaking_.End();
    bubble_->SetActive(false);
}

} // namespace game
