#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/widgets/Com_CardEntityStrengthen.h"
#include "common/widgets/PriceTag.h"
#include "common/widgets/SortButton.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"

namespace game {

struct CardFettersLevelCSVDataInfo;

/// One line of what the next fetter level brings.
class Com_FetterUpTxt final : public UIBase {
public:
    void Refresh(const std::string& des) { Txt_UpDes->SetText(des); }

private:
    View<Text> Txt_UpDes{this, "Txt_UpDes"};
};

/// The fetter tab of the card page: the next fetter level with a slot for each copy that it uses up, and the panel in
/// which the player chooses those copies.
class Com_FetterContent final : public CardTab {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh() override;
    void OnLeave() override;

    void ShowContent();
    void ShowPreview();
    void ShowSlots();

    void OpenSelectPanel();
    void ShowCandidates(Scroll scroll);
    void OnCandidate(const CardPtr& copy);
    void Toggle(const CardPtr& copy);
    void AutoSelect();

    void FetterUp();

    /// Returns the row of the next fetter level, or null at the highest.
    const CardFettersLevelCSVDataInfo* NextLevel() const;
    int CopiesNeeded() const;
    bool IsSelected(const Card& copy) const { return std::ranges::count(selected_, copy.Uid) > 0; }

    View<Node> Tran_FetterTap{this, "Tran_FetterTap"}, Tran_Max{this, "Tran_Max"}, Tran_Preview{this, "Tran_Preview"};
    View<Image> Img_FetterLvMax{this, "Img_FetterLvMax"}, Img_FetterLvNow{this, "Img_FetterLvNow"},
        Img_FetterLvNext{this, "Img_FetterLvNext"};
    View<Text> Txt_FetterValMax{this, "Txt_FetterValMax"}, Txt_FetterValNow{this, "Txt_FetterValNow"},
        Txt_UpVal{this, "Txt_UpVal"};
    View<Node> Tran_FetterTop{this, "Tran_FetterTop"}, Tran_UpBar{this, "Tran_UpBar"},
        Tran_GoldNum{this, "Tran_GoldNum"}, Tran_FetterUpEnsure{this, "Tran_FetterUpEnsure"};
    Strip<Com_FetterUpTxt> lines_{this, "Tran_AttrUpContent"};
    Strip<Com_CardEntityStrengthen> slots_{this, "Tran_FetterCardList"};
    PriceTag gold_{this, "Img_Gold", "Txt_FetterUpGoldNum", {.grouped = true}};

    View<Node> Tran_FetterUnSelect{this, "Tran_FetterUnSelect"}, Tran_FetterEnsure{this, "Tran_FetterEnsure"},
        Tran_FetterAutoSelect{this, "Tran_FetterAutoSelect"};
    View<SortButton> sort_{this, "Tran_FetterSort"};
    RowList<Com_CardEntityStrengthen, CardPtr> grid_{this, "List_Copies", {.cell = kMaterialCardCell, .perLine = 5}};

    /// The copies that could be used up.
    CardList candidates_;
    /// The uids of those that the player has chosen, in the order of his choice. They end with each visit of the tab.
    std::vector<std::int64_t> selected_;
};

} // namespace game
