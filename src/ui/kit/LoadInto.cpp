/*
 * Loads art for widgets asynchronously and sets it only if the request is still the newest one for
 * its widget. The public functions differ just in the kind of art, the setter and whether a
 * failure keeps the old art; all go through Load. The order of requests is kept by a counter
 * component on the widget, which each LoadTicket raises and later compares with its own number.
 */
#include "ui/kit/LoadInto.h"

#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/util/StringUtil.h"

namespace game {
namespace {

template <class Art, class Widget, class Setter>
void Load(Ref<Widget> widget, Setter set, std::string_view bundle, std::string_view asset, Action shown,
          bool keepsOld = false) {
    // The ticket is taken here, before the load starts. If requests 1 and 2 are under way and 1
    // arrives last, the counter stands at 2 and the late art is dropped.
    const auto arrived = [=, ticket = LoadTicket(widget)](std::shared_ptr<Art> art) {
        if (!ticket || !widget || (!art && keepsOld)) return;
        std::invoke(set, *widget, art);
        if (art && shown) shown();
    };
    // An empty name still took a ticket above, so it also outdates the loads under way.
    if (!widget || StringUtil::IsEmpty(asset)) return arrived(nullptr);
    AssetLoadManager::LoadAssetAsync<Art>(bundle, asset, arrived);
}

} // namespace

void LoadInto(Ref<Image> image, std::string_view bundle, std::string_view asset, Action shown) {
    Load<Sprite>(image, &Image::SetSprite, bundle, asset, std::move(shown));
}

void LoadInto(Ref<RawImage> image, std::string_view bundle, std::string_view asset, Action shown) {
    Load<Texture>(image, &RawImage::SetTexture, bundle, asset, std::move(shown));
}

void LoadInto(Ref<SkeletonGraphic> figure, std::string_view bundle, std::string_view asset, Action shown) {
    Load<SkeletonData>(figure, &SkeletonGraphic::SetData, bundle, asset, std::move(shown));
}

void LoadOver(Ref<RawImage> image, std::string_view bundle, std::string_view asset) {
    Load<Texture>(image, &RawImage::SetTexture, bundle, asset, {}, true);
}

void LoadOver(Ref<SkeletonGraphic> figure, std::string_view bundle, std::string_view asset, Action shown) {
    Load<SkeletonData>(figure, &SkeletonGraphic::SetData, bundle, asset, std::move(shown), true);
}

// Making a ticket raises the counter, which outdates all earlier ones; this one itself is not
// used.
void CancelLoadInto(AnyNode widget) { const LoadTicket newest(widget); }

/// Sits beside the widget, and so ends with it.
class LoadTicket::Counter final : public Component {
public:
    int newest = 0;
};

LoadTicket::LoadTicket(AnyNode widget) {
    if (!widget) return;
    const auto counter = widget->GetOrAdd<Counter>();
    counter_ = counter;
    number_ = ++counter->newest;
}

LoadTicket::operator bool() const { return counter_ && static_cast<Counter&>(*counter_).newest == number_; }

} // namespace game
