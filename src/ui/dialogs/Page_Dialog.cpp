/*
 * Asks the player a question with a row of buttons. Show opens the page and Open fills it, giving
 * each button a DialogCallback that the button keeps until the next Refresh. A tap closes the
 * dialog first and runs the callback afterwards. The helpers at the top build the usual pairs of
 * buttons and make chosen names fit for rich text.
 */
#include "ui/dialogs/Page_Dialog.h"

#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"
#include "ui/Palette.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/effects/TextTagHook.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_DialogBtn);
ENGINE_COMPONENT(Page_Dialog);

namespace {

/// A button of the theme and the colour of its label, by ButtonLook.
constexpr std::pair<std::string_view, Color> kButtons[]{{"button_off", colors::kSoft},
                                                        {"button", colors::kText},
                                                        {"button_gold", colors::kNight},
                                                        {"button_green", colors::kText}};

// The last value sets `ensure`, which gives OK the confirming look. The action is called without a
// test, so it must not be empty.
DialogCallback Ok(Action agreed) {
    return {"UI_OK", [agreed = std::move(agreed)](auto) { agreed(); }, true};
}

} // namespace

std::vector<DialogCallback> OkAndCancel(Action agreed) { return {Ok(std::move(agreed)), {"UI_CANCLE"}}; }
std::vector<DialogCallback> CancelAndOk(Action agreed) { return {{"UI_CANCLE"}, Ok(std::move(agreed))}; }

std::string RichTextAbout(std::string_view key, std::string_view name) {
    // With an empty pair of tags behind it, a bracket begins no tag.
    const auto shown = Replaced(Replaced(name, "\n", " "), "<", "<<b></b>");
    // The name goes in last, into a text that still has its {0}. A name such as "A<b>c" arrives as
    // "A<<b></b>b>c".
    return Replaced(LocalizationManager::GetFormatLocalString(key), "{0}", shown);
}

void Com_DialogBtn::OnCreate() {
    Tap(this, kPlain, [this] {
        // A copy, since the next dialog gives this button another one.
        const auto action = callback_.Action;
        const Ref self(this);
        // Closing comes before the action. The other way round, this would close a dialog that the
        // action has just opened.
        UIManagerEx::Instance().closeUIInRoot<Page_Dialog>();
        if (action) action(self);
    });
}

void Com_DialogBtn::Refresh(DialogCallback callback) {
    callback_ = std::move(callback);
    FreshButton(Owner().Get<Image>(), Txt_Name, callback_.ensure ? kConfirmButton : kPlainButton);
    LocalizationManager::SetTextDesc(Txt_Name, callback_.Name);
}

void Com_DialogBtn::FreshButton(Ref<Image> image, Ref<Text> text, int state) {
    // A state outside 0 to 3, such as -1 or 7, falls back to the look of an unused button.
    const auto& [sprite, label] = kButtons[state >= 0 && state < std::ssize(kButtons) ? state : kUnusedButton];
    Util::SetSprite(image, "art/kit.bundle", sprite);
    if (text) text->SetColor(label);
}

void Page_Dialog::Show(std::string title, std::string text, std::vector<DialogCallback> buttons,
                       std::optional<std::string> secondText) {
    UIManagerEx::Instance().OpenUI<Page_Dialog>([=](auto& page) { page.Open(title, text, secondText, buttons); });
}

void Page_Dialog::OnCreate() {
    // Runs none of the buttons' actions, so it amounts to "Cancel" in the usual pairs.
    Tap(Tran_CloseBtn, kPlain, [this] { Close(); });
}

void Page_Dialog::Open(std::string title, std::string text, std::optional<std::string> secondText,
                       const std::vector<DialogCallback>& buttons) {
    Txt_Name->SetText(std::move(title));
    TextTagHookManager::ReplaceTextTag(Txt_Desc, std::move(text));
    // Switched both ways, since a page that is filled again may still show the second text of an
    // earlier question.
    Util::SetActive(Txt_SecondDesc, secondText.has_value());
    if (secondText) Txt_SecondDesc->SetText(std::move(*secondText));
    buttons_.Show(buttons, &Com_DialogBtn::Refresh);
}

} // namespace game
