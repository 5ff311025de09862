/*
 * Sends typed game-master commands to the server; with NDEBUG defined it only hides itself and
 * binds no taps.
 */
#include "player/profile/Com_GmInput.h"

#include "common/model/SystemRequestDispatcher.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_GmInput);

void Com_GmInput::OnCreate() {
#ifdef NDEBUG
    Active(false);
#else
    Tap(Btn_Gm, [this] { Tran_Console->SetActive(!Tran_Console->ActiveSelf()); });
    Tap(Btn_Send, [this] {
        // An empty field sends nothing and leaves the console open.
        if (Inp_Gm->GetText().empty()) return;
        SystemRequestDispatcher::Instance().SendGM(Inp_Gm->GetText());
        prompts::toast("发送成功");
        Tran_Console->SetActive(false);
    });
#endif
}

} // namespace game
