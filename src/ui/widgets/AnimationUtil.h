#pragma once
#include <optional>

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "framework/objects/AnyNode.h"
#include "tables/cards/Card.h"
#include "ui/figures/StaticCardController.h"

namespace game {

/// How the full picture of a unit is shown.
struct LithographyStyle {
    /// The skin of a card. 0 is the one that it wears.
    int SkinId = 0;
    /// Gets the SkeletonData or the Sprite when it is shown.
    std::function<void(std::shared_ptr<Asset> art)> onComplte{};
    /// The animation of the skeleton. "Role" takes the place of "Role_Bg" when the skeleton lacks that.
    std::string anim = "Role";
    bool loop = true;
    /// Runs after each round of the animation.
    Action onAnimOver{};
    bool flip = false;
    /// Whether fingers hit it.
    bool raycast = false;
    /// The scale of the skeleton. Still pictures keep their size.
    float rectscal = 1;
    /// Whether the moving figure may be shown. Otherwise it is the still picture in any case.
    bool isLithoraphy = true;
};

/// Functions for the full pictures of cards and roles. When a row is missing they log an error, show nothing and return
/// nothing.
namespace AnimationUtil {

/// The animation of a figure at rest, and the one that shows its scenery too. Not all art has the second.
inline constexpr std::string_view kStanding = "Role", kWithScenery = "Role_Bg";

/// Returns where the pictures of a unit lie. For a card these are the pictures of the skin; 0 is the one that it wears.
std::optional<IAssetInfo> GetAssetInfo(const IAssetInfo& assetInfo, int skinId);
/// Finds the unit by the id of a role, or else of a card.
std::optional<IAssetInfo> GetAssetInfo(int unit, int skinId);
/// Returns the skin that the card wears.
const CardSkinCSVDataInfo* GetSkinInfo(int cardId);
const CardSkinCSVDataInfo* GetDefaultSkinInfo(const CardCSVDataInfo& card);
const CardSkinCSVDataInfo* GetDefaultSkinInfo(int cardId);

/// Returns whether these pictures have a skeleton, and the player has not turned moving figures off.
bool Moves(const IAssetInfo& art);

/// Shows the unit on one of the two widgets and hides the other, as soon as its art has arrived; the newest request
/// wins. The result tells whether it moves.
bool ToLithography(Ref<SkeletonGraphic> graphic, Ref<Image> img, const IAssetInfo& assetInfo,
                   LithographyStyle style = {});

/// Shows the skeleton at once and loops its animation "Role". Fingers pass through it.
void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, int skinId);
void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, Vec3 localScale, int skinId);
/// Shows the still picture at once. It is the template "Static_<ExtractLith>" from the pool, and the caller gives it
/// back to the pool.
Ref<StaticCardController> SetStaticLith(AnyNode parent, const IAssetInfo& assetInfo, int skinId);

} // namespace AnimationUtil
} // namespace game
