/*
 * Floats numbers over units with nodes borrowed from a pool. ShowHit, ShowCure and ShowMiss each
 * get a node from Load, fill in its text where it has one and call Show, whose sequence ends in
 * Release. The numbers in use are listed in a singleton, so that Clear can return them early.
 * Where Load finds no anchor or no battle camera, nothing is shown.
 */
#include "battle_ui/units/HpAnimController.h"

#include "battle/BattleTest.h"
#include "battle_ui/stage/StageManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/Singleton.h"

namespace game {
namespace {

constexpr float kNumberScale = 0.45f;

struct FloatingNumbers : Singleton<FloatingNumbers> {
    /// In the order of loading.
    std::vector<Ref<HpAnimController>> shown;
};

} // namespace

ENGINE_COMPONENT(HpAnimController);

void HpAnimController::ShowHit(const AnimationController& unit, const DamageData& hit) {
    const auto number = Load(unit);
    if (!number) return;
    // Widened to 64 bits before the subtraction, so it can't overflow an int. Damage 120 with an
    // exposeDamage of 20 shows "-100".
    number->SubText->SetText(fmt::format("-{}", std::int64_t{hit.damage} - hit.exposeDamage));
    number->Show(*number->Sub, *number->SubText, "Hit");
}

void HpAnimController::ShowCure(const AnimationController& unit, int amount) {
    const auto number = Load(unit);
    if (!number) return;
    // The sign of the amount is ignored: -50 shows "+50". Widening first lets even the smallest
    // int be negated.
    number->AddText->SetText(fmt::format("+{}", std::abs(std::int64_t{amount})));
    number->Show(*number->Add, *number->AddText, "Cure");
}

void HpAnimController::ShowMiss(const AnimationController& unit) {
    if (const auto number = Load(unit)) number->Show(*number->Miss, *number->MissSprite, "Miss");
}

void HpAnimController::Clear() {
    // Release erases from this list, so the loop must run over a copy taken out of it.
    const auto shown = std::exchange(FloatingNumbers::Instance().shown, {});
    for (const auto& number : shown | std::views::reverse)
        if (number) number->Release();
}

void HpAnimController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<HpAnimController>("totalTime", &HpAnimController::totalTime)
        .Add<HpAnimController>("waitTime", &HpAnimController::waitTime);
}

Ref<HpAnimController> HpAnimController::Load(const AnimationController& unit) {
    if (!unit.HpParent || !StageManager::Current().BattleCamera) return {};
    const bool enemy = unit.E_Camp == eCamp::Enemy;
    auto& pool = AssetPoolManager::Instance();
    const auto node = pool.Load("effect/battlefight/hpprefab.bundle", enemy ? "HpAnim" : "HpAnimFlipX", unit.HpParent);
    const auto number = node ? node->Get<HpAnimController>() : nullptr;
    if (!number) {
        // A node that lacks the component is of no use here and goes straight back.
        pool.Release(node);
        return {};
    }
    node->ResetPlace();
    // With the battle UI hidden the number is flattened to nothing but still runs, and so returns
    // to the pool as usual.
    node->SetLocalScale(BattleTest::Instance().IsHideBattleUI ? Vec3{0, 0, 1} : Vec3{1, 1, 1} * kNumberScale);
    // Numbers drift away from the other side. The template of the cards turns its text back.
    if (!enemy) node->SetLocalRotation({0, 180, 0});
    FloatingNumbers::Instance().shown.push_back(number);
    return number;
}

void HpAnimController::Show(Node& part, Graphic& graphic, std::string_view animation) {
    // A pooled node still shows the part of its last use, and its graphic was left faded, so both
    // are set anew.
    for (Node* each : {&*Miss, &*Sub, &*Add}) each->SetActive(each == &part);
    graphic.SetAlpha(1);
    // With the defaults the fade starts at 0.15 seconds, lasts 0.85 and ends at 1. An animation of
    // 1.4 seconds would keep the node until 1.4.
    const float seconds = std::max(skeletonAnimation->Play(animation).Length(), totalTime);
    // A tween, since it also runs while the page hides the anchor.
    fade_ = Sequence()
                .Interval(seconds)
                .Insert(waitTime, FadeTo(Ref<Graphic>(graphic), 0, totalTime - waitTime).Ease(Ease::InCubic))
                .Owner(this)
                .OnComplete([this] { Release(); });
}

void HpAnimController::Release() {
    // Clear may come in the middle of the fade, which must not go on to act on a node that is back
    // in the pool.
    fade_.Kill();
    skeletonAnimation->Clear();
    std::erase(FloatingNumbers::Instance().shown, Ref(this));
    AssetPoolManager::Instance().Release(Owner());
}

} // namespace game
