#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Shows the help text of a page.
class Page_Help final : public UIBase {
public:
    /// The bundle that holds the text of this page class; empty when it has none.
    static std::string BundleOf(std::string_view page);

    void Refresh(std::string_view page);

private:
    void OnCreate() override;

    View<Node> Shade{this, "Shade"}, Tran_Close{this, "Tran_Close"};
    View<Text> Txt_Content{this, "Txt_Content"};
};

} // namespace game
