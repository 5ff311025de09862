/*
 * Works out the attributes of cards and roles and the single power number derived from them. For
 * both there are two forms of AttributesOf: one reads the tables for the unit alone, the other
 * starts from that and adds what the player owns, such as equipment, skins and talents. PowerOf
 * weighs the finished box by the property table and scales it by the unit's skills. The
 * UpdateRolePower functions store the result in the role and tell the client; the rest leaves the
 * player unchanged.
 */
#include "server/services/Attributes.h"

#include "engine/base/Numbers.h"
#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/CardSkin.h"
#include "tables/cards/GrainPrint.h"
#include "tables/fights/Skill.h"
#include "tables/items/WornEquipment.h"
#include "tables/roles/Role.h"
#include "tables/roles/Talent.h"
#include "tables/system/Property.h"

namespace server {
namespace {

/// The whole, in the unit of the tables.
constexpr float kWhole = 10000;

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

// Goes through the talents of each tree and takes those that raise attributes of this unit type;
// they count for every unit of the type.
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
    // A level or star without a table row adds nothing. The two lookups take position and the
    // third value in different orders.
    if (const auto* level =
            GrainPrintLevelExpCSVData::Instance().GetGrainPrintLvExpConf(kind.Quality, kind.Position, print.level()))
        box.Merge(level->GetPro());
    if (const auto* star = GrainPrintStarLevelAttrCSVData::Instance().GetGrainPrintStarLvAttrConf(
            kind.Quality, print.star(), kind.Position))
        box.Merge(star->GetPro());
}

/// The copy with the highest fetter level stands in the slots of other cards; of several, the oldest.
const pb::MsgCardInfo* PartnerOfKind(Player& player, int cardId) {
    const pb::MsgCardInfo* partner = nullptr;
    // The strict comparison keeps the earlier copy when fetter levels are equal. Null means that
    // the player has no such card.
    for (const auto& copy : CardBox(player).card())
        if (copy.def_id() == cardId && (!partner || copy.fetters_lv() > partner->fetters_lv())) partner = &copy;
    return partner;
}

void AddFetters(ProBox& box, Player& player, const pb::MsgCardInfo& card) {
    constexpr int kOwnSlot = 0;
    ProBox given;
    float share = 0;
    const auto fill = [&](int slot, const pb::MsgCardInfo& member) {
        const CardFettersAttributeCSVDataInfo* reached = nullptr;
        // Keeps the last step within the member's level, which needs the steps in rising order.
        // With steps at 1, 20 and 40, a member at level 35 gets the one at 20.
        for (const auto* step : CardFettersAttributeCSVData::Instance().OfPosition(slot))
            if (step->Level <= member.level()) reached = step;
        if (!reached) return;
        // A copy, because mul changes it and the table row has to stay as it is.
        auto gift = *reached->Attribute;
        gift.mul(Row<CardFettersLevelCSVData>(member.fetters_lv()).AttributePercent);
        given.Merge(gift);
        const auto key = CompositeKey(Row<CardCSVData>(member.def_id()).Rank, member.fetters_lv());
        if (const auto* row = FindRow<CardFettersQualityAdditionCSVData>(key)) share += row->AllPercent;
    };
    fill(kOwnSlot, card);
    for (const auto* slot : CardFettersCSVData::Instance().GetFetters(card.def_id()))
        if (const auto* partner = PartnerOfKind(player, slot->FettersCardId); partner && slot->Position != kOwnSlot)
            fill(slot->Position, *partner);
    // The share is summed over the members and applied to their merged gifts, so each member's
    // quality bears on what the others give. Using a box of its own keeps the card's other
    // attributes out of this.
    given.mul(share);
    box.Merge(given);
}

void AddSkins(ProBox& box, Player& player, int cardId) {
    // Each skin owned for this card counts, whether or not it is worn, but only with health,
    // attack and defence.
    for (const int id : CardBox(player).card_skins())
        if (const auto& skin = Row<CardSkinCSVData>(id); skin.CardId == cardId)
            for (const auto property : {pb::MaxHP, pb::AP, pb::DP}) box.Add(property, skin.Attribute->Get(property));
}

/// The power of a unit whose attack counts for one of so many cards.
int Power(ProBox attributes, float cards, int skills) {
    // The client holds the rates as fractions.
    for (const auto rate : {pb::Hit, pb::Ev, pb::Boost}) attributes.Set(rate, attributes.Get(rate) / kWhole);
    float sum = 0;
    for (const auto& row : Rows<PropertyCSVData>()) {
        // A zero unit value would be a division by zero, so such a property doesn't count.
        if (row.UnitVal == 0) continue;
        const auto property = row.GetProperty();
        // With a value of 5 and a unit value of 10, an attack of 600 counts 300 for a role, but 50
        // for a card, which is one of six.
        sum += attributes.Get(property) * row.Value / (property == pb::AP ? cards * row.UnitVal : row.UnitVal);
    }
    // Skills multiply the sum: a total skill power of 15000 makes 50 into 75, and a unit without
    // skills has no power.
    return RoundUp(sum * (static_cast<float>(skills) / kWhole));
}

int PowerOfSkill(int id, int level) { return Row<SkillCSVData>(CompositeKey(id, level)).Power; }

} // namespace

