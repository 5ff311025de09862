#pragma once
#include "common/widgets/PriceTag.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/kit/Tabs.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The name, description, emblem and way of joining of the player's guild. The leader edits them and may disband the
/// guild; all others read them and may leave.
class Page_EditGuildInfo final : public UIBase, public IToggleGroupItem {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    /// What the player has written or chosen stays.
    void Fill() override;
    void OnSignetChange(int flag, int mark);
    /// The guild as the page shows it now.
    pb::MsgBreifGuildInfo Edited() const;
    void FreshCost();
    /// Shows a toast when the player may not edit.
    bool CheckAccess() const;
    void OnClickSure();
    void OnClickDismiss();

    bool CheckClick(ToggleGroupItem&) override { return CheckAccess(); }
    void OnStateChange(bool selected, ToggleGroupItem& item) override;

    View<InputField> Ipt_Name{this, "Ipt_Name"}, Ipt_Desc{this, "Ipt_Desc"};
    View<Node> GO_NameTag{this, "GO_NameTag"}, GO_DescTag{this, "GO_DescTag"}, Tran_Cost{this, "Tran_Cost"};
    GuildSignet signet_{this};
    Tabs joinMode_{this, "TogGr_CheckType"};
    PriceTag cost_{this, "Img_Cost", "Txt_Cost"};
    View<Image> Img_SignetSet{this, "Img_SignetSet"}, Img_Sure{this, "Img_Sure"};
    View<Text> Txt_SignetSet{this, "Txt_SignetSet"}, Txt_Sure{this, "Txt_Sure"}, Txt_Dismiss{this, "Txt_Dismiss"};
    View<Node> Img_Cancle{this, "Img_Cancle"}, Img_Dismiss{this, "Img_Dismiss"};
    pb::MsgBreifGuildInfo guild_;
    int flag_ = 0, mark_ = 0;
    bool editAccess_ = false;
};

} // namespace game
