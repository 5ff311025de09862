#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

/// Where fights take place, and what stands around them.
namespace game {

/// A fight: its waves, its scene and its stories.
struct StageCSVDataInfo {
    int ID{};
    LocalText Name;
    int RoleFormation{};
    Cell<Ints> EnemyFormation; // a team for each wave
    int SpecailTeam{}, InitialAP{};
    std::string Skill;
    std::string StageRes; // a row of SceneRes
    std::string StageBGM;
    int DropId{};
    Cell<std::vector<Ints>> Drama; // each group is phase, selector, story, kind of condition, wave and turn
    TABLE_COLUMNS(ID, Name, RoleFormation, EnemyFormation, SpecailTeam, InitialAP, Skill, StageRes, StageBGM, DropId,
                  Drama)

    const Ints& EnemyFormationInts() const { return *EnemyFormation; }
    const std::vector<Ints>& Dramas() const { return *Drama; }
    /// Returns what its enemies, bosses or not, are weak to: each element once, in the order in which they are met.
    const std::vector<pb::AtkElement>& BossWeakAtkElem() const;

    /// Describes the stage as a mission that is always open, and neither costs nor gives anything.
    operator Imission() const { return {.MissionId = ID, .Status = pb::MISSION_STATUS_OPEN}; }

private:
    Lazy<std::vector<pb::AtkElement>> weakElements_;
};
class StageCSVData final : public CsvTable<StageCSVData, StageCSVDataInfo> {};

struct SceneResCSVDataInfo {
    std::string StageRes, BundleStageRes; // the template of the scene
    Cell<Strings> Effects;                // further templates that stand in it
    std::string BundleEffectsRes;
    int JumpEffect{}; // the effect point that is played where a unit lands
    TABLE_COLUMNS(StageRes, BundleStageRes, Effects, BundleEffectsRes, JumpEffect)

    const Strings& EffectsArr() const { return *Effects; }
};
class SceneResCSVData final : public CsvTable<SceneResCSVData, SceneResCSVDataInfo> {};

/// An effect point: a template that is played on a unit, on the camera or in the scene. Each playing has an index, such
/// as the number of the hit, that picks from the lists.
struct CardEffPointCSVDataInfo {
    int ID{};
    Cell<Bools> Control;
    Cell<std::vector<Ints>> SeqID; // points that are played in its place
    std::string Bundle, Asset;
    std::string Node; // the child of the unit that it hangs on, or "Local" for the unit itself
    std::string Layer;
    int Order{};
    Cell<Strings> Anim, CameraAnim;
    std::string CameraBoneBundle, CameraBoneAsset; // a clip that moves the camera
    int Target{};                                  // 1 on each target, 2 on the camera, else on the attacker
    bool RoleSet{};
    bool Detach{};        // it stays where it began
    int ShowController{}; // who alone is seen meanwhile: 1 the attacker, 2 the targets, 3 both
    std::string Common;
    TABLE_COLUMNS(ID, Control, SeqID, Bundle, Asset, Node, Layer, Order, Anim, CameraAnim, CameraBoneBundle,
                  CameraBoneAsset, Target, RoleSet, Detach, ShowController, Common)

    const Bools& Controls() const { return *Control; }
    const std::vector<Ints>& SeqIDs() const { return *SeqID; }
    const Strings& Anims() const { return *Anim; }
    const Strings& CameraAnims() const { return *CameraAnim; }
};
class CardEffPointCSVData final : public CsvTable<CardEffPointCSVData, CardEffPointCSVDataInfo> {};

/// The names and pictures of the four elements.
struct AtkElementCSVDataInfo {
    int ID{}; // a pb::AtkElement
    std::string AtkElemix;
    LocalText Desc;
    std::string Img, BattleStreImg, BattleWeekImg; // an icon, and the badge of a unit
    LocalText explain;
    std::string BattleStreBundle; // of those three
    std::string BundleWorldBossBG, WorldBossBG;
    std::string BundleAmLine, AmLine; // the paths on the map of an activity
    TABLE_COLUMNS(ID, AtkElemix, Desc, Img, BattleStreImg, BattleWeekImg, explain, BattleStreBundle, BundleWorldBossBG,
                  WorldBossBG, BundleAmLine, AmLine)
};
class AtkElementCSVData final : public CsvTable<AtkElementCSVData, AtkElementCSVDataInfo> {};

/// The entries of the hubs of dungeons and challenges.
struct DungeonTypeCSVDataInfo {
    int Type{}; // a pb::DungeonType
    LocalText Name;
    std::string BundleIcon, Icon;
    LocalText Text, TextSec;
    std::string Color; // of the outlines of both
    TABLE_COLUMNS(Type, Name, BundleIcon, Icon, Text, TextSec, Color)
};
class DungeonTypeCSVData final : public CsvTable<DungeonTypeCSVData, DungeonTypeCSVDataInfo> {};

/// The cards that help out when no friend does.
struct AssistRobotCSVDataInfo {
    int ID{}, CardId{}, Level{};
    std::string SkillLevels;
    int AP{}, DP{}, MaxHP{}, Power{};
    std::string LevelSilce;
    TABLE_COLUMNS(ID, CardId, Level, SkillLevels, AP, DP, MaxHP, Power, LevelSilce)
};
class AssistRobotCSVData final : public CsvTable<AssistRobotCSVData, AssistRobotCSVDataInfo> {};

} // namespace game
