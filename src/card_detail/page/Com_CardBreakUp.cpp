/*
 * Compares the card before and after its next break-through and sends the request for it. Refresh
 * keeps the card, and the button later works on that same card, so Refresh has to come before a
 * tap. The price is read from BreakConfig both when it is shown and when the button is tapped.
 */
#include "card_detail/page/Com_CardBreakUp.h"

#include "card_detail/page/Raising.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "framework/util/MiscUtil.h"
#include "player/model/PlayerDataManager.h"
#include "tables/cards/CardGrowth.h"

namespace game {

ENGINE_COMPONENT(Com_CardBreakUp);

void Com_CardBreakUp::OnCreate() {
    Tap(Tran_Ensure, [this] { OnBreakUp(); });
}

// This part is no tab and has no animation of its own, so its widgets go into the one that is
// passed in. A strip joins through its parent node, whose lines are filled later by Refresh.
void Com_CardBreakUp::Join(CardInfoAnimation& animation) {
    animation.SetActionAniData(ECardAniData::Top, {Tran_StrengthenTop});
    animation.SetActionAniData(ECardAniData::TitleBar, {Tran_StrAttrBar});
    animation.SetActionAniData(ECardAniData::TitleLine, {Tran_StrAttrLine});
    animation.SetActionAniData(ECardAniData::Text, {Tran_StrengthenBreakuptolevel, attributes_.Parent()});
    animation.SetActionAniData(ECardAniData::Item, {materials_.Parent()});
    animation.SetActionAniData(ECardAniData::GoldNum, {Tran_GoldNum});
    animation.SetActionAniData(ECardAniData::SureBtn, {Tran_Ensure});
}

// With BreakLv 2, the left side shows step 2 and the card's present level, the right side step 3
// and the level cap that step 3 brings.
void Com_CardBreakUp::Refresh(CardPtr card) {
    card_ = std::move(card);
    const int next = card_->BreakLv + 1;
    Txt_BreakupNow->SetText(MiscUtil::NumberToRoma(card_->BreakLv));
    Txt_BreakupNext->SetText(MiscUtil::NumberToRoma(next));
    marksNow_->Refresh(*card_, card_->BreakLv);
    marksNext_->Refresh(*card_, next);
    Txt_NowLv->SetText(fmt::format("Lv.{}", card_->Level));
    Txt_NextLv->SetText(fmt::format("Lv.{}", LevelCapAt(*card_, next)));

    // What the experience gives that the card has stored beyond its cap, without the bonus of the break-through itself.
    const int reached = CardManager::CanLevelUpWithoutBreakLimit(*card_, 0);
    attributes_.Show(card_->RefreshPro(reached, Card::kOwnLiking, false),
                     [](Com_CardAttribute& line, const ProAttribute& gain) { line.ShowGain(gain, ":"); });

    // The row is used unchecked, which is why the card must still have a break-through ahead of
    // it.
    const auto& cost = *card_->BreakConfig();
    materials_.Show(ItemsOf(cost.Consumes()), &Com_ProgressItem::Refresh);
    gold_.Show(pb::SPECIAL_GOLD, cost.Gold);
}

void Com_CardBreakUp::OnBreakUp() {
    using Guards::Need;
    const auto* cost = card_->BreakConfig();
    if (!cost) return;
    const auto& player = PlayerDataManager::Instance();
    // The conditions are evaluated here, before Raise is entered, and && stops at the first that
    // fails. So a player who lacks both gold and materials is told only about the gold.
    Raise(WhileOpen(), card_,
          {.allowed = ModelManager::Instance().Check(pb::BREAK_THROUGH) &&
                      Need(player.CheckEnough(pb::SPECIAL_GOLD, cost->Gold), "UI_Gold_Not_Enough") &&
                      Need(player.CheckEnough(cost->Consumes()), "UI_BREAK_MATERIAL_NOT_ENOUGH"),
           .send = [this](const CardProBox& before) {
               CardRequestDispatcher::Instance().ReqBreakCard(card_->Uid, card_->BreakLv, before);
           }});
}

} // namespace game
