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

    /// Shows the scenery. If it is shown already it goes on as it is. If it doesn't load, the image stays empty.
    void Show(const std::string& stageRes);
    /// Shows the scenery of a row of the table Stage, or nothing when there is none.
    void ShowStage(int stageId);
    void Clear() { shown_.End(); }

    /// Returns the scenery, so that a page can put figures into it, and null while none is shown.
    Ref<Node> Scenery() const { return scenery_; }

private:
    UIBase& page_;
    View<RawImage> image_;
    std::string stageRes_;
    Ref<Node> scenery_;
    Scope shown_;
};

} // namespace game
