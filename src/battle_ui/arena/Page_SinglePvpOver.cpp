/*
 * Shows the score of both sides and the outcome of a fight. A defeat is laid out at once, while a
 * victory first plays its entry animation and is then completed by RevealVictory. OnOpenUI sets
 * inArena_ from the type of the fight, and Continue later uses it to choose the way out.
 */
#include "battle_ui/arena/Page_SinglePvpOver.h"

#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "framework/objects/Util.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_SinglePvpOver);

void Page_SinglePvpOver::OnCreate() {
    Tap(GO_NextAtLose, [this] { Continue(); });
}

void Page_SinglePvpOver::OnOpenUI() {
    UIBase::OnOpenUI();
    auto& arena = SinglePvpManager::Instance();
    // Without a BattleInfo the defaults of the message stand in, so the code below needs no null
    // check.
    const auto& fight = arena.BattleInfo ? *arena.BattleInfo : pb::S2CNotifySinglePvpBattle::default_instance();
    inArena_ = fight.type() == pb::SP_BATTLE_CLOUD;
    Txt_SelfScore->SetText(std::to_string(fight.atker_num()));
    Txt_EnemyScore->SetText(std::to_string(fight.defer_num()));

    // Points appear only for a won arena fight that carries a balance. A total of 1250 with a gain
    // of 15 shows "1250" and "+15".
    const bool scored = inArena_ && fight.win() && fight.has_balance();
    Txt_Score->SetText(scored ? std::to_string(fight.balance().total_score()) : "");
    Txt_Change->SetText(scored ? fmt::format("+{0}", fight.balance().score()) : "");
    if (scored) arena.UpdateScore(fight.balance().total_score());

    // RevealVictory switches these on, so each opening has to hide them again.
    Tran_WinLoop->SetActive(false);
    GO_Center->SetActive(false);
    GO_Lose->SetActive(!fight.win());
    GO_Cards->SetActive(!fight.win());
    GO_NextAtLose->SetActive(!fight.win());
    Util::SetActive(Frame_WinEnter, fight.win());
    if (fight.win()) Frame_WinEnter->Run(WhileOpen().Guard([this] { RevealVictory(); }));
}

void Page_SinglePvpOver::RevealVictory() {
    Util::SetActive(Frame_WinEnter, false);
    Tran_WinLoop->SetActive(true);
    GO_Cards->SetActive(true);
    GO_Center->SetActive(inArena_);
    GO_NextAtLose->SetActive(true);
}

void Page_SinglePvpOver::Continue() {
    // An arena fight leaves its scene. A fort fight only closes this page and the player info,
    // then announces its end.
    if (inArena_) return SinglePvpBattleManager::BattleExit();
    Close();
    UIManagerEx::Instance().closeUIInRoot("Page_FortPlayerInfo");
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_OVER);
}

} // namespace game
