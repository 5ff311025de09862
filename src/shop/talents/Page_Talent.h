#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "shop/model/TalentManager.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"
#include "ui/kit/Tabs.h"

namespace game {

using TalentRows = std::vector<const TalentCSVDataInfo*>;

/// One node of a chain, with the link to the next one.
class Com_TalentInfo final : public UIBase {
public:
    /// `taken` is active or selected. `place` counts within the panel.
    void Refresh(const TalentCSVDataInfo& talent, int place, bool taken, bool next);
    /// Marks the talent as the next one to take.
    void Select() { ShowFrame(false, true); }
    /// Takes that mark away.
    void CancleSelect();

private:
    void ShowFrame(bool taken, bool next);

    View<Image> Img_TalentBg{this, "Img_TalentBg"}, Img_Talent{this, "Img_Talent"}, Line{this, "Line"};
    View<Node> Img_Lock{this, "Img_Lock"}, Tran_Link{this, "Tran_Link"}, Tran_Next{this, "Tran_Next"};
    View<Text> Txt_Name{this, "Txt_Name"};
    const TalentCSVDataInfo* talentConf_ = nullptr;
};

/// Twelve nodes of a chain: six to the right, and six back.
class Com_TalentPanel final : public UIBase {
public:
    static constexpr int kNodes = 12;
    Strip<Com_TalentInfo> nodes{this, "Tran_Nodes"};
};

/// The total of one attribute, and what the selection adds to it.
class Com_AttrPro final : public UIBase {
public:
    void Refresh(const ProAttribute& attribute);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_TalentNow{this, "Txt_TalentNow"}, Txt_UpAdd{this, "Txt_UpAdd"};
};

/// The chains of attack and of defence. A tap on a talent selects all that lead up to it; a confirmation learns them.
class Page_Talent final : public UIBase {
    using Talent = const TalentCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void BeginVisit() override { tabs_.Select(0); }
    void OnOpenUI() override;
    void Fill() override;

    /// Drops the selection and brings the next talent into view.
    void StartOver();
    /// Returns the talent that can be taken after those that are active or selected.
    Talent NextTalent() const;
    void FillPanel(Com_TalentPanel& panel, const TalentRows& talents);
    void SetSelected(Talent talent);
    void OnEnsure();
    void Learn();
    void OnCancle();
    void OnReset();
    Ints SelectedIds() const;
    int SelectedCost() const;

    Tabs tabs_{this, "Tran_Types"};
    RowList<Com_TalentPanel, TalentRows> panels_{this, "List_Panels", {.cell = {1392, 640}}};
    RowList<Com_AttrPro, ProAttribute> attributes_{this, "Tran_AttrList", {.cell = {440, 76}}};
    View<Text> Txt_Talent{this, "Txt_Talent"};
    View<Node> Tran_Source{this, "Tran_Source"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Reset{this, "Tran_Reset"};
    View<Node> Tran_Ensurce{this, "Tran_Ensurce"};
    pb::TalentType curType_ = pb::TALENT_ATK;
    TalentRows selected_;
};

} // namespace game
