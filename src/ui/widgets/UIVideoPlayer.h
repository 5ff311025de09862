#pragma once
#include <optional>
#include <string>

#include "engine/video/VideoPlayer.h"
#include "framework/Namespace.h"

namespace game {

/// Plays a video of the stored resources on a page.
class UIVideoPlayer final : public Component {
public:
    /// What the template sets. All three are read when the component wakes.
    std::string file;
    bool autoPlay = false, loop = false;

    /// Returns the player that the template names, or else the one on its node, which it adds when there is none.
    Ref<VideoPlayer> MediaPlayer();
    /// The player is its own picture.
    Ref<Graphic> Display() { return MediaPlayer(); }

    /// An empty name means `file`. One that is missing plays nothing, and the player tells that it has finished.
    void Play(std::string_view name = {});
    /// Returns nothing when the file is missing.
    static std::optional<std::string> GetAbsolutePath(std::string_view name);

    void OnWake() override;
    static void Describe(Fields& fields);

private:
    Ref<VideoPlayer> mediaPlayer_;
};

} // namespace game
