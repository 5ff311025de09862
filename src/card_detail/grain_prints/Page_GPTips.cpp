/*
 * Shows one print with the buttons that apply to it, and, on a second page, the sum of all prints
 * in a card. Buttons only send requests: the display changes when the answering notice makes Fill
 * run again, or the page closes after a print was laid in or taken out. Pages are opened with ids,
 * and Fill looks up the objects anew each time, so the handlers work with what the last Fill
 * found.
 */
#include "card_detail/grain_prints/Page_GPTips.h"

#include "card_detail/grain_prints/GrainPrintRules.h"
#include "card_detail/grain_prints/Page_GrainPrintStrength.h"
#include "card_detail/widgets/AttributeLines.h"
#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/GrainPrintDispatcher.h"
#include "tables/cards/GrainPrint.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_DialogTip.h"

namespace game {

ENGINE_COMPONENT(Page_GPTips);
ENGINE_COMPONENT(Page_GrainPrintAttributeTip);

void Page_GPTips::Show(std::int64_t printUid, std::int64_t cardUid) {
    UIManagerEx::Instance().OpenUI<Page_GPTips>([printUid, cardUid](auto& page) {
        page.printUid_ = printUid;
        page.cardUid_ = cardUid;
    });
}

void Page_GPTips::OnCreate() {
    SetCloseInfo(Shade);
    // Asks for the opposite of the present lock. The pictures change with the notice
    // GRAIN_PRINT_BIND_CHANGE, not with the tap.
    Tap(Img_LOCK, [this] { GrainPrintDispatcher::Instance().SendBind(print_->Uid, !print_->Bind); });
    Tap(GO_Inaly, [this] { Inlay(); });
    // card_ can't be null here, because Fill shows this button only when there is a card.
    Tap(GO_Unlay, [this] { GrainPrintDispatcher::Instance().SendUnloadGrainPrint(card_->Uid, print_->Position); });
    Tap(GO_Strength, [this] { Page_GrainPrintStrength::Show(printUid_); });
}

void Page_GPTips::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    for (const auto event : {GRAIN_PRINT_INLAY, GRAIN_PRINT_UNINLAY}) WhileOpen(event, [this] { Close(); });
    FillAfter({GRAIN_PRINT_BIND_CHANGE, GRAIN_PRINT_LEVEL_EXP_CHANGE, GRAIN_PRINT_STAR_CHANGE});
}

void Page_GPTips::Fill() {
    print_ = BackpackManager::Instance().GetGrainPrint(printUid_);
    card_ = CardManager::Instance().GetCard(cardUid_);
    // The print may have been used up since the page opened. The card may be null, which only
    // hides two buttons.
    if (!print_) return Close();
    const auto& kind = *print_->Config();
    icon_->InitItemData(*print_);
    Txt_Name->SetText(kind.Name.Text());
    Txt_Desc->SetText(kind.Desc.Text());
    ShowSprite(Img_LOCK, atlas::kCommon, print_->Bind ? "00_btn_bg04" : "00_btn_bg02");
    ShowSprite(Img_Lock, atlas::kKnapsack, print_->Bind ? "04_icon_lock03" : "04_icon_lock02");

    mains_.Show(AttributeLines(GrainPrintRules::MainAttributes(kind, print_->Level, print_->Star)),
                &Com_EquipAttribute::Refresh);
    others_.Show(AttributeLines(kind.GetPro()), &Com_EquipAttribute::Refresh);
    Tran_Main->SetActive(mains_.Count() > 0);
    Tran_Other->SetActive(others_.Count() > 0);

    // Checks the card and the range of the position before the lines below use it as an index into
    // Gps.
    const bool hasHole = card_ && kind.Position >= 1 && kind.Position <= Card::kGrainPrintSlots;
    // Laying in needs an empty hole, which holds 0, and taking out needs this very print in it. If
    // another print lies there, neither button appears.
    GO_Inaly->SetActive(hasHole && card_->Gps[kind.Position - 1] == 0);
    GO_Unlay->SetActive(hasHole && card_->Gps[kind.Position - 1] == print_->Uid);
    GO_Strength->SetActive(print_->Type == pb::GP_NORMAL);
}

void Page_GPTips::Inlay() {
    // The answer to the question may come when a new connection has taken the card away.
    const Action send = [card = cardUid_, print = printUid_, hole = print_->Position] {
        GrainPrintDispatcher::Instance().SendInalyGrainPrint(card, print, hole);
    };
    // A print that lies in no card is sent at once. One that already lies in a card needs the
    // player's consent first.
    if (print_->CardId == 0) return send();
    Page_DialogTip::Show(LocalizationManager::GetLocalString("GRAIN_PRINT_INLAY_BEFORE_INLAY_SURE"), send, true);
}

void Page_GrainPrintAttributeTip::Show(std::int64_t cardUid) {
    UIManagerEx::Instance().OpenUI<Page_GrainPrintAttributeTip>([cardUid](auto& page) { page.cardUid_ = cardUid; });
}

void Page_GrainPrintAttributeTip::OnCreate() {
    Tap(Owner(), kPlain, [this] { Close(); });
}

void Page_GrainPrintAttributeTip::Fill() {
    const auto card = CardManager::Instance().GetCard(cardUid_);
    if (!card) return Close();
    // Unlike the totals on the tab, this sum includes the second attributes.
    auto lines = AttributeLines(GrainPrintRules::InlaidAttributes(*card, true));
    for (AttributeLine& line : lines) line.name += ":";
    lines_.Show(lines, &Com_EquipAttribute::Refresh);
}

} // namespace game
