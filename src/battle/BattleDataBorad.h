#pragma once
#include <map>
#include <optional>
#include <set>

#include "battle/BattleTypes.h"
#include "framework/base/DataWacher.h"
#include "framework/base/Singleton.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

struct Imission;
struct SceneResCSVDataInfo;
struct StageCSVDataInfo;

/// The side that acts, as the banners are told.
struct BattleStage {
    bool isBoss = false;
    eCamp Camp = eCamp::Unknow;
    bool isFirst = false; // the first round of its wave
};

/// What the server has sent for a fight.
struct SentFight {
    std::int64_t FightId = 0;
    int Params = 0; // the number that parts of the record are combined with
    pb::MsgAtkerFormation myDataInfo;
    pb::MsgDefenrFormation monsterInfo;
    std::vector<pb::MsgBuff> buffIdList;
    int MaxWellen = 0, RoleId = 0, ApRecover = 0;
    const StageCSVDataInfo* CurSceneConfig = nullptr;
    const SceneResCSVDataInfo* SceneRes = nullptr;
};

/// The values of one fight, grouped by who writes them. Everybody may read them. They are gone with the fight.
struct FightValues {
    // --- Written by the phases (phases/) -----------------------------------------------------------------------------

    bool IsFighting = false;   // the scene is up and the fight is not decided yet; the manager sets it
    bool IsFirstCircle = true; // no round has begun yet
    bool FightStart = false;   // a round is running, so the player may act
    eCamp CurCamp = eCamp::Unknow;
    BattleStage battleStage;
    int CurWellenIndex = 0;                 // the wave, from 1
    std::set<int> ComPleteWellenIndex;      // BattleUtil::CheckEnemyDie adds a wave that is dead
    std::set<std::int64_t> RoundActOnceSet; // who has acted in this turn; the skill player adds them
    int RoundCount = 0, RoundApCount = 0;   // the rounds that the buffs on action points have waited
    float ApIncreasejury = 0;               // what ApPerValue comes to in this turn

    // At the start of a fight, from the team that the server has sent.
    int MaxHP = 0, MaxAp = 0;
    float CurPlayerDP = 0;

    // --- Written by the skill player, which has them when a skill plays alone ----------------------------------------

    bool ClickRole = false;   // a cut-in is on the screen
    bool IsPlayCutin = false; // such a skill of the player's side has begun and not finished
    std::int64_t CutinEntityId = 0;

    // --- Written by the operations of the blackboard: AddAp, SubAp, SubHp, ResetComboCnt -----------------------------

    int CurAp = 0;
    int APCost = 0;   // spent in this round
    int ComboCnt = 0; // SkillManager counts the steps
    /// All cards share one health. It changes when a skill is worked out.
    int CurTotalHP = 0;

    // --- Written by ShownHealth, hit by hit, and by the shield buff --------------------------------------------------

    int CurShowHP = 0;
    int CurShield = 0, CurShowShield = 0, MaxShield = 0;
    bool isShield = false;

    // --- Written by the kinds of buffs (buffs/BuffKinds.cpp) ---------------------------------------------------------

    // Action points: more in each turn,
    int ExtrApRecover = 0;
    // a change after RoundNum rounds of the enemies,
    bool IsAddAPReduceBuff = false;
    int APReduce = 0, RoundNum = 0;
    // and ApValue more in every RoundApNum-th turn.
    int ApValue = 0, RoundApNum = 0;

    // Damage
    float ApPerValue = 0, ApLimiteValue = 0; // more for each action point at the start of a turn, and its limit
    float BuffLimitValue = 0;                // the limit of what BuffIncreaseInjury adds
    int ComboNumToReduce = 0, ComboNumToIncreaseInjury = 0, ApCostNumToIncreaseInjury = 0;
    float SuitPoisonStrengthen = 0;
    int EnemyDieAppPer = 0;       // the IncreaseInjury that bosses gain when another enemy dies
    float DamageHpPer = 0;        // the share of the hits of cards that heals them
    float DamagePassiveHpPer = 0; // the share of the hits of summoned units that heals their summoner
    int ComboAddHitPer = 0;       // the odds, of 10000, that the crystal adds a step to the combo

    // --- Written by Deaths -------------------------------------------------------------------------------------------

    // The dead that may strike back: by the uid of who killed them, and those that nobody had attacked.
    std::map<std::int64_t, std::vector<EnemyDataEx*>> Atk_ToEnemy;
    std::vector<EnemyDataEx*> NoAtkEnemyDeath;
};

/// What all of a fight and its screens share: what the server has sent, and the values of the player's side.
class BattleDataBorad final : public FightValues, public Singleton<BattleDataBorad> {
public:
    /// The player has so many turns for each wave.
    static constexpr int MAX_TURN = 30;

    /// Stays until the next fight arrives.
    const SentFight& Sent() const { return sent_; }

    // Written by the messages of the server and by the loader of the scene.
    bool BattleEnd = true;         // there is no fight, or the server has settled it
    bool isSendBattleOver = false; // its result was sent
    bool IsPlayDrama = true;

    // Written by the buttons of the head-up display.
    eBattleOperation CurOperation = eBattleOperation::Manual;
    float CurTime = 1.5f; // the time scale

    /// The turn of the player in this wave, from 1. Written by the phases.
    DataWacher<int> Turn{-1};

    /// Takes a fight, without the units whose position or uid is wrong. Returns false when the tables lack its stage or
    /// one of its units, or when it has no wave. Then the log says so, and nothing has changed.
    bool ReceivBattleInfo(const pb::S2CNotifyPveBattleInit& battleinfo);
    /// Before a fight is asked for: a finished mission plays its dramas again only when the player wants that.
    void CheckPlayDrama(const Imission* mission);
    void Release();

    // These two keep the points between 0 and MaxAp, and post MgrToUI_RecoverAp.
    void AddAp(int ap);
    void SubAp(int ap);
    /// Returns whether so many action points are free. Skills that are announced or queued count as paid.
    bool CheckAp(int ap) const;
    void RestAPReduce();

    /// Takes damage from the shield and then from the health of the side, or heals it by a negative amount. Returns
    /// whether the side has fallen. It doesn't change what is shown.
    bool SubHp(int damage);
    /// Returns whether a shield protects the unit. Cards have that of their side.
    bool HasShield(const EntityTemplateEx* entity) const;

    /// Returns the combo as the screens show it, or -1 when it has just broken. A change posts MgrToUI_UpdateCombo.
    int ComBoOnShow() const { return comboOnShow_; }
    void SetComBoOnShow(int combo);
    void ResetComboCnt();

    eCamp NextCamp() const { return Opponent(CurCamp); }
    bool AllWavesDone() const { return std::ssize(ComPleteWellenIndex) == sent_.MaxWellen; }
    /// Whether the effects of this unit give way to the cut-in of another.
    bool CheckCancleEffect(std::int64_t entityId) const { return IsPlayCutin && entityId != CutinEntityId; }

private:
    SentFight sent_;
    int comboOnShow_ = 0;
};

inline BattleDataBorad& Board() { return BattleDataBorad::Instance(); }

/// Reads a tuning value of fights. Returns none when it is missing or no number, and the log says so.
template <class Number>
std::optional<Number> BattleConstant(std::string_view key);

} // namespace game
