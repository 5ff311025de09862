/*
 * Asks a yes-or-no question and runs the caller's action only on yes.
 */
#include "roles/bag/Page_ItemSell.h"

#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Page_ItemSell);

void Page_ItemSell::Open(Action sure, std::string content, std::string title) {
    sureAction_ = std::move(sure);
    Txt_Title->SetText(StringUtil::IsEmpty(title) ? LocalizationManager::GetLocalString("UI_BASIC_HINT") : title);
    Txt_Content->SetText(std::move(content));
}

void Page_ItemSell::OnCreate() {
    Tap(Img_Cancel, [this] { Close(); });
    Tap(Img_Sure, [this] {
        // The action leaves the member before it runs, so an Open from inside it can store a new
        // one without destroying the function at work.
        const auto sure = std::exchange(sureAction_, {});
        Close();
        if (sure) sure();
    });
}

} // namespace game
