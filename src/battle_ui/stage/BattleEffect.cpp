/*
 * Turns rows of effect points into pooled objects on the stage. BattleEffectPlayer resolves an id
 * to a row, following sequences by the number of the hit, and calls BattleEffect::Play once, or
 * once for each target. That shows or hides units, starts the camera motion, finds a parent and
 * animates the object. Hide destroys the component and returns the object to the pool, while
 * OnDestroyed stops the camera clips of the row.
 */
#include "battle_ui/stage/BattleEffect.h"

#include "battle/BattleManager.h"
#include "battle_ui/stage/BattleCamera.h"
#include "battle_ui/stage/BattleLayerUtil.h"
#include "battle_ui/stage/EffectParts.h"
#include "engine/motion/Routine.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/util/Chance.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

using Point = CardEffPointCSVDataInfo;
using Unit = Ref<AnimationController>;

// The column Target.
constexpr int kOnEachTarget = 1, kOnCamera = 2;
// The column ShowController.
constexpr int kShowsAttacker = 1, kShowsTargets = 2, kShowsBoth = 3;

constexpr float kBeforeUnit = -0.9f, kBeforeAnchor = -0.1f;

/// Hits beyond the end of a list take its last entry.
template <class List>
const auto& ForHit(const List& list, int count) {
    // With three entries, hit 1 takes the second, and hit 5 the third. The list must not be empty,
    // as the upper bound would then be -1; callers test that first.
    return list[std::clamp(count, 0, static_cast<int>(list.size()) - 1)];
}

// 1 shows the attacker and hides the targets, 2 does the reverse, 3 shows both, and other values
// change nothing. A given target stands in for the attacker's whole list.
void ShowUnits(const Point& info, Unit attacker, Unit target) {
    const int shown = info.ShowController;
    if (!attacker || shown < kShowsAttacker || shown > kShowsBoth) return;
    attacker->SetActive(shown != kShowsTargets);
    for (const Unit& unit : target ? std::vector{target} : attacker->CurTargetControler)
        if (unit) unit->SetActive(shown != kShowsAttacker);
}

struct Place {
    Ref<Node> parent;
    Vec3 position{};
    bool mirrored = false;
    bool onUnit = false;
};

// Used when no node of a unit was found. A missing attacker counts as one of the player's. If no
// rule fits, the parent stays null and nothing is played.
Place PlaceInScene(const Point& info, Unit attacker, Unit unit) {
    const auto& stage = StageManager::Current();
    const bool fromRight = attacker && attacker->E_Camp != eCamp::Player;
    Place place{.parent = {}, .position = {0, 0, kBeforeAnchor}, .mirrored = fromRight};
    if (info.Node == "CenterPos") {
        place.parent = stage.CenterTran;
    } else if (info.Node == "SidePos" || info.Node == "EnemyPos") {
        // SidePos is the side of the attacker, EnemyPos the one across: for a player's attacker
        // they are left and right, for an enemy's right and left.
        place.parent = fromRight == (info.Node == "SidePos") ? stage.RightTran : stage.LeftTran;
    } else if (unit) {
        const auto* enemy = unit->Entity ? unit->Entity->AsEnemy() : nullptr;
        place.parent = StageManager::GetNode(unit->E_Camp, unit->E_pos, enemy && enemy->EnemyInfo.IsFullScreen);
        // The parent is the unit's slot and not the unit, so the unit's own shift within the slot
        // is added.
        place.position += unit->Owner().LocalPosition();
    }
    return place;
}

Place PlaceOf(const Point& info, Unit attacker, Unit target) {
    if (info.Target == kOnCamera) {
        const auto camera = StageManager::Current().BattleCamera;
        // The offset is (0, 0, 630), which cancels the camera's home depth of -630.
        return {camera ? Ref<Node>(camera->Owner()) : nullptr, -CameraUtil::OrigeCameraPos};
    }
    // Anything but kOnEachTarget belongs to the attacker. Without that unit, or without the named
    // node below it, the place is sought in the scene.
    const Unit unit = info.Target == kOnEachTarget ? target : attacker;
    const auto parent = unit ? unit->Owner().Find(info.Node == "Local" ? "" : info.Node) : nullptr;
    if (!parent) return PlaceInScene(info, attacker, unit);
    // The special model is turned round, and so is its depth.
    return {parent, {0, 0, unit->IsSpecial ? -kBeforeUnit : kBeforeUnit}, unit != attacker, true};
}

