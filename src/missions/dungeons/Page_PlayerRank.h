#pragma once
#include "common/widgets/RankRow.h"
#include "missions/model/LineDungeonManager.h"
#include "ui/kit/RowList.h"

namespace game {

/// A player who has done a task of a line, with the time at which he did it.
class Com_RankItem final : public RankRow {
public:
    void Refresh(const LinePlayer& player, int index);

private:
    View<Image> Img_Sex{this, "Img_Sex"};
};

/// The players who have done a task of a line, in the order of the server.
class Page_PlayerRank final : public UIBase {
public:
    static void Open(int taskId);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    RowList<Com_RankItem, LinePlayer> players_{this, "Tran_RankList", {.cell = {1280, 144}}};
    View<Node> Shade{this, "Shade"}, Img_Close{this, "Img_Close"};
    int taskId_ = 0;
};

} // namespace game
