/*
 * Takes a fight from the data sent for it to the first turn of a wave. INIT makes the units of all
 * waves, CARD_ENTER brings in the cards, and CARD_RUN and MONSTER_ENTER then run once for each
 * wave. The phases share the lists of units in Battle() and the wave number on the board. Most
 * waits are routines, which end with their phase, so what must happen in any case stands in
 * OnExit.
 */
#include "battle/phases/OpeningStates.h"

#include "battle/BattleClock.h"
#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/buffs/BuffManager.h"
#include "battle/stage/BattleView.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"
#include "tables/roles/Role.h"

namespace game {
namespace {

using enum BattleStatePhase;

constexpr float kCameraSize = 5, kCameraSizeOnTheWalk = 5.4f, kZoomSeconds = 0.5f;

void TakeTeamValues(const pb::MsgAtkerFormation& formation) {
    auto& board = Board();
    for (const auto& property : formation.player_pros()) {
        // Negative values become 0, so -3 is taken as 0. Defence points below are the exception:
        // they keep their fraction and their sign.
        const int whole = std::max(RoundUp(property.value()), 0);
        switch (property.property()) {
            case pb::MaxHP:
                board.MaxHP = whole;
                break;
            case pb::HP:
                board.CurTotalHP = board.CurShowHP = whole;
                break;
            case pb::DP:
                board.CurPlayerDP = property.value();
                break;
            case pb::MaxAp:
                board.MaxAp = whole;
                break;
            case pb::CurAp:
                board.CurAp = whole;
                break;
            default:
                break;
        }
    }
}

// The blackboard has only taken units that have a row.

void CreatRole(const pb::MsgAtkerFormation& formation) {
    // A team may come without a role. RoleData is not set then, so its users test it for null.
    if (!formation.has_role_unit()) return;
    const auto& role = formation.role_unit().role_fighter();
    Battle().RoleData = &Battle().MakeUnit<RoleDataEx>(*RoleCSVData::Instance().Lookup(role.role_id()), role,
                                                       formation.role_unit().uid());
}

void CreateEnemy(const pb::MsgDefenrFormation& formation) {
    // Units of later waves are made now too, but join the fight only in EnterWave. Wave 1 is at
    // index 0.
    for (const auto& turn : formation.turn()) {
        auto& wave = Battle().allEnemyData.emplace_back();
        for (const auto& unit : turn.unit()) {
            const auto& row = *EnemyCSVData::Instance().Lookup(unit.monster_fighter().enemy_id());
            wave.push_back(&Battle().MakeUnit<EnemyDataEx>(row, unit.monster_fighter(), unit.uid()));
        }
    }
}

void CreatCard(const pb::MsgAtkerFormation& formation) {
    for (const auto& unit : formation.cart_units()) {
        const auto& row = *CardCSVData::Instance().Lookup(unit.card_fighter().card_id());
        Battle().CardData.push_back(&Battle().MakeUnit<CardDataEx>(row, unit.card_fighter(), unit.uid()));
    }
}

// Gives the average attack of the cards times a factor, or nothing when the constant is missing.
// Attacks of 100 and 101 make 201, the whole-number average is 100, and a factor of 1.5 gives 150.
// Without cards the average is 0, which also avoids a division by zero.
std::optional<int> DamageLimitOf(std::span<CardDataEx* const> cards) {
    const auto factor = BattleConstant<float>("DamageLimit");
    if (!factor) return {};
    std::int64_t attack = 0;
    for (const auto* card : cards) attack += RoundUp(card->GetData(BattleProperty::AP));
    const std::int64_t average = cards.empty() ? 0 : attack / std::ssize(cards);
    return Cut(*factor * static_cast<float>(average));
}

void SetWalking(bool walking) {
    Battle().View().ZoomCamera(walking ? kCameraSizeOnTheWalk : kCameraSize, kZoomSeconds);
    Battle().View().SetWalking(walking);
    // A card whose figure is not there yet has no controller and is passed over.
    for (const auto* card : Battle().CardData)
        if (auto* figure = card->Controller()) figure->SetWalking(walking);
}

void NotePassiveSkills() {
    auto& buffs = BuffManager::Instance();
    for (auto* enemy : Battle().EnemyData) buffs.GetCurEntityPassiveSkillBuff(*enemy);
    for (auto* card : Battle().CardData) buffs.GetCurEntityPassiveSkillBuff(*card);
    if (auto* role = Battle().RoleData) buffs.GetCurEntityPassiveSkillBuff(*role);
}

} // namespace

// --- INIT ------------------------------------------------------------------------------------------------------------

void BattleStateInit::OnEnterInit() {
    // Runs before the drama, so the units exist while a story plays. The damage limit comes last
    // because it is worked out from the cards made just before.
    TakeTeamValues(Board().Sent().myDataInfo);
    CreatRole(Board().Sent().myDataInfo);
    CreateEnemy(Board().Sent().monsterInfo);
    CreatCard(Board().Sent().myDataInfo);
    Battle().DamageLimit = DamageLimitOf(Battle().CardData);
}

void BattleStateInit::OnEnter() {
    // INIT waits for the stage but not for the cards. One that loads early is left to
    // AllCardEnter, and one that loads late enters through OnCardLoaded.
    Battle().View().LoadStage(*Board().Sent().CurSceneConfig, [this] {
        for (auto* card : Battle().CardData)
            BattleUtil::LoadCard(*card,
                                 [this, card] { machine_.GetState<BattleStateCardEnter>().OnCardLoaded(*card); });
        stageLoaded_ = true;
        GoOnWhenReady();
    });
}

void BattleStateInit::StartBattle() {
    screensReady_ = true;
    GoOnWhenReady();
}

void BattleStateInit::GoOnWhenReady() {
    // The two signals may come in either order; the later one moves on. RunNext ignores a call
    // that comes after INIT was left.
    if (screensReady_ && stageLoaded_) RunNext(CARD_ENTER);
}

// --- CARD_ENTER ------------------------------------------------------------------------------------------------------

void BattleStateCardEnter::OnEnter() {
    Listen(msg::MgrToState_JumpEnd, [this] {
        if (++landed_ == Battle().CardData.size()) OnAllLanded();
    });
    Run(AllCardEnter());
}

void BattleStateCardEnter::OnCardLoaded(CardDataEx& card) const {
    if (calledIn_) BattleUtil::Enter(card);
}

void BattleStateCardEnter::OnExit() {
    // A card that never landed must not cost the team its halo buffs, so they are added here at
    // the latest. Nothing is added when the fight is being torn down.
    if (machine_.Enable()) OnAllLanded();
}

Routine BattleStateCardEnter::AllCardEnter() {
    co_await Seconds(1);
    // From here on OnCardLoaded lets a card in itself. The loop takes only those that have a view
    // by now, so no card is called in twice or forgotten.
    calledIn_ = true;
    for (auto* card : Battle().CardData) {
        // Drawn for each, so that the course of a fight doesn't depend on how quickly figures load.
        const float delay = MiscUtil::RandFloat();
        if (card->View) Battle().DelayTimeAction([card] { BattleUtil::Enter(*card); }, delay);
    }
    co_await Seconds(2);
    RunNext(CARD_RUN);
}

void BattleStateCardEnter::OnAllLanded() {
    // The last landing and OnExit both lead here, and the buffs may be added only once.
    if (std::exchange(allLanded_, true)) return;
    Battle().View().ZoomCamera(kCameraSize, kZoomSeconds);
    BuffManager::Instance().AddCardHaloBuffs();
    PostBattleEvent(msg::DataToUI_AllCardEnter);
}

// --- CARD_RUN --------------------------------------------------------------------------------------------------------

void BattleStateCardRun::OnEnter() {
    // The count starts again on the way to each wave, so the turn limit tested in BEGIN holds for
    // one wave and not for the whole fight.
    Board().Turn.SetValue(0);
    SetWalking(true);
    auto& clock = BattleClock::Instance();
    // The walk knows only the speeds 1 and 2. The wait is divided by the speed: 4 seconds at 1,
    // and 4 / 2 = 2 at 2. WellenRunStop then sets the speed of the board again.
    clock.SetSpeed(Board().CurTime > 1 ? 2 : 1);
    Run(WellenRunStop(4 / clock.Speed()));
    Battle().CardControllerHide(1, true);
}

Routine BattleStateCardRun::WellenRunStop(float seconds) {
    co_await Seconds(seconds);
    BattleClock::Instance().SetSpeed(Board().CurTime);
    SetWalking(false);
    RunNext(MONSTER_ENTER);
}

// --- MONSTER_ENTER ---------------------------------------------------------------------------------------------------

void BattleStateMonsterEnter::OnEnter() {
    // The same object serves each wave, so the landings of the last one must not count for this
    // one.
    entered_ = 0;
    Listen(msg::MgrToEnemyState_JumpEnd, [this] { ++entered_; });
    Board().CurCamp = eCamp::Unknow;
    Run(EnterWave());
}

Routine BattleStateMonsterEnter::EnterWave() {
    co_await Seconds(1);
    const int number = ++Board().CurWellenIndex;
    PostBattleEvent(msg::MgrToUI_UpdateWellen, number);
    // Wave numbers start at 1, hence the -1. The routine keeps its own copy of the list over the
    // waits below.
    const std::vector<EnemyDataEx*> wave = Battle().allEnemyData.at(number - 1);
    for (auto* enemy : wave) Battle().AddEnemy(*enemy);

    // The figures get time to be set up before their passive skills are looked up and they are
    // told to enter.
    co_await Seconds(BattleManager::kFigureSetUpSeconds);
    NotePassiveSkills();
    for (auto* enemy : wave) BattleUtil::Enter(*enemy);
    PostBattleEvent(msg::MgrShowWeakAtkElementCheck);

    while (entered_ < wave.size()) co_await NextFrame();
    // Reached when as many landings were counted as the wave has units; an empty wave gets here
    // without waiting.
    PostBattleEvent(msg::MgrToUI_InitEnmeyHp, wave);
    PostBattleEvent(msg::MgrToUI_ShowEnemyHp);
    BuffManager::Instance().AddPassiveSkillBuff();

    co_await Seconds(1);
    // BEGIN and START read this. `isFirst` stays set until CIRCLE is left for the first time in
    // this wave.
    Board().battleStage = {.isBoss = false, .Camp = Board().NextCamp(), .isFirst = true};
    RunNext(number == 1 ? START : BEGIN);
}

// --- START -----------------------------------------------------------------------------------------------------------

void BattleStateStart::OnEnter() {
    // Listens before it posts, so that an answer given during the post is heard too.
    Listen(msg::UIToState_BattleStart, [this] { RunNext(BEGIN); });
    PostBattleEvent(msg::MgrToUI_BattleStart, BattleStage(Board().battleStage));
}

} // namespace game
