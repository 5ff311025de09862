/*
 * Fills the overview of a card from the one card that the page shows. Refresh redraws three blocks
 * that don't depend on each other: levels and liking, attributes, and skills. It keeps no state of
 * its own, so it can run again after any change of the card. Taps lead to the fetters, or play a
 * skill on the page's figure and open its tip.
 */
#include "card_detail/page/Com_CardInfoSummary.h"

#include "card_detail/page/Feeding.h"
#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Raising.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardLiking.h"

namespace game {

ENGINE_COMPONENT(Com_CardInfoSummary);

void Com_CardInfoSummary::OnCreate() {
    Tap(Tran_fetter, [this] { OpenFetters(ShownCard()->Uid); });
    AniData.SetActionAniData(ECardAniData::Top, {Tran_CardTop});
    AniData.SetActionAniData(ECardAniData::TitleBar, {Tran_ProBar, Tran_SkillBar});
    AniData.SetActionAniData(ECardAniData::TitleLine, {Tran_ProLine, Tran_SkillLine});
    AniData.SetActionAniData(ECardAniData::Text, {Tran_CardHp, Tran_CardAtk, Tran_CardDef});
    AniData.SetActionAniData(ECardAniData::Item, {skills_.Parent()});
}

void Com_CardInfoSummary::Refresh() {
    ShowLevels(*ShownCard());
    ShowAttributes(*ShownCard());
    ShowSkills(*ShownCard());
}

void Com_CardInfoSummary::ShowLevels(const Card& card) {
    const auto [gathered, needed] = Feeding::ProgressAt(card, card.Level, card.Exp);
    // The bar is simply full at the highest level, where no next step is left to measure.
    Img_exp->SetFill(card.Level >= Card::GetMax() ? 1 : LevelRatio(gathered, needed));
    Txt_Lv->SetText(std::to_string(card.Level));
    Tran_breakup->Refresh(card, card.BreakLv);

    const int liking = CardManager::Instance().GetCardLiking(card.DefId).LikingLv;
    const auto likingLevels = CardLikingLevelExpCSVData::Instance().mDataInfoList();
    // The heart fills by the liking level against that of the last row, so the table has to end
    // with its highest level. An empty table passes 0 as the goal.
    Img_heart->SetFill(LevelRatio(liking, likingLevels.empty() ? 0 : likingLevels.back().Level));
    Txt_heart->SetText(std::to_string(liking));
    CardArt::ShowFetter(Img_fetterTxt, card.FetterLv);
}

void Com_CardInfoSummary::ShowAttributes(const Card& card) {
    const CardProBox now = card.Pro();
    Txt_power->SetText(std::to_string(card.GetPower()));
    // The attributes are compared with themselves, as no raise is being previewed here. The rows
    // are read by position: health, attack, defence.
    const ProAttributes rows = now.proCalc(now, true);
    Tran_CardHp->ShowChange(rows[0]);
    Tran_CardAtk->ShowChange(rows[1]);
    Tran_CardDef->ShowChange(rows[2]);
}

void Com_CardInfoSummary::ShowSkills(const Card& card) {
    constexpr size_t kSlots = 2;
    std::vector<CardSkill> skills;
    // The order of the configuration decides which skills are shown. Ids that the card has no
    // skill for are passed over and take no slot: if the first of three is missing, the second and
    // third fill the two slots.
    for (const int id : card.Config()->SkillIds())
        if (const auto* skill = card.FindSkill(id); skill && skills.size() < kSlots) skills.push_back(*skill);
    const auto tapped = [this](const CardSkill& skill, int slot) {
        Page().Figure().PlaySkill(slot);
        OpenCardSkillTip(ShownCard().get(), skill.SkillId, skill.SkillLv);
    };
    skills_.Show(skills, &Com_CardSkillIcon::Refresh, tapped, {});
}

} // namespace game
