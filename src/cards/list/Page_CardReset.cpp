/*
 * Confirms a card's reset: Fill shows the diamond price and closes the page once nothing is left
 * to reset, and a tap on the confirm node sends the request if the player can pay.
 */
#include "cards/list/Page_CardReset.h"

#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "tables/system/Discrete.h"

namespace game {

ENGINE_COMPONENT(Page_CardReset);

// Only the level and the skill levels count, so a level 1 card whose skills all stand at 1 has
// nothing to reset, whatever its fetter or break level.
bool Page_CardReset::IsRaised(const Card& card) {
    return card.Level != 1 || std::ranges::any_of(card.cardSkills, [](CardSkill skill) { return skill.SkillLv != 1; });
}

void Page_CardReset::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(GO_close, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        if (Guards::Afford(price_.Price(), "DIAMOND_NOT_ENOUGH"))
            CardRequestDispatcher::Instance().SendCardReset(cardUid_);
    });
}

void Page_CardReset::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::CARD_RESET_RETURN});
}

void Page_CardReset::Fill() {
    // The reset may have been done before the connection was lost, and the server would take its price again.
    const auto card = CardManager::Instance().GetCard(cardUid_);
    if (!card || !IsRaised(*card)) return Close();
    price_.Show(pb::SPECIAL_DIAMOND, *DiscreteCSVData::Instance().CARD_RESET_CONSUME_DIAMOND);
}

} // namespace game
