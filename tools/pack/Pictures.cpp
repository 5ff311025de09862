/*
 * Turns the pictures among a bundle's sources into sprite and texture entries. BatchesOf groups
 * them, Draw renders a group into a small bundle of its own, and AddPictures copies the entries of
 * that bundle, fresh or from the cache, into the real one. KeepPictures groups the sources in the
 * same way, so that both name a group to the cache by the same fingerprint. A picture that can't
 * be read leaves Draw as a BadPicture, which takes the file's name up to the list of problems.
 */
#include "pack/Pictures.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/draw/PictureHeader.h"
#include "engine/draw/Pixels.h"
#include "pack/Atlas.h"
#include "pack/Drawing.h"

namespace pack {

using engine::AssetKind;
using engine::BundleWriter;
using engine::Pixels;
using nlohmann::json;

namespace {

// A null area means that the sprite is the whole texture, and the member is left out. The texture
// is also given as a use of the sprite, which AddPictures hands on with the entry.
void AddSprite(BundleWriter& bundle, const Source& source, const std::string& texture, const json& area) {
    const auto& [pivot, border, scale, ownTexture] = source.picture;
    json sprite{{"texture", texture}, {"pivot", {pivot.x, pivot.y}}, {"pixelsPerUnit", scale}};
    if (border != engine::Vec4{}) sprite["border"] = {border.x, border.y, border.z, border.w};
    if (!area.is_null()) sprite["area"] = area;
    bundle.Add(AssetKind::Sprite, source.name, sprite.dump(), {{AssetKind::Texture, texture}});
}

/// Pictures that are drawn together: all that share the atlases of a bundle, or one with a texture of its own.
struct Batch {
    std::vector<const Source*> sources;
    Fingerprint inputs;
};

std::vector<Batch> BatchesOf(const std::vector<Source>& sources) {
    std::vector<Batch> batches(1);
    for (const auto& source : sources) {
        if (source.kind != AssetKind::Sprite) continue;
        Batch& batch = source.picture.ownTexture ? batches.emplace_back() : batches.front();
        batch.sources.push_back(&source);
        batch.inputs.Add(source);
    }
    // Without small pictures the first batch would be empty, and Draw takes the front of its
    // sources unasked.
    if (batches.front().sources.empty()) batches.erase(batches.begin());
    return batches;
}

// Not derived from std::exception. AddPictures catches this type alone and lets all other failures
// pass.
struct BadPicture {
    std::string place, what;
};

bool IsSvg(const Source& source) { return source.bytes.find("<svg") != std::string::npos; }

Pixels Draw(const Source& source) {
    try {
        if (IsSvg(source)) return DrawSvg(source.bytes, source.picture.scale);
        return Pixels::Read(engine::BytesOf(source.bytes));
    } catch (const std::exception& error) {
        throw BadPicture{source.place, error.what()};
    }
}

void AddAtlases(BundleWriter& bundle, const std::vector<const Source*>& sources) {
    std::vector<Pixels> pictures;
    for (const Source* source : sources) pictures.push_back(Draw(*source));
    // No file name can hold the mark, so an atlas never takes the name of a picture.
    const auto nameOf = [](size_t page) { return fmt::format("atlas/{}", page); };
    const Atlas atlas = Atlas::Of(pictures);
    // The places are in the order of the pictures, so one index serves sources, places and
    // pictures.
    for (size_t i = 0; i < sources.size(); ++i) {
        const auto& [page, x, y] = atlas.places[i];
        AddSprite(bundle, *sources[i], nameOf(page), {x, y, pictures[i].width, pictures[i].height});
    }
    for (size_t page = 0; page < atlas.pages.size(); ++page)
        bundle.Add(AssetKind::Texture, nameOf(page), atlas.pages[page].ToPng());
}

/// The bytes of a bundle that holds the sprites and textures of the batch alone.
std::string Draw(const Batch& batch) {
    BundleWriter bundle("pictures");
    if (const Source& first = *batch.sources.front(); first.picture.ownTexture) {
        AddSprite(bundle, first, first.name, {});
        bundle.Add(AssetKind::Texture, first.name, Draw(first).ToPng());
    } else {
        AddAtlases(bundle, batch.sources);
    }
    std::ostringstream bytes;
    bundle.Write(bytes);
    return std::move(bytes).str();
}

} // namespace

double LongestSide(const Source& picture) {
    // An SVG of 40 by 25 at scale 2 gives 80. For other files the header is enough, so no pixels
    // are decoded.
    if (IsSvg(picture)) {
        const engine::Vec2 size = SvgSize(picture.bytes);
        return std::max(size.x, size.y) * picture.picture.scale;
    }
    const auto header = engine::PictureHeader::Read(engine::BytesOf(picture.bytes));
    if (!header) throw std::invalid_argument("no picture");
    return std::max(header->width, header->height);
}

void AddPictures(BundleWriter& bundle, const std::vector<Source>& sources, Cache& cache, Problems& problems) {
    for (const Batch& batch : BatchesOf(sources)) {
        // Entries are copied only after the whole batch was drawn, so one bad picture leaves out
        // all that share its atlases, while the other batches still go in.
        try {
            const engine::BundleFile drawn(
                std::make_unique<std::istringstream>(cache.Get(batch.inputs, [&] { return Draw(batch); })));
            for (const auto& entry : drawn.Entries()) bundle.Add(entry.kind, entry.name, drawn.Read(entry), entry.uses);
        } catch (const BadPicture& bad) {
            problems.Add(bad.place, bad.what);
        }
    }
}

void KeepPictures(const std::vector<Source>& sources, Cache& cache) {
    for (const Batch& batch : BatchesOf(sources)) cache.Keep(batch.inputs);
}

} // namespace pack
