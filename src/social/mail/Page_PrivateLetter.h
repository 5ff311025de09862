#pragma once
#include <map>
#include <set>

#include "social/mail/Com_LetterReader.h"
#include "social/mail/Com_SyllabusItem.h"
#include "social/mail/LetterTagItem.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The private letters: the two kinds with their tags on the left, the series in the middle, and the letters of the
/// selected series on the right.
class Page_PrivateLetter final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;
    void ListenToModel();

    // --- Kinds and tags ----------------------------------------------------------------------------------------------
    LetterType Type() const;
    /// The chosen tag of the current kind; 0 shows all series.
    std::int64_t& ChosenTag() { return chosenTags_[Type()]; }
    void OnTab();
    void FreshTag();
    void ChooseTag(std::int64_t tagId);
    void EditTags(bool edits);
    /// False, with a toast, while the player chooses series to delete.
    bool IsNotCleaning() const;

    // --- The series --------------------------------------------------------------------------------------------------
    /// Shows the tags, and the series in their order. With `fresh` the first series is selected.
    void OpenLetter(bool fresh);
    /// Shows the same series as they are now. No row moves under the finger, and the letter stays in front.
    void FreshInPlace();
    void ShowSeries(PrivateLetterManager::SeriesList series, Scroll scroll);
    void FillRow(Com_SyllabusItem& row, const PrivateLetterData& series);
    void OnSeriesTapped(const PrivateLetterData& series);
    void OnHeadTapped(const PrivateLetterData& series);
    void ToggleUnreadOnly();

    // --- The modes ---------------------------------------------------------------------------------------------------
    /// Forgets the marks and the picked tags of the mode before. The caller shows the series.
    void SetMode(CurItemShowType mode);
    /// Forgets the picks whose series or tag is gone.
    void DropLostPicks();
    void SendPickedTags();
    void DeleteMarked();

    Tabs tabs_{this, "Tran_Tabs"};
    View<Node> Img_AnonymousRed{this, "Img_Anonymous/Img_AnonymousRed"};
    View<Node> Img_RealNameRed{this, "Img_RealName/Img_RealNameRed"};
    Strip<LetterTagItem> tags_{this, "Tran_Tags"};
    View<ScrollView> Scro_Rect{this, "Scro_Rect"};
    View<Node> Tran_All{this, "Tran_All"}, Img_AllSelected{this, "Img_AllSelected"};
    View<Node> Btn_AddTag{this, "Btn_AddTag"}, Btn_EditTags{this, "Btn_EditTags"}, Img_Editing{this, "Img_Editing"},
        Img_Adding{this, "Img_Adding"};

    RowList<Com_SyllabusItem, PrivateLetterData> series_{this, "Tran_SyllabusParent", {.cell = {570, 150}}};
    View<Node> Tran_title{this, "Tran_title"}, Tran_SelectBg{this, "Tran_SelectBg"}, Img_Selected{this, "Img_Selected"};
    View<Text> Txt_LetterNum{this, "Txt_LetterNum"};
    View<Node> Tran_Bottombtn{this, "Tran_Bottombtn"};
    View<Node> Tran_Default{this, "Tran_Default"}, Tran_EditorBtn{this, "Tran_EditorBtn"};
    View<Node> Tran_ClearBtn{this, "Tran_ClearBtn"};
    View<Node> Tran_EditorSure{this, "Tran_EditorSure"}, Tran_CancleBtn{this, "Tran_CancleBtn"};
    View<Node> Tran_SureBtn{this, "Tran_SureBtn"};
    View<Node> Tran_Clear{this, "Tran_Clear"}, Tran_QuitBtn{this, "Tran_QuitBtn"};
    View<Node> Tran_DeleteBtn{this, "Tran_DeleteBtn"};
    View<Com_LetterReader> reader_{this, "Tran_LetterDesc"};

    CurItemShowType mode_ = CurItemShowType::Default;
    bool editsTags_ = false, unreadOnly_ = false;
    std::map<LetterType, std::int64_t> chosenTags_;
    /// The series that was selected last. In the mode Clean the list doesn't show it.
    int selectedSeries_ = 0;
    /// The tags that were picked in the mode Editor, and the marks of the mode Clean, by the ids of the series.
    std::map<int, std::int64_t> pickedTags_;
    std::set<int> marked_;
};

} // namespace game
