/*
 * Shows the gifts of the bag for one unit and gives them, one per tap or many per hold. In a hold,
 * each repeat of the long press runs CountOne, which adds a piece to hold_, redraws the list
 * without the counted pieces and previews the liking. Letting go sends hold_ as one request, and
 * onSettled later replaces the preview. SetUnit has to come first, since with unit 0 the list is
 * not refreshed and nothing is given.
 */
#include "dormitory/room/Com_DormitoryRoleListGift.h"

#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "dormitory/courtyard/UnitHeads.h"
#include "dormitory/room/Com_RoleLikingPanel.h"
#include "framework/input/EventTriggerListener.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"

namespace game {

ENGINE_COMPONENT(Com_GiftItem);
ENGINE_COMPONENT(Com_DormitoryRoleListGift);

namespace {

/// After so many seconds the server has taken the gifts of a hold, or has refused them.
constexpr float kAnswerWait = 0.5f;

/// The effects of a gift are the liking that it brings, and the gold that one piece costs when a card gets it.
int EffectOf(const Item& gift, int index) {
    const auto* row = gift.ItemConfig();
    return row ? GetValueByIndex(row->Effects(), index) : 0;
}

/// What a gift means to a unit.
struct GiftWorth {
    int points = 0, bonus = 0;
    /// Its place among the tastes of a role, from love to hate.
    std::optional<int> grade;
    std::string gradePicture;
};

GiftWorth WorthOfGift(const Item& gift, int unitId) {
    GiftWorth worth;
    worth.points = EffectOf(gift, 0);
    if (const auto* role = RoleCSVData::Instance().Lookup(unitId)) {
        role->GetLikingGradeInfo(gift.DefId, worth.gradePicture, worth.bonus);
        const Ints& tastes = role->LikingItemsInts();
        // The place in the list is the grade, so the third taste gives 2, and a gift that is not
        // listed has none.
        if (const auto at = std::ranges::find(tastes, gift.DefId); at != tastes.end())
            worth.grade = at - tastes.begin();
    }
    return worth;
}

// Cards like every gift. For a role, grades 0 and 1 are liked, 2 or no grade is normal, 3 and 4
// are hated, and from 5 on there is no answer.
std::optional<DialogType> AnswerToGift(const Item& gift, int unitId) {
    if (!IsRoleUnit(unitId)) return DialogType::GIFT_LIKE;
    const int grade = WorthOfGift(gift, unitId).grade.value_or(2);
    if (grade > 4) return {};
    return grade < 2 ? DialogType::GIFT_LIKE : grade == 2 ? DialogType::GIFT_NORMAL : DialogType::GIFT_HATE;
}

} // namespace

void Com_GiftItem::Fresh(const ItemPtr& item, int unitId, bool select) {
    GO_Node->SetActive(item != nullptr);
    GO_Select->SetActive(item && select);
    if (!item) return;
    const GiftWorth worth = WorthOfGift(*item, unitId);
    icon_->Refresh(item->ItemToResourceItem());
    icon_->ShowCount(std::to_string(item->Num));
    Txt_Name->SetText(item->ItemConfig() ? item->ItemConfig()->Name.Text() : "");
    ShowSprite(Img_Tip, atlas::kCourtyard, worth.gradePicture);
    // With 50 points and a bonus of 10 a graded gift shows 50(10), and one without a picture shows
    // 50.
    Txt_Tip->SetText(worth.gradePicture.empty() ? std::to_string(worth.points)
                                                : fmt::format("{}({})", worth.points, worth.bonus));
}

// A settling that still waits belongs to the unit before, so it ends here together with the hold.
void Com_DormitoryRoleListGift::SetUnit(int unitId) {
    unitId_ = unitId;
    hold_ = {};
    settling_.End();
}

void Com_DormitoryRoleListGift::RefreshLikingItemList(Scroll scroll) {
    if (!unitId_) return;
    const auto arrange = [this](ItemList& items) {
        // The pieces of the hold are taken out at each refresh, so a change of the bag during a
        // hold does not bring them back into the list.
        hold_.TakeFrom(items);
        std::ranges::stable_sort(items, {}, [this](const auto& item) {
            // Loved gifts come first, then higher quality, then the lower id: grade 0 of quality 3
            // precedes grade 1 of quality 5. A gift without a grade sorts with grade 0.
            return std::tuple(WorthOfGift(*item, unitId_).grade.value_or(0), -item->Quality, item->DefId);
        });
    };
    const auto type = IsRoleUnit(unitId_) ? pb::ITEM_ROLE_LIKING : pb::ITEM_CARD_LIKING;
    gifts_.Show(BackpackManager::Instance().Materials(type, true, arrange), scroll);
    Txt_UpText->SetText(
        LocalizationManager::GetLocalString(NeedsConclusion() ? "UI_Role_Dijie_Btn_Txt" : "UI_Role_Gift_Btn_Txt"));
}

void Com_DormitoryRoleListGift::OnCreate() {
    gifts_.Bind([this](Com_GiftItem& row, const ItemPtr& item, int index) {
        row.Fresh(item, unitId_, index == selectedIndex_);
    });
    gifts_.OnTap([this](const ItemPtr& item, int index) {
        if (!item) return;
        selectedIndex_ = index;
        gifts_.Refill();
    });
    Tap(GO_LvUp, [this] { OnUseGift(); });
    const auto button = EventTriggerListener::Get(GO_LvUp);
    WhileAlive().Listen(button->onLongPressFrequence, [this](const auto&, auto) { OnUseGiftBegin(); });
    WhileAlive().Listen(button->onLongPressFrequenceEnd, [this](const auto&, auto) { OnUseGiftEnd(); });
}

void Com_DormitoryRoleListGift::OnUseGift() {
    using namespace Guards;
    if (!unitId_ || !OwnsUnit()) return;
    // The role exists here, as NeedsConclusion is true only for one that was found.
    if (NeedsConclusion()) return OpenRoleConclude(RoleManager::Instance().GetRoleByDefId(unitId_)->Uid);
    const ItemPtr gift = Selected();
    // The gift is tested before Afford, since its price is read through the pointer.
    const bool mayGive = IsRoleUnit(unitId_) ? BelowHighestLevel() && Need(gift != nullptr, "NO_GIFT_SEND")
                                             : Need(gift != nullptr, "NO_GIFT_SEND") && BelowHighestLevel() &&
                                                   Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, EffectOf(*gift, 1)},
                                                          "UI_Gold_Not_Enough");
    if (!mayGive) return;
    if (const auto answer = AnswerToGift(*gift, unitId_)) onAnswer(*answer);
    GatheredGifts one;
    // No liking is counted here, because Give reads only the items and no preview follows.
    one.AddPiece(*gift, 0, 0);
    Give(one);
}