/// One flag stands for all three.
void Scatter(Node& node, const Bools& flags) {
    // A missing entry counts as false: the flags {0, 1} change the scale, but neither the place
    // nor the rotation, and an empty list changes nothing.
    const auto wanted = [&](size_t index) {
        return flags.size() == 1 ? flags[0] : index < flags.size() && flags[index];
    };
    if (wanted(0))
        node.SetLocalPosition(node.LocalPosition() +
                              Vec3{MiscUtil::StageRandom(-0.2f, 0.2f), MiscUtil::StageRandom(-0.5f, 0.5f)});
    // Multiplied and not set, so a mirrored node keeps its negative x: -1 times 1.1 is -1.1.
    if (wanted(1)) node.SetLocalScale(node.LocalScale() * MiscUtil::StageRandom(0.8f, 1.2f));
    if (wanted(2)) node.SetLocalRotation({0, 0, MiscUtil::StageRandom(0, 360)});
}

Ref<ClipPlayer> CameraClipsOf(const Point& info) {
    return info.CameraAnims().empty() ? nullptr : StageManager::Current().CameraAnimation;
}

/// The point that a sequence comes to for this hit; none when that is missing, or when it leads in a circle.
const Point* Resolve(const Point* point, int count) {
    // The hit picks a sequence and then an id within it: with {{11, 12}, {21, 22}}, hit 0 leads to
    // 11 and hit 1 to 22. The point found may have sequences of its own, so this repeats until one
    // has none. An ID met twice means a circle.
    for (std::set<int> seen; point && !point->SeqIDs().empty();) {
        const Ints& sequence = ForHit(point->SeqIDs(), count);
        if (sequence.empty() || !seen.insert(point->ID).second) return nullptr;
        point = CardEffPointCSVData::Instance().Lookup(ForHit(sequence, count));
    }
    return point;
}

} // namespace

ENGINE_COMPONENT(BattleEffect);

Ref<BattleEffect> BattleEffect::Play(const Point& info, Unit attacker, Unit target, int count, bool loop) {
    // Units and the camera motion come first, and take effect even when the point has no object or
    // it can't be loaded.
    ShowUnits(info, attacker, target);
    CameraBone::Play(attacker, info);

    const auto cameraClips = CameraClipsOf(info);
    // A point without an object lives on the node of the camera clips. `effect_` stays empty
    // there, so Hide removes the component and leaves the node alone.
    if (StringUtil::IsEmpty(info.Bundle) && StringUtil::IsEmpty(info.Asset)) {
        if (!cameraClips || !cameraClips->Play(info.CameraAnims().front())) return {};
        const auto effect = cameraClips->Owner().Add<BattleEffect>();
        effect->info_ = &info;
        effect->StartRoutine(effect->HideAfterCameraClip());
        return effect;
    }

    const Place place = PlaceOf(info, attacker, target);
    const auto node = place.parent ? AssetPoolManager::Instance().Load(info.Bundle, info.Asset, place.parent) : nullptr;
    if (!node) return {};
    // An object from the pool may still be moved, scaled or turned by Scatter or a missile.
    // Animate scatters from these values, so they must be set before it.
    node->SetLocalPosition(place.position);
    node->SetLocalRotation({});
    node->SetLocalScale({place.mirrored ? -1.f : 1.f, 1, 1});

    const auto effect = node->Add<BattleEffect>();
    effect->info_ = &info;
    effect->effect_ = node;
    effect->Animate(count, loop);
    // Animate hides the effect when it can't play, and the reference is then empty.
    if (!effect) return {};
    if (place.onUnit && info.Detach) node->SetParent({}, Node::Keep::World);
    // After the detaching, since FlyFrom reads its goal as a local position, which changes with
    // the parent.
    if (const auto missile = node->Get<Missile>(); missile && attacker) missile->FlyFrom(attacker->Owner());
    if (cameraClips) cameraClips->Play(info.CameraAnims().front());
    return effect;
}

