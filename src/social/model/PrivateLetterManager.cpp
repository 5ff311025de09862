/*
 * Turns the server's messages about private letters into the series, tags and chains of letters
 * that pages read. Messages update the series, the tags and the set of unlocked ids; when letters
 * are unlocked, Rebuild follows the table from each series' first letter to derive its letters,
 * title and status. So Unlock has to run before Rebuild. A letter that follows a wait is kept in
 * `awaited_` until AddLetterData releases it. Lists and red points are worked out on each call,
 * because the time to reply passes without a message.
 */
#include "social/model/PrivateLetterManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/TimeTexts.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

/// Every number but that of anonymous letters stands for real names.
LetterType LetterTypeOf(int number) {
    return number == static_cast<int>(LetterType::AnonymousLetter) ? LetterType::AnonymousLetter
                                                                   : LetterType::RealNameLetter;
}

TagData MakeTag(const pb::MsgCustomTag& tag) { return {tag.tag_id(), tag.tag_name(), LetterTypeOf(tag.tag_type())}; }

// A series without letters stays in `series_` but is left out of lists and red points.
bool IsListedAs(const PrivateLetterData& series, LetterType type) {
    return series.Type == type && !series.Letters.empty();
}

/// Takes all of the record but the status in force.
void UpdateSeries(PrivateLetterData& series, const pb::MsgPrivateLetterSeries& record) {
    series.HeadIconId = record.unit_id();
    series.TagId = record.tag_id();
    series.NextLetterStatus = record.status();
    series.Time = record.time();
    series.IsRead = record.read();
    series.FirstLetter = record.first_letter_id();
}

} // namespace

PrivateLetterManager::SeriesList PrivateLetterManager::GetLetterList(LetterType type, std::int64_t tagId) const {
    // The keys depend on the clock, so each is worked out once. The largest key comes first.
    using Key = std::tuple<bool, bool, bool, std::int64_t, std::int64_t>;
    std::map<Key, const PrivateLetterData*, std::greater<>> sorted;
    for (const auto& series : series_) {
        if (!IsListedAs(series, type) || (tagId != 0 && series.TagId != tagId)) continue;
        // True sorts above false, so an unread series without a reward precedes a read one with a
        // reward. The negated id puts the smaller id first on a tie (-3 is above -7) and keeps the
        // keys distinct; with equal keys one series would overwrite another in the map.
        const Key key(!series.IsRead, GetSeriseHaveAward(series), IsLetterCanReply(series), series.Time,
                      -std::int64_t{series.SeriesId});
        sorted[key] = &series;
    }
    SeriesList list;
    for (const auto& [key, series] : sorted) list.push_back(*series);
    return list;
}

const PrivateLetterData* PrivateLetterManager::GetSeries(int seriesId) const {
    return FindById(series_, seriesId, &PrivateLetterData::SeriesId);
}

void PrivateLetterManager::AddLetterData() {
    // Needed because Rebuild without an argument puts the next status of the series in force,
    // which mustn't happen merely because the page was opened.
    if (awaited_.empty()) return;
    for (const int id : std::exchange(awaited_, {})) Unlock(id);
    Rebuild();
}

bool PrivateLetterManager::HoldsLetterBack(int seriesId) const {
    return std::ranges::any_of(awaited_, [this, seriesId](int id) {
        const auto* letter = PrivateLetterCSVData::Instance().Lookup(id);
        // `awaited_` isn't cleared by RecivePrivateLetterInit, so it can still name a letter which
        // that message has unlocked.
        return letter && letter->SeriesId == seriesId && !unlocked_.contains(id); // a new connection may have shown it
    });
}

std::vector<TagData> PrivateLetterManager::GetTagList(LetterType type) const {
    std::vector<TagData> tags;
    std::ranges::copy_if(tags_, std::back_inserter(tags), [type](const TagData& tag) { return tag.TagType == type; });
    return tags;
}

TagData PrivateLetterManager::NoTag(LetterType type) {
    return {0, LocalizationManager::GetLocalString("ui_private_letter_no_tag"), type};
}

