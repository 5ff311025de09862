#pragma once
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The picture of a player in its frame.
///
///     PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
///
///     head_.Show(member.head_portrait_id(), member.head_frame_id());
class PlayerHead {
public:
    PlayerHead(UIBase* page, const char* portrait, const char* frame);

    /// Shows the two pictures. For an id that the tables lack, such as 0, it shows the picture of an unknown player.
    void Show(int portraitId, int frameId);
    /// Returns the frame. It lies on top, so taps are bound to it.
    Ref<Image> Frame() const { return frame_; }

private:
    View<Image> portrait_, frame_;
};

} // namespace game
