#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// Asks the player before copies of a card are used up for a fetter level.
class Page_FettersTip final : public UIBase {
public:
    static void Ask(Action sureAction);

private:
    void OnCreate() override;

    View<Node> Img_Sure{this, "Img_Sure"}, Img_Cancel{this, "Img_Cancel"};
    Action sureAction_;
};

} // namespace game