void BattleEffect::Hide() {
    // Kept in a local, as the component is destroyed first. The object thus goes back to the pool
    // without it, and the next Play adds a new one.
    const auto node = effect_;
    Destroy(Ref<Component>(this));
    if (!node) return;
    if (const auto skeleton = node->Get<SkeletonAnimation>()) skeleton->Clear();
    AssetPoolManager::Instance().Release(node);
}

Ref<Renderable> BattleEffect::Renderer() const { return effect_ ? effect_->Get<SkeletonRenderer>() : nullptr; }

// Runs however the effect ends, also when its unit is destroyed without Hide, so the camera
// doesn't stay where a clip has moved it.
void BattleEffect::OnDestroyed() {
    const auto cameraClips = info_ ? CameraClipsOf(*info_) : nullptr;
    if (!cameraClips) return;
    cameraClips->Stop();
    cameraClips->Owner().ResetPlace();
}

void BattleEffect::Animate(int count, bool loop) {
    const auto skeleton = effect_->Get<SkeletonAnimation>();
    const auto renderer = Renderer();
    if (!skeleton || !renderer || !skeleton->Data()) return Skip("the skeleton data is missing");
    // While support skills are staged the units are raised to the high layer, and effects would be
    // hidden behind them on their own.
    renderer->SetSortingLayer(Battle().IsEnterSupporState ? BattleLayerUtil::kHighLayer : info_->Layer);
    renderer->SetOrder(info_->Order);

    if (info_->Anims().empty()) return Skip("特效未配置动画名");
    const std::string& name = ForHit(info_->Anims(), count);
    Scatter(*effect_, info_->Controls());
    if (!skeleton->HasAnimation(name)) return Skip("动画名不存在：" + name);
    const auto entry = skeleton->Play(name, loop);
    if (!loop) entry.Completed().Add(Ref(this), [this] { Hide(); });
}

void BattleEffect::Skip(std::string_view reason) {
    log::Warning("[BattleEffect] 跳过播放（{0}）bundle={1} asset={2} anim={3}", reason, info_->Bundle, info_->Asset,
                 info_->Anims().empty() ? "?" : info_->Anims().front());
    Hide();
}

Routine BattleEffect::HideAfterCameraClip() {
    const auto clips = Owner().Get<ClipPlayer>();
    while (clips->Playing()) co_await NextFrame();
    Hide();
}

Ref<BattleEffect> BattleEffectPlayer::Play(int id, Unit attacker, int count, bool loop) {
    const auto* named = CardEffPointCSVData::Instance().getInfoByID(id);
    const auto* point = Resolve(named, count);
    if (!point) return {};
    if (point->Target != kOnEachTarget) {
        const auto effect = BattleEffect::Play(*point, attacker, {}, count, loop);
        // If id 5 leads by its sequence to 7, then 7 plays, but the caller gets null.
        return point == named ? effect : nullptr;
    }
    if (attacker)
        for (const Unit& target : attacker->CurTargetControler)
            if (target) BattleEffect::Play(*point, attacker, target, count, loop);
    return {};
}

std::vector<Ref<BattleEffect>> BattleEffectPlayer::Play(const Ints& ids, Unit attacker, int count, bool loop) {
    std::vector<Ref<BattleEffect>> effects;
    for (const int id : ids)
        if (const auto effect = Play(id, attacker, count, loop)) effects.push_back(effect);
    return effects;
}

// Without an attacker no units are shown or hidden, no camera bone starts and no missile flies.
// Each point plays as for hit 0.
void BattleEffectPlayer::PlayOn(const Ints& ids, Unit target) {
    for (const int id : ids)
        if (const auto* point = Resolve(CardEffPointCSVData::Instance().getInfoByID(id), 0))
            BattleEffect::Play(*point, {}, target, 0, false);
}

void BattleEffectPlayer::Clear() {
    // Detached effects have no parent in the stage, so the search covers the root nodes.
    for (const auto& root : RootNodes())
        for (const auto& effect : root->GetBelow<BattleEffect>()) effect->Hide();
}

} // namespace game
