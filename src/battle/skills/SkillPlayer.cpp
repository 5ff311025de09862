/*
 * Moves skills through a round with four lists: two queues, the announced and the started.
 * UseSkill takes from the queues each frame, SkillUse starts a skill and TriggerSkillHandle works
 * it out. OnCuntinEnd leads on to DelaySkillUse, which builds the performance through SetDataStage
 * and PlayerResult. A manual skill passes TriggerSkillHandle before it is queued, so SkillUse
 * sends it straight to the delay. OnSkillOver only marks a started skill as ended, which lets
 * others begin; Finish removes it, and IsEnd stays false until then.
 */
#include "battle/skills/SkillPlayer.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/agents/BehaviorTreeManager.h"
#include "battle/buffs/BuffManager.h"
#include "battle/record/BattleResultManager.h"
#include "battle/skills/SkillManager.h"
#include "battle/stage/BattleView.h"
#include "battle/stage/SkillPerformance.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"

namespace game {
namespace {

using enum SkillPlayState;

/// Between skills that start together, and between the hits of the role.
constexpr float kStaggerSeconds = 0.2f;

bool IsSupport(const SkillDataEx& skill) { return skill.SkillType == SkillType::SUPPORT; }

// Enemies are judged by the health on show, because the real one drops as soon as a skill is
// worked out, before its hits are seen. A stun is asked of enemies only.
bool CanPlay(const EntityTemplateEx& caster) {
    if (caster.IsRole()) return true;
    if (caster.IsDead || !caster.Controller()) return false;
    return caster.IsCard() || (caster.curShowHp >= 1 && !caster.IsStun);
}

/// So that a round never waits for somebody whom a tree has left out.
void PassIfIdle(EntityTemplateEx& unit) {
    if (unit.RealSkillPlayState() == NONE) unit.SetRealSkillState(OVER);
}

// Enemies pay nothing, and for the role only the use is noted. A card also spends action points;
// its support skills cost points too, but do not count as a use.
void PayFor(SkillDataEx& skill) {
    auto& caster = skill.CurEntity;
    if (caster.IsEnemy()) return;
    if (!IsSupport(skill)) {
        skill.useCurSkill = true;
        ++skill.CurSkillUsedCount;
    }
    if (!caster.IsCard()) return;
    int& uses = caster.skillUseCount[skill.Slot()];
    if (!IsSupport(skill)) uses = ClampedSum(uses, 1);
    Board().SubAp(skill.CostOf(Board().CurAp));
}

std::vector<EntityTemplateEx*> CasterAndTargets(const SkillResultDataEx& result) {
    std::vector units{&result.Skill->CurEntity};
    for (const AnimEntityEx& target : result.TargetData) units.push_back(target.Unit);
    return units;
}

void Focus(std::vector<EntityTemplateEx*> units, bool replace) {
    std::erase_if(units, [](const auto* unit) { return !unit->Controller(); });
    Battle().View().Focus(units, replace);
}

} // namespace

SkillPlayer::SkillPlayer() {
    // The handler holds this object, so Release has to run before the object goes away.
    EventManager::Instance().RegisterEventMsg(msg::MgrToData_CutinUIEnd, this,
                                              [this](const Event& event) { OnCuntinEnd(*event.Data<SkillDataEx*>()); });
}

void SkillPlayer::Release() {
    EventManager::Instance().RemoveEventMsg(msg::MgrToData_CutinUIEnd, this);
    open_ = false;
    queue_.clear();
    supportQueue_.clear();
    announced_.clear();
    started_.clear();
}

// --- For the round ---------------------------------------------------------------------------------------------------

void SkillPlayer::Run() {
    // Has to come before AutoRun, since AddSkill finishes a skill at once while the play is
    // closed.
    open_ = true;
    autoRunWaits_ = false;
    AutoRun();
}

// A call during an announcement is remembered, and OnCuntinEnd repeats it if the play is still
// open. When the player chooses by hand and the turn is not over, nothing happens.
void SkillPlayer::AutoRun() {
    if (!announced_.empty())
        autoRunWaits_ = true;
    else if (BattleUtil::CheckTurnOver())
        PostBattleEvent(msg::MgrToData_SkillOver);
    else if (Board().CurCamp == eCamp::Enemy)
        AddEnemySkills();
    else if (Board().CurOperation == eBattleOperation::Auto)
        AddAutoSkills();
}

void SkillPlayer::UseSkill() {
    for (skillIndex_ = 0; !IsHeldUp(); ++skillIndex_) {
        SkillDataEx* skill = GetSkill();
        if (!skill) return;
        SkillUse(*skill);
    }
}

void SkillPlayer::End() {
    // Closed first, so that HideMask leaves out CardControllerShow. Skills that are announced or
    // started are kept, and IsEnd waits for them.
    open_ = false;
    queue_.clear();
    supportQueue_.clear();
    HideMask();
}

bool SkillPlayer::IsEnd() const {
    return announced_.empty() && queue_.empty() && supportQueue_.empty() && AllSkillOver();
}

// --- For the screens -------------------------------------------------------------------------------------------------

void SkillPlayer::TriggerSkillHandle(SkillDataEx& skill) {
    if (skill.SkillResult) return; // it is under way already
    const bool pointless = !Battle().CurEnemy() || (Board().CurCamp == eCamp::Enemy && BattleUtil::CheckCardsDie());
    if (!open_ || pointless) return Finish(skill);

    // From here on the round counts as busy, also when a buff of the skill kills somebody.
    announced_.push_back(&skill);
    if (!Fenced("working out a skill", [&] { SkillManager::Instance().SkillHander(skill); })) return Finish(skill);

    // Either announcement leaves the skill in announced_ until MgrToData_CutinUIEnd arrives for
    // it. Without one, OnCuntinEnd is called directly.
    const bool shown = MiscUtil::GetInt(SharedGlobalConstants::SETTING_SKILL, 1) == 1;
    if (shown && skill.IsEndSkill && !skill.CurEntity.IsEnemy()) {
        Board().ClickRole = true;
        Battle().View().PlayCutin(skill);
    } else if (shown && skill.mIsSupportSkill) {
        PostBattleEvent(msg::BuffToUI_SupportSkillAnim, &skill);
    } else {
        OnCuntinEnd(skill);
    }
}

int SkillPlayer::FreeAp() const {
    // With 10 points, a queued skill of cost 3 and a worked-out one of cost 4 leave 3. PayFor
    // takes the cost off the board when the performance begins, so the skill being performed is
    // skipped here, or it would be paid twice.
    int left = Board().CurAp;
    for (const auto* card : Battle().CardData) {
        for (const auto* skill : card->SkillList()) {
            const bool underWay = skill->SkillResult || std::ranges::count(queue_, skill) > 0;
            const bool paid = card->Performing && &card->Performing->Skill() == skill;
            if (underWay && !paid) left = std::max(ClampedSum(left, -skill->CostOf(left)), 0);
        }
    }
    return left;
}

bool SkillPlayer::CheckEntityInQueue(const EntityTemplateEx& entity) const {
    return std::ranges::any_of(queue_, [&](const auto* skill) { return &skill->CurEntity == &entity; });
}

int SkillPlayer::GetResultId(const SkillDataEx& skill) {
    const auto& caster = skill.CurEntity;
    if (caster.IsRole()) return 0;
    return (caster.IsEnemy() ? SharedGlobalConstants::EnemyConst : SharedGlobalConstants::PlayerConst) + caster.Pos;
}

// --- For performances ------------------------------------------------------------------------------------------------

void SkillPlayer::OnSkillOver(SkillDataEx& skill) {
    // An ended skill stays in started_, so that IsEnd, and the hold-up by a skill of the role,
    // still see it until Finish.
    if (const auto found = std::ranges::find(started_, &skill, &Started::skill); found != started_.end())
        found->ended = true;
    if (IsSupport(skill)) {
        if (AllSkillEnd()) HideMask();
    } else if (skill.IsEndSkill && !skill.mIsSupportSkill && !skill.CurEntity.IsRole()) {
        Battle().CardControllerShow(1, false);
    }
}

// The queues are not searched, so a queued skill has to be popped before it comes here. Dropping
// the result is also what lets TriggerSkillHandle accept the skill again.
void SkillPlayer::Finish(SkillDataEx& skill) {
    std::erase(announced_, &skill);
    std::erase_if(started_, [&](const Started& started) { return started.skill == &skill; });
    skill.SkillResult.reset();

    auto& caster = skill.CurEntity;
    // Another caster may have started since; then the flag belongs to that one's cut-in and stays.
    if (skill.IsEndSkill && Board().CutinEntityId == caster.EntityId) Board().IsPlayCutin = false;
    // With no support skill waiting and all started ones ended, the chain is over, and GetSkill
    // may take other skills again.
    if (supportQueue_.empty() && AllSkillEnd()) {
        Battle().IsEnterSupporState = false;
        if (masked_) HideMask();
    }
    if (IsSupport(skill))
        caster.EndSupport();
    else
        caster.SetRealSkillState(OVER);
}

// --- Queuing ---------------------------------------------------------------------------------------------------------

void SkillPlayer::AddEnemySkills() {
    for (auto* unit : Battle().UnitsOf(eCamp::Enemy)) {
        if (!open_) return;
        if (unit->SkillPlayState() != NONE || unit->curShowHp < 1) continue;
        if (!unit->IsStun) {
            for (auto* skill : BehaviorTreeManager::Instance().ChooseEnemySkills(*unit->AsEnemy())) {
                skill->Operation = eBattleOperation::Auto;
                AddSkill(*skill);
            }
        }
        PassIfIdle(*unit);
    }
}

void SkillPlayer::AddAutoSkills() {
    for (auto* skill : BehaviorTreeManager::Instance().ChoosePlayerSkills()) {
        skill->Operation = eBattleOperation::Auto;
        AddSkill(*skill);
    }
    for (auto* card : Battle().CardData) PassIfIdle(*card);
}

void SkillPlayer::AddSkill(SkillDataEx& skill) {
    if (!open_) return Finish(skill);
    // Counted only once the skill is really queued. Support skills do not come this way:
    // SetDataStage puts them straight into their own queue.
    if (skill.CurEntity.IsCard()) BattleResultManager::Instance().UpdateSkillUseCount(skill, 1);
    skill.CurEntity.SetRealSkillState(QUEUE);
    queue_.push_back(&skill);
}

// --- Starting --------------------------------------------------------------------------------------------------------

bool SkillPlayer::IsHeldUp() const {
    // lastStarted_ is null before the first start, so the empty list has to be ruled out first.
    if (AllSkillOver()) return false;
    return Board().IsPlayCutin || lastStarted_->CurEntity.IsRole() || (Battle().IsEnterSupporState && !AllSkillEnd());
}

// Support skills go first. Plain skills may overlap: with two plain ones and an end skill queued
// for three different cards, the first two can start in one frame, and the third waits until both
// have ended.
SkillDataEx* SkillPlayer::GetSkill() {
    auto& queue = supportQueue_.empty() ? queue_ : supportQueue_;
    if (queue.empty()) return nullptr;
    SkillDataEx* skill = queue.front();
    if ((skill->mIsSupportSkill || skill->IsEndSkill || IsSupport(*skill)) && !AllSkillEnd()) return nullptr;
    if (!IsSupport(*skill) && Battle().IsEnterSupporState) return nullptr;
    // A caster plays one skill at a time; its next one waits until the state has left PLAY and
    // END.
    if (const auto state = skill->CurEntity.SkillPlayState(); state == PLAY || state == END) return nullptr;
    queue.pop_front();
    return skill;
}

void SkillPlayer::SkillUse(SkillDataEx& skill) {
    auto& board = Board();
    auto& caster = skill.CurEntity;
    if (IsSupport(skill)) caster.BeginSupport();
    caster.SetSkillState(PLAY);
    // Listed before any buff acts, so the round stays busy meanwhile and Finish can take the skill
    // out again.
    started_.push_back({&skill});
    lastStarted_ = &skill;

    // What waits for its first action may kill it, stun it or end the fight.
    if (CanPlay(caster) && board.RoundActOnceSet.insert(caster.EntityId).second)
        BuffManager::Instance().CheckEntityBeforeFirstActBuff(caster.EntityId);
    if (!open_ || !CanPlay(caster)) return Finish(skill);

    board.CutinEntityId = caster.EntityId;
    board.IsPlayCutin = skill.IsEndSkill && !caster.IsEnemy();
    caster.IscutinSkill = skill.IsEndSkill;
    if (!IsSupport(skill)) {
        skill.FreshCD(true);
        mainSkill_ = &skill;
        Battle().IsEnterSupporState = skill.mIsSupportSkill;
    }
    // A manual skill has its result already. The others are worked out only now, so they see what
    // the buffs above have done.
    if (skill.Operation == eBattleOperation::Manual)
        Battle().StartRoutine(DelaySkillUse(&skill, skillIndex_));
    else
        TriggerSkillHandle(skill);
}

// --- Playing ---------------------------------------------------------------------------------------------------------

void SkillPlayer::OnCuntinEnd(SkillDataEx& skill) {
    // A skill that was finished meanwhile, or an event that comes twice, ends here.
    if (std::erase(announced_, &skill) == 0) return;
    Board().ClickRole = false;
    // After its announcement a manual skill still has to queue, while one that a tree has chosen
    // was started before it was announced.
    if (skill.Operation == eBattleOperation::Manual)
        AddSkill(skill);
    else
        Battle().StartRoutine(DelaySkillUse(&skill, skillIndex_));
    if (std::exchange(autoRunWaits_, false) && open_) AutoRun();
}

Routine SkillPlayer::DelaySkillUse(SkillDataEx* skill, int index) {
    // The first start of a frame waits 0.2 seconds, the second 0.4 and the third 0.6.
    co_await Seconds(static_cast<float>(index + 1) * kStaggerSeconds);
    auto& caster = skill->CurEntity;
    if (!skill->SkillResult || caster.IsDead) {
        Finish(*skill);
        co_return;
    }
    try {
        if (skill->IsEndSkill && !caster.IsRole()) PostBattleEvent(msg::MgrToUI_HideEnemyHp);
        SetDataStage(*skill);
    } catch (...) {
        log::Error("{},添加技能错误,{}", log::MessageOf(std::current_exception()), skill->SkillData.ID);
        // The failure may come before or after PlayerResult has set the performance. When there is
        // one, ending it is left to CutShort.
        if (const auto performance = caster.Performing)
            performance->CutShort();
        else if (skill->SkillResult)
            Finish(*skill);
    }
}

void SkillPlayer::SetDataStage(SkillDataEx& skill) {
    const SkillResultDataEx& result = *skill.SkillResult;
    // Has to come before ShowMask, which reads supportQueue_ for the helpers to bring into focus.
    if (open_) supportQueue_.insert(supportQueue_.end(), result.SupportSkill.begin(), result.SupportSkill.end());
    if (IsSupport(skill)) {
        masked_ = true; // this focus ends like that of a mask, also when another skill outlasts it
        Focus(CasterAndTargets(result), false);
    } else if (!result.SupportSkill.empty()) {
        ShowMask(result);
    }
    PlayerResult(skill);
}

void SkillPlayer::PlayerResult(SkillDataEx& skill) {
    auto& caster = skill.CurEntity;
    const auto performance = std::make_shared<SkillPerformance>(skill);
    caster.Performing = performance;
    PayFor(skill); // FreeAp takes the cost of a skill that is performed for paid, and is asked as soon as it is
    if (caster.IsRole()) {
        Battle().StartRoutine(PlayRoleSkill(performance));
        return;
    }
    if (skill.IsEndSkill) {
        auto units = CasterAndTargets(performance->Result());
        // Targets on the caster's own side are left out of this focus; the caster itself stays.
        std::erase_if(units, [&](const auto* unit) { return unit != &caster && unit->CurCamp == caster.CurCamp; });
        Focus(std::move(units), true);
    }
    if (caster.IsCard()) {
        pb::MsgComboRecord combo;
        combo.set_combo(Board().ComboCnt);
        combo.set_num(1);
        PostBattleEvent(msg::MgrToData_ComboTime, combo);
    }
    caster.Controller()->OnSkill(performance);
}

// The role has no figure to set the pace.
Routine SkillPlayer::PlayRoleSkill(std::shared_ptr<SkillPerformance> performance) {
    // Three hits land after 0.2, 0.4 and 0.6 seconds, and EventOver follows the last at once.
    // Without hurt or targets it is called straight away.
    if (!performance->Result().IsNoHurt && !performance->Targets().empty()) {
        for (int hit = 0; hit < performance->Hits(); ++hit) {
            co_await Seconds(kStaggerSeconds);
            performance->Atk();
        }
    }
    performance->EventOver();
}

void SkillPlayer::ShowMask(const SkillResultDataEx& result) {
    PostBattleEvent(msg::MgrToUI_HideEnemyHp);
    masked_ = true;
    Battle().View().ShowMask(true);
    auto units = CasterAndTargets(result);
    // Helpers join only when no cut-in is under way; each gets a focus of its own later, in
    // SetDataStage.
    if (!Board().IsPlayCutin)
        for (auto* support : supportQueue_) units.push_back(&support->CurEntity);
    Focus(std::move(units), true);
}

void SkillPlayer::HideMask() {
    masked_ = false;
    Battle().View().ShowMask(false); // also without a mask, since later skills of a chain have a focus of their own
    PostBattleEvent(msg::MgrToUI_ShowEnemyHp);
    if (open_) Battle().CardControllerShow(1, false);
}

} // namespace game
