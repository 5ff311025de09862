/*
 * Adds up a leader, cards and talents into totals, a count of skills by cost and a box for each
 * card, and writes such values as text. The leader's box starts the total and is also merged into
 * the box of each card. The leader's percentages are applied after the sums, and the talents come
 * last, so those percentages don't raise them.
 */
#include "roles/team/LineUpSummary.h"

#include "cards/model/CardManager.h"
#include "roles/model/RoleManager.h"
#include "roles/widgets/CardArt.h"
#include "shop/model/TalentManager.h"
#include "tables/fights/Skill.h"

namespace game {
namespace {

/// What every line-up gains in action points before its leader and the talents add theirs.
constexpr float kBaseApGrowth = 10;

// The rate counts in ten-thousandths: a value of 200 at a rate of 1500 becomes 200 * 1.15 = 230.
float RaisedBy(float value, float rate) { return value * (1 + rate / 10000); }

void CountSkillCosts(const Card& card, std::span<int> skillsByCost) {
    for (const int skillId : card.Config()->SkillIds()) {
        const auto* skill = CardArt::SkillRow(skillId, 1);
        // A skill without a row for level 1, or with a cost that has no slot, isn't counted.
        if (skill && skill->AP >= 0 && skill->AP < std::ssize(skillsByCost)) ++skillsByCost[skill->AP];
    }
}

} // namespace

LineUpSummary LineUpSummary::Of(std::int64_t roleUid, const std::vector<std::int64_t>& cardUids) {
    ProBox percents;
    const auto role = RoleManager::Instance().GetRole(roleUid);
    const RoleProBox leader = role ? Role::FightPro(*role, percents) : RoleProBox();

    LineUpSummary summary;
    PlayerProBox& total = summary.attributes;
    total.Clone(&leader);
    for (const std::int64_t uid : cardUids) {
        const auto card = CardManager::Instance().GetCard(uid);
        if (!card) continue;
        CountSkillCosts(*card, summary.skillsByCost);
        CardProBox box = card->Pro();
        box.Merge(leader);
        total.Merge(box);
        // Follows the merge, so that the AP percentage raises the member's box but not the total.
        box.Set(pb::AP, RaisedBy(box.Get(pb::AP), percents.Get(pb::APP)));
        summary.members.push_back({card, box});
    }

    total.Set(pb::MaxHP, RaisedBy(total.Get(pb::MaxHP), percents.Get(pb::HPP)));
    total.Set(pb::DP, RaisedBy(total.Get(pb::DP), percents.Get(pb::DPP)));
    // Has to follow the raising of MaxHP, so that HP takes over the raised value.
    total.Set(pb::HP, total.Get(pb::MaxHP));
    // Each card has the leader's values of these two, which count only once.
    total.Set(pb::InitApAdd, leader.Get(pb::InitApAdd));
    total.Set(pb::APUp, leader.Get(pb::APUp) + kBaseApGrowth);
    total.Merge(TalentManager::Instance().PlayerBox);
    return summary;
}

std::string TeamAttributeText(pb::Property property, float value) {
    // A DP of 120.3 is rounded up to 121, and a rate of 1250 reads 12.50%.
    if (property == pb::DP || property == pb::MaxHP || property == pb::APUp)
        return std::to_string(Cut(std::ceil(value)));
    if (property == pb::InitApAdd) return fmt::format("+{}", Cut(std::ceil(value)));
    return fmt::format("{:.2f}%", value / 100);
}

std::string CardAttributeText(pb::Property property, float value) {
    // Here a rate of 0.125 reads 12.50%.
    if (property == pb::AP || property == pb::DP || property == pb::MaxHP || property == pb::AtkEnhance)
        return std::to_string(Cut(value));
    return fmt::format("{:.2f}%", value * 100);
}

} // namespace game
