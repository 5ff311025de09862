/*
 * Shows one tag with a shortened name and one button, and opens the dialog that renames or deletes
 * its stored copy of the tag.
 */
#include "social/mail/LetterTagItem.h"

#include "engine/base/Text.h"
#include "social/mail/Page_ChangeTag.h"

namespace game {

ENGINE_COMPONENT(LetterTagItem);

void LetterTagItem::FreshUI(const TagData& tag, bool isChosen, bool isEdited) {
    constexpr int kShownCharacters = 5;
    tag_ = tag;
    // Cuts by characters, not bytes. A name of five characters stays whole, while "abcdef" becomes
    // "abcde...".
    const std::string start(utf8::First(tag.TagName, kShownCharacters));
    Txt_Item->SetText(start == tag.TagName ? start : start + "...");
    Img_SeletctType->SetActive(isChosen);
    Img_Editor->SetActive(isEdited);
    Img_Close->SetActive(!isEdited);
}

void LetterTagItem::OnCreate() {
    Tap(Img_Editor, [this] { Page_ChangeTag::Rename(tag_); });
    Tap(Img_Close, [this] {
        if (const auto notify = deleting) notify(); // a copy, since the page fills this row again
        Page_ChangeTag::Delete(tag_);
    });
}

} // namespace game
