/*
 * Holds the one Stage of the current fight in a singleton and fills it once the scenery has
 * loaded. The callback of the load puts up the scenery, lets Init look up the camera and the
 * anchors, adds the effects, starts the music and only then reports that it is done. Release
 * empties the stage and raises a counter, by which a load that finishes later recognises that it
 * must build nothing. The getters read what Init has stored.
 */
#include "battle_ui/stage/StageManager.h"

#include "engine/assets/Template.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/Singleton.h"
#include "framework/objects/Util.h"
#include "framework/scenery/Drifting.h"
#include "framework/scenery/GrowingScenery.h"
#include "framework/scenery/MobileBG.h"
#include "tables/fights/Stage.h"

namespace game::StageManager {
namespace {

constexpr std::string_view kCameraClips = "effect/battlefight/cameraanim.bundle";
constexpr float kMusicVolume = 0.1f, kMusicFadeSeconds = 2;

struct State : Singleton<State> {
    Stage stage;
    /// Tells scenery that arrives late that its fight is over.
    int releases = 0;
};

// This and PositionOf accept an absent node, giving an absent node and the zero vector, so Init
// can chain them without checks.
Ref<Node> Below(Ref<Node> parent, std::string_view path) { return parent ? parent->Find(path) : nullptr; }
Vec3 PositionOf(Ref<Node> node) { return node ? node->Position() : Vec3(); }

// Returns nothing when the template is absent or yields no node, and callers go on without that
// object.
Ref<Node> PutUp(const std::shared_ptr<Template>& pattern, const std::string& name, Ref<Node> parent) {
    const auto node = pattern ? pattern->Instantiate(parent) : nullptr;
    if (!node) return {};
    node->SetName(name);
    node->ResetPlace();
    return node;
}

} // namespace

const Stage& Current() { return State::Instance().stage; }

void LoadSceneTemplate(const StageCSVDataInfo& stage, Action done) {
    const auto* res = SceneResCSVData::Instance().getInfoByID(stage.StageRes);
    // The count is taken when the load starts. If it was 3 and Release has since made it 4, the
    // callback stops there, and `done` is not called.
    const auto build = [res, music = stage.StageBGM, done = std::move(done),
                        releases = State::Instance().releases](const std::shared_ptr<Template>& scenery) {
        auto& state = State::Instance();
        if (state.releases != releases) return;
        if (res) state.stage.CurStage = PutUp(scenery, res->StageRes, {});
        Init();
        if (state.stage.CurStage) {
            InitEff(state.stage.CurStage, *res);
            state.stage.CurStage->Add<GrowingScenery>();
        }
        PlayMusic(music);
        if (done) done();
    };
    // Without a row or a bundle there is nothing to wait for, so `done` runs before this function
    // returns.
    if (!res || StringUtil::IsEmpty(res->BundleStageRes)) return build(nullptr);
    AssetLoadManager::LoadAssetAsync<Template>(res->BundleStageRes, res->StageRes, build);
}

void PlayMusic(std::string_view clip) {
    if (!StringUtil::IsEmpty(clip))
        GameAudioMgr::Instance().PlayWithFade(clip, 0, kMusicVolume, kMusicFadeSeconds, true);
}

void Release() {
    auto& state = State::Instance();
    state.stage = {};
    ++state.releases;
    // A fight may be left in the middle of a walk.
    MobileBG::AllStop();
    CloudsMovement::SpeedDown();
}

// `pos` counts from 1, so position 3 is nodes[2]. The full-screen flag matters for enemies only,
// and every camp other than Enemy is looked up on the left.
Ref<Node> GetNode(eCamp camp, int pos, bool isfullScreen) {
    const auto& stage = Current();
    const bool enemy = camp == eCamp::Enemy;
    Ref<Node> node;
    if (enemy && isfullScreen)
        node = stage.bossNode;
    else if (pos >= 1 && pos <= kPositions)
        node = (enemy ? stage.Right : stage.Left).nodes[pos - 1];
    // The log counts from 0: a failed request for position 3 is reported as 2.
    if (!node)
        log::Error("Invalid Node,  Camp : {0}, pos : {1}, isfullScreen : {2}", EnumName(camp), pos - 1, isfullScreen);
    return node;
}

Ref<Node> GetCrystalNode() { return Current().CrystalNode; }

Vec3 GetSidePosition(eCamp camp) {
    const auto& stage = Current();
    return camp == eCamp::Enemy ? stage._RightPos : camp == eCamp::Player ? stage._LeftPos : stage._CenterPos;
}

void Init() {
    auto& stage = State::Instance().stage;
    stage.BattleCamera = Camera::Main();
    stage.CameraAnimation = Util::GetComponent<ClipPlayer>(stage.BattleCamera);
    // Reads CameraAnimation through Current(), so it must come after the line that sets it.
    LoadCameraAnimation();
    stage.CameraRoot = stage.BattleCamera ? stage.BattleCamera->Owner().Parent() : nullptr;
    stage.InitialPos = PositionOf(stage.CameraRoot);
    stage.CameraBindingPos = FindActive("CamereMove");
    stage.BuffIconRoot = FindActive("BuffIcon");

    // Each anchor below is stored together with its position. Without this root they are all
    // absent and their positions are zero.
    const auto root = stage.BattleRoot = FindActive("/BattleRoot");
    stage._LeftPos = PositionOf(stage.LeftTran = Below(root, "Pos/LeftPos"));
    stage._RightPos = PositionOf(stage.RightTran = Below(root, "Pos/RightPos"));
    stage._CenterPos = PositionOf(stage.CenterTran = Below(root, "Pos/CenterPos"));
    stage.Left = InitNode(Below(root, "RoleFormation"));
    stage.Right = InitNode(Below(root, "Formation1"));
    stage.bossNode = Below(root, "BossPos1");
    stage.CrystalNode = Below(root, "CrystalPos1");
}

void InitEff(Ref<Node> parent, const SceneResCSVDataInfo& res) {
    // Effects are loaded one after the other within this call and hung below the scenery under
    // their own names. One that can't be loaded is skipped by PutUp.
    for (const auto& name : res.EffectsArr())
        PutUp(AssetLoadManager::LoadAsset<Template>(res.BundleEffectsRes, name), name, parent);
}

void LoadCameraAnimation() {
    // Without a player on the camera the bundle of clips is not even loaded.
    if (const auto player = Current().CameraAnimation)
        for (const auto& [name, clip] : AssetLoadManager::LoadAllAsset<AnimationClip>(kCameraClips)) player->Add(clip);
}

Formation InitNode(Ref<Node> parent) {
    Formation formation;
    // The order of the children in the scene decides the positions: child 0 is position 1. Without
    // a parent the loop does not run and the formation stays empty.
    for (int i = 0; parent && i < kPositions; ++i) {
        formation.nodes[i] = parent->Child(i);
        formation.positions[i] = PositionOf(formation.nodes[i]);
    }
    return formation;
}

} // namespace game::StageManager
