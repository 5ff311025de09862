/*
 * Runs the page of the private letters: it filters the series by kind, tag and unread state, and
 * shows the selected one in the reader. Most changes follow one path: a tap or an event sets the
 * state, SetMode clears what belongs to the old mode, and OpenLetter redraws tags, rows and reader
 * from the model. Picked tags and deletion marks live in the page, by series id, until a button
 * sends them. The requests change nothing here; the events in ListenToModel bring the results.
 */
#include "social/mail/Page_PrivateLetter.h"

#include "common/model/Guards.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "social/mail/Page_ChangeLetterHead.h"
#include "social/mail/Page_ChangeTag.h"
#include "social/model/PrivateLetterDispatcher.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Page_PrivateLetter);

namespace {

void AskToDeleteSeries(std::string question, std::string buttonKey, Action confirmed) {
    Page_Dialog::Show(LocalizationManager::GetLocalString("ui_private_letter_delete_title"), std::move(question),
                      {{std::move(buttonKey), [confirmed](auto) { confirmed(); }, true}, {"ui_private_letter_cancle"}});
}

} // namespace

void Page_PrivateLetter::OnCreate() {
    tabs_.Load([this](int) { OnTab(); });
    // 0 stands for all series and isn't looked up as a tag.
    Tap(Tran_All, kPlain, [this] { ChooseTag(0); });
    Tap(Btn_AddTag, [this] {
        if (!IsNotCleaning()) return;
        EditTags(false);
        Page_ChangeTag::Add(Type());
        // Add may refuse with a toast instead of opening its dialog, so the highlight depends on
        // whether the dialog is really there.
        Img_Adding->SetActive(UIManagerEx::Instance().checkTargetUIActive<Page_ChangeTag>());
    });
    Tap(Btn_EditTags, [this] {
        if (IsNotCleaning()) EditTags(!editsTags_);
    });

    series_.Bind([this](Com_SyllabusItem& row, const PrivateLetterData& series) { FillRow(row, series); });
    series_.Prepare([this](Com_SyllabusItem& row) {
        // A pick is only noted here, and sent by SendPickedTags. FillRow reads it back, so it
        // survives a refill of the row.
        row.tagPicked = [this](int seriesId, const TagData& tag) { pickedTags_[seriesId] = tag.TagId; };
    });
    series_.OnTap([this](const PrivateLetterData& series) { OnSeriesTapped(series); });
    series_.OnTap(&Com_SyllabusItem::Tran_ChangeIcon,
                  [this](const PrivateLetterData& series) { OnHeadTapped(series); });
    Tap(Tran_SelectBg, kPlain, [this] { ToggleUnreadOnly(); });

    // Each of these buttons discards picks and marks, even when its mode is already on. The rows
    // are then filled again for the mode, with the selected series kept.
    const auto enters = [this](AnyNode button, CurItemShowType mode) {
        Tap(button, [this, mode] {
            SetMode(mode);
            OpenLetter(false);
        });
    };
    enters(Tran_EditorBtn, CurItemShowType::Editor);
    enters(Tran_ClearBtn, CurItemShowType::Clean);
    enters(Tran_CancleBtn, CurItemShowType::Default);
    enters(Tran_QuitBtn, CurItemShowType::Default);
    Tap(Tran_SureBtn, [this] { SendPickedTags(); });
    Tap(Tran_DeleteBtn, [this] { DeleteMarked(); });

    reader_->touched = [this] { EditTags(false); };
    // The editing of the tags ends even when the answer is no because series are being chosen for
    // deletion.
    reader_->mayAct = [this] {
        EditTags(false);
        return IsNotCleaning();
    };
}

void Page_PrivateLetter::OnOpenUI() {
    UIBase::OnOpenUI();
    PrivateLetterManager::Instance().AddLetterData();
    ListenToModel();
    Img_Adding->SetActive(false);
    WhileOpen().Listen(EventManagerEx::Instance(), SharedEventMsg::MsgWindowHide, [this] {
        // The event comes for other windows too, so the highlight goes out only once the tag
        // dialog is no longer active.
        if (!UIManagerEx::Instance().checkTargetUIActive<Page_ChangeTag>()) Img_Adding->SetActive(false);
    });
    ShowTopBar(*this, {.title = "ui_private_letter_title"});
    // Forgotten before the first tab is selected, since OpenLetter filters by the chosen tag. A
    // kind without an entry starts at 0.
    chosenTags_.clear();
    reader_->Clear();
    tabs_.Select(0);
}

