#pragma once
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

namespace game {

/// An answer that the player can give to a letter.
struct ReplyOption {
    int opId{}; // the letter that it leads to
    std::string opTxt{};
    bool operator==(const ReplyOption&) const = default;
};
/// "12,Gladly". The text ends at a further comma.
void ReadCell(const CellText& cell, ReplyOption& option);

/// A letter of a series. Its texts are no keys; "{name}" in them stands for the player.
struct PrivateLetterCSVDataInfo {
    int ID{};
    int Type{}; // 1 is anonymous
    int SeriesId{}, UnitId{};
    std::string Name; // that of the first letter is the title of the series
    std::string Receiver, Sender, Content;
    RewardCell Reward;
    Cell<std::vector<ReplyOption>> ReplyOptions;
    int WaitReplayId{}; // the letter that follows where there is nothing to choose
    bool First{};
    std::string ConditionType, Params;
    TABLE_COLUMNS(ID, Type, SeriesId, UnitId, Name, Receiver, Sender, Content, Reward, ReplyOptions, WaitReplayId,
                  First, ConditionType, Params)

    using Letters = std::vector<const PrivateLetterCSVDataInfo*>;

    const std::vector<ReplyOption>& replys() const { return *ReplyOptions; }
    /// The letters that may follow.
    Letters childs() const;
    // Both return null for a first letter, and for one to which none leads.
    const PrivateLetterCSVDataInfo* parent() const;
    const PrivateLetterCSVDataInfo* GetRoot() const;
    /// Returns the letters from the first one of the series down to this one.
    Letters GetLine() const;
};

/// Each series is a tree that grows from its first letter. A letter that is reached in several ways hangs on the first.
class PrivateLetterCSVData final : public CsvTable<PrivateLetterCSVData, PrivateLetterCSVDataInfo> {
public:
    using Parents = std::map<const PrivateLetterCSVDataInfo*, const PrivateLetterCSVDataInfo*>;

    /// The trees, as the letter before each letter. They are linked on first use.
    const Parents& Parse() const;
    /// The first letter of its series, which may be the letter itself; null when there is none.
    const PrivateLetterCSVDataInfo* GetRoot(int letterId) const;

private:
    Derived<Parents> parents_{*this};
};

} // namespace game
