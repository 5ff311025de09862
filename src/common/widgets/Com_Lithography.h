#pragma once
#include <memory>
#include <tuple>

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "tables/Descriptions.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The standing art, which moves if it can, or the still picture of the card draw.
enum class ShowModel { Lithography, ExtractLith };

/// The viewer of a unit's art. There is only one: the topmost open page that shows art has it, and gives it back when
/// it closes. It lives as long as a page holds it.
///
///     Com_Lithography::Handle art_{this};
///
///     art_.Fresh(Tran_Art, *card.Conf(), {.raycast = true});
class Com_Lithography final : public UIBase {
public:
    struct Style {
        /// Whether the figure plays its animation with a background.
        bool animBg = true;
        ShowModel showModel = ShowModel::Lithography;
        /// The skin of a card. 0 is the one that it wears.
        int skinId = 0;
        /// Whether fingers hit the art.
        bool raycast = false;
    };

    /// A page's share in the viewer. It is taken at the first Fresh and given back with the page.
    class Handle {
    public:
        explicit Handle(UIBase* page) : page_(*page) {}

        /// Shows the unit in the viewer below `parent`, until the page is closed or covered.
        void Fresh(AnyNode parent, const IAssetInfo& data, const Style& style);
        /// Is empty before the first Fresh.
        Ref<Com_Lithography> Viewer() const;

    private:
        struct Shared;
        void Join();

        UIBase& page_;
        std::shared_ptr<Shared> shared_;
    };

    /// The area of the art, for a page that wants its taps or drags.
    View<Node> Tran_Event{this, "Tran_Event"};

private:
    void Show(const IAssetInfo& data, const Style& style);

    View<SkeletonGraphic> Tran_Role{this, "Tran_Role"};
    View<Image> Img_Lithography{this, "Img_Lithography"};
    /// What is shown: the figure, the still picture, whether it moves, `animBg` and `raycast`.
    std::optional<std::tuple<std::string, std::string, bool, bool, bool>> shown_;
};

} // namespace game
