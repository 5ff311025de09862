/*
 * Puts cards, enemies, the crystal and arena cards on the stage and gives back their controllers.
 * All of them go through Make, which instantiates a template under a stage node; the caller then
 * does the setup that its kind needs. PlaceCard is handed a template, an arena card waits for an
 * asynchronous load, and enemies and the crystal load theirs on the spot. An absent reference is
 * the sign of failure, so test the result before using it.
 */
#include "battle_ui/units/Models.h"

#include "battle/BattleEvents.h"
#include "battle/units/Units.h"
#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/stage/StageManager.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/objects/Util.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"

namespace game {
namespace {

// The first is a distance from the card's own place, the second a fixed x: a card whose place is
// at x -3 waits at -14, while an enemy waits at 22 whatever its place.
constexpr float kCardsWaitBehind = 11, kEnemiesWaitAt = 22;
/// In the arena health is counted in parts of this.
constexpr int kFullHealth = 10000;

template <class Controller>
Ref<Controller> Make(const std::shared_ptr<Template>& model, Ref<Node> place, float size = 1) {
    const auto node = model && place ? model->Instantiate(place) : nullptr;
    if (!node) return {};
    node->ResetPlace();
    node->SetLocalScale(size);
    return node->GetOrAdd<Controller>();
}

void MoveToX(Node& node, float x) {
    const Vec3 position = node.Position();
    node.SetPosition({x, position.y, position.z});
}

} // namespace

// A skin without a model is answered inside this very call, so the callback must be ready to run
// before LoadAsync returns.
void Models::LoadAsync(const CardSkinCSVDataInfo& skin, AssetCallback<Template> onLoad) {
    if (StringUtil::IsEmpty(skin.ModelID)) return onLoad(nullptr);
    AssetLoadManager::LoadAssetAsync<Template>(skin.BundleModelID, skin.ModelID, std::move(onLoad));
}

Ref<AnimationController> Models::PlaceCard(const std::shared_ptr<Template>& model, CardDataEx& card,
                                           const CardSkinCSVDataInfo& skin) {
    const auto place = StageManager::GetNode(eCamp::Player, card.Pos, false);
    const auto controller = Make<AnimationController>(model, place, skin.RoleSize);
    if (!controller) return {};
    MoveToX(controller->Owner(), place->Position().x - kCardsWaitBehind);
    controller->Init(card, skin);
    return controller;
}

Ref<AnimationController> Models::LoadEnemy(EnemyDataEx& enemy) {
    const auto& row = enemy.EnemyInfo;
    if (StringUtil::IsEmpty(row.ModelID)) return {};
    const auto controller =
        Make<AnimationController>(AssetLoadManager::LoadAsset<Template>(row.BundleModelID, row.ModelID),
                                  StageManager::GetNode(eCamp::Enemy, enemy.Pos, row.IsFullScreen), row.RoleSize);
    if (!controller) return {};
    MoveToX(controller->Owner(), kEnemiesWaitAt);
    const auto skeleton = controller->Renderer ? controller->Renderer->Owner().Get<Skeleton>() : nullptr;
    if (skeleton && !StringUtil::IsEmpty(row.IsChangeSkin)) skeleton->SetSkin(row.IsChangeSkin);
    controller->Init(enemy);
    return controller;
}

Ref<CrystalRoleController> Models::CreatCryStal() {
    const auto crystal =
        Make<CrystalRoleController>(AssetLoadManager::LoadAsset<Template>("crystalrole.bundle", "CrystalRole_Prefab"),
                                    StageManager::GetCrystalNode());
    if (crystal) crystal->OnEnter();
    return crystal;
}

// Each way out hands over to onLoad: with none when the card, its skin, the model or the place is
// absent, otherwise as the last step.
void BattleUtil::LoadSinglePvpCard(int cardId, eCamp camp, int lineIndex, int linePos,
                                   std::function<void(Ref<AnimationController>)> onLoad) {
    // Calling an empty std::function throws, so one that does nothing takes its place and the
    // calls below need no check.
    if (!onLoad) onLoad = [](const auto&) {};
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    const auto* skin = card ? card->asset() : nullptr;
    if (!skin) return onLoad({});

    // Taken now: a model that comes after its replay then finds no place, and not one in the next replay.
    const auto place = SinglePvpStageManager::GetNode(camp, lineIndex, linePos);
    // The callback copies the pointers card and skin, not the rows, so the rows must outlive the
    // load.
    Models::LoadAsync(*skin, [=](const std::shared_ptr<Template>& model) {
        const auto controller = Make<AnimationController>(model, place, skin->RoleSize);
        if (!controller) return onLoad({});
        controller->cardData = *card;
        controller->AnimModleID = skin->ModelID;
        Util::SetSprite(controller->Img_Shadow, "atlas/09_battle.bundle",
                        camp == eCamp::Player ? "09_pvp_zy01" : "09_pvp_zy02");
        // The manager gets the controller before the event goes out, so a listener can already
        // count on it there.
        SinglePvpBattleManager::Instance().SetCard2LinePos(camp, lineIndex, linePos, controller);
        const auto* unit = SinglePvpDataBord::Instance().GetCardInfoByCardID(camp, lineIndex, cardId);
        const int power = unit ? unit->power() : 0;
        PostBattleEvent(msg::SINGLE_PVP_CARD_CREATE,
                        BackupCardEnter{camp, lineIndex, cardId, linePos, power, kFullHealth});
        onLoad(controller);
    });
}

} // namespace game
