/*
 * Fills the card page's header from the card's table row and its lock state. The buttons act on
 * the card of the latest Refresh, so one must have happened before a tap. Explanations go out
 * through tipsHandler, which has to be set by then too.
 */
#include "card_detail/page/Com_CardInfoHeader.h"

#include "cards/Open.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/widgets/Pictures.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Stage.h"
#include "tables/system/Discrete.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_CardInfoHeader);

namespace {

// A missing row counts as off, and the case of the value doesn't matter.
bool ResetIsOffered() {
    const auto* setting = DiscreteCSVData::Instance().getInfoByID("OPEN_REBORN");
    return setting && EqualIgnoringCase(setting->Value, "true");
}

} // namespace

void Com_CardInfoHeader::OnCreate() {
    Tap(Tran_Lock, [this] { CardRequestDispatcher::Instance().ReqLockCard(card_->Uid); });
    Tap(Tran_Reset, [this] { OpenCardReset(card_->Uid); });
    Tap(Img_Atkelement, kPlain, [this] { onAtklementClick(); });
}

void Com_CardInfoHeader::Refresh(CardPtr card) {
    card_ = std::move(card);
    const auto& row = *card_->Config();
    CardArt::ShowQualityMark(Img_Q, &row);
    CardArt::ShowElement(Img_Atkelement, row);
    Txt_Name->SetText(row.Name);
    ShowSprite(Img_lock, atlas::kCommon, card_->Lock ? "00_icon_lock02" : "00_icon_lock01");
    Tran_Reset->SetActive(ResetIsOffered());

    funcs_.Show(row.FuncTypeInts(), &Com_CardFunc::Refresh, [this](const int&, int index) {
        // The tip needs the tapped widget as its anchor, so the cell is looked up by index instead
        // of using the record.
        const auto func = funcs_.At(index);
        tipsHandler(func->Owner(), func->TipsContent());
    });
}

void Com_CardInfoHeader::onAtklementClick() {
    // An element without a row in the table gives no tip.
    if (const auto* element = AtkElementCSVData::Instance().Lookup(card_->Config()->AtkElement()))
        tipsHandler(Img_Atkelement->Owner(), element->explain);
}

} // namespace game
