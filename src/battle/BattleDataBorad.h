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

/// What one fight leaves on the blackboard. It is gone with the fight.
struct FightValues {
    // Where the fight stands
    bool IsFighting = false;   // from when its scene is up until it is decided
    bool IsFirstCircle = true; // no round has begun yet
    bool FightStart = false;   // a round is running, so the player may act
    eCamp CurCamp = eCamp::Unknow;
    BattleStage battleStage;
    int CurWellenIndex = 0; // the wave, from 1
    std::set<int> ComPleteWellenIndex;
    std::set<std::int64_t> RoundActOnceSet; // who has acted in this turn
    int ComboCnt = 0;

    // Skills that play alone
    bool ClickRole = false;   // a cut-in is on the screen
    bool IsPlayCutin = false; // such a skill of the player's side has begun and not finished
    std::int64_t CutinEntityId = 0;

    // All cards share health, shield and action points. What is shown follows hit by hit.
    int CurTotalHP = 0, CurShowHP = 0, MaxHP = 0;
    int CurShield = 0, CurShowShield = 0, MaxShield = 0;
    bool isShield = false;
    float CurPlayerDP = 0;
    int CurAp = 0, MaxAp = 0;
    int APCost = 0; // spent in this round

    // Buffs on action points: more in each turn,
    int ExtrApRecover = 0;
    // a change after RoundNum rounds of the enemies,
    bool IsAddAPReduceBuff = false;
    int APReduce = 0, RoundNum = 0, RoundCount = 0;
    // and ApValue more in every RoundApNum-th turn.
    int ApValue = 0, RoundApNum = 0, RoundApCount = 0;

    // Buffs on damage
    float ApPerValue = 0, ApLimiteValue = 0; // more for each action point at the start of a turn, and its limit
    float ApIncreasejury = 0;                // what that comes to in this turn
    float BuffLimitValue = 0;                // the limit of what BuffIncreaseInjury adds
    int ComboNumToReduce = 0, ComboNumToIncreaseInjury = 0, ApCostNumToIncreaseInjury = 0;
    float SuitPoisonStrengthen = 0;
    int EnemyDieAppPer = 0;       // the IncreaseInjury that bosses gain when another enemy dies
    float DamageHpPer = 0;        // the share of the hits of cards that heals them
    float DamagePassiveHpPer = 0; // the share of the hits of summoned units that heals their summoner
    int ComboAddHitPer = 0;       // the odds, of 10000, that the crystal adds a step to the combo

    // The dead that may strike back: by the uid of who killed them, and those that nobody had attacked.
    std::map<std::int64_t, std::vector<EnemyDataEx*>> Atk_ToEnemy;
    std::vector<EnemyDataEx*> NoAtkEnemyDeath;
};

/// What all of a fight and its screens share: what the server has sent, and the values of the player's side.
class BattleDataBorad final : public FightValues, public Singleton<BattleDataBorad> {
public:
    /// The player has so many turns for each wave.
    static constexpr int MAX_TURN = 30;

    // What the server has sent
    std::int64_t FightId = 0;
    int Params = 0; // the number that parts of the record are combined with
    pb::MsgAtkerFormation myDataInfo;
    pb::MsgDefenrFormation monsterInfo;
    std::vector<pb::MsgBuff> buffIdList;
    int MaxWellen = 0, RoleId = 0, ApRecover = 0;
    const StageCSVDataInfo* CurSceneConfig = nullptr;
    const SceneResCSVDataInfo* SceneRes = nullptr;

    bool BattleEnd = true;         // there is no fight, or the server has settled it
    bool isSendBattleOver = false; // its result was sent
    bool IsPlayDrama = true;

    // What the player has chosen
    eBattleOperation CurOperation = eBattleOperation::Manual;
    float CurTime = 1.5f; // the time scale

    /// The turn of the player in this wave, from 1.
    DataWacher<int> Turn{-1};

    /// Takes a fight, without the units whose position or uid is wrong. False, with a line in the log and nothing
    /// changed, when the tables lack its stage or one of its units, or when it has no wave.
    bool ReceivBattleInfo(const pb::S2CNotifyPveBattleInit& battleinfo);
    /// Before a fight is asked for: a finished mission plays its dramas again only when the player wants that.
    void CheckPlayDrama(const Imission* mission);
    void Release();

    // Both keep the points between 0 and MaxAp, and post MgrToUI_RecoverAp.
    void AddAp(int ap);
    void SubAp(int ap);
    bool CheckAp(int ap) const { return CurAp >= ap; }
    void RestAPReduce();

    /// The shield takes it first; a negative amount heals. Tells whether the side has fallen. Shows nothing.
    bool SubHp(int damage);
    /// For a card that of the side, else its own.
    bool HasShield(const EntityTemplateEx* entity) const;

    /// The combo as the screens show it; -1 when it has just broken. A change posts MgrToUI_UpdateCombo.
    int ComBoOnShow() const { return comboOnShow_; }
    void SetComBoOnShow(int combo);
    void ResetComboCnt();

    eCamp NextCamp() const { return Opponent(CurCamp); }
    bool AllWavesDone() const { return std::ssize(ComPleteWellenIndex) == MaxWellen; }
    /// Whether the effects of this unit give way to the cut-in of another.
    bool CheckCancleEffect(std::int64_t entityId) const { return IsPlayCutin && entityId != CutinEntityId; }

private:
    int comboOnShow_ = 0;
};

inline BattleDataBorad& Board() { return BattleDataBorad::Instance(); }

/// A sum of amounts that tables and formulas have made as large as they like: it stops at the ends of an int.
int ClampedSum(std::int64_t a, std::int64_t b);

/// A tuning value of fights. None, with a line in the log, when it is missing or no number.
template <class Number>
std::optional<Number> BattleConstant(std::string_view key);

} // namespace game
