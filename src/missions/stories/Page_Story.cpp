/*
 * Shows the collection of stories in three lists, each filled from the selection in the one before
 * it. SelectType fills the chapters of a type and picks the newest, and ShowStories fills the
 * stories of the selected chapter. A tap on an unlocked story plays it, and at its end an unread
 * one is reported to the server. When the model then posts that a story was added or changed, Fill
 * draws all three lists again, without jumping to the newest chapter as SelectType does.
 */
#include "missions/stories/Page_Story.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "missions/model/LoadStoryData.h"
#include "missions/model/MissionDispatchers.h"
#include "missions/model/StoryManager.h"
#include "net/login/LoginDataManager.h"
#include "ui/kit/Toast.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

/// The stories of a role or a card are unlocked in any order. All others follow one another.
bool BelongsToUnit(const StoryChapterCSVDataInfo& chapter) { return chapter.Type == 2 || chapter.Type == 3; }

// A locked story is not played; a toast gives the condition for unlocking it instead.
void PlayFromCollection(const StoryCSVDataInfo* row) {
    if (!StoryManager::Instance().GetStory(row->ID))
        return prompts::toast(StoryManager::Instance().GetStoryConditionStr(row->ID));
    // Only the id is captured, and the story is looked up again after the play. One that is
    // complete by then, as on a second viewing, is not reported again.
    const auto report = [id = row->ID] {
        const auto* story = StoryManager::Instance().GetStory(id);
        if (story && story->Status != pb::STORY_STATUS_COMPLETE) StoryRequestDispatcher::Instance().sendReadStory(id);
    };
    // A skipped story is reported like one that was watched to its end.
    LoadStoryData::Instance().PlayStory(row->DramaId,
                                        [report](bool /*skipped*/) { LoginDataManager::Instance().WhenLetIn(report); });
}

} // namespace

void Com_StoryType::Refresh(const StoryTypeCSVDataInfo& type, bool selected) {
    Txt_Name->SetText(type.Name);
    Txt_Name->SetColor(selected ? colors::kText : colors::kSoft);
    Img_Select->SetActive(selected);
    Img_RedPoint->SetActive(StoryManager::Instance().HaveUnlockStorysByType(type.Type));
}
ENGINE_COMPONENT(Com_StoryType);

void Com_StoryChapter::Refresh(const StoryChapterCSVDataInfo& chapter, bool selected) {
    const auto& stories = StoryManager::Instance();
    // A chapter with a RoleId of 0, or one whose unit has no asset info, shows the book instead of
    // a portrait.
    const auto unit = chapter.RoleId != 0 ? AnimationUtil::GetAssetInfo(chapter.RoleId, 0) : std::nullopt;
    Img_Book->SetActive(!unit);
    ShowSprite(Img_Portrait, unit ? unit->BundlePortraitRes : "", unit ? unit->PortraitRes : "");
    Txt_Name->SetText(chapter.Name);
    Util::SetActive(Txt_Detail, BelongsToUnit(chapter));
    // The total counts locked stories too: with 3 of 8 unlocked the text is given "3/8".
    const auto all = StoryCSVData::Instance().FindStoryList(chapter.ChapterId).size();
    LocalizationManager::SetFormatTextDesc(Txt_Detail, "UNLOCK_STORY_TERM",
                                           fmt::format("{}/{}", stories.UnlockCount(chapter.ChapterId), all));
    Img_Select->SetActive(selected);
    Img_RedPoint->SetActive(stories.HaveUnlockStorys(chapter.ChapterId));
}
ENGINE_COMPONENT(Com_StoryChapter);

void Com_StoryContent::Refresh(const StoryCSVDataInfo& row) {
    const auto* story = StoryManager::Instance().GetStory(row.ID);
    // A locked story is neither unread nor read, so at most one of the two holds.
    const bool unread = story && story->Status == pb::STORY_STATUS_UNLOCK, read = story && !unread;
    Txt_Name->SetText(std::string(row.Name) + std::string(row.DetailName));
    Txt_Name->SetColor(unread ? colors::kGold : read ? colors::kText : colors::kSoft);
    Img_Locked->SetActive(!story);
    Img_Unread->SetActive(unread);
    Img_Read->SetActive(read);
    Tran_New->SetActive(unread);

    // The reward disappears once the story has been read, and a row whose rewards include no
    // special resource shows none at all.
    const auto* reward = row.reward() && !read ? row.reward()->FindOne(pb::RESOURCE_SPECIAL) : nullptr;
    Util::SetActive(Tran_Reward, reward != nullptr);
    if (!reward) return;
    // The reward of a locked story is shown half transparent, as a preview.
    Tran_Reward->SetAlpha(story ? 1 : 0.5f);
    ShowSmallIcon(Img_Reward, pb::RESOURCE_SPECIAL, reward->ItemId);
    Txt_Reward->SetText(fmt::format("x{}", reward->Num));
}
ENGINE_COMPONENT(Com_StoryContent);

