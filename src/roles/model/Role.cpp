#include "roles/model/Role.h"

#include "roles/model/BackpackManager.h"
#include "shop/model/TalentManager.h"
#include "tables/items/Equip.h"
#include "tables/items/Suit.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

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
        auto places = Role::activeEqual(pieces_, thresholds);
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

const SuitCSVDataInfo* SuitOf(const Equip& equip) {
    const int suitId = equip.Config()->SuitId;
    return suitId > 0 ? SuitCSVData::Instance().getInfoByID(suitId) : nullptr;
}

/// In the order of the parts; with `instead`, as if that piece were worn in its part.
std::vector<const Equip*> WornPieces(const Role& role, const Equip* instead = nullptr) {
    std::vector<const Equip*> worn;
    for (int part = 0; part < std::ssize(role.Parts); ++part) {
        if (instead && instead->Config()->EquipPart == part)
            worn.push_back(instead);
        else if (const auto equip = role.Parts[part] ? BackpackManager::Instance().GetEquip(role.Parts[part]) : nullptr)
            worn.push_back(equip.get());
    }
    return worn;
}

/// By their EffectType.
std::map<int, SuitFamily> FamiliesOf(const std::vector<const Equip*>& worn) {
    std::map<int, SuitFamily> families;
    for (const Equip* equip : worn)
        if (const auto* suit = SuitOf(*equip)) families[suit->EffectType].Add(*suit);
    return families;
}

void AddPercents(ProBox& percentPro, const ProBox& source) {
    for (const pb::Property pro : {pb::HPP, pb::APP, pb::DPP}) percentPro.Add(pro, source.Get(pro));
}

} // namespace

EquipPtr Role::GetEquip(pb::EquipPart part) const {
    const std::int64_t uid = pb::EquipPart_IsValid(part) ? Parts[part] : 0;
    if (uid == 0) return nullptr;
    const auto& bag = BackpackManager::Instance();
    auto equip = bag.GetEquip(uid);
    if (!equip) log::Error("{},uid={}", bag.GetItem(uid) ? "item is not equip" : "item is not exsit", uid);
    return equip;
}

ProBox Role::RefreshPro() {
    ProBox percentPro;
    Pro = FightPro(*this, percentPro);
    Pro.ApplyPercents(percentPro);
    Pro.Add(pb::IncreaseRestraintInjury, *DiscreteCSVData::Instance().RDAC);
    Pros = Pro.ToView(*this);
    return percentPro;
}

RoleProBox Role::FightPro(const Role& role, ProBox& percentPro) { return ProBoxCalc(role, role.LikingLv, percentPro); }

RoleProBox Role::ProBoxCalc(const Role& role, int likingLv, ProBox& percentPro) {
    const auto* level = RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(role.RoleId, likingLv));
    if (!level) {
        log::Error("RoleLevelAttributeCSVDataInfo not exsit, id={}， lv={}", role.RoleId, likingLv);
        return {};
    }
    const auto* row = RoleCSVData::Instance().Lookup(role.RoleId);
    if (!row) {
        log::Error("RoleCSVDataInfo not exsit, id={}", role.RoleId);
        return {};
    }
    const auto& talents = TalentManager::Instance();
    RoleProBox box;
    box.ValueOf(*level);
    box.Add(pb::NerfResist, row->NerfResist);
    box.Merge({equipPro(role, percentPro), talents.RoleBox});
    AddPercents(percentPro, talents.PercentPro);
    return box;
}

ProBox Role::equipPro(const Role& role, ProBox& percentPro) {
    ProBox box;
    const auto worn = WornPieces(role);
    for (const Equip* equip : worn) equipNormalProCalc(*equip, *equip->Config(), box);
    for (const auto& [type, family] : FamiliesOf(worn)) family.AddBonuses(box);
    AddPercents(percentPro, box);
    return box;
}

void Role::equipNormalProCalc(const Equip& equip, const EquipCSVDataInfo& equipConf, ProBox& box) {
    const auto* level = EquipLevelAttributeCSVData::Instance().Lookup(CompositeKey(equip.DefId, equip.Level));
    if (!level) return log::Error("EquipLevelAttributeConfig is not exsit, id={}, level={}", equip.DefId, equip.Level);
    box.Merge(level->MainAttribute.As<ProBox>());

    const Ints& seconds = equipConf.SecondAttributesInts();
    for (const int place : openItem(equip.Level, equipConf.SecondUnlockLvInts())) {
        if (place >= std::ssize(seconds)) break;
        if (const auto* second = EquipSecondAttributeCSVData::Instance().getInfoByID(seconds[place]))
            for (const auto& [pro, value] : *second->Attribute) box.Add(pro, value);
    }
}

Role::SuitState Role::SuitAttrList(const Role& role, const Equip& eq) {
    const auto* suit = SuitOf(eq);
    const auto families = FamiliesOf(WornPieces(role, &eq));
    const auto family = suit ? families.find(suit->EffectType) : families.end();
    if (family == families.end()) return {};
    return {family->second.Count(), family->second.ActiveItems(suit->EffectTypeLevel)};
}

std::map<int, Ints> Role::activeEqual(const std::map<int, int>& pieces, const Ints& suitItems) {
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

Ints Role::openItem(int count, const Ints& suitItems) {
    Ints places;
    for (int place = 0; place < std::ssize(suitItems) && count >= suitItems[place]; ++place) places.push_back(place);
    return places;
}

} // namespace game
