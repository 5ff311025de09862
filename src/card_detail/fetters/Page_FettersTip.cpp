/*
 * Asks for a confirmation and runs the given action only after the sure button is tapped;
 * cancelling closes the page without it.
 */
#include "card_detail/fetters/Page_FettersTip.h"

#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_FettersTip);

void Page_FettersTip::Ask(Action sureAction) {
    UIManagerEx::Instance().OpenUI<Page_FettersTip>([sureAction](auto& page) { page.sureAction_ = sureAction; });
}

void Page_FettersTip::OnCreate() {
    Tap(Img_Cancel, [this] { Close(); });
    Tap(Img_Sure, [this] {
        // Emptying the member before the call means that a second tap finds no action to run.
        if (const auto action = std::exchange(sureAction_, {})) action();
        Close();
    });
}

} // namespace game
