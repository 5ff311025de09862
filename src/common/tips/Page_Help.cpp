/*
 * Finds and shows the help text that belongs to a page's class name.
 */
#include "common/tips/Page_Help.h"

#include "common/Open.h"
#include "tables/system/Resources.h"

namespace game {

ENGINE_COMPONENT(Page_Help);

std::string Page_Help::BundleOf(std::string_view page) {
    // An asset name can have several rows; the first one whose bundle lies under "helpinfo/" wins.
    for (const auto* row : ResourcesCSVData::Instance().OfAsset(std::string(page)))
        if (row->assetbundle_name.starts_with("helpinfo/")) return row->assetbundle_name;
    return {};
}

void Page_Help::Refresh(std::string_view page) {
    Txt_Content->SetText(HelpTextOf(page));
    // Undoes any scrolling of the text shown before.
    Txt_Content->Owner().SetAnchoredPosition({});
}

void Page_Help::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Tran_Close, [this] { Close(); });
}

} // namespace game