void Page_PrivateLetter::Fill() {
    // The picks are sorted out first, because the rows that OpenLetter fills read them. The mode
    // and the marks stay.
    DropLostPicks();
    OpenLetter(false);
}

void Page_PrivateLetter::OnCloseUI() {
    UIBase::OnCloseUI();
    reader_->Clear();
}

void Page_PrivateLetter::ListenToModel() {
    using namespace SharedEventMsg;
    for (const auto event : {PRIVATELETTER_ADD_TAG, PRIVATELETTER_UPDATA_TAG})
        WhileOpen(event, [this] {
            SetMode(CurItemShowType::Default);
            OpenLetter(false);
        });
    WhileOpen(PRIVATELETTER_DELETE_TAG, [this] {
        // The mode stays, and with it the picks that are still valid. If series 5 was picked for
        // tag 7 and series 6 for tag 9, deleting tag 7 drops only the first pick.
        ChosenTag() = 0;
        DropLostPicks();
        OpenLetter(true);
    });
    for (const auto event : {PRIVATELETTER_REPLY_SELECT, PRIVATELETTER_UPDATE_LETTER})
        WhileOpen(event, [this] { OpenLetter(true); });
    // These events keep the selection and the scroll position, unlike the ones above, which go
    // back to the first series.
    for (const auto event : {PRIVATELETTER_CHANGE_TAG, PRIVATELETTER_CHANGE_HEADICON})
        WhileOpen(event, [this] { OpenLetter(false); });
    WhileOpen(PRIVATELETTER_DELETE_SERIES, [this] {
        // Setting the same mode again empties the marks, so the ids of deleted series don't
        // linger, and the player can go on deleting.
        SetMode(CurItemShowType::Clean);
        // OpenLetter only hides the reader when no series is left, so the old letter is cleared
        // here.
        reader_->Clear();
        OpenLetter(true);
    });
    for (const auto event : {PRIVATELETTER_GET_REWARD, PRIVATELETTER_READ_STAGE})
        WhileOpen(event, [this] { FreshInPlace(); });
}

// --- Kinds and tags --------------------------------------------------------------------------------------------------

LetterType Page_PrivateLetter::Type() const {
    return tabs_.Selected() == 0 ? LetterType::AnonymousLetter : LetterType::RealNameLetter;
}

void Page_PrivateLetter::OnTab() {
    unreadOnly_ = false;
    SetMode(CurItemShowType::Default);
    OpenLetter(true);
    Scro_Rect->SetPosition({0, 1});
}

void Page_PrivateLetter::FreshTag() {
    Img_AllSelected->SetActive(ChosenTag() == 0);
    Img_Editing->SetActive(editsTags_);
    const auto fill = [this](LetterTagItem& row, const TagData& tag) {
        row.FreshUI(tag, tag.TagId == ChosenTag(), editsTags_);
        row.deleting = [this] { EditTags(false); };
    };
    tags_.Show(PrivateLetterManager::Instance().GetTagList(Type()), fill, [this](const TagData& tag) {
        // While tags are edited, a tap on the tag itself renames it. Otherwise a tap on the chosen
        // tag does nothing, as ChooseTag would reset the mode and scroll back to the start.
        if (editsTags_) return Page_ChangeTag::Rename(tag);
        if (tag.TagId != ChosenTag()) ChooseTag(tag.TagId);
    });
}

void Page_PrivateLetter::ChooseTag(std::int64_t tagId) {
    ChosenTag() = tagId;
    SetMode(CurItemShowType::Default);
    OpenLetter(true);
}

void Page_PrivateLetter::EditTags(bool edits) {
    // Many taps end the editing just in case, so the tags are drawn again only when the state
    // really changes.
    if (std::exchange(editsTags_, edits) != edits) FreshTag();
}

