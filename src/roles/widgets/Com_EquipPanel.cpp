/*
 * Shows a piece alone, against a worn one, or at a raised level. Each way builds its EquipFacts
 * first and passes them to Show, which hides the comparison marks. Marks must therefore be
 * switched on after Show.
 */
#include "roles/widgets/Com_EquipPanel.h"

#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "roles/model/Item.h"

namespace game {

ENGINE_COMPONENT(Com_EquipPanel);

void Com_EquipPanel::Refresh(const Role* role, const Equip& equip) { Compare(role, equip, nullptr); }

void Com_EquipPanel::Compare(const Role* role, const Equip& equip, const Equip* worn) {
    const auto facts = EquipFacts::Of(equip, role, worn);
    Show(equip, facts, true);
    if (!worn || !facts.main) return;
    const int trend = facts.main->trend;
    Img_Equal->SetActive(trend == 0);
    Util::SetActive(Img_Trend, trend != 0);
    Img_Trend->SetColor(trend > 0 ? colors::kGood : colors::kBad);
    Img_Trend->Owner().SetLocalScale({1, trend > 0 ? 1.f : -1.f, 1});
}

void Com_EquipPanel::Preview(const Role* role, const Equip& equip, int level) {
    Equip raised(equip);
    raised.Level = level;
    const auto facts = EquipFacts::Of(raised, role, &equip);
    Show(raised, facts, false);
    if (!facts.main || facts.main->trend == 0) return;
    // The facts describe the raised piece, so its present value is the compared one. With 100 now
    // and 120 raised, the main text keeps 100 and the rise tells the 20.
    Txt_MainValue->SetText(facts.main->comparedValue);
    Txt_Rise->SetText("+" + facts.main->difference);
    Util::SetActive(Txt_Rise, true);
}

void Com_EquipPanel::Show(const Equip& equip, const EquipFacts& facts, bool levelBadge) {
    ShowFacts(equip, facts, levelBadge);
    // ShowFacts has just hidden the price block, but this panel shows a price of 0 instead.
    if (!facts.price) {
        Tran_Price->SetActive(true);
        Txt_Price->SetText("0");
    }
    Txt_Strengthen->SetText(levelBadge ? "" : fmt::format("+{}", equip.Level));
    Txt_Replace->SetText(facts.suit ? facts.suit->replacement : "");
    for (const AnyNode mark : std::initializer_list<AnyNode>{Img_Equal, Img_Trend, Txt_Rise})
        Util::SetActive(mark, false);
    Tran_Content->SetAnchoredPosition({});
}

} // namespace game
