/*
 * Shows one position of a line-up, either empty or with a card's texts and animated figure.
 * Refresh stores what the details button needs and ends in ShowFigure, which loads the skeleton
 * and reveals it when the load is done. A card without a table row is treated as an empty
 * position.
 */
#include "roles/widgets/Com_GroupRole.h"

#include "card_detail/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/util/MiscUtil.h"
#include "tables/system/Quality.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Com_GroupRole);

void Com_GroupRole::Refresh(int position, const IGroup& lineUp, const Card* card, int power, const WeakElements& weak) {
    const auto* row = card ? card->Config() : nullptr;
    position_ = position;
    lineUp_ = lineUp;
    cardUid_ = row ? card->Uid : 0;
    // Applies the remembered flag again, which must follow the new cardUid_ because the button
    // depends on both.
    OnCheckFlagChange(showDetails_);
    Tran_Tip->SetActive(!row);
    Tran_Card->SetActive(row != nullptr);
    if (!row) return ShowFigure(nullptr);

    Txt_Power->SetText(std::to_string(power));
    Txt_CardLv->SetText(fmt::format("Lv.{}", card->Level));
    if (const auto* quality = QualityCSVData::Instance().getInfoByID(row->Rank))
        Img_Quality->SetColor(MiscUtil::ParseHexToColor(quality->GroupColor));
    ShowElement(Img_Attr, row->AtkElement());
    GO_WeakAtkElem->SetActive(MarksWeakness(weak, row->AtkElement()));

    const auto* borrowed = dynamic_cast<const AssistCard*>(card);
    ShowFigure(borrowed ? CardSkinCSVData::Instance().getInfoByID(borrowed->CardSkinId) : row->Info());
}

void Com_GroupRole::OnCheckFlagChange(bool showDetails) {
    showDetails_ = showDetails;
    Tran_EnterCard->SetActive(showDetails && cardUid_ != 0);
}

void Com_GroupRole::OnCreate() {
    // The tap reads the members when it happens, so this one binding also serves later refreshes.
    Tap(Tran_EnterCard, [this] { OpenCardInfo(cardUid_, lineUp_, true); });
}

void Com_GroupRole::ShowFigure(const CardSkinCSVDataInfo* skin) {
    // A figure that stays goes on with its animation.
    if (skin && skin == skin_) return;
    skin_ = skin;
    SkeG_Card->Owner().SetActive(false);
    Txt_Power->Owner().SetActive(false);
    if (!skin) return CancelLoadInto(SkeG_Card);
    LoadInto(SkeG_Card, skin->BundleModel, skin->Model, [this, skin] {
        SkeG_Card->Owner().SetActive(true);
        Txt_Power->Owner().SetActive(true);
        // Figures that share a skeleton are told apart by the skin that has the name of their portrait.
        SkeG_Card->SetSkin(skin->PortraitRes);
        SkeG_Card->Play("idle", true);
    });
}

} // namespace game
