/*
 * Creates a page's top bar on the first call and gives the same bar new options on later ones.
 */
#include "common/widgets/TopBar.h"

#include "common/widgets/Com_TopUIEx.h"

namespace game {

void ShowTopBar(UIBase& page, TopBarOptions options) {
    if (!page.mComTopUI) {
        const auto place = FindView(page.Owner(), "Tran_Top");
        // A page without "Tran_Top" carries the bar on its own node.
        page.mComTopUI = UIManagerEx::Instance().OnCreatUI<Com_TopUIEx>(place ? place : Ref<Node>(page.Owner()));
    }
    if (auto* bar = dynamic_cast<Com_TopUIEx*>(page.mComTopUI.Get())) bar->SetUITop(page, std::move(options));
}

} // namespace game