TagData PrivateLetterManager::TagOf(const PrivateLetterData& series) const {
    // A tag of the other kind counts as none, just like a deleted one.
    const auto* tag = FindTag(series.TagId, series.Type);
    return tag ? *tag : NoTag(series.Type);
}

// Looks at the chain in Letters, so an unlocked letter outside it doesn't count. The result
// changes as soon as ReceivePrivateLetterReward notes the id.
bool PrivateLetterManager::GetSeriseHaveAward(const PrivateLetterData& series) const {
    return std::ranges::any_of(series.Letters,
                               [this](const auto* letter) { return *letter->Reward && !HasGotAward(letter->ID); });
}

bool PrivateLetterManager::IsLetterCanReply(const PrivateLetterData& series) {
    return IsLetterStatusCanReply(series) && IsLetterTimeCanReply(series);
}

bool PrivateLetterManager::IsLetterStatusCanReply(const PrivateLetterData& series) {
    return series.LetterStatus == pb::PRIVATE_LETTER_STATUS_CAN_REPLY;
}

bool PrivateLetterManager::IsLetterTimeCanReply(const PrivateLetterData& series) {
    const auto interval = *DiscreteCSVData::Instance().PRIVATE_LETTER_REPLY_INTER_MINUTE * MiscUtil::MILLIS_PER_MINUTE;
    // Time is in milliseconds. With an interval of 5 minutes, or 300000 ms, a series last changed
    // at 1000000 can be answered from 1300000 on, that moment included. No event marks it.
    return MiscUtil::CurrentTimestap() - interval >= series.Time;
}

pb::PrivateLetterStatus PrivateLetterManager::CheckLetterRealStatus(const PrivateLetterData& series) {
    // LetterStatus itself stays as it is, so the shown status changes by itself when the interval
    // has passed.
    const bool isTooEarly = IsLetterStatusCanReply(series) && !IsLetterTimeCanReply(series);
    return isTooEarly ? pb::PRIVATE_LETTER_STATUS_WAIT : series.LetterStatus;
}

void PrivateLetterManager::RecivePrivateLetterInit(const pb::S2CNotifyPrivateLetterInit& init) {
    tags_.clear();
    // The tags come before the series, because AddSeries looks up the tag to learn a series' kind.
    std::ranges::transform(init.tags(), std::back_inserter(tags_), MakeTag);
    std::ranges::stable_sort(tags_, {}, &TagData::TagId);
    series_.clear();
    for (const auto& record : init.series()) AddSeries(record);

    // Both must be cleared together: Unlock skips ids it finds in `unlocked_`, so their rows would
    // never be listed again.
    unlocked_.clear();
    unlockedRows_.clear();
    for (const int id : init.letter_id()) Unlock(id);
    rewarded_ = {init.rewarded().begin(), init.rewarded().end()};
    Rebuild();
}

void PrivateLetterManager::ReciveAddPrivateLetterSeries(const pb::S2CNotifyAddPrivateLetterSeries& added) {
    // Doesn't rebuild, so a new series has no letters and stays unlisted until letters are next
    // unlocked.
    if (added.has_series()) AddSeries(added.series());
}

void PrivateLetterManager::ReciveAddPrivateLetter(const pb::S2CNotifyAddPrivateLetter& added) {
    const int id = added.letter_id();
    const auto* letter = PrivateLetterCSVData::Instance().Lookup(id);
    const bool startsWait = letter && letter->WaitReplayId != 0;
    // Suppose letter 10 waits for 11. When 10 arrives, 11 is noted here, 10 is shown and its
    // series is set to waiting. When 11 arrives, the check below returns without an event, and 11
    // appears with the next AddLetterData.
    if (startsWait) awaited_.insert(letter->WaitReplayId);
    if (awaited_.contains(id)) return;

    Unlock(id);
    Rebuild(startsWait ? letter : nullptr);
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_UPDATE_LETTER);
}

void PrivateLetterManager::RecivePrivateLetterSeriesChange(const pb::S2CNotifyPrivateLetterSeriesChange& change) {
    auto* series = ExpectSeries(change.series().series_id());
    if (!series) return;
    UpdateSeries(*series, change.series());
    // Normally the new status waits for the next letter, so that it doesn't show ahead of it.
    // Rebuild skips series without a first letter, so for them it has to be applied here.
    if (series->FirstLetter == PrivateLetterData::kNoLetter) series->LetterStatus = series->NextLetterStatus;
}

