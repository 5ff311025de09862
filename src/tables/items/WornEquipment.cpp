#include "tables/items/WornEquipment.h"

#include <map>
#include <set>

#include "engine/base/Log.h"
#include "tables/items/Suit.h"

namespace game {
namespace {

/// The places of the rising thresholds that so many pieces, or such a level, reach.
Ints openItem(int count, const Ints& thresholds) {
    Ints places;
    for (int place = 0; place < std::ssize(thresholds) && count >= thresholds[place]; ++place) places.push_back(place);
    return places;
}

/// For each tier of a family, the places in `suitItems` of the bonuses that it gives. `pieces` tells how many are worn
/// of each tier. A bonus goes to the highest tier that reaches it alone, else to the lowest if all together do.
std::map<int, Ints> activeEqual(const std::map<int, int>& pieces, const Ints& suitItems) {
    int all = 0;
    for (const auto& [tier, count] : pieces) all += count;

    // What a count reaches is always the first few places, so each tier takes those that the higher ones have left.
    std::map<int, Ints> active;
    size_t taken = 0;
    for (auto tier = pieces.rbegin(); tier != pieces.rend(); ++tier) {
        const bool lowest = std::next(tier) == pieces.rend();
        const Ints reached = openItem(lowest ? all : tier->second, suitItems);
        active[tier->first].assign(reached.begin() + std::min(taken, reached.size()), reached.end());
        taken = std::max(taken, reached.size());
    }
    return active;
}

/// The worn pieces of one family of suits.
class SuitFamily {
public:
    void Add(const SuitCSVDataInfo& suit) {
        ++pieces_[suit.EffectTypeLevel];
        suits_[suit.EffectTypeLevel].insert(suit.ID);
        if (!highest_ || suit.EffectTypeLevel > highest_->EffectTypeLevel) highest_ = &suit;
    }

    int Count() const {
        int count = 0;
        for (const auto& [tier, pieces] : pieces_) count += pieces;
        return count;
    }

    /// The numbers of pieces whose bonuses that tier gives. The suit of the highest tier tells which there are.
    Ints ActiveItems(int tier) const {
        Ints thresholds, active;
        for (const auto* row : SuitAttributeCSVData::Instance().SuitItems(highest_->ID))
            thresholds.push_back(row->ActiveItem);
        auto places = activeEqual(pieces_, thresholds);
        for (const int place : places[tier]) active.push_back(thresholds[place]);
        return active;
    }

    void AddBonuses(ProBox& box) const {
        for (const auto& [tier, suitIds] : suits_)
            for (const int pieces : ActiveItems(tier))
                for (const int suitId : suitIds)
                    if (const auto* row = SuitAttributeCSVData::Instance().getInfoByID(CompositeKey(suitId, pieces)))
                        box.Merge(*row->Attribute);
    }

private:
    // Both by tier.
    std::map<int, int> pieces_;
    std::map<int, std::set<int>> suits_;
    const SuitCSVDataInfo* highest_ = nullptr;
};

const SuitCSVDataInfo* SuitOf(const EquipCSVDataInfo& conf) {
    return conf.SuitId > 0 ? SuitCSVData::Instance().getInfoByID(conf.SuitId) : nullptr;
}

/// By their EffectType.
std::map<int, SuitFamily> FamiliesOf(const std::vector<WornPiece>& worn) {
    std::map<int, SuitFamily> families;
    for (const WornPiece& piece : worn)
        if (const auto* suit = SuitOf(*piece.conf)) families[suit->EffectType].Add(*suit);
    return families;
}

/// Adds the main attribute of a piece, and the further ones that its level has unlocked.
void equipNormalProCalc(const WornPiece& piece, ProBox& box) {
    const EquipCSVDataInfo& conf = *piece.conf;
    const auto* level = EquipLevelAttributeCSVData::Instance().Lookup(CompositeKey(conf.ID, piece.level));
    if (!level) return log::Error("EquipLevelAttributeConfig is not exsit, id={}, level={}", conf.ID, piece.level);
    box.Merge(level->MainAttribute.As<ProBox>());

    const Ints& seconds = conf.SecondAttributesInts();
    for (const int place : openItem(piece.level, conf.SecondUnlockLvInts())) {
        if (place >= std::ssize(seconds)) break;
        if (const auto* second = EquipSecondAttributeCSVData::Instance().getInfoByID(seconds[place]))
            for (const auto& [pro, value] : *second->Attribute) box.Add(pro, value);
    }
}

} // namespace

ProBox AttributesOfWorn(const std::vector<WornPiece>& worn) {
    ProBox box;
    for (const WornPiece& piece : worn) equipNormalProCalc(piece, box);
    for (const auto& [type, family] : FamiliesOf(worn)) family.AddBonuses(box);
    return box;
}

SuitState SuitStateOf(const EquipCSVDataInfo& conf, const std::vector<WornPiece>& worn) {
    const auto* suit = SuitOf(conf);
    const auto families = FamiliesOf(worn);
    const auto family = suit ? families.find(suit->EffectType) : families.end();
    if (family == families.end()) return {};
    return {family->second.Count(), family->second.ActiveItems(suit->EffectTypeLevel)};
}

} // namespace game
