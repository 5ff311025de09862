/*
 * Shows one skill of the card at a time and asks for its next level. Refresh chooses it by the
 * selected position and keeps it in `skill_`, which the preview, the detail button and RaiseSkill
 * all use, so these depend on an earlier Refresh. When a skill has been raised, the event first
 * refreshes the whole page and then opens the popup, if the shown card has that skill.
 */
#include "card_detail/page/Com_CardInfoSkill.h"

#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Raising.h"
#include "card_detail/popups/CardRaised.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "framework/base/SharedEventMsg.h"
#include "player/model/PlayerDataManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"

namespace game {

ENGINE_COMPONENT(Com_CardInfoSkill);

namespace {

// The row of the present level holds the price of the next: going from 4 to 5 reads the row of
// level 4. Without a row or a price the cost is empty.
Resource CostOfRaising(const CardSkill& skill) {
    const auto* row = SkillLvCSVData::Instance().getInfoByID(CompositeKey(skill.SkillId, skill.SkillLv));
    return row ? row->Consumes().value_or(Resource()) : Resource();
}

int GoldIn(const Resource& cost) { return cost.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD); }

std::string SkillEffectText(int skillId, int level) {
    const auto* row = CardArt::SkillRow(skillId, level);
    return row ? row->HurtDesc.Text() : "";
}

} // namespace

void Com_CardInfoSkill::OnCreate() {
    positions_.Load([this](int) {
        // OnCreate runs before Show has handed over a card, so a selection made there must not
        // refresh.
        if (ShownCard()) Refresh();
    });
    positions_.Select(0);
    Tap(Tran_SkillLvUpEnsure, [this] { RaiseSkill(); });
    Tap(Tran_SkillDetail, [this] { OpenCardSkillTip(ShownCard().get(), skill_.SkillId, skill_.SkillLv); });

    AniData.SetActionAniData(ECardAniData::Top, {positions_.Group()});
    AniData.SetActionAniData(ECardAniData::TitleBar, {Tran_SkillProBar});
    AniData.SetActionAniData(ECardAniData::TitleLine, {Tran_SkillProLine});
    AniData.SetActionAniData(ECardAniData::Text, {Tran_SkillIfno, Tran_SkillLv, Tran_Max, Tran_SkillDetail});
    AniData.SetActionAniData(ECardAniData::GoldNum, {Tran_GoldNum});
    AniData.SetActionAniData(ECardAniData::SureBtn, {Tran_SkillLvUpEnsure});
    AniData.SetActionAniData(ECardAniData::SkiiIcon, {Tran_Skillboard});
    AniData.SetActionAniData(ECardAniData::Item, {materials_.Parent()});
}

void Com_CardInfoSkill::OnOpenUI() {
    CardTab::OnOpenUI();
    WhileOpen(SharedEventMsg::CARD_SKILL_LEVEL_UP_SUCCESS_RESULT, [this](const Event& event) {
        const auto& raised = event.Data<CardSkill>();
        Page().refresh();
        // The player may have turned to another card since he asked.
        if (const auto* own = ShownCard()->FindSkill(raised.SkillId); own && *own == raised)
            OpenSkillRaised(ShownCard(), raised);
    });
}

void Com_CardInfoSkill::Refresh() {
    // Sorts a copy, so the card keeps its own order. Ordering by id gives each skill a steady
    // position.
    auto skills = ShownCard()->cardSkills;
    std::ranges::stable_sort(skills, {}, &CardSkill::SkillId);
    positions_.Group()->Owner().SetActive(skills.size() > 1);
    Tran_Skill->SetActive(!skills.empty());
    if (skills.empty()) return;

    // The position may come from a card with more skills. With position 2 and only two skills,
    // index 1 is shown.
    skill_ = skills[std::min<size_t>(positions_.Selected(), skills.size() - 1)];
    Tran_Skillboard->Refresh(skill_);
    Tran_Max->SetActive(skill_.IsMaxLv());
    // A skill at its highest level has no next one to compare with, so a single text replaces the
    // preview.
    Tran_Preview->SetActive(!skill_.IsMaxLv());
    if (skill_.IsMaxLv())
        Txt_SkillMaxTxt->SetText(SkillEffectText(skill_.SkillId, skill_.SkillLv));
    else
        refreshPreview();
}

void Com_CardInfoSkill::refreshPreview() {
    // Takes the members in the order of their declaration, so it depends on CardSkill holding just
    // the id and then the level.
    const auto [id, level] = skill_;
    Txt_SkillLvNow->SetText(fmt::format("LV.{}", level));
    Txt_SkillLvEnd->SetText(fmt::format("LV.{}", level + 1));
    Txt_SkillUpTxt->SetText(SkillEffectText(id, level));
    Txt_SkillNextDesTxt->SetText(SkillEffectText(id, level + 1));
    // Gold has its own price tag. It is read first and then cleared from the cost, or it would
    // appear among the materials too.
    Resource cost = CostOfRaising(skill_);
    gold_.Show(pb::SPECIAL_GOLD, GoldIn(cost));
    materials_.Show(cost.ClearSpecial(pb::SPECIAL_GOLD).ToItem(), &Com_ProgressItem::Refresh);
}

void Com_CardInfoSkill::RaiseSkill() {
    using Guards::Need;
    const auto& player = PlayerDataManager::Instance();
    const Resource cost = CostOfRaising(skill_);
    // Gold is checked by itself first, to give a lack of it its own message. The last check covers
    // the cost as a whole.
    Raise(WhileOpen(), ShownCard(),
          {.allowed = Need(!skill_.IsMaxLv(), "UI_Card_Skill_Max_Level") &&
                      Need(player.CheckEnough(pb::SPECIAL_GOLD, GoldIn(cost)), "UI_Gold_Not_Enough") &&
                      Need(player.CheckEnough(cost), "UI_Resource_Not_Enough"),
           .send = [this](const CardProBox&) {
               // The state from before is not needed, since the popup takes the raised skill from
               // the event.
               CardRequestDispatcher::Instance().ReqStrengthenCardSkill(ShownCard()->Uid, skill_.SkillId);
           }});
}

} // namespace game
