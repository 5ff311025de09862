/*
 * Draws the details of a line-up: its totals, a bar for each skill cost and a panel for each card.
 * Fresh stores the leader and the card ids and has to come before Fill, which turns them into a
 * LineUpSummary. Fill hands the three parts of the summary to strips, whose rows draw themselves
 * in their own Fresh methods. The summary is built anew in each Fill and isn't kept.
 */
#include "roles/team/Page_GroupInfo.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"
#include "tables/system/Property.h"

namespace game {
namespace {

constexpr std::array kTeamAttributes{pb::MaxHP,        pb::APUp,         pb::InitApAdd,
                                     pb::DP,           pb::PlayerExpAdd, pb::CardExpAdd,
                                     pb::EquipDropAdd, pb::ItemDropAdd,  pb::GoldDropAdd};
// clang-format off
constexpr std::array kMemberAttributes{
    pb::MaxHP, pb::AP, pb::DP, pb::AtkEnhance, pb::Boost, pb::Hit, pb::Ev, pb::IncreaseInjury, pb::ReduceInjury,
    pb::IncreaseNerfHit, pb::IncreaseNerfResist, pb::IncreaseRestraintInjury, pb::ReduceRestraintInjury, pb::CP,
    pb::IncreaseSkillInjury};
// clang-format on

/// Shows a row for each of the attributes that is above 0 in the box.
template <class Row>
void ShowPositive(Strip<Row>& rows, std::span<const pb::Property> attributes, const auto& box) {
    // The rows keep the order of the given list, so the two tables above also set the order on the
    // screen.
    std::vector<pb::Property> shown;
    std::ranges::copy_if(attributes, std::back_inserter(shown), [&](pb::Property each) { return box.Get(each) > 0; });
    rows.Show(shown, [&](Row& row, pb::Property property) { row.Fresh(property, box.Get(property)); });
}

int SkillLevelOf(const Card& card, int skillId) {
    const auto* skill = card.FindSkill(skillId);
    // A skill that the card doesn't list counts as level 1, so that its row can still be looked
    // up.
    return skill ? skill->SkillLv : 1;
}

} // namespace

ENGINE_COMPONENT(Com_GroupInfoProperty);
ENGINE_COMPONENT(Com_GroupInfoAP);
ENGINE_COMPONENT(Com_GroupInfoCardAttr);
ENGINE_COMPONENT(Com_GroupInfoCardSkill);
ENGINE_COMPONENT(Com_GroupInfoCardInfo);
ENGINE_COMPONENT(Page_GroupInfo);

void Com_GroupInfoProperty::Fresh(pb::Property property, float value) {
    if (const auto* row = PropertyCSVData::Instance().OfProperty(property)) Txt_Title->SetText(row->GroupName);
    Txt_Value->SetText(TeamAttributeText(property, value));
}

void Com_GroupInfoAP::Fresh(int cost, int count, int longest) {
    Txt_Title->SetText(std::to_string(cost));
    Txt_Value->SetText(std::to_string(count));
    // A bar has one block per skill, and blocks shrink only when the longest bar wouldn't fit.
    // With a way of 200, a preferred width of 30 and a longest count of 8, a block is 25 wide and
    // a count of 3 gives 75. The bars share the same longest count, so their lengths can be
    // compared. The 1 avoids a division by zero when no skill was counted.
    const float block = std::min(Img_Progress->PreferredWidth(), Tran_Way->Width() / std::max(longest, 1));
    Img_Progress->Owner().SetActive(count > 0);
    Img_Progress->Owner().SetSizeDelta({count * block, Img_Progress->PreferredHeight()});
}

void Com_GroupInfoCardAttr::Fresh(pb::Property property, float value) {
    Txt_Title->SetText(PropertyCSVData::Instance().NameOf(property));
    Txt_Value->SetText(CardAttributeText(property, value));
}

void Com_GroupInfoCardSkill::Fresh(const Card& card, int skillId) {
    const int level = SkillLevelOf(card, skillId);
    const auto* row = CardArt::SkillRow(skillId, level);
    CardArt::ShowSkill(Img_Icon, row);
    // Without a row for this level the cost is blank, while the level is still written.
    Txt_Ap->SetText(row ? std::to_string(row->AP) : "");
    Txt_Lv->SetText(fmt::format("Lv.{}", level));
}

void Com_GroupInfoCardInfo::Fresh(const LineUpSummary::Member& member) {
    // The tap callback below captures this copy, since it can run after the summary that holds the
    // member is gone.
    const CardPtr card = member.card;
    const CardCSVDataInfo& row = *card->Config();
    if (const auto* skin = row.Info()) ShowSprite(Img_Head, skin->BundlePortraitRes, skin->PortraitRes);
    CardArt::ShowElement(Img_Type, row);
    Txt_Level->SetText(fmt::format("Lv.{}", card->Level));

    Ints skillIds = row.SkillIds();
    // At most the first two skills are shown; a card with fewer keeps what it has.
    if (skillIds.size() > 2) skillIds.resize(2);
    skills_.Show(
        skillIds, [&](Com_GroupInfoCardSkill& skill, int skillId) { skill.Fresh(*card, skillId); },
        [card](int skillId) { OpenCardSkillTip(card.get(), skillId, SkillLevelOf(*card, skillId)); });
    ShowPositive(attributes_, kMemberAttributes, member.attributes);
}

void Page_GroupInfo::Fresh(std::int64_t roleUid, std::vector<std::int64_t> cardUids) {
    roleUid_ = roleUid;
    cardUids_ = std::move(cardUids);
    // Puts the list back to its start, so that a new line-up doesn't begin where the last one was
    // scrolled to.
    cards_.Parent()->SetAnchoredPosition({});
}

void Page_GroupInfo::Fill() {
    const LineUpSummary summary = LineUpSummary::Of(roleUid_, cardUids_);
    ShowPositive(attributes_, kTeamAttributes, summary.attributes);
    // The array has ten fixed slots, so max never meets an empty range. The index of a slot is its
    // cost, which the strip passes on as the last argument.
    const int longest = std::ranges::max(summary.skillsByCost);
    costs_.Show(summary.skillsByCost,
                [=](Com_GroupInfoAP& bar, int count, int cost) { bar.Fresh(cost, count, longest); });
    cards_.Show(summary.members, &Com_GroupInfoCardInfo::Fresh);
}

void Page_GroupInfo::OnCreate() {
    SetCloseInfo(Bg);
    Tap(GO_Close, [this] { Close(); });
}

} // namespace game
