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
    /// Of a card; 0 is the one that it wears.
    int SkinId = 0;
    /// With the SkeletonData or the Sprite, once it is shown.
    std::function<void(std::shared_ptr<Asset> art)> onComplte{};
    /// For a skeleton that lacks "Role_Bg", "Role" is played in its place.
    std::string anim = "Role";
    bool loop = true;
    /// After each round.
    Action onAnimOver{};
    bool flip = false;
    /// Whether fingers hit it.
    bool raycast = false;
    /// Of the skeleton only.
    float rectscal = 1;
    /// Off, it is the still picture in any case.
    bool isLithoraphy = true;
};

/// The full pictures of cards and roles. A row that is missing is logged, gives none and shows nothing.
namespace AnimationUtil {

/// The animation of a figure at rest.
inline constexpr std::string_view kStanding = "Role";

/// Where the pictures of a unit lie: for a card those of the skin, 0 being the one that it wears.
std::optional<IAssetInfo> GetAssetInfo(const IAssetInfo& assetInfo, int skinId);
/// By the id of a role, or else of a card.
std::optional<IAssetInfo> GetAssetInfo(int unit, int skinId);
/// The skin that the card wears.
const CardSkinCSVDataInfo* GetSkinInfo(int cardId);
const CardSkinCSVDataInfo* GetDefaultSkinInfo(const CardCSVDataInfo& card);
const CardSkinCSVDataInfo* GetDefaultSkinInfo(int cardId);

/// Whether these pictures have a skeleton, and the player has not turned those off.
bool Moves(const IAssetInfo& art);

/// Shows the unit on one of the two widgets and hides the other, as soon as its art has arrived; the newest request
/// wins. The result tells whether it moves.
bool ToLithography(Ref<SkeletonGraphic> graphic, Ref<Image> img, const IAssetInfo& assetInfo,
                   LithographyStyle style = {});

/// The skeleton at once, looping "Role"; fingers pass through it.
void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, int skinId);
void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, Vec3 localScale, int skinId);
/// The still picture at once: the template "Static_<ExtractLith>" from the pool, to which the caller gives it back.
Ref<StaticCardController> SetStaticLith(AnyNode parent, const IAssetInfo& assetInfo, int skinId);

} // namespace AnimationUtil
} // namespace game
