/*
 * Follows the chains that talents form by naming their predecessor in PreTalent. Both groupings
 * are keyed by that column, so looking up an id gives what comes after it, and looking up 0 gives
 * the beginnings.
 */
#include "tables/roles/Talent.h"

namespace game {

static const bool kTalentTables = RegisterTables<TalentCSVData, TalentTypeCSVData>();

bool TalentCSVDataInfo::CanActive() const {
    const auto player = talentProgress(static_cast<pb::TalentType>(TalentType));
    const auto isActive = [&](int id) { return std::ranges::count(player.actives, id) > 0; };
    return player.points >= Talent && player.playerLevel >= UnlockLevel && !isActive(ID) &&
           (PreTalent == 0 || isActive(PreTalent));
}

bool TalentCSVDataInfo::LastTalent() const { return TalentCSVData::Instance().after_(ID).empty(); }

const TalentCSVDataInfo* TalentCSVData::GetNext(int id, pb::TalentType type) const {
    if (id >= 1) return after_.First(id);
    if (type == pb::TALENT_ATK || type == pb::TALENT_DEF) return afterOfType_.First(0, type);
    const Rows& firsts = after_(0);
    // With three firsts, -1 gives firsts[1], while -3 fails the test and gives null.
    return id > -std::ssize(firsts) ? firsts[-id] : nullptr;
}

// Each step looks for a follower of the same type, so one of another type doesn't continue the
// chain.
TalentCSVData::Rows TalentCSVData::GetTalents(pb::TalentType type) const {
    Rows chain;
    // Links that lead back end the chain.
    for (const auto* talent = afterOfType_.First(0, type); talent && std::ranges::count(chain, talent) == 0;
         talent = afterOfType_.First(talent->ID, type))
        chain.push_back(talent);
    return chain;
}

} // namespace game
