#pragma once
#include "roles/equipment/Com_EquipPart.h"
#include "roles/leader/RoleParts.h"
#include "roles/leader/RoleQuests.h"
#include "ui/kit/Speech.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// The leaders. One that the player has is shown with its equipment and its liking, any other with the quests that lead
/// to it. Without InitData the page opens on the role that it showed last.
class Page_RoleInfo final : public UIBase {
public:
    void InitData(int roleId) { roleId_ = roleId; }

private:
    /// The occasions of the table RoleDialogue.
    enum class Line { Idle, Touch, Opening };

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

    void OnSelectRole(const RoleCSVDataInfo& row);
    /// Scrolls the list to the role, and lets it greet the player once more.
    void refreshRolePanel();
    /// Shows the figure of the role, which greets the player if it is his.
    void ShowUnit(bool owned);
    void ShowAttributes(const Role& role);
    void ShowFirstAttributes();

    void Say(Line occasion);
    void onRoleCheck();
    void onLiking() const;
    /// Returns the role that is shown, or null while the player lacks it.
    RolePtr Held() const;

    RowList<Com_RoleLeft, const RoleCSVDataInfo*> heads_{this, "List_Roles", {.cell = {400, 196}}};
    View<Text> Txt_Name{this, "Txt_RoleName"}, Txt_Power{this, "Txt_Power"};
    View<Text> Txt_HpName{this, "Txt_HpName"}, Txt_AtkName{this, "Txt_AtkName"}, Txt_DefName{this, "Txt_DefName"},
        Txt_IriName{this, "Txt_IriName"};
    View<Text> Txt_Hp{this, "Txt_Hp"}, Txt_Atk{this, "Txt_Atk"}, Txt_Def{this, "Txt_Def"}, Txt_Iri{this, "Txt_Iri"};
    Strip<Com_RoleSkill> skills_{this, "Tran_Skills"};

    View<Node> Tran_Owned{this, "Tran_Owned"}, Tran_Touch{this, "Tran_Touch"}, Img_large{this, "Img_large"};
    View<Node> GO_Attribute{this, "GO_Attribute"}, GO_Forge{this, "GO_Forge"};
    View<Node> Tran_GiftOrDijie{this, "Tran_GiftOrDijie"}, Img_LikingRed{this, "Img_LikingRed"};
    View<Com_EquipPart> part_{this, "Parts"};
    View<Com_RoleLiking> liking_{this, "Liking"};
    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
    Speech speech_{this, "Tran_Phrase", "Txt_Phrase", {.popSeconds = 0.5f, .secondsBeforeTyping = 0, .stays = 4}};

    View<Node> Tran_Quest{this, "Tran_Quest"};
    View<Com_RoleQuestList> quests_{this, "Quests"};
    UnitPicture stranger_{this, "SkeG_Stranger", "Tran_Stranger"};

    int roleId_ = 0;
    /// The role whose figure stands on the page, and whether the player has it.
    std::pair<int, bool> shownUnit_;
    /// The real time of the last line, in seconds.
    double spokeAt_ = 0;
};

} // namespace game