void Com_DormitoryRoleListGift::OnUseGiftBegin() {
    // An earlier hold may still wait to settle, and its redraw would wipe the new preview.
    settling_.End();
    // Once counting has stopped, later repeats of the same press count nothing and run no checks
    // again.
    if (unitId_ && !hold_.stopped) hold_.stopped = !CountOne();
}

void Com_DormitoryRoleListGift::OnUseGiftEnd() {
    // The hold is emptied before the checks, so the next press starts afresh even if this one
    // gives nothing.
    const GatheredGifts hold = std::exchange(hold_, {});
    if (!unitId_ || !OwnsUnit() || !Guards::Need(!hold.pieces.Empty(), "NO_GIFT_SEND")) return;
    Give(hold);
    settling_.After(kAnswerWait, [this] { onSettled(); });
}

bool Com_DormitoryRoleListGift::CountOne() {
    using Guards::Need;
    const ItemPtr gift = Selected();
    if (!OwnsUnit() || !Need(gifts_.Count() > 0, "UI_Please_Select_Material") || !gift) return false;
    if (!Need(!NeedsConclusion(), "UI_Role_Need_Conclude") || !BelowHighestLevel()) return false;

    const GiftWorth worth = WorthOfGift(*gift, unitId_);
    hold_.AddPiece(*gift, worth.points + worth.bonus, 0);
    RefreshLikingItemList(Scroll::Stay);
    // The preview answers true when giving must stop. The piece that led there stays counted and
    // is sent.
    return !onPreview(hold_.liking, worth.points + worth.bonus);
}

bool Com_DormitoryRoleListGift::OwnsUnit() const {
    const bool owned = IsRoleUnit(unitId_) ? RoleManager::Instance().GetRoleByDefId(unitId_) != nullptr
                                           : !CardManager::Instance().GetCardByDefId(unitId_).empty();
    return Guards::Need(owned, "UI_DORMITORY_NOT_GIFTS");
}

bool Com_DormitoryRoleListGift::BelowHighestLevel() const {
    // This looks at the recorded liking, without the pieces of a hold; those are judged by the
    // preview.
    return Guards::Need(!LikingStandOf(unitId_).progress.top,
                        IsRoleUnit(unitId_) ? "UI_Role_Max_Level" : "UI_Card_Liking_Max_Level");
}

bool Com_DormitoryRoleListGift::NeedsConclusion() const {
    const auto role = IsRoleUnit(unitId_) ? RoleManager::Instance().GetRoleByDefId(unitId_) : nullptr;
    return role && role->Status != pb::ROLE_LIKING_LIST_COMPLETE;
}

ItemPtr Com_DormitoryRoleListGift::Selected() const {
    // The place may lie past the end after the list has shrunk, and then nothing is selected.
    return selectedIndex_ < gifts_.Count() ? gifts_.Records()[selectedIndex_] : nullptr;
}

void Com_DormitoryRoleListGift::Give(const GatheredGifts& gifts) const {
    const auto items = gifts.Items();
    if (items.empty()) return;
    // Both callers have passed OwnsUnit, so the role is there.
    if (IsRoleUnit(unitId_))
        FightRoleDispatcher::Instance().sendRoleLikingLvUp(RoleManager::Instance().GetRoleByDefId(unitId_)->Uid, items);
    else
        CardRequestDispatcher::Instance().ReqLikingLevelUp(unitId_, items, {});
}

} // namespace game
