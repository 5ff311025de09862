/*
 * Shows either the reward rows of one ranking or the rules text, depending on the tab. Selecting a
 * tab leads to Refresh, which stores it, so that reopening the page selects the same one again.
 */
#include "guild/float_island/Page_FloatIslandHelper.h"

#include "common/Open.h"
#include "guild/widgets/Com_GuildFightRewardPreview.h"
#include "proto/float_island.pb.h"

namespace game {

ENGINE_COMPONENT(Com_FloatIslandRewardPreview);
ENGINE_COMPONENT(Page_FloatIslandHelper);

void Com_FloatIslandRewardPreview::Refresh(const FloatIslandRankCSVDataInfo* row) {
    // The row is used unchecked; Page_FloatIslandHelper passes only addresses of table rows, so it
    // is not null.
    ShowRankRewards(*Txt_Rank, rewards_, *row, "UI_FLOATISLAND_HELPER_RANK_");
}

void Page_FloatIslandHelper::OnCreate() {
    SetCloseInfo(Shade);
    Tap(GO_Close, [this] { Close(); });
    rewards_.Bind(&Com_FloatIslandRewardPreview::Refresh);
    tabs_.Load([this](int tab) { Refresh(tab); });
    Txt_Rules->SetText(HelpTextOf("Page_FloatIsland"));
}

void Page_FloatIslandHelper::OnOpenUI() {
    UIBase::OnOpenUI();
    tabs_.Select(tab_);
}

void Page_FloatIslandHelper::Refresh(int tab) {
    tab_ = tab;
    GO_JLList->SetActive(tab != kRules);
    GO_RuleList->SetActive(tab == kRules);
    // The rules text was set once in OnCreate, so this tab has no rows to collect.
    if (tab == kRules) return;
    const int type = tab == kAllServers ? pb::FI_RANK_PLAYER_ALL : pb::FI_RANK_PLAYER_LOCAL;
    std::vector<const FloatIslandRankCSVDataInfo*> rows;
    for (const auto& row : FloatIslandRankCSVData::Instance().mDataInfoList())
        if (row.Type == type) rows.push_back(&row);
    rewards_.Show(std::move(rows), Scroll::ToStart);
}

} // namespace game
