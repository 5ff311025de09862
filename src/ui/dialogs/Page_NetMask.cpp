#include "ui/dialogs/Page_NetMask.h"

#include "framework/assets/AssetLoadManager.h"

namespace game {

ENGINE_COMPONENT(Page_NetMask);

void Page_NetMask::OnCreate() {
    isSwichSceneDestroy = false;
    mIsMaskUI = true;
    AssetLoadManager::UnLoad("effect/loading.bundle");
}

void Page_NetMask::OnOpenUI() {
    UIBase::OnOpenUI();
    // Most answers come at once, and the screen shall not flicker for those.
    Tran_Wait->SetAlpha(0);
    WhileOpen().Own(FadeTo(Ref<FadeGroup>(Tran_Wait), 1, 0.2f).Delay(0.4f).Unscaled());
    WhileOpen().Own(TurnTo(Img_Wheel, {0, 0, -360}, 1).Relative().FullTurns().Loops(kEndless).Unscaled());
}

} // namespace game
