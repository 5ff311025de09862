/*
 * Shows the holes of the card and the sum of what their prints give. A tap on a hole marks it,
 * redraws the tab, and opens the tip of the print in it, or the bag of fitting prints if the hole
 * is empty. Holes are numbered from 1 in the order of the nodes below Tran_Holes, and Refresh must
 * count them in the same way as OnCreate.
 */
#include "card_detail/grain_prints/Com_GrainPrintTap.h"

#include "card_detail/grain_prints/GrainPrintRules.h"
#include "card_detail/grain_prints/Page_GPInalyBag.h"
#include "card_detail/grain_prints/Page_GPTips.h"
#include "roles/model/BackpackManager.h"

namespace game {

ENGINE_COMPONENT(GPHole);
ENGINE_COMPONENT(Com_GrainPrintTap);

namespace {

// Turns a position into an index: hole 1 reads Gps[0].
GrainPrintPtr PrintInHole(const Card& card, int position) {
    return BackpackManager::Instance().GetGrainPrint(card.Gps.at(position - 1));
}

} // namespace

void GPHole::Fresh(const Card& card, int position, bool selected) {
    const auto print = PrintInHole(card, position);
    holeindex->SetText(std::to_string(position));
    select->SetActive(selected);
    empty->SetActive(!print);
    holeItem->Active(print != nullptr);
    if (print) holeItem->Fresh(*print);
    // The mark appears on an empty hole for which the backpack has a print to lay in. A filled
    // hole skips the search.
    point->SetActive(
        !print && !BackpackManager::Instance().FindGrainPrintCanInlay(position, card.Config()->AtkElement()).empty());
}

void Com_GrainPrintTap::OnCreate() {
    for (int position = 1; const auto& hole : Tran_Holes->GetBelow<GPHole>()) {
        // The position is captured by value, so each hole keeps its own number after the loop has
        // moved on.
        Tap(hole, [this, position] { OnHole(position); });
        ++position;
    }
    Tap(GO_Attributes, [this] { Page_GrainPrintAttributeTip::Show(ShownCard()->Uid); });
    AniData.SetActionAniData(ECardAniData::Item, {Tran_Holes});
    AniData.SetActionAniData(ECardAniData::TitleBar, {Tran_ProBar});
    AniData.SetActionAniData(ECardAniData::Text, {totals_.Parent()});
    AniData.SetActionAniData(ECardAniData::SureBtn, {GO_Attributes});
}

void Com_GrainPrintTap::OnCloseUI() {
    CardTab::OnCloseUI();
    selected_ = 0;
}

void Com_GrainPrintTap::Refresh() {
    const Card& card = *ShownCard();
    for (int position = 1; const auto& hole : Tran_Holes->GetBelow<GPHole>()) {
        hole->Fresh(card, position, position == selected_);
        ++position;
    }
    GO_Attributes->SetActive(!card.GPS().empty());
    // Only the main attributes count here; the attribute tip also adds the second ones.
    const ProBox sum = GrainPrintRules::InlaidAttributes(card, false);
    totals_.Show(std::array{pb::MaxHP, pb::AP, pb::DP}, [&sum](Com_CardAttribute& line, pb::Property property) {
        line.ShowGain({property, ToText(Cut(sum.Get(property)))});
    });
}

void Com_GrainPrintTap::OnHole(int position) {
    // Must be set before Refresh, which compares each position with it to draw the selection.
    selected_ = position;
    Refresh();
    if (const auto print = PrintInHole(*ShownCard(), position))
        Page_GPTips::Show(print->Uid, ShownCard()->Uid);
    else
        Page_GPInalyBag::Show(ShownCard()->Uid, position);
}

} // namespace game
