#pragma once
#include <functional>
#include <optional>

#include "engine/input/HitArea.h"
#include "engine/ui/Text.h"
#include "tables/Descriptions.h"
#include "tables/dormitory/Dialogue.h"
#include "ui/kit/Scope.h"

namespace game {

/// A unit at full length that speaks when it is touched or gazed at. A page gets it from UnitPicture::Touchable and
/// sets the fields that it needs; whether the unit moves (SetSkeletonGraphic) or is a still picture
/// (StaticCardController) makes no difference to the page.
///
///     unit_.Show(unitId);
///     if (const auto figure = unit_.Touchable()) figure->SpeakIn(Tran_Phrase, Txt_phrase);
class TouchableFigure : public Component {
public:
    /// The unit. Without one the figure is mute.
    std::optional<IAssetInfo> mAsset;
    /// The speech bubble and its text.
    Ref<Node> bg;
    Ref<Text> txt;
    /// Whether the figure answers touches. Otherwise it answers the gaze at `select`, every `waitingTime` seconds.
    bool isClick = true;
    Ref<Node> select;
    float waitingTime = 1;
    /// Whether it ignores touches on widgets that lie over or under it.
    bool NeedChck = true;
    /// Set while the page drags the figure, which then takes neither touches nor gazes.
    bool IsDraging = false;
    /// Whether a phrase changes its expression.
    bool express = true;
    /// Gets the `BodyParts` of a phrase, which is then not spoken.
    std::function<void(int part)> ClickCallback;
    /// Runs once, in place of the next answer.
    Action action;

    /// Sets `bg` and `txt`.
    void SpeakIn(Ref<Node> bubble, Ref<Text> text);
    /// Answers with the phrase, unless an `action` waits.
    void Play(const DialogueCSVDataInfo& phrase);
    /// Answers with the phrase in any case.
    void Say(const DialogueCSVDataInfo& phrase);
    /// Returns the phrase that it is busy with, or null.
    const DialogueCSVDataInfo* Playing() const { return playing_ ? said_ : nullptr; }
    /// Starts the wait for the next gaze anew.
    virtual void ResetTime() { time_ = 0; }
    /// Ends the phrase and sets all fields back, for the next user of the figure.
    virtual void Release();

    void OnFrame() override;

protected:
    /// Adds a child that answers touches with the phrases of a part of the body.
    Ref<HitArea> AddArea(Ref<Node> node, DialogType part);
    /// Pops the bubble up, types the line and plays the voice. Returns the seconds that the typing takes.
    float ShowLine(const DialogueCSVDataInfo& phrase);
    void HideLine();

    /// Whether it is busy with a phrase, so that gazes have to wait.
    bool playing_ = false;
    /// Owns all that goes on for the present phrase.
    Scope phrase_;

private:
    virtual bool Listens() const { return true; }
    virtual void Perform(const DialogueCSVDataInfo& phrase) = 0;
    void Probe(Vec2 world, bool touched);

    std::vector<std::pair<Ref<HitArea>, DialogType>> areas_;
    const DialogueCSVDataInfo* said_ = nullptr;
    /// The seconds since the last gaze or phrase.
    float time_ = 0;
};

} // namespace game
