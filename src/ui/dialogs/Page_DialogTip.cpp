/*
 * Opens the page and hands ShowTip copies of the text and of both actions.
 */
#include "ui/dialogs/Page_DialogTip.h"

#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_DialogTip);

void Page_DialogTip::Show(std::string text, Action onSure, Action onCancle) {
    UIManagerEx::Instance().OpenUI<Page_DialogTip>([=](auto& page) { page.ShowTip(text, onSure, onCancle); });
}

} // namespace game
