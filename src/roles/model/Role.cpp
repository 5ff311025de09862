/*
 * Works out a role's attributes from the row of its level, its own row, its equipment and the
 * talents. Pro calls FightPro, which passes the role's present level to ProBoxCalc, and that in
 * turn asks equipPro. Percentages travel beside the sum in `percentPro`, so that the caller
 * decides when they are applied. A role holds only the uids of its pieces; the pieces themselves
 * are looked up in the bag.
 */
#include "roles/model/Role.h"

#include "roles/model/BackpackManager.h"
#include "shop/model/TalentManager.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

/// In the order of the parts; with `instead`, as if that piece were worn in its part.
std::vector<WornPiece> WornPieces(const Role& role, const Equip* instead = nullptr) {
    std::vector<WornPiece> worn;
    for (int part = 0; part < std::ssize(role.Parts); ++part) {
        // The piece stands in for whatever is worn in its part, so that part is never counted
        // twice.
        if (instead && instead->Config()->EquipPart == part)
            worn.push_back({instead->Config(), instead->Level});
        else if (const auto equip = role.Parts[part] ? BackpackManager::Instance().GetEquip(role.Parts[part]) : nullptr)
            worn.push_back({equip->Config(), equip->Level});
    }
    return worn;
}

// Only these three percentages are carried over; the source keeps them too.
void AddPercents(ProBox& percentPro, const ProBox& source) {
    for (const pb::Property pro : {pb::HPP, pb::APP, pb::DPP}) percentPro.Add(pro, source.Get(pro));
}

} // namespace

EquipPtr Role::GetEquip(pb::EquipPart part) const {
    // The check comes before the index, so a number that is no part reads as an empty slot.
    const std::int64_t uid = pb::EquipPart_IsValid(part) ? Parts[part] : 0;
    if (uid == 0) return nullptr;
    const auto& bag = BackpackManager::Instance();
    auto equip = bag.GetEquip(uid);
    if (!equip) log::Error("{},uid={}", bag.GetItem(uid) ? "item is not equip" : "item is not exsit", uid);
    return equip;
}

RoleProBox Role::Pro() const {
    ProBox percentPro;
    RoleProBox box = FightPro(*this, percentPro);
    // Percentages work on the finished sum, and the constant below is added after them.
    box.ApplyPercents(percentPro);
    box.Add(pb::IncreaseRestraintInjury, *DiscreteCSVData::Instance().RDAC);
    return box;
}

RoleProBox Role::FightPro(const Role& role, ProBox& percentPro) { return ProBoxCalc(role, role.LikingLv, percentPro); }

RoleProBox Role::ProBoxCalc(const Role& role, int likingLv, ProBox& percentPro) {
    const auto* level = RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(role.RoleId, likingLv));
    // Both rows are looked up before anything is added, so a failure leaves `percentPro` as it
    // was.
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
    // equipPro adds the percentages of the equipment to `percentPro` as well as returning its box.
    box.Merge({equipPro(role, percentPro), talents.RoleBox});
    AddPercents(percentPro, talents.PercentPro);
    return box;
}

ProBox Role::equipPro(const Role& role, ProBox& percentPro) {
    const ProBox box = AttributesOfWorn(WornPieces(role));
    AddPercents(percentPro, box);
    return box;
}

SuitState Role::SuitAttrList(const Role& role, const Equip& eq) {
    return SuitStateOf(*eq.Config(), WornPieces(role, &eq));
}

} // namespace game
