/*
 * Builds a fight, drives it frame by frame and takes it apart. Init sets up the phases and the
 * skill player around the view it is given, and from then on the state machine decides what
 * happens. The view is also the sign of a running fight: without it StartBattle, BattleFinish and
 * OnFrame do nothing. Units belong to units_ and the public lists only point to them, so Release
 * can empty the lists while the units last until the next Init.
 */
#include "battle/BattleManager.h"

#include "battle/BattleClock.h"
#include "battle/BattleEvents.h"
#include "battle/BattlePorts.h"
#include "battle/BattleUtil.h"
#include "battle/buffs/BuffManager.h"
#include "battle/phases/BattleStateMachine.h"
#include "battle/record/BattleResultManager.h"
#include "battle/server/FightRequestDispatcher.h"
#include "battle/skills/SkillManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/BattleView.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

UnitView* FigureOf(const EntityTemplateEx* unit) { return unit ? unit->Controller() : nullptr; }

} // namespace

ENGINE_COMPONENT(BattleManager);

BattleManager::BattleManager() = default;
BattleManager::~BattleManager() = default;

void BattleManager::Init(std::unique_ptr<BattleView> view) {
    // The old fight is released first, while its view still exists. Buffs refer to units by plain
    // pointer, so their manager is disposed before units_ is cleared.
    if (Running()) Release();
    BuffManager::Instance().Dispose();
    SkillManager::Instance().Dispose();
    RoleData = nullptr;
    units_.clear();

    // The view has to be in place before the phases start, because View() throws without one.
    view_ = std::move(view);
    skillPlayer_ = std::make_shared<game::SkillPlayer>();
    stateMachine_ = std::make_shared<BattleStateMachine>();
    stateMachine_->Start();
    BattleResultManager::Instance().Init();
    Board().IsFighting = true;
}

void BattleManager::StartBattle() {
    if (!Running()) return;
    ListenForMarks();
    stateMachine_->StartBattle();
}

void BattleManager::BattleFinish() {
    if (Running()) stateMachine_->Finish();
}

void BattleManager::BattleOver(bool iswin) {
    auto& result = BattleResultManager::Instance();
    result.isWin = iswin;
    Board().isSendBattleOver = true;
    FightRequestDispatcher::NotifyBattleResult(Board().Sent().FightId, false, result.battleRecord, result.time, iswin);
}

void BattleManager::BattleExit() { leaveBattleScene(); }

// Routines stop first, so that none works on what is taken down after them. Figures go before the
// view that loaded them. The state machine and the skill player are released but not reset, so
// their accessors still return an object afterwards.
void BattleManager::Release() {
    StopRoutines();
    if (stateMachine_) stateMachine_->Release();
    if (skillPlayer_) skillPlayer_->Release();
    for (const auto& unit : units_) unit->View.reset();
    view_.reset();
    Board().Release();
    BattleClock::Instance().Reset();
    IsEnterSupporState = false;
    SummonsCache.clear();
    CardData.clear();
    EnemyData.clear();
    allEnemyData.clear();
}

BattleView& BattleManager::View() const {
    if (!view_) throw std::logic_error("no fight is running");
    return *view_;
}

std::span<EnemyDataEx* const> BattleManager::GetCurWellenEnemy() const {
    // Waves count from 1: of three waves, wave 3 is entry 2, while 0 and 4 give an empty span. The
    // span looks into allEnemyData, so adding an enemy to that wave can invalidate it.
    const int wave = Board().CurWellenIndex;
    if (wave < 1 || wave > std::ssize(allEnemyData)) return {};
    return allEnemyData[wave - 1];
}

std::vector<EntityTemplateEx*> BattleManager::UnitsOf(eCamp camp) const {
    if (camp == eCamp::Player) return {CardData.begin(), CardData.end()};
    const auto wave = GetCurWellenEnemy();
    return {wave.begin(), wave.end()};
}

