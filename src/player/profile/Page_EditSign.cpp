/*
 * Edits the signature, starting from the current one, and sends it if the text check finds nothing
 * wrong.
 */
#include "player/profile/Page_EditSign.h"

#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"

namespace game {

ENGINE_COMPONENT(Page_EditSign);

void Page_EditSign::OnCreate() {
    Tap(Btn_Close, [this] { Close(); });
    Tap(Btn_Cancel, [this] { Close(); });
    Tap(Btn_Sure, [this] { Confirm(); });
}

void Page_EditSign::OnOpenUI() {
    UIBase::OnOpenUI();
    // Closes on success only, so the text is still there after a refusal.
    WhileOpen(SharedEventMsg::SET_EDIT_SIGN_SUCCESS, [this] { Close(); });
    Inp_Sign->SetText(PlayerDataManager::Instance().Sign);
}

void Page_EditSign::Confirm() {
    const std::string& sign = Inp_Sign->GetText();
    // An incorrect text is not sent, and the page stays open.
    if (!CheckIncorrect(sign, /*isCheck=*/false)) PlayerDataDispatcher::Instance().SendEditSign(sign);
}

} // namespace game
