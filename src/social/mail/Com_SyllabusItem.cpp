/*
 * Draws one series of private letters as a row and reports the tag that the player picks for it.
 * The page calls FreshUI for each fill, which stores the id of the series and rebuilds the options
 * of the drop-down. The listener from OnCreate reads both later, so a pick belongs to the series
 * shown at that time.
 */
#include "social/mail/Com_SyllabusItem.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "tables/TablePictures.h"

namespace game {

ENGINE_COMPONENT(Com_SyllabusItem);

void ShowLetterHead(Ref<Image> image, int unitId) {
    // This also stays for a unit that the tables lack.
    ShowSprite(image, "atlas/head.bundle", "head_0002_down");
    if (unitId != 0) Util::SetCircularHead(image, unitId);
}

void Com_SyllabusItem::FreshUI(const PrivateLetterData& series, CurItemShowType mode, std::int64_t tagId,
                               bool isMarked) {
    seriesId_ = series.SeriesId;
    Txt_letterName->SetText(series.Title);
    Txt_letterTime->SetText(MiscUtil::TimestampToString(series.Time, MiscUtil::TIME_FORMAT2));
    ShowLetterHead(Img_head, series.HeadIconId);
    Tran_ChangeIcon->SetActive(series.Type == LetterType::AnonymousLetter);
    Img_new->SetActive(!series.IsRead);
    Img_red->SetActive(PrivateLetterManager::Instance().GetSeriseHaveAward(series));
    ShowStatus(PrivateLetterManager::CheckLetterRealStatus(series));

    // The time and the drop-down exclude each other: the mode Editor shows the drop-down, the
    // other modes the time.
    Txt_letterTime->Owner().SetActive(mode != CurItemShowType::Editor);
    Drop_Dropdown->Owner().SetActive(mode == CurItemShowType::Editor);
    Tran_TogItem->SetActive(mode == CurItemShowType::Clean);
    Img_SelectCheckmark->SetActive(isMarked);
    ShowTags(series.Type, tagId);
}

void Com_SyllabusItem::OnCreate() {
    WhileAlive().Listen(Drop_Dropdown->picked, [this](int option) {
        // An option is an index into tags_, so the list must stay in the order in which ShowTags
        // gave the names to the drop-down.
        if (tagPicked && option < std::ssize(tags_)) tagPicked(seriesId_, tags_[option]);
    });
}

void Com_SyllabusItem::ShowTags(LetterType type, std::int64_t tagId) {
    tags_ = PrivateLetterManager::Instance().GetTagList(type);
    // The entry for no tag takes option 0 and moves the others up by one. With the tags 7 and 9, a
    // tagId of 9 shows option 2, and an id that isn't in the list shows option 0.
    tags_.insert(tags_.begin(), PrivateLetterManager::NoTag(type));
    std::vector<std::string> names;
    std::ranges::transform(tags_, std::back_inserter(names), &TagData::TagName);
    Drop_Dropdown->SetOptions(std::move(names));
    const auto shown = std::ranges::find(tags_, tagId, &TagData::TagId);
    Drop_Dropdown->Show(shown == tags_.end() ? 0 : static_cast<int>(shown - tags_.begin()));
}

void Com_SyllabusItem::ShowStatus(pb::PrivateLetterStatus status) {
    if (status == pb::PRIVATE_LETTER_STATUS_COMPLETE) return Img_letterStage->Owner().SetActive(false);
    ShowSprite(Img_letterStage, atlas::kCourtyard,
               status == pb::PRIVATE_LETTER_STATUS_CAN_REPLY ? "13_ui_khf" : "13_ui_ddz");
}

} // namespace game
