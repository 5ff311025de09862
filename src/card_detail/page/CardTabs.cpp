/*
 * Holds the fixed table of the card page's tabs, which pairs each tab with its feature, its
 * red-point rule and the function that makes its content. CardTabs hands out a view of it.
 */
#include "card_detail/page/CardTabs.h"

#include "card_detail/fetters/Com_FetterContent.h"
#include "card_detail/grain_prints/Com_GrainPrintTap.h"
#include "card_detail/page/Com_CardInfoLiking.h"
#include "card_detail/page/Com_CardInfoSkill.h"
#include "card_detail/page/Com_CardInfoSkin.h"
#include "card_detail/page/Com_CardInfoStrengthen.h"
#include "card_detail/page/Com_CardInfoSummary.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

// Gives each widget class a plain function of its own, so that the table can hold its address as
// `make`.
template <class Tab>
Ref<CardTab> MakeTab(Ref<Node> parent) {
    return UIManagerEx::Instance().OnCreatUI<Tab>(parent);
}

constexpr CardTapAction kCardTabs[]{
    {CardInfoTapType::CardInfo, pb::CARD_MODEL, nullptr, MakeTab<Com_CardInfoSummary>},
    {CardInfoTapType::Strengthen, pb::CARD_STRENGTHEN_MODEL, &Card::CanBreak, MakeTab<Com_CardInfoStrengthen>},
    {CardInfoTapType::Skill, pb::CARD_SKILL_MODEL, &Card::CanSkillUpgrade, MakeTab<Com_CardInfoSkill>},
    {CardInfoTapType::Liking, pb::CARD_LIKING_MODEL, nullptr, MakeTab<Com_CardInfoLiking>},
    {CardInfoTapType::Skin, pb::CARD_MODEL, nullptr, MakeTab<Com_CardInfoSkin>},
    {CardInfoTapType::Fetter, pb::CARD_WAKE_MODEL, &Card::CanFetter, MakeTab<Com_FetterContent>},
    {CardInfoTapType::GrainPrint, pb::GRIAN_PRINT, &Card::CanGrainPrint, MakeTab<Com_GrainPrintTap>},
};

} // namespace

// The table has static storage, so the span stays valid after the call.
std::span<const CardTapAction> CardTabs() { return kCardTabs; }

} // namespace game
