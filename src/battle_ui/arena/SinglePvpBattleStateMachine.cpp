/*
 * Plays a computed fight as a chain of timed phases. INIT loads the first cards, CIRCLE shows one
 * turn, and CHANGE_CARD clears the fallen and brings replacements before the next CIRCLE. After
 * the last turn, or on a skip, OVER opens the result page. All changes of phase pass through
 * Enter, and the manager's TurnCount and grid of models tell the steps what to show and where.
 */
#include "battle_ui/arena/SinglePvpBattleStateMachine.h"

#include "battle/BattleEvents.h"
#include "battle_ui/arena/Page_SinglePvpOver.h"
#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/units/Models.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

using SinglePvpStageManager::kEntry, SinglePvpStageManager::kWaiting, SinglePvpStageManager::kFighting;

/// Seconds from the start of a turn.
constexpr float kStepAt = 0.2f, kStrikeAt = 0.7f, kHealthAt = 1.8f, kDeathsAt = 2, kTurnEndsAt = 4;
/// Seconds from the end of a turn.
constexpr float kMoveUpAt = 0.5f, kReplaceAt = 0.8f;
// A walk begun at kStepAt lasts until 0.2 + 0.5 = 0.7 seconds, which is kStrikeAt. Changing one of
// these values means checking the others.
constexpr float kStepSeconds = 0.5f, kArrivalSeconds = 1, kStrikeEffectSpeed = 0.8f;

const SinglePvpDataBord& ArenaFight() { return SinglePvpDataBord::Instance(); }

void ForEachLane(const std::function<void(eCamp camp, int lane)>& step) {
    for (const eCamp camp : {eCamp::Player, eCamp::Enemy})
        for (int lane = 0; lane < SinglePvpDataBord::kLanes; ++lane) step(camp, lane);
}

// Returns the card that fights in the lane, or 0 if the lane has no pair in that turn.
int FighterInTurn(eCamp camp, int lane, int turn) {
    const auto pairs = ArenaFight().GetTurnFightCard(camp, turn);
    return pairs.contains(lane) ? pairs.at(lane).front() : 0;
}

/// It is made at the card's first strike, and stays on the card.
Ref<SkeletonAnimation> StrikeEffectOf(Node& card) {
    auto effect = card.Find("AttackEffect");
    if (!effect) {
        const auto pattern =
            AssetLoadManager::LoadAsset<Template>(SinglePvpDataBord::AttackBundle, SinglePvpDataBord::AttackAsset);
        effect = pattern ? pattern->Instantiate(&card) : nullptr;
        if (!effect) return {};
        effect->SetName("AttackEffect");
        effect->ResetPlace();
    }
    return effect->Get<SkeletonAnimation>();
}

} // namespace

void SinglePvpBattleStateMachine::Enter(Phase phase) {
    // Entering the current phase again does nothing, and OVER can't be left, so a second skip
    // doesn't open the result page twice.
    if (phase == phase_ || phase_ == Phase::OVER) return;
    // Drops what the old phase still had planned. Otherwise a skip one second into a turn would be
    // followed by the health step at 1.8 seconds.
    steps_.End();
    phase_ = phase;
    switch (phase) {
        case Phase::NONE:
            return;
        case Phase::INIT:
            return BringFirstCards();
        case Phase::CIRCLE:
            return PlayTurn();
        case Phase::CHANGE_CARD:
            return ChangeCards();
        case Phase::OVER:
            // Only that page leads back to the city.
            if (!UIManagerEx::Instance().OpenUI<Page_SinglePvpOver>()) SinglePvpBattleManager::BattleExit();
    }
}

void SinglePvpBattleStateMachine::BringFirstCards() {
    // The stage nodes must be known before any card is placed, as StepForward takes its parents
    // from them.
    SinglePvpStageManager::Init();
    std::vector<Arrival> arrivals;
    ForEachLane([&](eCamp camp, int lane) {
        // The place advances only for real cards, so gaps close up: a lane with ids 0, 41, 0, 42
        // puts 41 on kEntry and 42 on the place after it. Cards that would come to stand beyond
        // kWaiting aren't loaded yet.
        int place = kEntry;
        for (const auto& unit : ArenaFight().FormationOf(camp)[lane])
            if (unit.card_id() != 0 && place <= kWaiting) arrivals.push_back({camp, lane, place++, unit.card_id()});
    });
    Bring(arrivals);
}

void SinglePvpBattleStateMachine::PlayTurn() {
    steps_.After(kStepAt, [this] {
        ForEachLane([this, turn = manager_.TurnCount](eCamp camp, int lane) {
            // A fighter that carries on from the turn before stays where it is. In turn 0 there is
            // nothing to compare with, so every lane tries to step forward.
            const bool sameFighter = turn > 0 && FighterInTurn(camp, lane, turn) == FighterInTurn(camp, lane, turn - 1);
            if (!sameFighter) StepForward(camp, lane, kEntry);
        });
    });
    steps_.After(kStrikeAt, [this] { ForEachLane(std::bind_front(&SinglePvpBattleStateMachine::Strike, this)); });
    steps_.After(kHealthAt, [this] { ForEachLane(std::bind_front(&SinglePvpBattleStateMachine::ShowHealth, this)); });
    steps_.After(kDeathsAt, [this] { ForEachLane(std::bind_front(&SinglePvpBattleStateMachine::ShowDeath, this)); });
    // NextTurn has already advanced TurnCount when ChangeCards runs, so the replacements are
    // looked up for the coming turn.
    steps_.After(kTurnEndsAt, [this] { Enter(manager_.NextTurn() ? Phase::CHANGE_CARD : Phase::OVER); });
}

