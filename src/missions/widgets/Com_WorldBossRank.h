#pragma once
#include "common/widgets/RankRow.h"
#include "proto/ranks.pb.h"
#include "proto/world_boss.pb.h"

namespace game {

/// A row of the world boss's ranking or of a leader board. The messages count ranks from 0, and -1 is not ranked.
class Com_WorldBossRank final : public RankRow {
public:
    static constexpr Vec2 kSize{1070.3f, 126.7f};

    void Refresh(const pb::MsgWorldBossRank& rank);
    /// Shows the player himself, who has no entry before his first fight.
    void Refresh(const std::optional<pb::MsgMineWorldBossRank>& mine);
    void Refresh(pb::RankType type, const pb::MsgRankInfo& rank);

    /// Returns the value of a leader board with its unit. That of RECHARGE is in hundredths.
    static std::string rankTxt(pb::RankType type, int value);

private:
    void ShowEntry(const auto& rank, std::string value, std::string feat);

    View<Text> Txt_Place{this, "Txt_Place"}, Txt_Name{this, "Txt_Name"}, Txt_Feat{this, "Txt_Feat"};
};

} // namespace game