bool Page_PrivateLetter::IsNotCleaning() const {
    return Guards::Need(mode_ != CurItemShowType::Clean, "ui_private_Clean_Letter");
}

// --- The series ------------------------------------------------------------------------------------------------------

void Page_PrivateLetter::OpenLetter(bool fresh) {
    const auto& model = PrivateLetterManager::Instance();
    // A tag that is gone, or belongs to no tag of this kind, falls back to all series. This comes
    // first because both FreshTag and GetLetterList read the chosen tag.
    if (!std::ranges::count(model.GetTagList(Type()), ChosenTag(), &TagData::TagId)) ChosenTag() = 0;
    FreshTag();
    ShowSeries(model.GetLetterList(Type(), ChosenTag()), fresh ? Scroll::ToStart : Scroll::Stay);
    // The selection is made among the rows after the unread filter, so the reader can't open a
    // series that the list leaves out.
    const auto& shown = series_.Records();
    reader_->Active(!shown.empty());
    if (shown.empty()) return;
    auto selected = std::ranges::find(shown, selectedSeries_, &PrivateLetterData::SeriesId);
    // If 3, 8, 5 are shown and 8 was selected, `fresh` selects 3, and otherwise 8 stays. Once 8 is
    // gone, 3 is selected in both cases.
    if (fresh || selected == shown.end()) selected = shown.begin();
    selectedSeries_ = selected->SeriesId;
    mode_ == CurItemShowType::Clean ? series_.Select({}) : series_.Select(selectedSeries_);
    reader_->SetItemGrid(*selected);
}

void Page_PrivateLetter::FreshInPlace() {
    // Starts from the rows on show and not from GetLetterList, which could order them differently.
    // Each series is read again from the model, and one that no longer exists drops out.
    PrivateLetterManager::SeriesList list;
    for (const auto& shown : series_.Records())
        if (const auto* series = PrivateLetterManager::Instance().GetSeries(shown.SeriesId)) list.push_back(*series);
    ShowSeries(std::move(list), Scroll::Stay);
    // Only the rewards of the reader are renewed. SetItemGrid would put the series in anew.
    reader_->SetRewardItem();
}

void Page_PrivateLetter::ShowSeries(PrivateLetterManager::SeriesList series, Scroll scroll) {
    const auto& model = PrivateLetterManager::Instance();
    Img_AnonymousRed->SetActive(model.AnonymousRedLeatter());
    Img_RealNameRed->SetActive(model.RealNameRedLeatter());
    // A series that has been read still passes the filter while it holds a reward to claim.
    if (unreadOnly_)
        std::erase_if(series, [&](const auto& one) { return one.IsRead && !model.GetSeriseHaveAward(one); });

    const bool hasAny = !series.empty();
    // The number counts what the filter has left, and is taken before the list is moved away
    // below.
    Txt_LetterNum->SetText(LocalizationManager::GetFormatLocalString("ui_private_letter_num", std::ssize(series)));
    Tran_title->SetActive(hasAny || unreadOnly_);
    Img_Selected->SetActive(unreadOnly_);
    Tran_Bottombtn->SetActive(hasAny);
    series_.Show(std::move(series), &PrivateLetterData::SeriesId, scroll);
}

void Page_PrivateLetter::FillRow(Com_SyllabusItem& row, const PrivateLetterData& series) {
    // A pick that hasn't been sent goes before the stored tag: a series with tag 4 and a pick of 9
    // shows 9.
    const auto picked = pickedTags_.find(series.SeriesId);
    row.FreshUI(series, mode_, picked == pickedTags_.end() ? series.TagId : picked->second,
                marked_.contains(series.SeriesId));
}

void Page_PrivateLetter::OnSeriesTapped(const PrivateLetterData& series) {
    EditTags(false);
    const int id = series.SeriesId;
    if (mode_ == CurItemShowType::Clean) {
        // The first tap on series 12 finds nothing to erase and marks it, and the second removes
        // the mark. The refill draws the tick. In this mode a tap neither opens the series nor
        // reports it as read.
        if (marked_.erase(id) == 0) marked_.insert(id);
        return series_.Refill();
    }
    // Comes before the comparison below, because OpenLetter selects a series without reporting it
    // as read. A tap on that selected series still has to send this.
    if (!series.IsRead) PrivateLetterDispatcher::Instance().SendReadPrivateLetter(id);
    // For the series that is already selected the reader is left alone, so the player keeps his
    // place.
    if (std::exchange(selectedSeries_, id) == id) return;
    series_.Select(id);
    reader_->SetItemGrid(series);
}