ProBox AttributesOf(const pb::MsgCardInfo& card) {
    const auto& kind = Row<CardCSVData>(card.def_id());
    auto box = LevelAttributes(Row<CardLevelAttributeCSVData>(CompositeKey(card.def_id(), card.level())));
    // The percentage applies to the level values, so it has to come before the break-through is
    // added. Health of 2000 with 500 gives 100 more.
    if (const auto* row = FindRow<CardFettersUpCSVData>(CompositeKey(card.def_id(), card.fetters_lv())))
        for (const auto& [amount, percent] : {std::pair{pb::MaxHP, pb::HPP}, {pb::AP, pb::APP}, {pb::DP, pb::DPP}})
            box.Add(amount, box.Get(amount) * row->Attr->Get(percent) / kWhole);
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
    // A card without a liking entry is looked up at liking level 0.
    const auto key = CompositeKey(card.def_id(), liking ? liking->liking_lv() : 0);
    if (const auto* row = FindRow<CardLikingLevelExpAttributeCSVData>(key)) AddBasics(box, *row);
    for (const auto& hole : card.boxs())
        if (const auto* item = FindItem(player, hole.item_id())) AddGrainPrint(box, *item);
    AddFetters(box, player, card);
    AddSkins(box, player, card.def_id());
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
    // The pieces are gathered first because AttributesOfWorn judges them together. A part whose
    // item isn't found is left out.
    std::vector<WornPiece> worn;
    for (const auto& part : role.part())
        if (const auto* item = FindItem(player, part.equip_id()))
            worn.push_back({&Row<EquipCSVData>(item->def_id()), item->equip().level()});
    box.Merge(AttributesOfWorn(worn));
    AddTalents(box, player, pb::UNIT_TYPE_ROLE);
    return box;
}

int PowerOf(const pb::MsgRoleInfo& role, const ProBox& attributes) {
    int skills = 0;
    for (const auto& skill : Row<RoleLevelAttributeCSVData>(CompositeKey(role.role_id(), role.liking_lv())).Skills())
        skills += PowerOfSkill(skill.SkillId, skill.Level);
    return Power(attributes, 1, skills);
}

int PowerOf(const pb::MsgCardInfo& card, ProBox attributes, const ProBox& leader, LeaderGives gives) {
    constexpr float kCardsOfATeam = 6;
    attributes.Merge(leader);
    // The leader was merged whole, so taking health and defence off again leaves the leader's
    // attack and rates in the sum.
    if (gives == LeaderGives::Attack)
        for (const auto shared : {pb::MaxHP, pb::DP}) attributes.Sub(shared, leader.Get(shared));
    int skills = 0;
    for (const auto& skill : card.skills()) skills += PowerOfSkill(skill.skill_id(), skill.skill_lv());
    return Power(attributes, kCardsOfATeam, skills);
}

// Needs the role stored with the player, not a copy, since the new power is written into it before
// the push.
void UpdateRolePower(Player& player, pb::MsgRoleInfo& role) {
    role.set_power(PowerOf(role, AttributesOf(player, role)));
    auto& push = player.Push<pb::S2CNotifyRolePowerChange>();
    push.set_role_id(role.uid());
    push.set_power(role.power());
}

void UpdateRolePowers(Player& player) {
    for (auto& role : *Roles(player).mutable_role()) UpdateRolePower(player, role);
}

} // namespace server
