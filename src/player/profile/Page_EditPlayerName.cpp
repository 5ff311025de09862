/*
 * Lets the player type a new name, checks price and text, and sends the request. The page stays
 * open until RENAME_RETURN arrives, so a refused name can be corrected.
 */
#include "player/profile/Page_EditPlayerName.h"

#include "common/model/Guards.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

ENGINE_COMPONENT(Page_EditPlayerName);

void Page_EditPlayerName::OnCreate() {
    Tap(Btn_Close, [this] { Close(); });
    Tap(Btn_Cancel, [this] { Close(); });
    Tap(Btn_Sure, [this] { Confirm(); });
}

void Page_EditPlayerName::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::RENAME_RETURN, [this] { Close(); });
    // Cleared here and not in Fill, so that a refill does not wipe what is being typed.
    Inp_Name->SetText("");
}

void Page_EditPlayerName::Fill() {
    const auto& player = PlayerDataManager::Instance();
    const int cost = *Constant<int>(DiscreteCSVData::Instance(), "RENAME_DIAMOND_CONSUME");
    Txt_OldName->SetText(player.PlayerName);
    Tran_Free->SetActive(player.FreeRename);
    // Confirm takes its price from this tag, so the sum checked is the one shown.
    price_.Show(pb::SPECIAL_DIAMOND, player.FreeRename ? 0 : cost);
}

void Page_EditPlayerName::Confirm() {
    const std::string name = Inp_Name->GetText();
    if (!Guards::Afford(price_.Price(), "DIAMOND_NOT_ENOUGH") || CheckIncorrect(name)) return;
    const auto rename = [name] { PlayerDataDispatcher::Instance().SendReName(name); };
    // A paid change is sent at once, while using up the free one needs a further confirmation.
    if (!PlayerDataManager::Instance().FreeRename) return rename();
    Page_Dialog::Show(LocalizationManager::GetLocalString("UI_BASIC_HINT"),
                      LocalizationManager::GetLocalString("UI_EDIT_PLAYER_NAME_FREE_HINT"), OkAndCancel(rename),
                      LocalizationManager::GetLocalString("UI_EDIT_PLAYER_NAME_DIAMOND_HINT"));
}

} // namespace game
