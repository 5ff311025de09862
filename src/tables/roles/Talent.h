#pragma once
#include "framework/base/Port.h"
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

namespace game {

/// Where the player stands with the talents of one type.
struct TalentProgress {
    int points{}, playerLevel{};
    Ints actives{};
};
/// Set by the manager of the talents.
inline Port<TalentProgress(pb::TalentType type)> talentProgress;

/// Bonuses for the whole account, which are taken one after the other along a chain for each type.
struct TalentCSVDataInfo {
    int ID{};
    int TalentType{}; // a pb::TalentType
    Cell<pb::TalentEffectType> TalentEffectType;
    Cell<ProVal> Effect;
    int UnitType{};  // whose attribute it raises: 1 of cards, 2 of roles
    int PreTalent{}; // 0 for the first of a chain
    LocalText Desc;
    int UnlockLevel{};
    int Talent{}; // its cost in points
    int Position{};
    std::string BundleTalentImg, TalentImg;
    TABLE_COLUMNS(ID, TalentType, TalentEffectType, Effect, UnitType, PreTalent, Desc, UnlockLevel, Talent, Position,
                  BundleTalentImg, TalentImg)

    /// Whether the player can take it now.
    bool CanActive() const;
    /// Whether none follows it.
    bool LastTalent() const;
};
class TalentCSVData final : public CsvTable<TalentCSVData, TalentCSVDataInfo> {
public:
    /// Returns the talent after `id`, or null when it is the last. An `id` of 0 or less asks for the beginning of a
    /// chain: of the one of this type for attack and defence, else of the first chain of the file for 0, of the second
    /// for -1, and so on.
    const TalentCSVDataInfo* GetNext(int id, pb::TalentType type) const;
    /// The chain from its beginning.
    Rows GetTalents(pb::TalentType type) const;

private:
    friend TalentCSVDataInfo;
    GroupBy<&TalentCSVDataInfo::PreTalent> after_{*this};
    GroupBy<&TalentCSVDataInfo::PreTalent, &TalentCSVDataInfo::TalentType> afterOfType_{*this};
};

struct TalentTypeCSVDataInfo {
    int TalentType{};
    LocalText Name;
    TABLE_COLUMNS(TalentType, Name)
};
class TalentTypeCSVData final : public CsvTable<TalentTypeCSVData, TalentTypeCSVDataInfo> {};

} // namespace game
