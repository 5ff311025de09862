/*
 * Turns touches and timed gazes into phrases that a figure speaks. OnFrame picks a point, either
 * the touch or the position of `select`, and Probe finds which of the figure's own areas lies
 * there and draws a phrase for that part. Play then runs a waiting action or hands the phrase to
 * Say, which clears the last phrase and leaves the rest to Perform of the subclass. The tweens of
 * ShowLine belong to phrase_, so they end with that scope.
 */
#include "ui/figures/TouchableFigure.h"

#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

constexpr float kBubbleSeconds = 0.5f, kSecondsPerCharacter = 0.05f;

DialogType GazeAt(DialogType part) {
    // Relies on the gaze values having the same order as the touch values, at one constant
    // distance.
    constexpr int kOffset = static_cast<int>(DialogType::Gaze_HEAD) - static_cast<int>(DialogType::HEAD);
    return static_cast<DialogType>(static_cast<int>(part) + kOffset);
}

} // namespace

void TouchableFigure::SpeakIn(Ref<Node> bubble, Ref<Text> text) {
    bg = bubble;
    txt = text;
}

void TouchableFigure::Play(const DialogueCSVDataInfo& phrase) {
    // Emptied before the call, so the action runs once and may itself set another.
    if (const auto pending = std::exchange(action, {})) return pending();
    Say(phrase);
}

void TouchableFigure::Say(const DialogueCSVDataInfo& phrase) {
    // The old scope ends before Perform, which may fill it anew.
    phrase_.End();
    HideLine();
    time_ = 0;
    said_ = &phrase;
    Perform(phrase);
}

void TouchableFigure::Release() {
    phrase_.End();
    HideLine();
    SpeakIn({}, {});
    mAsset.reset();
    select = {};
    isClick = NeedChck = express = true;
    IsDraging = playing_ = false;
    ClickCallback = {};
    action = {};
    time_ = 0;
}

void TouchableFigure::OnFrame() {
    if (!mAsset || IsDraging || !Listens()) return;
    if (isClick) {
        const auto& touches = Touches::Get();
        const auto camera = UIManagerEx::Instance().UICamera();
        if (touches.Pressed() && camera) Probe(camera->ScreenToWorld(touches.Position()).XY(), true);
    } else if (!playing_ && select && (time_ += Engine::Get().DeltaTime()) > waitingTime) {
        // The time adds up only while no phrase plays and `select` is set.
        time_ = 0;
        Probe(select->Position().XY(), false);
    }
}

Ref<HitArea> TouchableFigure::AddArea(Ref<Node> node, DialogType part) {
    node->SetLayer(Owner().Layer());
    return areas_.emplace_back(node->GetOrAdd<HitArea>(), part).first;
}

float TouchableFigure::ShowLine(const DialogueCSVDataInfo& phrase) {
    const std::string line = phrase.Dialogue;
    // A line of 20 characters takes 20 * 0.05 = 1 second.
    const float typing = kSecondsPerCharacter * static_cast<float>(utf8::Count(line));
    if (bg) {
        bg->SetActive(true);
        bg->SetLocalScale({0, 0, 1});
        phrase_.Own(ScaleTo(bg, 1, kBubbleSeconds).Ease(Ease::OutBack));
    }
    if (txt) {
        txt->Owner().SetActive(true);
        txt->SetText("");
        phrase_.Own(TypeText(txt, line, typing).Ease(Ease::Linear));
    }
    if (!StringUtil::IsEmpty(phrase.Voice)) GameAudioMgr::Instance().Play(phrase.Voice, 1, false, soundType::Cv);
    return typing;
}

void TouchableFigure::HideLine() {
    Util::SetActive(bg, false);
    Util::SetActive(txt, false);
}

void TouchableFigure::Probe(Vec2 world, bool touched) {
    if (NeedChck && PointerOverUi()) return;
    const auto hit = HitArea::At(world);
    // An area at this point that belongs to another figure gets no answer from this one.
    const auto area = std::ranges::find_if(areas_, [&](const auto& own) { return own.first == hit; });
    if (!hit || area == areas_.end()) return;
    const DialogType occasion = touched ? area->second : GazeAt(area->second);
    if (const auto* phrase = DialogueCSVData::Instance().randPhrase(occasion, mAsset->UnitType, mAsset->ID))
        Play(*phrase);
}

} // namespace game
