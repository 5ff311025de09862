#pragma once
#include <cstdint>
#include <map>

#include "framework/util/TimeTexts.h"

namespace game {

/// Tells when lists that only the server has, such as rankings, must be fetched again. The model that keeps the lists
/// owns it, and their page asks it in AskServer:
///
///     Freshness fresh_{2 * MiscUtil::MILLIS_PER_MINUTE};
///
///     void AskServer() override { if (ranks.IsOld(type)) SendRanks(type); }   // whenever the page shows a list
///     fresh_.Answered(type);                                                  // when the list has arrived
///     fresh_.Expire();                                                        // when something has changed the lists
class Freshness {
public:
    explicit Freshness(std::int64_t lastsMillis) : lasts_(lastsMillis) {}

    /// True for a list that has never arrived, too.
    bool IsOld(int list = 0) const {
        const auto answered = answered_.find(list);
        return answered == answered_.end() || MiscUtil::CurrentTimestap() - answered->second >= lasts_;
    }
    void Answered(int list = 0) { answered_[list] = MiscUtil::CurrentTimestap(); }
    /// Returns when the list arrived, or 0 for one that is to be fetched in any case.
    std::int64_t AnsweredAt(int list = 0) const {
        const auto answered = answered_.find(list);
        return answered == answered_.end() ? 0 : answered->second;
    }
    /// Makes all lists old: after a fight, after a new connection, at the end of a season.
    void Expire() { answered_.clear(); }

private:
    std::int64_t lasts_;
    std::map<int, std::int64_t> answered_;
};

} // namespace game