void Page_PrivateLetter::OnHeadTapped(const PrivateLetterData& series) {
    // While series are being chosen for deletion, the portrait counts as a part of the row and
    // toggles the mark.
    if (mode_ == CurItemShowType::Clean) return OnSeriesTapped(series);
    EditTags(false);
    UIManagerEx::Instance().OpenUI<Page_ChangeLetterHead>(
        [unitId = series.HeadIconId, id = series.SeriesId](auto& page) { page.SetPageData(unitId, id); });
}

void Page_PrivateLetter::ToggleUnreadOnly() {
    if (!IsNotCleaning()) return;
    // Set without EditTags, since OpenLetter draws the tags again anyway.
    editsTags_ = false;
    unreadOnly_ = !unreadOnly_;
    OpenLetter(true);
}

// --- The modes -------------------------------------------------------------------------------------------------------

void Page_PrivateLetter::SetMode(CurItemShowType mode) {
    mode_ = mode;
    editsTags_ = false;
    // Picks and marks are valid for one mode and one kind of letters. OnTab relies on this,
    // because SendPickedTags gives all picks the type of the current tab.
    pickedTags_.clear();
    marked_.clear();
    Tran_Default->SetActive(mode == CurItemShowType::Default);
    Tran_EditorSure->SetActive(mode == CurItemShowType::Editor);
    Tran_Clear->SetActive(mode == CurItemShowType::Clean);
}

void Page_PrivateLetter::DropLostPicks() {
    const auto& model = PrivateLetterManager::Instance();
    const auto tags = model.GetTagList(Type());
    std::erase_if(pickedTags_, [&](const auto& picked) {
        const auto& [seriesId, tagId] = picked;
        // A pick of 0 takes the series out of its tag, so it needs no entry in the list and lasts
        // as long as the series.
        return !model.GetSeries(seriesId) || (tagId != 0 && !std::ranges::count(tags, tagId, &TagData::TagId));
    });
}

void Page_PrivateLetter::SendPickedTags() {
    EditTags(false);
    std::vector<pb::MsgUpdateSeriesTag> changes;
    // The picks aren't cleared after sending; the next SetMode does that.
    for (const auto& [seriesId, tagId] : pickedTags_) {
        auto& change = changes.emplace_back();
        change.set_series_id(seriesId);
        change.set_tag_id(tagId);
        change.set_tag_type(static_cast<int>(Type()));
    }
    PrivateLetterDispatcher::Instance().SendPrivateLetterChangeTag(changes);
}

void Page_PrivateLetter::DeleteMarked() {
    EditTags(false);
    std::vector<int> ids;
    bool losesRewards = false;
    // Goes through the rows on show and not through the marks, so a marked series that is no
    // longer listed isn't deleted.
    for (const auto& series : series_.Records()) {
        if (!marked_.contains(series.SeriesId)) continue;
        ids.push_back(series.SeriesId);
        losesRewards |= PrivateLetterManager::Instance().GetSeriseHaveAward(series);
    }
    if (ids.empty()) return Toast("ui_private_letter_delete_tips");

    // The ids are copied into the action, since the player answers the dialog after this function
    // has returned.
    const Action send = [ids] { PrivateLetterDispatcher::Instance().SendDeletePrivateSeries(ids); };
    const Action askAgain = [send] {
        AskToDeleteSeries(LocalizationManager::GetLocalString("ui_private_letter_second_delete_content"),
                          "ui_private_letter_sure", send);
    };
    // One reward among the marked series is enough for a second question. If 4 and 9 are marked
    // and only 9 holds a reward, confirming the first dialog opens another, and only that one
    // sends both ids.
    AskToDeleteSeries(LocalizationManager::GetLocalString("ui_private_letter_delete_content"),
                      "ui_private_letter_delete", losesRewards ? askAgain : send);
}

} // namespace game
