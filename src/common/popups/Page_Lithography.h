#pragma once
#include "engine/ui/RawImage.h"
#include "ui/widgets/AnimationUtil.h"
#include "ui/widgets/Com_DragScaleLimit.h"

namespace game {

/// The art of a card or a role on the whole screen. One finger moves it, two zoom it, and a tap closes the page.
class Page_Lithography final : public Com_DragScaleLimit {
public:
    /// Shows the unit in this style over the texture `bg` of the bundle.
    void serLithography(const IAssetInfo& unit, LithographyStyle style, std::string_view bundle, std::string_view bg);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    /// Keeps the screen covered, whatever its shape is.
    void Fill() override;

    View<Node> Tran_Border{this, "Tran_Border"}, Tran_Content{this, "Tran_Content"};
    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<SkeletonGraphic> Tran_Role{this, "Tran_Role"};
    View<Image> Img_Lithography{this, "Img_Lithography"};
};

} // namespace game