void PrivateLetterManager::ReceivePrivateLetterReadStatusChange(
    const pb::S2CNotifyPrivateLetterReadStatusChange& change) {
    if (auto* series = ExpectSeries(change.serial_id())) series->IsRead = change.read();
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_READ_STAGE);
}

void PrivateLetterManager::ReceivePrivateLetterSeriesFirstLetterChange(
    const pb::S2CNotifyPrivateLetterSeriesFirstLetterChange& change) {
    // Takes effect on Letters at the next Rebuild. Unknown series are passed over without an
    // error.
    for (const auto& entry : change.letter())
        if (auto* series = FindSeries(entry.serial_id())) series->FirstLetter = entry.first_letter_id();
}

void PrivateLetterManager::ReciveUpdateSeriesHeadId(const pb::ResUpdatePrivateLetterSeriesHead& answer) {
    if (auto* series = ExpectSeries(answer.series_id())) series->HeadIconId = answer.unit_id();
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_CHANGE_HEADICON);
}

void PrivateLetterManager::ReceivePrivateLetterReward(const pb::ResReceivePrivateLetterReward& answer) {
    rewarded_.insert(answer.letter_id());
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_GET_REWARD);
}

void PrivateLetterManager::ReceiveDeleteSeries(const pb::ResDeletePrivateLetterSeries& answer) {
    for (const int id : answer.series_id()) TakeById(series_, id, &PrivateLetterData::SeriesId);
    // A cleared series keeps its record and leaves the lists by having no letters. Its rows remain
    // unlocked, so what a later Rebuild lists depends on FirstLetter.
    for (const int id : answer.cleared_series_id())
        if (auto* series = FindSeries(id)) series->Letters.clear();
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_DELETE_SERIES);
}

void PrivateLetterManager::RecivePrivateLetterChangeTag(const pb::S2CNotifyPrivateLetterSeriesTagChange& change) {
    for (const auto& entry : change.tag()) {
        const auto type = LetterTypeOf(entry.tag_type());
        auto* series = FindSeries(entry.series_id());
        // A tag that is unknown or of the other kind is stored as 0: if tag 9 was deleted, the
        // series ends up with no tag. Entries whose kind doesn't match the series are ignored.
        if (series && IsListedAs(*series, type)) series->TagId = FindTag(entry.tag_id(), type) ? entry.tag_id() : 0;
    }
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_UPDATA_TAG);
}

void PrivateLetterManager::ReciveAddPrivateLetterTag(const pb::ResAddPrivateLetterTag& answer) {
    if (answer.has_tag()) PutById(tags_, MakeTag(answer.tag()), &TagData::TagId);
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_ADD_TAG);
}

void PrivateLetterManager::ReciveEditorTagName(const pb::ResEditTagName& answer) {
    if (auto* tag = FindById(tags_, answer.tag().tag_id(), &TagData::TagId)) tag->TagName = answer.tag().tag_name();
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_CHANGE_TAG);
}

void PrivateLetterManager::ReciveDeletePrivateLetterTag(const pb::ResDeletePrivateLetterTag& answer) {
    // The series keep the deleted id. TagOf turns it into NoTag, and GetLetterList still returns
    // them for tag 0.
    TakeById(tags_, answer.tag_id(), &TagData::TagId);
    EventManager::Instance().PostNotification(SharedEventMsg::PRIVATELETTER_DELETE_TAG);
}

bool PrivateLetterManager::NeedsAttention(LetterType type) const {
    return std::ranges::any_of(series_, [&](const PrivateLetterData& series) {
        // The same three conditions lead the sort key in GetLetterList, so the series behind a red
        // point stand at the top of the list.
        return IsListedAs(series, type) && (!series.IsRead || IsLetterCanReply(series) || GetSeriseHaveAward(series));
    });
}

const TagData* PrivateLetterManager::FindTag(std::int64_t tagId, LetterType type) const {
    const auto* tag = FindById(tags_, tagId, &TagData::TagId);
    return tag && tag->TagType == type ? tag : nullptr;
}

