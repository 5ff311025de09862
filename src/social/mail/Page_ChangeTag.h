#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The dialog that adds, renames or deletes a tag of the letters. It stays open until the server has agreed.
class Page_ChangeTag final : public UIBase {
public:
    static void Add(LetterType type);
    static void Rename(const TagData& tag);
    static void Delete(const TagData& tag);

private:
    struct Question {
        std::string title, button;
        /// The name to begin with, or without an input field the question.
        std::string content;
        std::string tips{};
        /// The kind of tags among which the name has to be new. Default has no input field.
        LetterType type = LetterType::Default;
        std::function<void(const std::string& name)> confirmed;
    };

    static void Ask(Question question);
    void OnCreate() override;
    void OnOpenUI() override;
    bool UsesInput() const { return question_.type != LetterType::Default; }
    void Confirm();

    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_Context{this, "Txt_Context"}, Txt_tips{this, "Txt_tips"};
    View<InputField> Inp_Input{this, "Inp_Input"};
    View<Node> Tran_CancleBtn{this, "Tran_CancleBtn"}, Tran_ChangeBtn{this, "Tran_ChangeBtn"};
    View<Text> Txt_ChangeBtn{this, "Txt_ChangeBtn"};
    Question question_;
};

} // namespace game