void Page_Story::OnCreate() {
    types_.Bind([this](Com_StoryType& row, const StoryTypeCSVDataInfo* type, int index) {
        row.Refresh(*type, types_.IsSelected(index));
    });
    types_.OnTap([this](const StoryTypeCSVDataInfo*, int index) { SelectType(index); }, {});
    chapters_.Bind([this](Com_StoryChapter& row, const StoryChapterCSVDataInfo* chapter, int index) {
        row.Refresh(*chapter, chapters_.IsSelected(index));
    });
    chapters_.OnTap(
        [this](const StoryChapterCSVDataInfo* chapter) {
            // The selection must change before ShowStories, which reads the selected chapter from
            // the list.
            chapters_.Select(chapter->ChapterId);
            ShowStories();
        },
        {});
    stories_.Bind([](Com_StoryContent& row, const StoryCSVDataInfo* story) { row.Refresh(*story); });
    stories_.OnTap(&PlayFromCollection, {});
}

void Page_Story::BeginVisit() {
    types_.Show(StoryTypeCSVData::Instance().mDataInfoHash());
    // A tab outside the list falls back to the first: with four types the indices 0 to 3 are kept,
    // and 4 becomes 0.
    const int wanted = static_cast<int>(willOpenStoryType_);
    SelectType(wanted < types_.Count() ? wanted : 0);
}

void Page_Story::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Story_Page"});
    FillAfter({SharedEventMsg::ADD_STORY_MSG, SharedEventMsg::STORY_STATUS_MSG});
}

void Page_Story::Fill() {
    types_.Refill();
    if (const auto type = types_.SelectedRecord())
        chapters_.Show(StoryManager::Instance().Chapters((*type)->Type), &StoryChapterCSVDataInfo::ChapterId);
    // A refill can leave no chapter selected, and the first one is then taken so that the story
    // column has something to show.
    if (!chapters_.Selected()) chapters_.SelectAt(0);
    ShowStories();
    EventManager::Instance().PostNotification(SharedEventMsg::HANDBOOK_MEMORY_RP_REFRESH_MSG);
}

void Page_Story::SelectType(int index) {
    types_.SelectAt(index);
    const auto type = types_.SelectedRecord();
    if (!type) return;
    const auto& stories = StoryManager::Instance();
    // The list must hold the chapters of the new type before one of them can be selected by its
    // id.
    chapters_.Show(stories.Chapters((*type)->Type), &StoryChapterCSVDataInfo::ChapterId, Scroll::ToEnd);
    // The newest chapter is the one with the highest id, which need not be the last row of the
    // table.
    if (const auto* newest = stories.GetNewStoryChapter((*type)->Type)) chapters_.Select(newest->ChapterId);
    ShowStories();
}

void Page_Story::ShowStories() {
    const auto* chapter = chapters_.SelectedRecord().value_or(nullptr);
    Tran_Chapter->SetActive(chapter != nullptr);
    if (chapter) Txt_ChapterName->SetText(std::string(chapter->Name));
    // Chapters of a unit list just their unlocked stories, while the others end with the first
    // locked one, which shows what comes next. Without a chapter the empty list clears the column.
    stories_.Show(
        chapter ? StoryManager::Instance().Storys(chapter->ChapterId, !BelongsToUnit(*chapter)) : StoryCSVData::Rows(),
        Scroll::ToEnd);
}
ENGINE_COMPONENT(Page_Story);

// The tab is handed to the page as it opens, and BeginVisit turns it into a selection.
void OpenStories(EStoryType tab) {
    UIManagerEx::Instance().OpenUI<Page_Story>([tab](Page_Story& page) { page.GoToStoryType(tab); });
}

} // namespace game
