#pragma once
#include "common/widgets/RankRow.h"
#include "guild/model/FloatIslandManager.h"
#include "guild/stations/Stations.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// A player in a ranking of the islands, on the rank page and in the settlement. The own row has a gold frame.
class Com_FloatIslandRankItem final : public RankRow {
public:
    void Refresh(const pb::MsgFIPlayer& player, bool medals);

private:
    View<Node> Img_MyBg{this, "Img_MyBg"}, Txt_OutRank{this, "Txt_OutRank"};
    View<Text> Txt_Power{this, "Txt_Power"};
};

/// The base of the two pages that list a ranking, with the own row pinned below it.
class IslandRankingPage : public UIBase {
protected:
    explicit IslandRankingPage(bool medals) : medals_(medals) {}
    void OnCreate() override;
    /// Returns the own row. When the list lacks it, it is made from the player's data and `ownPower`.
    pb::MsgFIPlayer ShowRanking(pb::FIRankType type, int ownPower);
    void ScrollToStart() { players_.ScrollTo(0); }

private:
    RowList<Com_FloatIslandRankItem, pb::MsgFIPlayer> players_{this, "List_PlayerItem", {.cell = {1715, 144}}};
    View<Com_FloatIslandRankItem> Tran_MyRank{this, "Tran_MyRank"};
    bool medals_;
};

/// The rankings of the own server and of all servers.
class Page_FloatIslandRank final : public IslandRankingPage {
public:
    Page_FloatIslandRank() : IslandRankingPage(false) {}

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;
    pb::FIRankType ShownType() const;

    View<Node> GO_Close{this, "GO_Close"};
    Tabs tabs_{this, "UITGP_BigMenu"};
};

/// The final ranking of the own server, with medals. The map shows it when the mode closes.
class Page_FloatIslandCount final : public IslandRankingPage {
public:
    Page_FloatIslandCount() : IslandRankingPage(true) {}

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    View<Node> GO_MASK{this, "GO_MASK"};
    View<Text> Txt_MyRank{this, "Txt_MyRank"}, Txt_MyScore{this, "Txt_MyScore"};
};

} // namespace game
