#pragma once
#include "card_detail/handbook/Com_HandBookEntry.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "tables/system/HandBook.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

class Com_HandBookSpecies_Item final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookSpeciesCSVDataInfo* entry);

private:
    View<Node> Img_BossFrame{this, "Img_BossFrame"};
};

/// The book of the creatures.
class Page_HandBookSpecies final : public UIBase {
private:
    using Entry = const HandBookSpeciesCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    Tabs tabs_{this, "Tran_Toggle"};
    RowList<Com_HandBookSpecies_Item, Entry> entries_{this, "Tran_Content", {.cell = {368, 412}, .perLine = 5}};
};

/// One creature, alive, with its description.
class Page_HandBookSpeciesTip final : public UIBase {
public:
    void Fresh(const HandBookSpeciesCSVDataInfo& entry);

private:
    void OnCreate() override;

    View<Node> Tran_Bg{this, "Tran_Bg"}, GO_Close{this, "GO_Close"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    View<SkeletonGraphic> SkeG_Card{this, "SkeG_Card"};
};

} // namespace game
