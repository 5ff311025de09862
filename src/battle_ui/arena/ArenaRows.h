/*
 * Two rows built on ArenaPlayerRow, one adding a rank and the other a challenge button.
 */
#pragma once
#include "battle_ui/widgets/Com_PvpRecordItem.h"

namespace game {

class Com_PvpRankItem final : public ArenaPlayerRow {
public:
    void Refresh(const pb::MsgBCPlayer& player, int index);

private:
    View<Image> Img_Rank{this, "Img_Rank"};
    View<Text> Txt_Rank{this, "Txt_Rank"};
};

class Com_PvpRivalItem final : public ArenaPlayerRow {
public:
    // Public, so that the owner of the row can reach it.
    View<Node> GO_Challenge{this, "GO_Challenge"};
};

} // namespace game
