#pragma once
#include "card_detail/grain_prints/GPSort.h"
#include "card_detail/grain_prints/GrainPrintPanels.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

struct GrainPrintChange;

/// Raises the level or the stars of one grain print by using up others, which the player ticks in a list.
class Page_GrainPrintStrength final : public UIBase {
public:
    static void Show(std::int64_t printUid);

private:
    enum GPTapType { GP_LEVEL_UP, GP_STAR_UP };

    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowCandidates();
    void ShowPanel();

    void OnCandidate(const GrainPrintPtr& candidate);
    /// Whether one more can be ticked. The player is told why not, unless he has ticked enough.
    bool TakesFodder() const;
    bool TakesStarMaterial() const;

    void LevelUp();
    void StarUp();
    void OnRaised(const GrainPrintChange& change, GPOprType type);

    bool OnStarTab() const { return tabs_.Selected() == GP_STAR_UP; }
    bool IsTicked(const GrainPrintPtr& print) const { return std::ranges::count(ticked_, print->Uid) > 0; }
    GrainPrintList Ticked() const;

    View<Node> Tran_Close{this, "Tran_Close"};
    View<Text> Txt_Num{this, "Txt_Num"}, Txt_StrengthenDesc{this, "Txt_StrengthenDesc"};
    View<GPSort> sort_{this, "Tran_Sort"};
    Tabs tabs_{this, "TogGr_FuncTap", {"Tran_LevelUp", "Tran_StarUp"}};
    View<Com_GPLevelUp> levelUp_{this, "Tran_LevelUp"};
    View<Com_GPStarUp> starUp_{this, "Tran_StarUp"};
    RowList<Com_Item, GrainPrintPtr, ListView> candidates_{this, "Tran_Content", {.cell = {176, 200}, .perLine = 6}};

    std::int64_t printUid_ = 0;
    /// Fill looks it up.
    GrainPrintPtr print_;
    /// The uids of the ticked prints, in the order in which they were ticked.
    std::vector<std::int64_t> ticked_;
};

} // namespace game
