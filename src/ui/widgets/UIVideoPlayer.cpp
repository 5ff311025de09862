/*
 * Finds a stored video by name and hands its path to a VideoPlayer, which it looks up or adds on
 * first use and then keeps. Waking sets the looping before it may start to play.
 */
#include "ui/widgets/UIVideoPlayer.h"

#include "engine/base/Log.h"
#include "framework/assets/AssetFolders.h"

namespace game {

ENGINE_COMPONENT(UIVideoPlayer);

Ref<VideoPlayer> UIVideoPlayer::MediaPlayer() {
    if (!mediaPlayer_) mediaPlayer_ = Owner().GetOrAdd<VideoPlayer>();
    return mediaPlayer_;
}

void UIVideoPlayer::Play(std::string_view name) {
    // Replaced before the search, so the error below names the file that was really looked for.
    if (name.empty()) name = file;
    const auto path = GetAbsolutePath(name);
    if (!path) log::Error("the video {} is missing", name);
    // Called even without a path, so that the player can still tell that it has finished.
    MediaPlayer()->Play(path.value_or(""));
}

std::optional<std::string> UIVideoPlayer::GetAbsolutePath(std::string_view name) {
    const auto path = AssetBundleLoadManager::CheckUseAssetsTemp(name);
    return path ? std::optional(path->string()) : std::nullopt;
}

void UIVideoPlayer::OnWake() {
    MediaPlayer()->SetLoops(loop);
    if (autoPlay) Play();
}

void UIVideoPlayer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("mediaPlayer", &UIVideoPlayer::mediaPlayer_)
        .Add("file", &UIVideoPlayer::file)
        .Add("autoPlay", &UIVideoPlayer::autoPlay)
        .Add("loop", &UIVideoPlayer::loop);
}

} // namespace game
