#pragma once
#include <vector>

#include "engine/ui/Image.h"
#include "framework/Namespace.h"

namespace game {

/// A flip-book: shows sprites one after another on an image, once or in a loop.
///
///     {"type": "SpriteFrame", "frames": ["flash1", "flash2", "flash3"], "totalTime": 0.3, "loop": false}
class SpriteFrame final : public Component {
public:
    using Frames = std::vector<std::shared_ptr<const Sprite>>;

    /// Returns the image that shows the sprites: the one that the template names, or else that on its own node.
    Ref<Image> GetImage() const { return image_; }
    void SetFrames(Frames frames) { frames_ = std::move(frames); }
    /// Seconds for one pass.
    float TotalTime() const { return totalTime_; }
    void SetTotalTime(float seconds) { totalTime_ = seconds; }
    /// Seconds for one frame.
    float DeltaTime() const;
    void SetLoop(bool loop) { loop_ = loop; }

    /// Activates its node and plays from the first frame, or with `reserve` from the last. The action comes once, after
    /// the first pass; without frames it never does. One that doesn't loop stays on the frame that it showed last.
    void Run(Action action = {}, bool reserve = false);
    /// Shows the frame that it has reached.
    void SetSprite();
    void ShowNext();

    void OnWake() override;
    void OnEnabled() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    Ref<Image> image_;
    Frames frames_;
    float totalTime_ = 1;
    bool loop_ = true, autoStart_ = true, reserve_ = false;

    bool running_ = true;
    size_t index_ = 0;
    float untilNext_ = 0;
    Action onComplete_;
};

} // namespace game