// Enemies are sought on the field, not in the whole wave as in UnitsOf, so a dead one no longer
// holds its position.
EntityTemplateEx* BattleManager::UnitAt(eCamp camp, int pos) const {
    const auto among = [pos](const auto& units) -> EntityTemplateEx* {
        const auto found = std::ranges::find(units, pos, &EntityTemplateEx::Pos);
        return found == units.end() ? nullptr : *found;
    };
    return camp == eCamp::Player ? among(CardData) : among(EnemyData);
}

EnemyDataEx* BattleManager::CurEnemy() const {
    // With enemies at 4, 2 and 5, and no health left at 2, the one at 4 is returned.
    EnemyDataEx* front = nullptr;
    for (auto* enemy : EnemyData)
        if (enemy->HasHealth() && (!front || enemy->Pos < front->Pos)) front = enemy;
    return front;
}

bool BattleManager::CheckWeakAtkElement(pb::AtkElement atk) const {
    return std::ranges::any_of(EnemyData, [atk](const EnemyDataEx* enemy) {
        return enemy->curShowHp >= 1 && enemy->EnemyInfo.WeakElement() == atk;
    });
}

void BattleManager::AddEnemy(EnemyDataEx& data) {
    EnemyData.push_back(&data);
    data.View = View().LoadEnemy(data);
}

void BattleManager::ClearEnemies() {
    // Goes over the whole wave, since the dead have already left EnemyData. It has to run before
    // CurWellenIndex moves on, or another wave loses its figures.
    for (auto* enemy : GetCurWellenEnemy()) enemy->View.reset();
    EnemyData.clear();
}

void BattleManager::CardControllerHide(float speed, bool fresh) {
    PostBattleEvent(msg::MgrToUI_CircleSwitch);
    View().ShowCards(false, speed, fresh);
}

void BattleManager::CardControllerShow(float speed, bool fresh) {
    if (!fresh && !(BattleUtil::CheckValidCard() && CurEnemy())) return;
    PostBattleEvent(msg::MgrToUI_CircleSwitch, true);
    View().ShowCards(true, speed, fresh);
}

void BattleManager::FreshCD() {
    for (auto* card : CardData) card->FreshCD();
    for (auto* enemy : EnemyData) enemy->FreshCD();
    if (RoleData) RoleData->FreshCD();
}

void BattleManager::OnFrame() {
    if (Running()) stateMachine_->Update();
}

// The handlers outlive this call, so they copy their flag. An added buff arrives as the buff
// itself, a removed one as its unit; FigureOf lets units without a figure pass.
void BattleManager::ListenForMarks() {
    auto& bus = EventManager::Instance();
    const auto passShield = [&](std::string_view name, bool shown) {
        bus.RegisterEventMsg(name, this, [shown](const Event& event) {
            const auto* enemy = event.Data<EntityTemplateEx*>()->AsEnemy();
            if (auto* figure = FigureOf(enemy)) figure->ShowShield(shown);
        });
    };
    const auto passMark = [&](std::string_view added, std::string_view removed, bool isBuff) {
        bus.RegisterEventMsg(added, this, [isBuff](const Event& event) {
            if (auto* figure = FigureOf(event.Data<BuffPtr>()->_EffectEntity)) figure->ShowBuffMark(isBuff, true);
        });
        bus.RegisterEventMsg(removed, this, [isBuff](const Event& event) {
            if (auto* figure = FigureOf(event.Data<EntityTemplateEx*>())) figure->ShowBuffMark(isBuff, false);
        });
    };
    passShield(msg::MgrToData_AddShieldEff, true);
    passShield(msg::MgrToData_RemoveShieldEff, false);
    passMark(msg::MgrToData_AddBuffEff, msg::MgrToData_RemoveBuffEff, true);
    passMark(msg::MgrToData_AddDeBuffEff, msg::MgrToData_RemoveDeBuffEff, false);
}

} // namespace game
