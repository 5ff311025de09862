/*
 * Lists the entries of a drop-down menu and passes the player's choice to an IMenuController. Init
 * copies the names and chooses the first entry; later choices come from taps, which lead back into
 * OnSelect. OnSelect reads the copied names, so changed names need another Init.
 */
#include "common/widgets/Com_Menu.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(Com_MenuItem);
ENGINE_COMPONENT(Com_Menu);

void Com_MenuItem::Refresh(const std::string& name, bool chosen) {
    Txt_Value->SetText(name);
    Txt_Value->SetColor(chosen ? colors::kGold : colors::kText);
    Img_Select->SetActive(chosen);
}

void Com_Menu::Init(IMenuController& controller) {
    controller_ = &controller;
    names_.clear();
    for (int index = 0; index < controller.GetMenuCount(); ++index)
        names_.push_back(controller.GetMenuValueByIndex(index));
    items_.Clear();
    ShowList(false);
    OnSelect(0);
}

void Com_Menu::OnSelect(int index) {
    // For a menu without entries, the OnSelect(0) of Init ends here, and the controller hears
    // nothing.
    if (index < 0 || index >= std::ssize(names_)) return;
    select_ = index;
    Txt_Value->SetText(names_[index]);
    items_.Show(
        names_, [this](Com_MenuItem& item, const std::string& name, int at) { item.Refresh(name, at == select_); },
        [this](const std::string&, int at) {
            // A tap on the entry already chosen doesn't call the controller again.
            if (at != select_) OnSelect(at);
        });
    controller_->SelectMenu(index);
}

void Com_Menu::OnCreate() {
    Tap(Tran_Menu, kPlain, [this] { ShowList(true); });
    Tap(Tran_Mask, kPlain, [this] { ShowList(false); });
}

void Com_Menu::ShowList(bool open) {
    Tran_List->SetActive(open);
    Img_State->SetLocalScale({1, open ? 1.f : -1.f, 1});
}

} // namespace game
