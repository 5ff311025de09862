/*
 * Draws the panels for raising a grain print: the level preview, the star preview, and the page
 * that compares a print before and after. The panels keep no print themselves; each Fresh gets the
 * print and the chosen material and rewrites the whole display. The numbers come from
 * GrainPrintRules and the tables, so a preview changes nothing in the print.
 */
#include "card_detail/grain_prints/GrainPrintPanels.h"

#include "card_detail/grain_prints/GrainPrintRules.h"
#include "card_detail/page/Raising.h"
#include "card_detail/widgets/AttributeLines.h"
#include "tables/cards/GrainPrint.h"
#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {

ENGINE_COMPONENT(Com_GPLevelUp);
ENGINE_COMPONENT(GPStarHole);
ENGINE_COMPONENT(Com_GPStarUp);
ENGINE_COMPONENT(Page_GrainPrintUp);

namespace {

// A value of 0 is what FirstAttribute returns for an empty box, and it gives an empty name.
std::string MainAttributeName(const ProVal& main) {
    return main.Val != 0 ? PropertyCSVData::Instance().NameOf(main.Pro) : "";
}

/// Without its fraction.
std::string MainAttributeValue(const ProVal& main) {
    return ProUtil::ProToString(main.Pro, static_cast<float>(Cut(main.Val)));
}

} // namespace

void Com_GPLevelUp::Fresh(const GrainPrint& print, const GrainPrintList& fodder) {
    using namespace GrainPrintRules;
    const int added = AddedExp(fodder), reached = LevelReached(print, added);
    icon_->InitItemData(print, {.name = true});
    Txt_LvNow->SetText(fmt::format("Lv.{}", print.Level));
    Txt_LvNext->SetText(fmt::format("Lv.{}", reached));
    ShowExp(print, added);

    // Taken at the level that the fodder would reach, with the present star, so the value shown is
    // the one after the upgrade.
    const ProVal main = FirstAttribute(MainAttributes(*print.Config(), reached, print.Star));
    Txt_MainName->SetText(MainAttributeName(main));
    Txt_MainVal->SetText(MainAttributeValue(main));
    others_.Show(AttributeLines(print.Config()->GetPro()), &Com_EquipAttribute::Refresh);
    gold_.Show(pb::SPECIAL_GOLD, GoldForExp(added));
}

// Experience is a running total, and a level's row holds the total at which that level begins.
// With rows of 200 and 300, a print at 250 that gets 30 more shows 80/100. The range stays that of
// the present level, so 230 more shows 280/100 even though the preview level has moved on.
void Com_GPLevelUp::ShowExp(const GrainPrint& print, int added) {
    const auto& levels = GrainPrintLevelExpCSVData::Instance();
    const auto* now = levels.GetGrainPrintLvExpConf(print.Quality, print.Position, print.Level);
    const auto* next = levels.GetGrainPrintLvExpConf(print.Quality, print.Position, print.Level + 1);
    // The bar is full when a row is missing or the level has reached the cap of the highest star.
    // The cap of the present star doesn't count here.
    if (!now || !next || print.Level >= GrainPrintRules::LevelCap(print.Config()->MaxStar)) {
        Txt_Exp->SetText("max");
        return Sli_Exp->SetValue(1);
    }
    // Widened before the addition, so that a large amount of fodder can't overflow an int.
    const auto gathered = std::int64_t{print.Exp} + added - now->Exp;
    const int needed = next->Exp - now->Exp;
    Txt_Exp->SetText(fmt::format("{}/{}", gathered, needed));
    Sli_Exp->SetValue(LevelRatio(static_cast<double>(gathered), needed));
}

void GPStarHole::Fresh(const GrainPrint* material, bool needed) {
    icon_->Active(material != nullptr);
    if (material) icon_->InitItemData(*material, {.name = true});
    Add->SetActive(!material && needed);
    Lock->SetActive(!material && !needed);
}

void Com_GPStarUp::Fresh(const GrainPrint& print, const GrainPrintList& materials) {
    const int maxStar = print.Config()->MaxStar;
    // Null at the highest star or without a row for this star. Then every hole is locked and the
    // gold is 0.
    const auto* cost = print.Star < maxStar ? GrainPrintStarLevelCSVData::Instance().Lookup(print.Star) : nullptr;
    center_->InitItemData(print, {.name = true});
    for (int slot = 0; const auto& hole : Tran_Materials->GetBelow<GPStarHole>()) {
        // Material fills the holes from the first on. If the star costs 3 and one print is ticked,
        // hole 0 shows it, holes 1 and 2 wait, and any further ones are locked.
        hole->Fresh(cost && slot < std::ssize(materials) ? materials[slot].get() : nullptr, cost && slot < cost->Num);
        ++slot;
    }
    gold_.Show(pb::SPECIAL_GOLD, cost ? cost->Gold : 0);
    GO_LvUp->SetActive(print.Star != maxStar);
    Txt_LevelUpDesc->Owner().SetActive(print.Star != 0 && print.Star <= maxStar);
    // Below the highest star, the text names the level cap that the next star brings.
    Txt_LevelUpDesc->SetText(print.Star == maxStar
                                 ? LocalizationManager::GetLocalString("GRAIN_PRINT_STAR_LV_MAX")
                                 : LocalizationManager::GetFormatLocalString(
                                       "GRAIN_PRINT_LEVEL_UP_DESC", GrainPrintRules::LevelCap(print.Star + 1)));
}

void Page_GrainPrintUp::Fresh(const GrainPrint& old, const GrainPrint& now, GPOprType type) {
    using namespace GrainPrintRules;
    oldItem_->InitItemData(old, {.name = true});
    nowItem_->InitItemData(now, {.name = true});
    const auto& kind = *now.Config();
    // Only what was raised is taken from the new state: a new star is combined with the old level,
    // and a new level with the old star. The difference shown thus belongs to this one step.
    const ProVal after = FirstAttribute(type == GPOprType::STAR_UP ? MainAttributes(kind, old.Level, now.Star)
                                                                   : MainAttributes(kind, now.Level, old.Star));
    Txt_MainName->SetText(MainAttributeName(after));
    // Looks up the property found in the new state, so both numbers are about the same attribute,
    // even if the old state had none of it.
    Txt_OldVal->SetText(MainAttributeValue({after.Pro, MainAttributes(kind, old.Level, old.Star).Get(after.Pro)}));
    Txt_NowVal->SetText(MainAttributeValue(after));
}

void Page_GrainPrintUp::OnCreate() {
    Tap(Owner(), kPlain, [this] { Close(); });
}

void Page_GrainPrintUp::OnOpenUI() {
    UIBase::OnOpenUI();
    Tran_Content->SetLocalScale(0.6f);
    WhileOpen().Own(ScaleTo(Tran_Content, 1.f, 0.3f).Ease(Ease::OutBack));
}

} // namespace game
