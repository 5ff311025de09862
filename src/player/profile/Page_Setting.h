#pragma once
#include "player/profile/SettingRows.h"
#include "ui/kit/Strip.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The volumes and the options of the game, and the ways out of it.
class Page_Setting final : public UIBase {
public:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override { tabs_.Select(0); }
    void OnOpenUI() override;
    void Fill() override;

private:
    /// The tabs, counted from 1.
    enum class SetingBtnType { SOUND = 1, GAME = 2, OTHER = 3 };

    void ShowTab(SetingBtnType tab);
    void ClearCache();

    Tabs tabs_{this, "Tran_Tabs"};
    Strip<Com_SoundSetting> sounds_{this, "Tran_Sound"};
    Strip<Com_GameSetting> options_{this, "Tran_Game"};
    View<Node> Img_OtherMark{this, "Img_OtherMark"};
    View<Node> Btn_ClearCache{this, "Btn_ClearCache"}, Btn_Service{this, "Btn_Service"};
    View<Node> Btn_Exit{this, "Btn_Exit"}, Btn_LogOut{this, "Btn_LogOut"};
};

} // namespace game
