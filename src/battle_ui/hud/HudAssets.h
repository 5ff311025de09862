#pragma once
#include "common/widgets/Pictures.h"
#include "framework/assets/AssetPoolManager.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// The pictures of the head-up display that the code chooses between.
inline constexpr std::string_view kBattleAtlas = "atlas/09_battle.bundle";

/// An instance of the layout of this class from the object pool. Absent, with an error, when there is no layout.
template <std::derived_from<Component> T>
Ref<T> TakeFromPool(Ref<Node> parent) {
    const auto& name = ComponentType::Of<T>().Name();
    const auto node = AssetPoolManager::Instance().Load(UIManagerEx::GetBundleName(name), name, parent);
    return node ? node->template Get<T>() : Ref<T>();
}
inline void ReturnToPool(Component& instance) { AssetPoolManager::Instance().Release(instance.Owner()); }

/// Shows the badge that a unit of this element wears. Without an element the image is hidden.
void ShowElementBadge(Ref<Image> image, pb::AtkElement element);

/// Puts a tip at a point of the screen, moved as far as it takes to stay inside its parent.
void PlaceTipAt(Node& tip, Vec2 screenPoint, Vec2 offset = {});

} // namespace game
