/*
 * Fills the line-up tile from an own card or from a borrowed one. Both kinds of Refresh store
 * their card, clear the other pointer and stop when there is no table row. ShowCard then draws
 * what the two have in common. Face, name and power are set afterwards by each Refresh itself,
 * because a borrowed card takes its skin from CardSkinId and its name from nickName instead of the
 * row.
 */
#include "roles/widgets/Com_CardEntityGroup.h"

#include "common/model/ModelManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"

namespace game {
namespace {

/// Tiles show a skill at level 1, whatever level the card has reached in it.
void ShowTileSkill(const Ints& skillIds, size_t slot, Node& holder, Ref<Image> icon, Text& cost) {
    // A slot past the end gives null without a lookup: a card with one skill fills slot 0 and
    // hides slot 1. An empty list hides both.
    const auto* skill = slot < skillIds.size() ? CardArt::SkillRow(skillIds[slot], 1) : nullptr;
    holder.SetActive(skill != nullptr);
    if (!skill) return;
    CardArt::ShowSkill(icon, skill);
    cost.SetText(std::to_string(skill->AP));
}

} // namespace

ENGINE_COMPONENT(Com_CardEntityGroup);

bool MarksWeakness(const WeakElements& weak, pb::AtkElement element) {
    // The feature is asked about last, and only for a card whose element is among the weak ones.
    return element != pb::NONE && weak.contains(element) && ModelManager::Instance().Check(pb::WeakElemixMark, false);
}

void Com_CardEntityGroup::Refresh(CardPtr own, const TeamTileOptions& options) {
    card = std::move(own);
    assistCard = nullptr;
    const auto* row = card ? card->Config() : nullptr;
    // With no card or no row the drawing stays as it was, though card and assistCard are already
    // set.
    if (!row) return;
    ShowCard(*card, *row, options);
    CardArt::ShowFace(Img_card, row->Info());
    Txt_Name->SetText(row->Name);
    Tran_power->SetActive(options.showName);
    if (options.showName) Txt_Power->SetText(std::to_string(card->GetPower()));
}

void Com_CardEntityGroup::Refresh(AssistCardPtr borrowed, const TeamTileOptions& options) {
    card = nullptr;
    assistCard = std::move(borrowed);
    const auto* row = assistCard ? assistCard->Config() : nullptr;
    if (!row) return;
    ShowCard(*assistCard, *row, options);
    CardArt::ShowFace(Img_card, CardSkinCSVData::Instance().getInfoByID(assistCard->CardSkinId));
    Txt_Name->SetText(assistCard->nickName);
    Tran_power->SetActive(true);
    Txt_Power->SetText(std::to_string(assistCard->Power()));
}

// Level and fetter come from the card itself, while frame, element and skills come from its row.
// Both callers have checked the row for null before.
void Com_CardEntityGroup::ShowCard(const Card& shown, const CardCSVDataInfo& row, const TeamTileOptions& options) {
    CardArt::ShowFrame(Img_Quality, row);
    CardArt::ShowElement(Img_Atkelement, row);
    CardArt::ShowFetter(Img_FetterLv, shown.FetterLv);
    Txt_Name->Owner().SetActive(options.showName);
    Txt_Level->Owner().SetActive(options.showLv);
    Txt_Level->SetText(fmt::format("Lv.{}", shown.Level));

    // Switching group off passes an empty list, which makes ShowTileSkill hide both holders.
    const Ints skillIds = options.group ? row.SkillIds() : Ints();
    ShowTileSkill(skillIds, 0, *Tran_Skill1, Img_Skill1bg, *Txt_cd1);
    ShowTileSkill(skillIds, 1, *Tran_Skill2, Img_Skill2bg, *Txt_cd2);

    Tran_selectkuang->SetActive(options.openSelect);
    Tran_select->SetActive(options.select);
    OnCheckFlagChange(options.enter);
    // The default set is empty and contains no element, so the mark stays off unless the page
    // names weak elements.
    GO_WeakAtkElem->SetActive(MarksWeakness(options.showWeakAtkEle, row.AtkElement()));
}

} // namespace game
