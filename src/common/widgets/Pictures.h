#pragma once
#include <string_view>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/Namespace.h"
#include "tables/rewards/ResourceItem.h"
#include "ui/Palette.h"

namespace game {

/// The atlases whose pictures the code names.
namespace atlas {
inline constexpr std::string_view kCommon = "atlas/00_common.bundle", kKnapsack = "atlas/04_knapsack.bundle",
                                  kCourtyard = "atlas/13_courtyard.bundle";
} // namespace atlas

/// Shows a picture that a table names. Without one the image is hidden, so a recycled view keeps nothing old.
void ShowSprite(Ref<Image> image, std::string_view bundle, std::string_view asset);
/// Shows the icon of an element, and hides the image for none.
void ShowElement(Ref<Image> image, pb::AtkElement element);
/// Shows the small icon that stands beside a price or a counter.
void ShowSmallIcon(Ref<Image> image, pb::ResourceType type, int id);
/// Shows the plus of an empty place: lit when the player has something to put there.
void ShowPlus(Ref<Image> plus, bool lit);

/// Gives a text of one line the largest size up to `font` at which it fits its rectangle.
void ShrinkToFit(Text& label, float font);

} // namespace game
