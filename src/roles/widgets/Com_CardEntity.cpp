/*
 * Fills a tile in one of two modes: a card with its level and options, or an id from the tables
 * with its liking. Both modes draw the shared parts through SetCardUI and then switch the other
 * nodes on or off. A list may give the same tile another entry later, so each mode also has to
 * hide what the other one shows.
 */
#include "roles/widgets/Com_CardEntity.h"

#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "roles/widgets/CardArt.h"
#include "tables/roles/Role.h"

namespace game {

ENGINE_COMPONENT(Com_CardEntity);

void Com_CardEntity::Refresh(CardPtr shown, CardTileOptions options) {
    card = std::move(shown);
    unitId = 0;
    // Without a card the drawing stays as it was; only card and unitId have changed.
    if (!card) return;
    SetCardUI(card->DefId);
    Txt_Name->Owner().SetActive(options.showName);
    Txt_Level->Owner().SetActive(options.showLv);
    Txt_Level->SetText(fmt::format("{}{}", options.levelMark, card->Level));
    Tran_selectkuang->SetActive(options.openSelect);
    Select(options.select);
    // Has to follow SetCardUI, which switches the liking on when the id is that of a role.
    Tran_Hurt->SetActive(false);
    Img_RedDot->Owner().SetActive(options.showRedDot && card->RedDotInCardList());

    const bool fetter = options.showFetter && card->IsNormal();
    Tran_Fetter->SetActive(fetter);
    if (fetter) CardArt::ShowFetter(Img_FetterLv, card->FetterLv);
}

void Com_CardEntity::Refresh(int unit, bool select) {
    card = nullptr;
    unitId = unit;
    SetCardUI(unit);
    const LikingProgress liking = DormitoryManager::GetUnitLiking(unit);
    Txt_LikingLv->SetText(std::to_string(liking.level));
    Img_Hurt->SetFill(liking.Share());
    Tran_Hurt->SetActive(true);
    Txt_Name->Owner().SetActive(true);
    Txt_Level->Owner().SetActive(false);
    Img_RedDot->Owner().SetActive(false);
    Tran_Fetter->SetActive(false);
    Tran_selectkuang->SetActive(true);
    Select(select);
}

void Com_CardEntity::SetCardUI(int unit) {
    // The table of roles is asked first, so it would win if an id stood in both. An id in neither
    // is logged, and the tile keeps its earlier picture and name.
    if (const auto* role = RoleCSVData::Instance().Lookup(unit)) {
        ShowSprite(Img_card, role->CardBundle, role->CardImg);
        ShowSprite(Img_Quality, role->CardBgBundle, role->CardbgImg);
        Tran_Element->SetActive(false);
        Tran_Hurt->SetActive(true);
        Txt_Name->SetText(role->Name);
    } else if (const auto* row = CardCSVData::Instance().Lookup(unit)) {
        CardArt::ShowFace(Img_card, row->Info());
        CardArt::ShowFrame(Img_Quality, *row);
        CardArt::ShowElement(Img_Atkelement, *row);
        // The node around the icon is switched as well, so a card without an element shows no
        // empty holder.
        Tran_Element->SetActive(row->AtkElement() != pb::NONE);
        Txt_Name->SetText(row->Name);
    } else {
        log::Error("Neither the table Role nor the table Card has the id {}", unit);
    }
}

void Com_CardEntity::Release() {
    LoopListItem::Release();
    // A tile that has been released no longer refers to a card or a unit.
    card = nullptr;
    unitId = 0;
}

} // namespace game
