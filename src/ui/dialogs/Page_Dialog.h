#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

class Com_DialogBtn;

/// A button of a dialog.
struct DialogCallback {
    /// The key of its label.
    std::string Name;
    /// Runs after the dialog has closed, so it may open the next one.
    std::function<void(Ref<Com_DialogBtn>)> Action{};
    /// Whether the button looks like one that confirms.
    bool ensure = false;
};

class Com_DialogBtn final : public UIBase {
public:
    void OnCreate() override;
    void Refresh(DialogCallback callback);

    /// Gives any button one of the common looks: 1 is plain, 2 confirms, 3 warns, all else is out of use.
    static void FreshButton(Ref<Image> image, Ref<Text> text, int state);

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    DialogCallback callback_;
};

/// The text of a key for a dialog, with a name that a player has chosen in the place of {0}. Tags in the name are shown
/// as they are written.
std::string RichTextAbout(std::string_view key, std::string_view name);

// The two buttons of most questions, in either order. "OK" runs the action, "Cancel" only closes the dialog.
std::vector<DialogCallback> OkAndCancel(Action agreed);
std::vector<DialogCallback> CancelAndOk(Action agreed);

/// Asks the player a question, with a title, one or two texts and a row of buttons. A later dialog takes the place of
/// one that is open.
///
///     Page_Dialog::Show(title, text, CancelAndOk([] { Leave(); }));
///
/// The texts may have tags in them. So what other players have written goes through RichTextAbout.
class Page_Dialog final : public UIBase {
public:
    /// Opens the page with this question.
    static void Show(std::string title, std::string text, std::vector<DialogCallback> buttons,
                     std::optional<std::string> secondText = {});

    void OnCreate() override;
    /// The texts are localised already. The main one may have a picture in it; see TextTagHookManager.
    void Open(std::string title, std::string text, std::optional<std::string> secondText,
              const std::vector<DialogCallback>& buttons);

private:
    /// The labels of the buttons have the same name as the title, which is found before there are any.
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"}, Txt_SecondDesc{this, "Txt_SecondDesc"};
    View<Node> Tran_CloseBtn{this, "Tran_CloseBtn"};
    Strip<Com_DialogBtn> buttons_{this, "Tran_BtnArea"};
};

} // namespace game
