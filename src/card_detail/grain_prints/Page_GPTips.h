#pragma once
#include "cards/model/Card.h"
#include "common/widgets/Com_Item.h"
#include "roles/model/Item.h"
#include "roles/widgets/Com_EquipAttribute.h"
#include "ui/kit/Strip.h"

namespace game {

/// Explains one grain print, and offers to lock it, to strengthen it, and to lay it into a card or take it out.
class Page_GPTips final : public UIBase {
public:
    /// Opens the page for a print. Without a card the print can't be put in or taken out.
    static void Show(std::int64_t printUid, std::int64_t cardUid = 0);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Inlay();

    View<Com_Item> icon_{this, "Tran_Item"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    View<Image> Img_LOCK{this, "Img_LOCK"}, Img_Lock{this, "Img_Lock"};
    View<Node> Shade{this, "Shade"}, Tran_Main{this, "Tran_Main"}, Tran_Other{this, "Tran_Other"};
    View<Node> GO_Strength{this, "GO_Strength"}, GO_Inaly{this, "GO_Inaly"}, GO_Unlay{this, "GO_Unlay"};
    Strip<Com_EquipAttribute> mains_{this, "Tran_MainAttr"}, others_{this, "Tran_OtherAttr"};
    std::int64_t printUid_ = 0, cardUid_ = 0;
    /// Fill looks up both. The card is null while the print lies in none.
    GrainPrintPtr print_;
    CardPtr card_;
};

/// Lists all that the grain prints in a card add up to.
class Page_GrainPrintAttributeTip final : public UIBase {
public:
    static void Show(std::int64_t cardUid);

private:
    void OnCreate() override;
    void Fill() override;

    Strip<Com_EquipAttribute> lines_{this, "Tran_AttributeList"};
    std::int64_t cardUid_ = 0;
};

} // namespace game
