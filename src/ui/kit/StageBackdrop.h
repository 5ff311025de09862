#pragma once
#include "engine/ui/RawImage.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The living scenery of a stage as the background of a page. All that it takes is given back when the page is closed
/// or covered, so OnOpenUI shows it.
///
///     StageBackdrop backdrop_{this, "Raw_Content"};
///
///     backdrop_.Show(stage->StageRes);
class StageBackdrop {
public:
    StageBackdrop(UIBase* page, const char* image);

    /// The one that is shown already goes on as it is. One that doesn't load leaves the image empty.
    void Show(const std::string& stageRes);
    void Clear() { shown_.End(); }

    /// For a page that puts figures into it. Absent while none is shown.
    Ref<Node> Scenery() const { return scenery_; }

private:
    UIBase& page_;
    View<RawImage> image_;
    std::string stageRes_;
    Ref<Node> scenery_;
    Scope shown_;
};

} // namespace game