void SinglePvpBattleStateMachine::ChangeCards() {
    std::vector<Arrival> arrivals;
    ForEachLane([&](eCamp camp, int lane) {
        manager_.RemoveLineDeadCard(camp, lane);
        // An id of 0 means that the lane gets no new card.
        if (const int cardId = ArenaFight().GetChangeCard(camp, manager_.TurnCount)[lane])
            arrivals.push_back({camp, lane, kWaiting, cardId});
    });
    // The waiting card moves up at 0.5 seconds, before its replacement is sent to the same place
    // at 0.8.
    steps_.After(kMoveUpAt,
                 [this] { ForEachLane([this](eCamp camp, int lane) { StepForward(camp, lane, kWaiting); }); });
    // The list is copied into the step, because the local one is gone when the step runs.
    steps_.After(kReplaceAt, [this, arrivals] { Bring(arrivals); });
}

void SinglePvpBattleStateMachine::Bring(const std::vector<Arrival>& arrivals) {
    if (arrivals.empty()) return Enter(Phase::CIRCLE);
    // The full count is set before the first load. Counting up inside the loop could reach zero
    // after the first of several cards if a load finished at once, and the turn would begin too
    // early.
    loading_ = arrivals.size();
    for (const Arrival& card : arrivals) {
        // A failed load arrives as null and is counted too, so one missing model can't stall the
        // replay.
        const auto arrived = [this, card](Ref<AnimationController> model) {
            if (model) model->PlayAction("Enter");
            if (phase_ == Phase::CHANGE_CARD)
                PostBattleEvent(msg::SINGLE_PVP_BACKUP_CARD_ENTER, BackupCardEnter{card.camp, card.lane, card.cardId});
            if (--loading_ == 0) steps_.After(kArrivalSeconds, [this] { Enter(Phase::CIRCLE); });
        };
        // The guard ties the callback to this phase. A load that finishes after a skip then
        // neither touches loading_ nor starts a turn.
        BattleUtil::LoadSinglePvpCard(card.cardId, card.camp, card.lane, card.place, steps_.Guard(arrived));
    }
}

void SinglePvpBattleStateMachine::StepForward(eCamp camp, int lane, int from) {
    // An occupied fighting place stops the step, so PlayTurn may ask for it even when ChangeCards
    // has already moved a card up.
    if (manager_.GetLineFightCardAnimationController(camp, lane, kFighting)) return;
    const auto model = manager_.RemoveCard(camp, lane, from);
    if (!model) return;
    // The grid changes before the walk is over, so the steps that follow find the card as the
    // lane's fighter.
    manager_.SetCard2LinePos(camp, lane, kFighting, model);
    model->Owner().SetParent(SinglePvpStageManager::GetNode(camp, lane, kFighting));
    model->OnWalk();
    // The walk may outlast its phase. It ends with the model at the latest.
    MoveXTo(&model->Owner(), 0, kStepSeconds).OnComplete([model] {
        if (model) model->OnStop();
    });
}

void SinglePvpBattleStateMachine::Strike(eCamp camp, int lane) {
    const auto fighter = manager_.GetLineCurrFightCardAnimationController(camp, lane);
    if (!fighter) return;
    // Ends a walk that may still be running when the blow falls.
    fighter->OnStop();
    fighter->PlayAction("Skill01");
    if (const auto effect = StrikeEffectOf(fighter->Owner())) {
        effect->SetTimeScale(kStrikeEffectSpeed);
        effect->Play(SinglePvpDataBord::AttackAniName);
    }
}

void SinglePvpBattleStateMachine::ShowHealth(eCamp camp, int lane) {
    const auto fighter = manager_.GetLineCurrFightCardAnimationController(camp, lane);
    if (!fighter) return;
    const int hp = ArenaFight().GetCurrTurnFightCardHp(camp, manager_.TurnCount)[lane];
    PostBattleEvent(msg::SINGLE_PVP_CARD_HP_UPDATE, ArenaCardHealth{&fighter->Owner(), hp});
}

void SinglePvpBattleStateMachine::ShowDeath(eCamp camp, int lane) {
    const auto fighter = manager_.GetLineCurrFightCardAnimationController(camp, lane);
    const auto dead = ArenaFight().GetTurnDeadCard(camp, manager_.TurnCount);
    // The dead are listed by card id, without a lane, so each fighter is looked up in the list of
    // its own camp.
    if (!fighter || std::ranges::count(dead, fighter->cardData.ID) == 0) return;
    // The fallen card is only marked and keeps its place until ChangeCards removes it. Its
    // opponent therefore still counts as opposed when its own death is checked, and both can fall
    // in the same turn.
    fighter->IsDead = true;
    fighter->PlayDeath();
    PostBattleEvent(msg::SINGLE_PVP_CARD_DEAD, ArenaCardDeath{camp, &fighter->Owner()});
}

} // namespace game
