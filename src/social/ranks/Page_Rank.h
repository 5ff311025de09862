#pragma once
#include "missions/widgets/Com_Podium.h"
#include "missions/widgets/Com_WorldBossRank.h"
#include "ui/kit/RowList.h"
#include "ui/kit/StageBackdrop.h"

namespace game {

/// The leader boards, each as a podium of the best five or as a full list.
class Page_Rank final : public UIBase {
private:
    enum class RankPage { LITH, RANKS };

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;

    void AskServer() override;
    void Fill() override;

    void Select(pb::RankType type);
    void ShowPodium(const std::vector<pb::MsgRankInfo>& ranks);
    void ShowList(const std::vector<pb::MsgRankInfo>& ranks);
    void Back();

    StageBackdrop backdrop_{this, "Raw_Content"};
    /// The drop-down list of the kinds. Each child is named by the number of its pb::RankType.
    View<Node> Tran_RankList{this, "Tran_RankList"};
    RowList<Com_WorldBossRank, pb::MsgRankInfo> list_{this, "List_Card", {.cell = Com_WorldBossRank::kSize}};
    View<Com_WorldBossRank> mine_{this, "Mine"};
    View<Com_Podium> podium_{this, "Podium"};
    View<Node> Tran_Select{this, "Tran_Select"}, Tran_Rank{this, "Tran_Rank"}, GO_Rank{this, "GO_Rank"};
    View<Node> Tran_Left{this, "Tran_Left"}, Tran_Lith{this, "Tran_Lith"};
    View<Text> Txt_RankType{this, "Txt_RankType"};
    pb::RankType type_ = pb::POWER;
    RankPage page_ = RankPage::LITH;
};

} // namespace game
