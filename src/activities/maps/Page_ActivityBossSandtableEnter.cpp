/*
 * Shows a boss of an event map before its fight and leads on to the choice of a team. Open hands
 * the page its boss row, Fill reads the player's state of that boss afresh after each event it
 * listens to, and OnEnter checks tickets and challenges before it builds the fight entry. The
 * request to fight is sent from the callback of that entry, when this page has already closed. A
 * second, smaller page describes the enemy behind the boss.
 */
#include "activities/maps/Page_ActivityBossSandtableEnter.h"

#include "activities/maps/EventPages.h"
#include "activities/maps/MapIcons.h"
#include "activities/model/ActivityBossManger.h"
#include "activities/model/MapDispatchers.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "player/model/PlayerDataManager.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/Enemy.h"

namespace game {

ENGINE_COMPONENT(Page_ActivityBossSandtableEnter);
ENGINE_COMPONENT(Page_ActivityBossTips);

namespace {

/// A boss without a cost has a count of 0.
ResourceItem TicketOf(const ActivityBossMissionCSVDataInfo& boss) {
    const auto cost = ItemsOf(boss.Tickets());
    // Only the first cost is shown and checked on this page. CheckEnterBattle is given the whole
    // list.
    return cost.empty() ? ResourceItem() : cost.front();
}

int TicketsHeld(const ResourceItem& ticket) { return PlayerDataManager::Instance().GetActivityCurrency(ticket.Id); }

void EnterBossFight(const ActivityBossMissionCSVDataInfo& boss, int team) {
    // This comes first, so that a refused entry leaves the selected boss as it was.
    if (!GroupManager::Instance().CheckEnterBattle(team, boss.Tickets())) return;
    // The result and the way back are about this boss, whatever else the player has looked at from the team page.
    ActivityBossManger::Instance().mSelectMissionDataInfo = &boss;
    const auto [index, position] = ChosenAssist();
    ActivityBossDispatcher::Instance().SendEnterFight(team, boss.ID, index, position);
}

} // namespace

// The only place that sets conf_, which the other methods use without a test. Its address is kept
// here and in the run of fights, so `boss` has to be a row that stays in its table and not a
// temporary copy.
void Page_ActivityBossSandtableEnter::Open(const ActivityBossMissionCSVDataInfo& boss) {
    BattleContinuousfighting::Instance().Param = &boss;
    UIManagerEx::Instance().OpenUI<Page_ActivityBossSandtableEnter>([row = &boss](auto& page) { page.conf_ = row; });
}

void Page_ActivityBossSandtableEnter::OnCreate() {
    Tap(Tran_Ensure, [this] { OnEnter(); });
    Tap(Img_Close, [this] { Close(); });
    Tap(Tran_BossLarge, [this] {
        // Without a row for the enemy there is nothing to describe, and the tap does nothing.
        if (const auto* enemy = EnemyCSVData::Instance().getInfoByID(conf_->BossId))
            UIManagerEx::Instance().OpenUI<Page_ActivityBossTips>([enemy](auto& page) { page.InitData(*enemy); });
    });
}

void Page_ActivityBossSandtableEnter::OnOpenUI() {
    UIBase::OnOpenUI();
    // The boss's state, the tickets held and the activity itself can change apart from each other
    // while the page is open, so each of them fills it again.
    FillAfter({SharedEventMsg::NOTICE_ACTIVITY_BOSS_STATUS_CHANGE, SharedEventMsg::ACTIVITY_CURRENCY_CHANGE,
               SharedEventMsg::Fresh_Activity_Data});
}

void Page_ActivityBossSandtableEnter::Fill() {
    if (CloseWithActivity(*this, conf_->ActivityId)) return;
    const auto& bosses = ActivityBossManger::Instance();
    const auto state = bosses.StateOf(*conf_);
    Txt_Title->SetText(conf_->Name);
    ShowBoss(state.CurBossHp);
    drops_.Show(DropsOfMission(*conf_), state.Status == pb::MISSION_STATUS_FINISH);
    Txt_Power->SetText(std::to_string(conf_->RecommendPower));
    // A dash tells a boss that the player does not hold yet from one that has been held but beaten
    // 0 times.
    Txt_CountNum->SetText(bosses.GetActivityBossMission(conf_->ID) ? std::to_string(state.KillNum) : "-");

    const auto ticket = TicketOf(*conf_);
    // A boss without a cost has no currency to look up, so no icon is set and the price reads 0.
    if (ticket.Num > 0) ShowSmallIcon(Img_huobi, ticket.Type, ticket.Id);
    Txt_huobi->SetText(std::to_string(ticket.Num));
    Txt_Costvalue->SetText(std::to_string(TicketsHeld(ticket)));
    Txt_ChallengeDesc->SetActive(conf_->ChanlengeCount != 0);
    // A count of 2 with a limit of 5 reads "2/5". With a limit of 0 the description above is
    // hidden.
    Txt_ChallengeTime->SetText(fmt::format("{}/{}", state.ChallengeCount, conf_->ChanlengeCount));
}

void Page_ActivityBossSandtableEnter::ShowBoss(int hp) {
    ShowSprite(Img_BossType, conf_->missionBundle, conf_->missionIcon);
    ShowBossFigure(SkeG_BossRole, *conf_);
    const auto* enemy = EnemyCSVData::Instance().getInfoByID(conf_->BossId);
    // The type and the figure need only the boss row. Health, level, element and name come from
    // the enemy, and stay as they were without it.
    if (!enemy) return;
    Sli_BossHpSlider->SetValue(MiscUtil::Share(hp, enemy->MaxHP));
    LocalizationManager::SetFormatTextDesc(Txt_CurBossHp, "ui_current_Max", hp, enemy->MaxHP);
    LocalizationManager::SetFormatTextDesc(Txt_BossLv, "ui_lv_format", enemy->Lv);
    ShowElement(Img_expose, enemy->AtkElement());
    Txt_BossName->SetText(enemy->Name);
}

void Page_ActivityBossSandtableEnter::OnEnter() {
    const auto& bosses = ActivityBossManger::Instance();
    const auto ticket = TicketOf(*conf_);
    // The first check that fails ends the attempt, so a player who lacks both is told about the
    // tickets only. A boss without a cost asks for 0 tickets.
    if (!Guards::Need(TicketsHeld(ticket) >= ticket.Num, "UI_Activity_Boss_Not_Enough_Ticket") ||
        !Guards::Need(bosses.HasChallengeLeft(*conf_), "UI_Activity_Boss_Not_Enough_Challenge"))
        return;
    // In spite of its name, this feature stands for the bosses.
    FightEntry{.feature = pb::ACTIVITY_TRIAL_MODEL_2,
               .dungeon = pb::DUNGEON_ACTIVITY_BOSS,
               .mission = Imission(bosses.StateOf(*conf_)),
               .stageId = conf_->StageId,
               .cost = ticket.Num,
               .costsTickets = true,
               .currencies = BossTicketCurrencies(),
               .fight = [boss = conf_](int team) { EnterBossFight(*boss, team); }}
        .Open();
    // The page can go now, because the callback has its own copy of the row's pointer and does not
    // use the page.
    Close();
}

// The values are those of the enemy's row, so the health here is the maximum and not what the boss
// has left.
void Page_ActivityBossTips::InitData(const EnemyCSVDataInfo& enemy) {
    boss_->Show(enemy);
    ShowElement(Img_expose, enemy.AtkElement());
    Txt_HpValue->SetText(std::to_string(enemy.MaxHP));
    Txt_ApValue->SetText(std::to_string(enemy.AP));
    Txt_DpValue->SetText(std::to_string(enemy.DP));
}

void Page_ActivityBossTips::OnCreate() {
    Tap(Owner(), kPlain, [this] { Close(); });
}

} // namespace game
