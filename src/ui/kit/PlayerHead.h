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

    /// For an id that the tables lack, 0 too, it shows that of a player of whom nothing is known.
    void Show(int portraitId, int frameId);
    /// What lies on top, for binding a tap.
    Ref<Image> Frame() const { return frame_; }

private:
    View<Image> portrait_, frame_;
};

} // namespace game
