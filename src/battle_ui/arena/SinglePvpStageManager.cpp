/*
 * Holds the camera and the two formation roots of the arena scene, and finds the node of a place
 * by camp, lane and position. Init looks them up by path, so it must run while the scene is
 * active, and until then the getters have nothing to return. Release drops the references, since
 * the singleton outlives the scene.
 */
#include "battle_ui/arena/SinglePvpStageManager.h"

#include "framework/base/Singleton.h"
#include "tables/Protocol.h"

namespace game {

namespace {

struct ArenaStage : Singleton<ArenaStage> {
    Ref<Camera> camera;
    /// Each has a child for every lane, and that one for every place.
    Ref<Node> self, enemy;
};

} // namespace

void SinglePvpStageManager::Init() {
    auto& stage = ArenaStage::Instance();
    stage.camera = Camera::Main();
    stage.self = FindActive("/BattleRoot/SelfFormation");
    stage.enemy = FindActive("/BattleRoot/EnemyFormation");
}

void SinglePvpStageManager::Release() {
    auto& stage = ArenaStage::Instance();
    stage.camera = {};
    stage.self = stage.enemy = {};
}

Ref<Camera> SinglePvpStageManager::BattleCamera() { return ArenaStage::Instance().camera; }

Ref<Node> SinglePvpStageManager::CameraRoot() { return BattleCamera() ? BattleCamera()->Owner().Parent() : nullptr; }

Ref<Node> SinglePvpStageManager::GetNode(eCamp camp, int lineIndex, int pos) {
    // A place outside 0 to kPlaces - 1 throws, whereas a missing root, lane or node is logged and
    // gives null, which callers must expect.
    if (pos < 0 || pos >= kPlaces) throw std::out_of_range(fmt::format("a lane of the arena has no place {}", pos));
    const auto side = camp == eCamp::Player ? ArenaStage::Instance().self : ArenaStage::Instance().enemy;
    const auto lane = side ? side->Child(lineIndex) : nullptr;
    const auto node = lane ? lane->Child(pos) : nullptr;
    if (!node) log::Error("Invalid Node,  Camp : {0}, pos : {1}", EnumName(camp), pos);
    return node;
}

} // namespace game
