#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/Text.h"
#include "tables/contests/FloatIsland.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The rewards for a range of places.
class Com_FloatIslandRewardPreview final : public UIBase {
public:
    void Refresh(const FloatIslandRankCSVDataInfo* row);

private:
    View<Text> Txt_Rank{this, "Txt_Rank"};
    RewardStrip rewards_{this, "Tran_Content", {.size = 112}};
};

/// The help of the floating islands: the rewards of the two rankings, and the rules. It remembers its tab.
class Page_FloatIslandHelper final : public UIBase {
private:
    enum Tab { kAllServers, kOwnServer, kRules };

    void OnCreate() override;
    void OnOpenUI() override;
    void Refresh(int tab);

    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"}, GO_JLList{this, "GO_JLList"},
        GO_RuleList{this, "GO_RuleList"};
    View<Text> Txt_Rules{this, "Txt_Rules"};
    Tabs tabs_{this, "TogGr_Menu"};
    RowList<Com_FloatIslandRewardPreview, const FloatIslandRankCSVDataInfo*> rewards_{
        this, "List_JLContent", {.cell = {1220, 160}}};
    int tab_ = kAllServers;
};

} // namespace game
