/*
 * Shows the cards that can be stationed in a room and reports which one the player picks. Refresh
 * starts the list for a room, Fill loads the records, and each row draws itself from its record
 * and the manager's present stations. Taps and SelectDefault both go through Select, which marks
 * the card and then calls onSelected.
 */
#include "dormitory/room/Com_DormitoryRoleListDefend.h"

#include "cards/model/CardManager.h"
#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/model/DormitoryManager.h"
#include "tables/dormitory/Dormitory.h"
#include "ui/effects/UIGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_DefendCard);
ENGINE_COMPONENT(Com_DormitoryRoleListDefend);

namespace {

int IdOfDefendCard(const DefendCard& card) { return card.CardLiking.CardId; }

const DormitoryRoom* StationOf(const DefendCard& card) {
    return DormitoryManager::Instance().GetDormitoryRoomByUnitId(IdOfDefendCard(card));
}

// False for a card that is stationed anywhere, this room included.
bool CanDefend(const DefendCard& card) { return card.IsGot && !StationOf(card); }

} // namespace

void Com_DefendCard::Refresh(const DefendCard& card, bool selected) {
    const int cardId = IdOfDefendCard(card);
    ShowUnitCard(Img_bg, Img_card, cardId);
    Txt_Name->SetText(UnitName(cardId));
    likingInfo->Fresh(cardId);
    GO_select->SetActive(selected);
    // Both cases set the look, so a row that is drawn again for another card does not keep the old
    // grey.
    for (const auto& picture : {Ref<Image>(Img_bg), Ref<Image>(Img_card)})
        CanDefend(card) ? UIGray::Recovery(picture) : UIGray::SetUIGray(picture);

    const auto* station = StationOf(card);
    GO_Defend->SetActive(station);
    if (!station) return;
    using namespace LocalizationManager;
    Txt_defending->SetText(card.IsDefend ? GetLocalString("UI_DORMITORY_DEFEND_ROOM")
                                         : GetFormatLocalString("UI_UNIT_DEFEND_UNIT", RoomName(station->RoomId)));
}

// The room id must be set before Fill reads it. The old choice is dropped without a call of
// onSelected.
void Com_DormitoryRoleListDefend::Refresh(int roomId) {
    roomId_ = roomId;
    cards_.Select({});
    cards_.ScrollTo(0);
    Fill();
}

void Com_DormitoryRoleListDefend::Fill() {
    const auto& dormitory = DormitoryManager::Instance();
    // A locked room has no record and passes 0, which stands for nobody.
    const auto* room = dormitory.GetDormitoryRoom(roomId_);
    cards_.Show(CardManager::Instance().GetDendCard(roomId_, room ? room->UnitId : 0), IdOfDefendCard);
    const auto* level = DormitoryLevelExpCSVData::Instance().Lookup(dormitory.PrrosperityLv());
    Txt_DefendLiking->SetText(
        LocalizationManager::GetFormatLocalString("UI_DORMITORY_DEFEND_LIKING", level ? level->LikingReward : 0));
}

// Needs a filled list, and keeps a choice that was already made. If the first card is not owned or
// is stationed elsewhere, nothing is chosen.
void Com_DormitoryRoleListDefend::SelectDefault() {
    if (cards_.Count() == 0 || cards_.Selected()) return;
    const DefendCard first = cards_.Records().front();
    if (first.IsDefend || CanDefend(first)) Select(first);
}

std::optional<int> Com_DormitoryRoleListDefend::Selected() const {
    const auto card = cards_.SelectedRecord();
    return card ? std::optional(IdOfDefendCard(*card)) : std::nullopt;
}

void Com_DormitoryRoleListDefend::OnCreate() {
    cards_.Bind([this](Com_DefendCard& row, const DefendCard& card, int index) {
        row.Refresh(card, cards_.IsSelected(index));
    });
    cards_.OnTap([this](const DefendCard& card) { Select(card); });
}

void Com_DormitoryRoleListDefend::Select(const DefendCard& card) {
    // A card that is not owned leaves the earlier choice standing. One that is stationed elsewhere
    // can still be tapped and chosen, although its row is grey.
    if (!card.IsGot) return Toast("UI_CARD_NOT_GOT");
    cards_.Select(IdOfDefendCard(card));
    onSelected(IdOfDefendCard(card));
}

} // namespace game
