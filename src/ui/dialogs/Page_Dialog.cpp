#include "ui/dialogs/Page_Dialog.h"

#include "framework/objects/Util.h"
#include "ui/effects/TextTagHook.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_DialogBtn);
ENGINE_COMPONENT(Page_Dialog);

namespace {

struct ButtonLook {
    std::string_view sprite;
    int red, green, blue;
};
constexpr ButtonLook kPlain{"00_btn_c01", 117, 133, 214}, kUnused{"00_btn_c03", 117, 133, 214},
    kConfirm{"00_btn_c02", 167, 91, 17}, kConfirmInDialog{"00_btn_c02", 172, 98, 20},
    kWarning{"00_btn_c04", 172, 96, 67};

void Apply(const ButtonLook& look, Ref<Image> image, Ref<Text> text) {
    const auto part = [](int byte) { return static_cast<float>(byte) / 255; };
    Util::SetSprite(image, "atlas/00_common.bundle", look.sprite);
    if (text) text->SetColor({part(look.red), part(look.green), part(look.blue), 1});
}

} // namespace

void Com_DialogBtn::OnCreate() {
    PlainTap(this, [this] {
        // A copy, since the next dialog gives this button another one.
        const auto action = callback_.Action;
        const Ref self(this);
        UIManagerEx::Instance().closeUIInRoot<Page_Dialog>();
        if (action) action(self);
    });
}

void Com_DialogBtn::Refresh(DialogCallback callback) {
    callback_ = std::move(callback);
    Apply(callback_.ensure ? kConfirmInDialog : kPlain, Owner().Get<Image>(), Txt_Name);
    LocalizationManager::SetTextDesc(Txt_Name, callback_.Name);
}

void Com_DialogBtn::FreshButton(Ref<Image> image, Ref<Text> text, int state) {
    Apply(state == 1 ? kPlain : state == 2 ? kConfirm : state == 3 ? kWarning : kUnused, image, text);
}

void Page_Dialog::Show(std::string title, std::string text, std::optional<std::string> secondText,
                       std::vector<DialogCallback> buttons) {
    UIManagerEx::Instance().OpenUI<Page_Dialog>([=](auto& page) { page.Open(title, text, secondText, buttons); });
}

void Page_Dialog::OnCreate() {
    PlainTap(Tran_CloseBtn, [this] { Close(); });
}

void Page_Dialog::Open(std::string title, std::string text, std::optional<std::string> secondText,
                       const std::vector<DialogCallback>& buttons) {
    Txt_Name->SetText(std::move(title));
    TextTagHookManager::ReplaceTextTag(Txt_Desc, std::move(text));
    Util::SetActive(Txt_SecondDesc, secondText.has_value());
    if (secondText) Txt_SecondDesc->SetText(std::move(*secondText));
    buttons_.Show(buttons, &Com_DialogBtn::Refresh);
}

} // namespace game
