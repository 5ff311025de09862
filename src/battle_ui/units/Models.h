#pragma once
#include "battle_ui/units/AnimationController.h"
#include "battle_ui/units/CrystalRoleController.h"
#include "engine/assets/Template.h"
#include "framework/assets/AssetLoadManager.h"

namespace game {

/// Puts models on the stage. Each gives none when its model or its place is missing.
namespace Models {

/// Always calls back.
void LoadAsync(const CardSkinCSVDataInfo& skin, AssetCallback<Template> onLoad);
/// Cards wait to the left of the screen until they enter, enemies to its right.
Ref<AnimationController> PlaceCard(const std::shared_ptr<Template>& model, CardDataEx& card,
                                   const CardSkinCSVDataInfo& skin);
Ref<AnimationController> LoadEnemy(EnemyDataEx& enemy);
Ref<CrystalRoleController> CreatCryStal();

} // namespace Models

// --- The arena -------------------------------------------------------------------------------------------------------

/// The payload of SINGLE_PVP_CARD_CREATE.
struct BackupCardEnter {
    eCamp Camp = eCamp::Unknow;
    int LineIndex = 0, CardID = 0, LinePos = 0, Power = 0, Hp = 0;

    bool operator==(const BackupCardEnter&) const = default;
};

namespace BattleUtil {
/// Puts a card, in its default skin, on its place in a lane. When that fails `onLoad` comes with none, and nobody else
/// is told.
void LoadSinglePvpCard(int cardId, eCamp camp, int lineIndex, int linePos,
                       std::function<void(Ref<AnimationController>)> onLoad = {});
} // namespace BattleUtil

} // namespace game
