#pragma once
#include <string_view>

#include "framework/assets/AssetType.h"
#include "framework/objects/AnyNode.h"

namespace engine {
class Image;
class RawImage;
class SkeletonGraphic;
} // namespace engine

namespace game {

/// Gives a widget art that may arrive frames later. The newest request for a widget wins, so a row that was used again
/// meanwhile never shows what was meant for its last item; a widget that is gone is left alone.
///
///     LoadInto(Img_Banner, row.BundleBanner, row.Banner, [this] { Img_Banner->SetNativeSize(); });
///
/// The old art stays until the new one is there, which is inside the call when it is cached. An empty name, "0" and a
/// load that fails take the art away, without a call of `shown`.
void LoadInto(Ref<Image> image, std::string_view bundle, std::string_view asset, Action shown = {});
void LoadInto(Ref<RawImage> image, std::string_view bundle, std::string_view asset, Action shown = {});
void LoadInto(Ref<SkeletonGraphic> figure, std::string_view bundle, std::string_view asset, Action shown = {});

/// The same, but art that can't be loaded leaves the old one where it is.
void LoadOver(Ref<RawImage> image, std::string_view bundle, std::string_view asset);
void LoadOver(Ref<SkeletonGraphic> figure, std::string_view bundle, std::string_view asset, Action shown = {});

/// Drops what is still being loaded for the widget. Call it before you set the art by other means.
void CancelLoadInto(AnyNode widget);

/// The right to set the art of a widget, for loads that do more than LoadInto. True until the widget is gone or another
/// ticket is made for it.
class LoadTicket {
public:
    explicit LoadTicket(AnyNode widget);
    explicit operator bool() const;

private:
    class Counter;
    Ref<Component> counter_;
    int number_ = 0;
};

} // namespace game
