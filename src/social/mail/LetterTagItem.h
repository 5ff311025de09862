#pragma once
#include "engine/ui/Text.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A tag in the left column of the letter page. Its button deletes it, or renames it while the tags are edited.
class LetterTagItem final : public UIBase {
public:
    void FreshUI(const TagData& tag, bool isChosen, bool isEdited);

    /// Called before the dialog that deletes the tag opens. Set by the page.
    Action deleting;

private:
    void OnCreate() override;

    View<Text> Txt_Item{this, "Txt_Item"};
    View<Node> Img_SeletctType{this, "Img_SeletctType"}, Img_Editor{this, "Img_Editor"}, Img_Close{this, "Img_Close"};
    TagData tag_;
};

} // namespace game