PrivateLetterData* PrivateLetterManager::FindSeries(int seriesId) {
    return FindById(series_, seriesId, &PrivateLetterData::SeriesId);
}

PrivateLetterData* PrivateLetterManager::ExpectSeries(int seriesId) {
    auto* series = FindSeries(seriesId);
    if (!series) log::Error("The player has no series of letters {}", seriesId);
    return series;
}

void PrivateLetterManager::AddSeries(const pb::MsgPrivateLetterSeries& record) {
    auto* series = FindSeries(record.series_id());
    // A known id is updated in place, which keeps ids unique. Adding one may move the whole
    // vector, so pointers to other series mustn't be kept across this call.
    if (!series) series = &series_.emplace_back();
    series->SeriesId = record.series_id();
    UpdateSeries(*series, record);
    // A full record puts its status in force at once, unlike RecivePrivateLetterSeriesChange.
    series->LetterStatus = record.status();
    // Searched by id alone, since the kind is what is wanted. Without a tag, a new series stays
    // Default until Rebuild sees one of its letters.
    if (const auto* tag = FindById(tags_, record.tag_id(), &TagData::TagId)) series->Type = tag->TagType;
}

void PrivateLetterManager::Unlock(int letterId) {
    // A repeated id stops here, so no row is listed twice.
    if (!unlocked_.insert(letterId).second) return;
    if (const auto* letter = PrivateLetterCSVData::Instance().getInfoByID(letterId)) unlockedRows_.push_back(letter);
}

// Goes through the unlocked rows rather than the series. With rows 10 and 11 and first letter 10,
// row 10 builds the chain and the title, while row 11 merely repeats the status step. If the first
// letter is still locked, the old chain stays.
void PrivateLetterManager::Rebuild(const PrivateLetterCSVDataInfo* startsWait) {
    for (const auto* letter : unlockedRows_) {
        auto* series = FindSeries(letter->SeriesId);
        if (!series) continue;
        // LetterTypeOf never returns Default, so the kind is settled by the first row and later
        // rows leave it alone.
        if (series->Type == LetterType::Default) series->Type = LetterTypeOf(letter->Type);
        if (series->FirstLetter == PrivateLetterData::kNoLetter) continue;

        // When a wait starts, just the series of that letter changes, and a complete one keeps its
        // status. NextLetterStatus is untouched, so it comes into force with the Rebuild that ends
        // the wait.
        if (!startsWait)
            series->LetterStatus = series->NextLetterStatus;
        else if (letter == startsWait && series->LetterStatus != pb::PRIVATE_LETTER_STATUS_COMPLETE)
            series->LetterStatus = pb::PRIVATE_LETTER_STATUS_WAIT;

        if (letter->ID != series->FirstLetter) continue;
        series->Letters = ChainFrom(*letter);
        series->Title = letter->Name;
    }
}

std::vector<const PrivateLetterCSVDataInfo*> PrivateLetterManager::ChainFrom(
    const PrivateLetterCSVDataInfo& first) const {
    std::vector<const PrivateLetterCSVDataInfo*> chain;
    // Stops at a letter already listed, so 10, 11 and back to 10 gives 10 and 11 instead of an
    // endless loop.
    for (const auto* letter = &first; letter && std::ranges::count(chain, letter) == 0; letter = LetterAfter(*letter))
        chain.push_back(letter);
    return chain;
}

const PrivateLetterCSVDataInfo* PrivateLetterManager::LetterAfter(const PrivateLetterCSVDataInfo& letter) const {
    const auto& table = PrivateLetterCSVData::Instance();
    // The first unlocked option in table order wins: of 21 and 22 with 22 unlocked, 22 follows.
    // With options but none unlocked, the chain ends here even if the letter also has a
    // WaitReplayId.
    for (const auto& option : letter.replys())
        if (unlocked_.contains(option.opId)) return table.Lookup(option.opId);
    const bool waitIsOver =
        letter.replys().empty() && letter.WaitReplayId != 0 && unlocked_.contains(letter.WaitReplayId);
    return waitIsOver ? table.Lookup(letter.WaitReplayId) : nullptr;
}

} // namespace game
