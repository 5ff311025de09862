/*
 * Fills a row of the arena's ranking, with a medal picture for the first three places and a number
 * after them.
 */
#include "battle_ui/arena/ArenaRows.h"

#include "framework/objects/Util.h"

namespace game {

ENGINE_COMPONENT(Com_PvpRankItem);
ENGINE_COMPONENT(Com_PvpRivalItem);

// The index counts from zero: 0 shows picture 15_pic_ph_01, while 3 shows the text 4.
void Com_PvpRankItem::Refresh(const pb::MsgBCPlayer& player, int index) {
    constexpr int kMedals = 3;
    ShowPlayer(player);
    Util::SetActive(Img_Rank, index < kMedals);
    Util::SetActive(Txt_Rank, index >= kMedals);
    Txt_Rank->SetText(std::to_string(index + 1));
    if (index < kMedals) Util::SetSprite(Img_Rank, "atlas/15_hurdle.bundle", fmt::format("15_pic_ph_0{0}", index + 1));
}

} // namespace game
