#include "server/services/Attributes.h"

#include <cmath>

#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/GrainPrint.h"
#include "tables/fights/Skill.h"
#include "tables/items/WornEquipment.h"
#include "tables/roles/Role.h"
#include "tables/roles/Talent.h"
#include "tables/system/Property.h"

namespace server {
namespace {

void AddBasics(ProBox& box, const auto& row) {
    box.Add(pb::MaxHP, static_cast<float>(row.MaxHP));
    box.Add(pb::AP, static_cast<float>(row.AP));
    box.Add(pb::DP, static_cast<float>(row.DP));
}

ProBox LevelAttributes(const auto& row) {
    ProBox box;
    AddBasics(box, row);
    box.Add(pb::Hit, static_cast<float>(row.Hit));
    box.Add(pb::Ev, static_cast<float>(row.Ev));
    return box;
}

void AddTalents(ProBox& box, Player& player, pb::UnitType unit) {
    for (const auto& tree : player.Get<pb::S2CNotifyTalentInit>().info())
        for (const int id : tree.id()) {
            const auto& talent = Row<TalentCSVData>(id);
            if (*talent.TalentEffectType == pb::TALENT_ROLR_OR_CARD_ATTRIBUTE && talent.UnitType == unit)
                box.Add(talent.Effect->Pro, talent.Effect->Val);
        }
}

void AddGrainPrint(ProBox& box, const pb::MsgItemInfo& item) {
    const auto& kind = Row<GrainPrintCSVData>(item.def_id());
    const auto& print = item.grainprint();
    box.Merge(*kind.SecondAttributes);
    if (const auto* level =
            GrainPrintLevelExpCSVData::Instance().GetGrainPrintLvExpConf(kind.Quality, kind.Position, print.level()))
        box.Merge(level->GetPro());
    if (const auto* star = GrainPrintStarLevelAttrCSVData::Instance().GetGrainPrintStarLvAttrConf(
            kind.Quality, print.star(), kind.Position))
        box.Merge(star->GetPro());
}

/// The attack counts with this share of its worth.
float Worth(const ProBox& attributes, float attackShare) {
    float sum = 0;
    for (const auto& row : Rows<PropertyCSVData>()) {
        if (row.UnitVal == 0) continue;
        const auto property = row.GetProperty();
        sum += attributes.Get(property) * row.Value / row.UnitVal * (property == pb::AP ? attackShare : 1);
    }
    return sum;
}

} // namespace

ProBox AttributesOf(const pb::MsgCardInfo& card) {
    const auto& kind = Row<CardCSVData>(card.def_id());
    auto box = LevelAttributes(Row<CardLevelAttributeCSVData>(CompositeKey(card.def_id(), card.level())));
    for (const auto& row : Rows<CardBreakCSVData>()) {
        if (row.Element != kind.AtkElement() || row.Rank != kind.Rank || row.BreakLevel != card.break_lv()) continue;
        // The client shows a break-through with twice its values.
        AddBasics(box, row);
        AddBasics(box, row);
    }
    return box;
}

ProBox AttributesOf(Player& player, const pb::MsgCardInfo& card) {
    auto box = AttributesOf(card);
    const auto* liking = FindLiking(player, card.def_id());
    const auto key = CompositeKey(card.def_id(), liking ? liking->liking_lv() : 0);
    if (const auto* row = FindRow<CardLikingLevelExpAttributeCSVData>(key)) AddBasics(box, *row);
    for (const auto& hole : card.boxs())
        if (const auto* item = FindItem(player, hole.item_id())) AddGrainPrint(box, *item);
    AddTalents(box, player, pb::UNIT_TYPE_CARD);
    return box;
}

ProBox AttributesOf(const pb::MsgRoleInfo& role) {
    const auto& row = Row<RoleLevelAttributeCSVData>(CompositeKey(role.role_id(), role.liking_lv()));
    auto box = LevelAttributes(row);
    box.Add(pb::Boost, static_cast<float>(row.Boost));
    return box;
}

ProBox AttributesOf(Player& player, const pb::MsgRoleInfo& role) {
    auto box = AttributesOf(role);
    std::vector<WornPiece> worn;
    for (const auto& part : role.part())
        if (const auto* item = FindItem(player, part.equip_id()))
            worn.push_back({&Row<EquipCSVData>(item->def_id()), item->equip().level()});
    box.Merge(AttributesOfWorn(worn));
    AddTalents(box, player, pb::UNIT_TYPE_ROLE);
    return box;
}

int PowerOf(const ProBox& attributes) { return static_cast<int>(std::ceil(Worth(attributes, 1))); }

int PowerOf(const pb::MsgCardInfo& card, const ProBox& attributes) {
    constexpr float kWhole = 10000, kCardsOfATeam = 6;
    int skills = 0;
    for (const auto& skill : card.skills())
        skills += Row<SkillCSVData>(CompositeKey(skill.skill_id(), skill.skill_lv())).Power;
    return static_cast<int>(std::ceil(Worth(attributes, 1 / kCardsOfATeam) * static_cast<float>(skills) / kWhole));
}

void UpdateRolePower(Player& player, pb::MsgRoleInfo& role) {
    role.set_power(PowerOf(AttributesOf(player, role)));
    auto& push = player.Push<pb::S2CNotifyRolePowerChange>();
    push.set_role_id(role.uid());
    push.set_power(role.power());
}

} // namespace server
