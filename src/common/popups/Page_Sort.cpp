/*
 * Drops a list of sort keys from a button and passes the player's choice back to it. The button
 * owns the keys and the order; the page keeps no copy and draws itself again from the button after
 * each choice.
 */
#include "common/popups/Page_Sort.h"

#include "common/widgets/Placement.h"

namespace game {

ENGINE_COMPONENT(Com_SortKey);
ENGINE_COMPONENT(Page_Sort);

void Com_SortKey::Refresh(const SortKey& key, CompareStruct order) {
    const bool chosen = key.compare == order.Compare;
    Txt_Name->SetText(SortKeyName(key.type));
    Img_Selected->SetActive(chosen);
    Img_Arrow->SetActive(chosen);
    // A negative height scale turns the arrow upside down for the reversed order.
    Img_Arrow->SetLocalScale({1, order.Reverse ? -1.f : 1.f, 1});
}

void Page_Sort::OnCreate() { SetCloseInfo(Shade); }

void Page_Sort::OnOpenUI() {
    UIBase::OnOpenUI();
    if (button_) button_->ShowOpen(true);
}

void Page_Sort::OnCloseUI() {
    UIBase::OnCloseUI();
    if (button_) button_->ShowOpen(false);
}

void Page_Sort::Fill() {
    constexpr float kLineHeight = 104, kPadding = 32;
    if (!button_) return Close();
    ShowKeys();
    // ShowKeys has to run first, because the height follows the number of lines: 3 keys give 32 +
    // 3 * 104 = 344.
    Tran_SortPanel->SetHeight(kPadding + kLineHeight * static_cast<float>(keys_.Count()));
    PlaceBeside(*Tran_SortPanel, AnyNode(button_));
}

void Page_Sort::ShowKeys() {
    keys_.Show(
        button_->Keys(), [this](Com_SortKey& line, const SortKey& key) { line.Refresh(key, button_->Order()); },
        [this](const SortKey& key) {
            if (button_) button_->Choose(key.compare);
            Fill();
        });
}

} // namespace game
