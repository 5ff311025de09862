#include "pack/Pictures.h"

#include <nlohmann/json.hpp>

#include "engine/draw/Pixels.h"
#include "pack/Atlas.h"

namespace pack {

using engine::AssetKind;
using engine::BundleWriter;
using engine::Pixels;
using nlohmann::json;

namespace {

void AddSprite(BundleWriter& bundle, const Source& source, const std::string& texture, const json& area) {
    const auto& [pivot, border, scale, ownTexture] = source.picture;
    json sprite{{"texture", texture}, {"pivot", {pivot.x, pivot.y}}, {"pixelsPerUnit", scale}};
    if (border != engine::Vec4{}) sprite["border"] = {border.x, border.y, border.z, border.w};
    if (!area.is_null()) sprite["area"] = area;
    bundle.Add(AssetKind::Sprite, source.name, sprite.dump(), {{AssetKind::Texture, texture}});
}

} // namespace

void AddPictures(BundleWriter& bundle, const std::vector<Source>& sources, Problems& problems) {
    std::vector<const Source*> shared;
    std::vector<Pixels> pictures;
    for (const auto& source : sources) {
        if (source.kind != AssetKind::Sprite) continue;
        try {
            auto pixels = Pixels::Read(engine::BytesOf(source.bytes), source.picture.scale);
            if (source.picture.ownTexture) {
                AddSprite(bundle, source, source.name, {});
                bundle.Add(AssetKind::Texture, source.name, pixels.ToPng());
            } else {
                shared.push_back(&source);
                pictures.push_back(std::move(pixels));
            }
        } catch (const std::exception& error) {
            problems.Add(source.place, error.what());
        }
    }
    // No file name can hold the mark, so an atlas never takes the name of a picture.
    const auto nameOf = [](size_t page) { return fmt::format("atlas/{}", page); };
    const Atlas atlas = Atlas::Of(pictures);
    for (size_t i = 0; i < shared.size(); ++i) {
        const auto& [page, x, y] = atlas.places[i];
        AddSprite(bundle, *shared[i], nameOf(page), {x, y, pictures[i].width, pictures[i].height});
    }
    for (size_t page = 0; page < atlas.pages.size(); ++page)
        bundle.Add(AssetKind::Texture, nameOf(page), atlas.pages[page].ToPng());
}

} // namespace pack
