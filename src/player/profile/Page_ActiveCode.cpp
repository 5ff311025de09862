#include "player/profile/Page_ActiveCode.h"

#include "common/model/SystemRequestDispatcher.h"
#include "player/model/GiftCodes.h"
#include "proto/system.pb.h"

namespace game {

ENGINE_COMPONENT(Page_ActiveCode);

void Page_ActiveCode::OnCreate() {
    Tap(Btn_Sure, [this] { Confirm(); });
    Tap(Img_Close, kPlain, [this] { Close(); });
}

void Page_ActiveCode::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MgrToUI_CODE_SIGN, [this](const Event& event) {
        const auto& answer = event.Data<pb::ResActiveCodeSign>();
        // Whatever the result of the game server is, the web service decides.
        // Not at once: after this handler the connection drops the wait mask, which the second step needs too.
        WhileAlive().After(0, [answer] {
            SendHttpActiveCode(answer.active_code(), answer.signature(), answer.server_id(), answer.open_id());
        });
    });
}

void Page_ActiveCode::Confirm() {
    if (!StringUtil::IsEmpty(Inp_Code->GetText())) SystemRequestDispatcher::Instance().SendKey(Inp_Code->GetText());
}

} // namespace game
