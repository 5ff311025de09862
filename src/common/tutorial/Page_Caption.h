#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"
#include "ui/widgets/UIVideoPlayer.h"

namespace game {

struct CaptionCSVDataInfo;

/// Shows one subtitle at a time: fades it in, holds it and fades it out.
class CaptionShow {
public:
    /// Replaces the one that is shown, without a fade.
    void Start(Ref<Text> caption, const CaptionCSVDataInfo& row);
    void Stop() { shown_.End(); }

private:
    Scope shown_;
};

/// Plays the opening movie with its subtitles, and then asks the server for the first fight. It stays open until the
/// switch of scenes closes it.
class Page_Caption final : public UIBase {
public:
    void Play(std::string_view file);

    void OnFrame() override;

private:
    void OnCreate() override;
    void OnCloseUI() override;

    void ShowCountdown(int secondsLeft);
    void OnClickSkip();
    void OnFight();

    View<UIVideoPlayer> videoPlayer{this, "videoPlayer"};
    View<Text> time{this, "time"}, caption{this, "caption"};
    View<Node> skip{this, "skip"};
    CaptionShow subtitle_;
    /// Owns the timer that brings the skip button.
    Scope countdown_;
    /// The index of the next row of the table.
    size_t next_ = 0;
    bool skipped_ = false;
};

} // namespace game
