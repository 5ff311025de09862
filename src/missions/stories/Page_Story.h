#pragma once
#include "engine/ui/Canvas.h"
#include "missions/Open.h"
#include "tables/system/Story.h"
#include "ui/kit/RowList.h"

namespace game {

/// A tab of the collection.
class Com_StoryType final : public UIBase {
public:
    void Refresh(const StoryTypeCSVDataInfo& type, bool selected);

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_Select{this, "Img_Select"}, Img_RedPoint{this, "Img_RedPoint"};
};

/// A chapter. That of a unit shows its portrait, and how many of its stories are unlocked.
class Com_StoryChapter final : public UIBase {
public:
    void Refresh(const StoryChapterCSVDataInfo& chapter, bool selected);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Detail{this, "Txt_Detail"};
    View<Image> Img_Portrait{this, "Img_Portrait"};
    View<Node> Img_Book{this, "Img_Book"}, Img_Select{this, "Img_Select"}, Img_RedPoint{this, "Img_RedPoint"};
};

/// A story that is locked, new or read. Its reward is shown until it has been read.
class Com_StoryContent final : public UIBase {
public:
    void Refresh(const StoryCSVDataInfo& row);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Reward{this, "Txt_Reward"};
    View<Image> Img_Reward{this, "Img_Reward"};
    View<FadeGroup> Tran_Reward{this, "Tran_Reward"};
    View<Node> Img_Locked{this, "Img_Locked"}, Img_Unread{this, "Img_Unread"}, Img_Read{this, "Img_Read"};
    View<Node> Tran_New{this, "Tran_New"};
};

/// The collection of stories in three columns: types, their open chapters, and the stories of a chapter.
class Page_Story final : public UIBase {
public:
    /// The tab with which the visit begins.
    void GoToStoryType(EStoryType type) { willOpenStoryType_ = type; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    /// Shows the newest chapter of a type.
    void SelectType(int index);
    void ShowStories();

    RowList<Com_StoryType, const StoryTypeCSVDataInfo*> types_{this, "List_Types", {.cell = {280, 112}}};
    RowList<Com_StoryChapter, const StoryChapterCSVDataInfo*> chapters_{this, "List_Chapters", {.cell = {560, 160}}};
    RowList<Com_StoryContent, const StoryCSVDataInfo*> stories_{this, "List_Stories", {.cell = {1240, 120}}};
    View<Node> Tran_Chapter{this, "Tran_Chapter"};
    View<Text> Txt_ChapterName{this, "Txt_ChapterName"};
    EStoryType willOpenStoryType_ = EStoryType::Main;
};

} // namespace game
