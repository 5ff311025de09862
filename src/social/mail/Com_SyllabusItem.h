#pragma once
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/lists/ListViewSelectors.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The mode of the letter page: reading, filing series under tags, or choosing series to delete.
enum class CurItemShowType { Default, Editor, Clean };

/// Shows the portrait of a unit, or for 0 that of an unknown writer.
void ShowLetterHead(Ref<Image> image, int unitId);

/// A series in the list of the letter page.
class Com_SyllabusItem final : public UIBase, public IListViewSelector {
public:
    /// `tagId` is the tag that the drop-down shows, and `isMarked` the tick of the mode Clean.
    void FreshUI(const PrivateLetterData& series, CurItemShowType mode, std::int64_t tagId, bool isMarked);
    void SelectItem(bool isSelect) override { Img_Select->SetActive(isSelect); }

    /// Called when the player picks a tag. Set by the page.
    std::function<void(int seriesId, const TagData& tag)> tagPicked;
    View<Node> Tran_ChangeIcon{this, "Tran_ChangeIcon"};

private:
    void OnCreate() override;
    void ShowTags(LetterType type, std::int64_t tagId);
    void ShowStatus(pb::PrivateLetterStatus status);

    View<Node> Img_Select{this, "Img_Select"}, Img_new{this, "Img_new"}, Img_red{this, "Img_red"};
    View<Image> Img_head{this, "Img_head"}, Img_letterStage{this, "Img_letterStage"};
    View<Text> Txt_letterName{this, "Txt_letterName"}, Txt_letterTime{this, "Txt_letterTime"};
    View<DropDown> Drop_Dropdown{this, "Drop_Dropdown"};
    View<Node> Tran_TogItem{this, "Tran_TogItem"}, Img_SelectCheckmark{this, "Img_SelectCheckmark"};
    int seriesId_ = 0;
    /// The options of the drop-down.
    std::vector<TagData> tags_;
};

} // namespace game
