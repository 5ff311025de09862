/*
 * Declares the profile page, which holds views of its nodes but no copy of the player's data.
 * OnCreate ties the buttons to their actions, OnOpenUI listens for changes, and Fill writes the
 * current data into the views.
 */
#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/UnitPicture.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The profile: who the player is and how far his collection has come. It leads to all pages that change this, and to
/// the settings.
class Page_User final : public UIBase {
public:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;

private:
    // Kept apart from Fill because a change of sex calls it alone.
    void ShowSex();
    void ShowExperience();
    void ShowCollection();

    // The strings name nodes of the page, so a node renamed in the layout must be renamed here
    // too.
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    UnitPicture assistant_{this, "SkeG_Role", "Tran_Card", AnimationUtil::kWithScenery};
    View<Text> Txt_Id{this, "Txt_Id"}, Txt_Name{this, "Txt_Name"}, Txt_Level{this, "Txt_Level"};
    View<Text> Txt_Sign{this, "Txt_Sign"}, Txt_Guild{this, "Txt_Guild"}, Txt_Exp{this, "Txt_Exp"};
    View<Slider> Sli_Exp{this, "Sli_Exp"};
    // Each of the five collection tiles needs a slider below it, and a text below that slider.
    View<Node> Tran_NormalStars{this, "Tran_NormalStars"}, Tran_HardStars{this, "Tran_HardStars"};
    View<Node> Tran_Roles{this, "Tran_Roles"}, Tran_Cards{this, "Tran_Cards"};
    View<Node> Tran_Experiences{this, "Tran_Experiences"};
    View<Node> Btn_Man{this, "Btn_Man"}, Img_ManMark{this, "Img_ManMark"};
    View<Node> Btn_Woman{this, "Btn_Woman"}, Img_WomanMark{this, "Img_WomanMark"};
    View<Node> Btn_EditName{this, "Btn_EditName"}, Img_RenameRed{this, "Img_RenameRed"};
    // This mark is set in Fill, unlike Img_RenameRed, which has a watch of its own.
    View<Node> Btn_AssistFight{this, "Btn_AssistFight"}, Img_AssistRed{this, "Img_AssistRed"};
    View<Node> Btn_Head{this, "Btn_Head"}, Btn_EditSign{this, "Btn_EditSign"}, Btn_Copy{this, "Btn_Copy"};
    View<Node> Btn_Setting{this, "Btn_Setting"}, Btn_Replace{this, "Btn_Replace"};
    View<Node> Btn_ActiveCode{this, "Btn_ActiveCode"};
};

} // namespace game
