#pragma once
#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/letters.pb.h"
#include "tables/system/PrivateLetter.h"

namespace game {

/// The two kinds of series, each with tags of its own. A series is Default until one of its letters tells its kind.
enum class LetterType { Default, AnonymousLetter, RealNameLetter };

/// A tag under which the player files series. The name is the player's text, never rich text.
struct TagData {
    /// 0 stands for no tag.
    std::int64_t TagId = 0;
    std::string TagName;
    LetterType TagType = LetterType::Default;
};

/// One series of letters.
struct PrivateLetterData {
    static constexpr int kNoLetter = -1;

    int SeriesId = 0;
    LetterType Type = LetterType::Default;
    /// The card or role whose portrait is shown.
    int HeadIconId = 0;
    /// 0 for none. See PrivateLetterManager::TagOf.
    std::int64_t TagId = 0;
    /// The status in force, and the one that takes its place when the next letter is unlocked. Pages show
    /// PrivateLetterManager::CheckLetterRealStatus.
    pb::PrivateLetterStatus LetterStatus = pb::PRIVATE_LETTER_STATUS_WAIT, NextLetterStatus = LetterStatus;
    std::int64_t Time = 0;
    bool IsRead = true;
    int FirstLetter = kNoLetter;
    /// The unlocked letters in reading order, and the name of the first one.
    std::vector<const PrivateLetterCSVDataInfo*> Letters;
    std::string Title;
};

/// Scripted correspondences. The table holds the letters; the server tells which are unlocked and how each series
/// stands.
///
/// Events go to EventManager, without a payload. For series: PRIVATELETTER_UPDATE_LETTER, PRIVATELETTER_READ_STAGE,
/// PRIVATELETTER_GET_REWARD, PRIVATELETTER_CHANGE_HEADICON, PRIVATELETTER_DELETE_SERIES, and PRIVATELETTER_UPDATA_TAG
/// when series were filed under other tags. For tags: PRIVATELETTER_ADD_TAG, PRIVATELETTER_CHANGE_TAG,
/// PRIVATELETTER_DELETE_TAG.
class PrivateLetterManager final : public DataModel<PrivateLetterManager> {
public:
    using SeriesList = std::vector<PrivateLetterData>;

    /// The series of a kind that have letters: all for tag 0, else those under the tag. Unread ones come first, then
    /// those with a reward, then those that can be answered, then the newer ones.
    SeriesList GetLetterList(LetterType type, std::int64_t tagId = 0) const;
    /// Returns null when there is no such series. The pointer is valid until the next message.
    const PrivateLetterData* GetSeries(int seriesId) const;
    /// Shows the letters that follow a wait. Called when the letter page opens.
    void AddLetterData();
    /// Whether a letter of the series waits for that.
    bool HoldsLetterBack(int seriesId) const;

    /// The player's tags of a kind.
    std::vector<TagData> GetTagList(LetterType type) const;
    /// The entry that stands for no tag.
    static TagData NoTag(LetterType type);
    /// The tag of a series; NoTag when it has none or its tag was deleted.
    TagData TagOf(const PrivateLetterData& series) const;

    /// Whether the reward of a letter was claimed.
    bool HasGotAward(int letterId) const { return rewarded_.contains(letterId); }
    /// Whether a letter of the series has an unclaimed reward.
    bool GetSeriseHaveAward(const PrivateLetterData& series) const;
    /// A series can be answered when its status allows it and the interval since its last change has passed.
    static bool IsLetterCanReply(const PrivateLetterData& series);
    static bool IsLetterStatusCanReply(const PrivateLetterData& series);
    static bool IsLetterTimeCanReply(const PrivateLetterData& series);
    /// The status to show: a series counts as waiting until it can be answered.
    static pb::PrivateLetterStatus CheckLetterRealStatus(const PrivateLetterData& series);

    // The red points: a series is unread, can be answered or has a reward.
    bool AnonymousRedLeatter() const { return NeedsAttention(LetterType::AnonymousLetter); }
    bool RealNameRedLeatter() const { return NeedsAttention(LetterType::RealNameLetter); }
    bool UnReadLetter() const { return AnonymousRedLeatter() || RealNameRedLeatter(); }

    // --- Messages ----------------------------------------------------------------------------------------------------
    void RecivePrivateLetterInit(const pb::S2CNotifyPrivateLetterInit& init);
    void ReciveAddPrivateLetterSeries(const pb::S2CNotifyAddPrivateLetterSeries& added);
    void ReciveAddPrivateLetter(const pb::S2CNotifyAddPrivateLetter& added);
    void RecivePrivateLetterSeriesChange(const pb::S2CNotifyPrivateLetterSeriesChange& change);
    void ReceivePrivateLetterReadStatusChange(const pb::S2CNotifyPrivateLetterReadStatusChange& change);
    void ReceivePrivateLetterSeriesFirstLetterChange(const pb::S2CNotifyPrivateLetterSeriesFirstLetterChange& change);
    void ReciveUpdateSeriesHeadId(const pb::ResUpdatePrivateLetterSeriesHead& answer);
    void ReceivePrivateLetterReward(const pb::ResReceivePrivateLetterReward& answer);
    void ReceiveDeleteSeries(const pb::ResDeletePrivateLetterSeries& answer);
    void RecivePrivateLetterChangeTag(const pb::S2CNotifyPrivateLetterSeriesTagChange& change);
    void ReciveAddPrivateLetterTag(const pb::ResAddPrivateLetterTag& answer);
    void ReciveEditorTagName(const pb::ResEditTagName& answer);
    void ReciveDeletePrivateLetterTag(const pb::ResDeletePrivateLetterTag& answer);

private:
    bool NeedsAttention(LetterType type) const;
    const TagData* FindTag(std::int64_t tagId, LetterType type) const;
    PrivateLetterData* FindSeries(int seriesId);
    /// Finds a series, and logs an error when it is missing.
    PrivateLetterData* ExpectSeries(int seriesId);
    void AddSeries(const pb::MsgPrivateLetterSeries& record);
    void Unlock(int letterId);
    /// Lists the letters of every series anew. Without a letter that starts a wait, each series takes its next status.
    void Rebuild(const PrivateLetterCSVDataInfo* startsWait = nullptr);
    /// The letter and the unlocked ones that follow it. A chain that leads back into itself ends there.
    std::vector<const PrivateLetterCSVDataInfo*> ChainFrom(const PrivateLetterCSVDataInfo& first) const;
    /// The reply that was chosen, or without options the letter after the wait; null while that is locked.
    const PrivateLetterCSVDataInfo* LetterAfter(const PrivateLetterCSVDataInfo& letter) const;

    SeriesList series_;
    std::vector<TagData> tags_;
    std::set<int> unlocked_, rewarded_;
    /// The rows of the unlocked letters, in the order in which they became known.
    std::vector<const PrivateLetterCSVDataInfo*> unlockedRows_;
    /// Letters that follow a wait. They are shown when the page is opened again.
    std::set<int> awaited_;
};

} // namespace game
