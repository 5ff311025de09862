/*
 * Lists the maze items, explains one and uses it. A tap in the backpack opens Page_MarzeItemTips,
 * whose Use takes one of three ways by the item's type: it sends the request at once, opens
 * Page_MarzeItemTeam to choose a team, or hands the item to the map if no box is given yet.
 * MARZE_ITEM_USE_RETURN closes the page that waits for it, and the toast comes from the tips page
 * even when the team page sent the request.
 */
#include "maze/boxes/MazeItems.h"

#include "common/model/Guards.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "net/RequestFailed.h"

namespace game {

ENGINE_COMPONENT(Com_MarzeItem);
ENGINE_COMPONENT(Page_MarzeBackpack);
ENGINE_COMPONENT(Page_MarzeItemTips);
ENGINE_COMPONENT(Page_MarzeItemTeam);

void Com_MarzeItem::Refresh(const MarzeItem& item, bool labelled) {
    icon_->Refresh({pb::RESOURCE_MARZE_ITEM, item.ItemId, item.Num}, {.count = labelled, .name = labelled});
}

// --- The backpack ----------------------------------------------------------------------------------------------------

void Page_MarzeBackpack::Open(bool look) {
    UIManagerEx::Instance().OpenUI<Page_MarzeBackpack>([look](auto& page) { page.look_ = look; });
}

void Page_MarzeBackpack::OnCreate() {
    SetCloseInfo(Shade);
    items_.Bind([](Com_MarzeItem& tile, const MarzeItem& item) { tile.Refresh(item, true); });
    items_.OnTap([this](const MarzeItem& item) { Page_MarzeItemTips::Open(item, look_); });
    Tap(Tran_CloseBtn, [this] { Close(); });
}

void Page_MarzeBackpack::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::MARZE_ITEM_CHANGE});
}

void Page_MarzeBackpack::Fill() { items_.Show(MarzeManager::Instance().Items()); }

// --- One item --------------------------------------------------------------------------------------------------------

void Page_MarzeItemTips::Open(const MarzeItem& item, bool look, int boxId) {
    // Refresh uses the row unchecked, so an item that the table lacks opens no page.
    if (!MarzeItemCSVData::Instance().getInfoByID(item.ItemId)) return;
    UIManagerEx::Instance().OpenUI<Page_MarzeItemTips>([=](auto& page) { page.Refresh(item, look, boxId); });
}

void Page_MarzeItemTips::OnCreate() {
    Tap(Tran_Ensure, [this] { Use(); });
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_CloseBtn, [this] { Close(); });
    // Every use begins on this page, which may be closed by the time the answer comes.
    WhileAlive(SharedEventMsg::MARZE_ITEM_USE_RETURN, [this] {
        if (item_) prompts::toast(item_->Des);
        Close();
    });
}

void Page_MarzeItemTips::OnOpenUI() {
    UIBase::OnOpenUI();
    // Without an answer it is unknown whether the item was spent. A second tap could spend another
    // one, so the page closes. On a box it stays open for another try.
    WhileOpen(kAnswerLost, [this] {
        if (boxId_ == 0) Close(); // no trap can be destroyed twice
    });
}

void Page_MarzeItemTips::OnCloseUI() {
    UIBase::OnCloseUI();
    // The box is cleared before the event is posted, so one opening posts it at most once. A
    // successful use closes the page too, so the event alone doesn't mean that the player has
    // cancelled.
    if (std::exchange(boxId_, 0) != 0) EventManager::Instance().PostNotification(SharedEventMsg::CANCLE_USER_MARZEITEM);
}

void Page_MarzeItemTips::Refresh(const MarzeItem& item, bool look, int boxId) {
    item_ = MarzeItemCSVData::Instance().Lookup(item.ItemId);
    boxId_ = boxId;
    LocalizationManager::SetTextDesc(Txt_Title, look ? "ui_marze_item_look" : "ui_marze_item_use");
    Txt_Name->SetText(item_->Name);
    Txt_Desc->SetText(item_->Des);
    Tran_Ensure->SetActive(!look);
    comItem_->Refresh(item, false);
}

void Page_MarzeItemTips::Use() {
    auto& pages = UIManagerEx::Instance();
    switch (item_->ItemType) {
        case pb::MARZE_ITEM_TYPE_MORALE_RECOVER:
            // The two -1 stand in the places of the team and the box, which this item doesn't
            // need. The page stays open until the answer.
            return MarzeRequestDispatcher::SendUseMarzeItem(item_->ID, -1, -1);
        case pb::MARZE_ITEM_HP_RECOVER:
        case pb::MARZE_ITEM_TEAM_REVIVE:
            pages.OpenUI<Page_MarzeItemTeam>([item = item_](auto& page) { page.InitData(*item); });
            return Close();
        case pb::MARZE_ITEM_MONSTER_REDUCE:
        case pb::MARZE_ITEM_TRAP_DESTORY:
            if (boxId_ != 0) return MarzeRequestDispatcher::SendUseMarzeItem(item_->ID, -1, boxId_);
            // boxId_ is 0 here, so the Close below doesn't post CANCLE_USER_MARZEITEM right after
            // the item was handed over.
            EventManager::Instance().PostNotification(SharedEventMsg::ITEM_USE_TO_MARZE_MAP, item_);
            Close();
            return pages.closeUIInRoot<Page_MarzeBackpack>();
        default:
            return;
    }
}

// --- The team for an item --------------------------------------------------------------------------------------------

void Page_MarzeItemTeam::OnCreate() {
    Tap(Tran_CloseBtn, [this] { Close(); });
    Tap(Tran_Ensure, [this] {
        // item_ needs no check here, as Fill closes a page without one.
        if (Guards::Need(chosenTeam_.has_value(), "ui_marze_item_select_team_please"))
            MarzeRequestDispatcher::SendUseMarzeItem(item_->ID, *chosenTeam_, -1);
    });
}

void Page_MarzeItemTeam::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_ITEM_USE_RETURN, [this] { Close(); });
    WhileOpen(kAnswerLost, [this] { Close(); });
    chosenTeam_.reset();
}

void Page_MarzeItemTeam::Fill() {
    if (!item_) return Close();
    teams_.Show(
        MarzeManager::Instance().Groups,
        [this](Com_TeamHp& row, const MarzeGroup& team) { row.Refresh(team, team.Id == chosenTeam_, item_); },
        [this](const MarzeGroup& team) { Choose(team); });
}

// A revival needs a team without health, and healing needs one that has some but not all. At 0
// health, healing fails on its first Need and the second isn't evaluated, so only one message can
// appear. A refused tap leaves the earlier choice in place.
void Page_MarzeItemTeam::Choose(const MarzeGroup& team) {
    using Guards::Need;
    const int health = team.Hp(MarzeManager::Instance().Map());
    const bool fits = item_->ItemType == pb::MARZE_ITEM_TEAM_REVIVE
                          ? Need(health <= 0, "ui_marze_item_team_cannot_revive")
                          : Need(health > 0, "ui_marze_item_team_cannot_hp_recover") &&
                                Need(health < GroupAttrubute::kFullHp, "TEAM_HP_MAX");
    if (!fits) return;
    chosenTeam_ = team.Id;
    Fill();
}

} // namespace game
