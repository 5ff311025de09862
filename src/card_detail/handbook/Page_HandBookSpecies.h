/*
 * Makes the book of creatures out of HandBookPage, which brings the tabs, the list and the taps.
 * The class here only names the tile, the table and the tip, and passes in the texts, the check
 * and the layout.
 */
#pragma once
#include "card_detail/handbook/Com_HandBookEntry.h"
#include "card_detail/handbook/HandBookPage.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "tables/system/HandBook.h"

namespace game {

// Adds to the common tile a frame that marks the bosses.
class Com_HandBookSpecies_Item final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookSpeciesCSVDataInfo* entry);

private:
    View<Node> Img_BossFrame{this, "Img_BossFrame"};
};

/// One creature, alive, with its description.
class Page_HandBookSpeciesTip final : public UIBase {
public:
    void Fresh(const HandBookSpeciesCSVDataInfo& entry);

private:
    void OnCreate() override;

    View<Node> Tran_Bg{this, "Tran_Bg"}, GO_Close{this, "GO_Close"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"};
    // Its node stays inactive from the call of Fresh until the skeleton has loaded.
    View<SkeletonGraphic> SkeG_Card{this, "SkeG_Card"};
};

/// The book of the creatures.
class Page_HandBookSpecies final
    : public HandBookPage<Com_HandBookSpecies_Item, HandBookSpeciesCSVData, Page_HandBookSpeciesTip> {
public:
    // The base copies these settings, so the temporary may end with the constructor.
    Page_HandBookSpecies()
        : HandBookPage({.title = "UI_HANDBOOK_SPECIES",
                        .lockedToast = "UI_HANDBOOK_SPECIES_LOCK",
                        .isFound = &HandBookManager::CheckSpecies,
                        .shape = {.cell = {368, 412}, .perLine = 5}}) {}
};

} // namespace game
