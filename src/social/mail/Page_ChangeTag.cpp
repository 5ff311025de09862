/*
 * Asks for the name of a new or renamed tag, or for consent to delete one. Add, Rename and Delete
 * each describe their case as a Question, and Ask opens the one page with it. OnOpenUI lays the
 * page out from the question, and Confirm checks a typed name before it runs the stored action.
 * That action only sends a request; the events for a changed tag list close the page.
 */
#include "social/mail/Page_ChangeTag.h"

#include "framework/base/SharedEventMsg.h"
#include "social/model/PrivateLetterDispatcher.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_ChangeTag);

void Page_ChangeTag::Add(LetterType type) {
    constexpr int kMostTags = 10;
    const auto count = std::ssize(PrivateLetterManager::Instance().GetTagList(type));
    // With ten tags no dialog opens, so a caller can't assume that the page is there after Add.
    if (count >= kMostTags) return Toast("ui_private_letter_server_error5");
    // The proposed name is formatted with the next number, so 3 tags give 4. After a deletion that
    // number may be in use already, which Confirm finds out.
    Ask({.title = LocalizationManager::GetLocalString("ui_private_letter_addtag_title"),
         .button = LocalizationManager::GetLocalString("ui_private_letter_addtag_addbtn"),
         .content = LocalizationManager::GetFormatLocalString("ui_private_letter_addtag_content", count + 1),
         .type = type,
         .confirmed = [type](auto& name) { PrivateLetterDispatcher::Instance().SendAddPrivateLetterTag(name, type); }});
}

void Page_ChangeTag::Rename(const TagData& tag) {
    // The action runs long after this call has returned, so it holds a copy of the id and not the
    // reference to the tag.
    const auto id = tag.TagId;
    Ask({.title = LocalizationManager::GetLocalString("ui_private_letter_changetag_title"),
         .button = LocalizationManager::GetLocalString("ui_private_letter_changetag_btn"),
         .content = tag.TagName,
         .type = tag.TagType,
         .confirmed = [id](auto& name) { PrivateLetterDispatcher::Instance().SendEditorTageName(id, name); }});
}

void Page_ChangeTag::Delete(const TagData& tag) {
    // The type is left at Default, which hides the input field and skips the checks of the name.
    // The action ignores the name it gets.
    Ask({.title = LocalizationManager::GetLocalString("ui_private_letter_deletetag_title"),
         .button = LocalizationManager::GetLocalString("ui_private_letter_delete"),
         .content = LocalizationManager::GetLocalString("ui_private_letter_deletetag_content"),
         .tips = LocalizationManager::GetLocalString("ui_private_letter_deletetag_content1"),
         .confirmed = [id = tag.TagId](auto&) { PrivateLetterDispatcher::Instance().SendDeleteLetterTag(id); }});
}

void Page_ChangeTag::Ask(Question question) {
    UIManagerEx::Instance().OpenUI<Page_ChangeTag>([question](Page_ChangeTag& page) { page.question_ = question; });
}

void Page_ChangeTag::OnCreate() {
    Tap(Tran_CancleBtn, [this] { Close(); });
    Tap(Tran_ChangeBtn, [this] { Confirm(); });
}

void Page_ChangeTag::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    for (const auto event : {PRIVATELETTER_ADD_TAG, PRIVATELETTER_CHANGE_TAG, PRIVATELETTER_DELETE_TAG})
        WhileOpen(event, [this] { Close(); });
    Txt_Desc->SetText(question_.title);
    Txt_ChangeBtn->SetText(question_.button);
    Inp_Input->Owner().SetActive(UsesInput());
    // Without an input field the text is emptied, so that no name from an earlier question is left
    // in it.
    Inp_Input->SetText(UsesInput() ? question_.content : "");
    Txt_Context->Owner().SetActive(!UsesInput());
    Txt_Context->SetText(question_.content);
    Txt_tips->SetText(question_.tips);
}

void Page_ChangeTag::Confirm() {
    const std::string name = Inp_Input->GetText();
    if (UsesInput()) {
        if (CheckIncorrect(name, /*isCheck=*/false)) return;
        const auto tags = PrivateLetterManager::Instance().GetTagList(question_.type);
        // Names have to be unique within one kind of tags. A tag that is being renamed is in this
        // list too, so its unchanged name is refused.
        if (std::ranges::count(tags, name, &TagData::TagName) > 0) return FixedToast("标签名已被使用，请输入其它的");
    }
    if (question_.confirmed) question_.confirmed(name);
}

} // namespace game
