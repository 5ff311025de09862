#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The question before a sale.
class Page_ItemSell final : public UIBase {
public:
    /// An empty title shows the usual one. The action runs after the dialog has closed, so it may open it again.
    void Open(Action sure, std::string content, std::string title);

private:
    void OnCreate() override;

    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Content{this, "Txt_Content"};
    View<Node> Img_Sure{this, "Img_Sure"}, Img_Cancel{this, "Img_Cancel"};
    Action sureAction_;
};

} // namespace game
