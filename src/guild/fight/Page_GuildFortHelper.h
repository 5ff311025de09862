/*
 * Declares a page of three tabs, two of which hold lists with two cells in a line.
 */
#pragma once
#include "guild/fight/FightRows.h"
#include "guild/widgets/Com_GuildFightRewardPreview.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

struct GuildFightRewardCSVDataInfo;

/// The rules of the guild fight, the guild's past results and the rewards for each rank.
class Page_GuildFortHelper final : public UIBase {
private:
    // The order has to match the node names given to tabs_, because the selected index is compared
    // with these values: index 1 is both GO_History and kHistory.
    enum Tab { kRules, kHistory, kRewards };

    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    Tabs tabs_{this, "TogGr_Menu", {"GO_RuleList", "GO_History", "GO_Rewards"}};
    RowList<Com_GuildFightHistory, pb::MsgGuildFightHistory> history_{
        this, "List_History", {.cell = {732, 228}, .perLine = 2}};
    // These rows are pointers, so the forward declaration of the row type is enough here.
    RowList<Com_GuildFightRewardPreview, const GuildFightRewardCSVDataInfo*> rewards_{
        this, "List_Rewards", {.cell = {732, 228}, .perLine = 2}};
    View<Text> Txt_Rules{this, "Txt_Rules"};
    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"};
};

} // namespace game
