#include "missions/world_boss/WorldBossPopups.h"

#include "common/Open.h"
#include "missions/world_boss/Page_WorldBoss.h"
#include "tables/contests/WorldBoss.h"

namespace game {

ENGINE_COMPONENT(Page_WorldBossHelper);
ENGINE_COMPONENT(Page_WorldBossFirstReward);

void Page_WorldBossHelper::OnCreate() {
    constexpr int kRewardsTab = 1;
    rewards_.Bind([](Com_GuildFightRewardPreview& row, const IRank& rank) { row.Refresh(rank); });
    tabs_.Load([this](int tab) {
        const auto rows = WorldBossRankCSVData::Instance().mDataInfoList();
        if (tab == kRewardsTab) rewards_.Show(std::vector<IRank>(rows.begin(), rows.end()));
    });
    // Comes after Load, so that the handler is in place for the first tab.
    tabs_.Select(0);
    Txt_Rules->SetText(HelpTextOf("Page_WorldBoss"));
    Tap(GO_Close, [this] { Close(); });
}

void Page_WorldBossHelper::Fill() {
    const auto* mission = CurrentWorldBoss();
    enemies_.Show(mission ? mission->StageId : 0);
    tags_.Show(mission ? mission->RecomandStr() : Strings(), &Com_ReconmmendTag::Refresh);
}

void Page_WorldBossFirstReward::OnCreate() { SetCloseInfo(&Owner()); }

void Page_WorldBossFirstReward::Fill() {
    const auto* mission = CurrentWorldBoss();
    items_.Show(mission ? mission->Reward() : std::nullopt);
}

} // namespace game
