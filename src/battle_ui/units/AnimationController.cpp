#include "battle_ui/units/AnimationController.h"

#include "battle/units/Units.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/objects/Util.h"
#include "tables/cards/CardSkin.h"
#include "tables/fights/Enemy.h"

namespace game {

ENGINE_COMPONENT(AnimationController);

void AnimationController::Init(CardDataEx& card, const CardSkinCSVDataInfo& skin) { Bind(card, skin, skin.UseShadow); }

void AnimationController::Init(EnemyDataEx& enemy) {
    const auto& row = enemy.EnemyInfo;
    Bind(enemy, row, row.UseShadow);
    IsSpecial = row.ModelID == "Boss_0002_Prefab";
    if (IsSpecial)
        Owner().SetLocalRotation({0, 180, 0});
    else
        Owner().SetLocalScale({-row.RoleSize, row.RoleSize, row.RoleSize});
}

void AnimationController::OnEnter() { Owner().SetLocalPosition({}); }

void AnimationController::OnDeath() {
    if (E_Camp == eCamp::Enemy) Destroy(Ref<Node>(Owner()));
}

void AnimationController::SetActive(bool active) { Util::SetEnabled(Renderer, active); }

void AnimationController::OnWake() {
    Renderer = Owner().Get<Renderable>();
    if (const auto shadow = Owner().Find("shadow")) Img_Shadow = shadow->Get<SpriteRenderer>();
}

void AnimationController::Bind(EntityTemplateEx& unit, IAssetInfo row, bool useShadow) {
    Entity = &unit;
    E_Camp = unit.CurCamp;
    E_pos = unit.Pos;
    AnimModleID = row.ModelID;
    cardData = std::move(row);
    Util::SetEnabled(Img_Shadow, useShadow);
}

void AnimationController::Loop(std::string_view animation) {
    if (const auto skeleton = Owner().Get<Skeleton>()) skeleton->Play(animation, true);
}

} // namespace game
