/*
 * Turns the text of an SVG file into RGBA bytes, or only into its size. Both ways load the
 * document with librsvg and ask for its size in pixels; drawing then multiplies that by the scale,
 * renders into a Cairo surface and copies it row by row. Errors leave as exceptions, and smart
 * pointers free the library objects on that path too.
 */
#include "pack/Drawing.h"

#include <cairo.h>
#include <cmath>
#include <librsvg/rsvg.h>
#include <memory>

#include "engine/base/Text.h"

namespace pack {
namespace {

template <auto kFree>
struct Frees {
    void operator()(auto* object) const { kFree(object); }
};

/// Cairo keeps each pixel as one number, blue in its lowest byte, with the colours multiplied by alpha.
void Copy(const std::uint32_t* from, std::uint8_t* to, int count) {
    for (; count > 0; --count, ++from, to += 4) {
        // Divides alpha out again, with half of it added to round: at alpha 128 a stored 64
        // becomes (64 * 255 + 64) / 128 = 128.
        const std::uint32_t pixel = *from, alpha = pixel >> 24;
        // The division below would be by zero, so the target bytes stay as they were.
        if (alpha == 0) continue;
        const auto part = [&](int shift) {
            return static_cast<std::uint8_t>(std::min(((pixel >> shift & 255) * 255 + alpha / 2) / alpha, 255u));
        };
        to[0] = part(16);
        to[1] = part(8);
        to[2] = part(0);
        to[3] = static_cast<std::uint8_t>(alpha);
    }
}

void Check(bool worked, GError* error) {
    // Owns the error even if the call worked, so it is freed either way; null is fine and gives
    // the general message.
    const std::unique_ptr<GError, Frees<g_error_free>> cause(error);
    if (!worked)
        throw std::runtime_error(std::string(engine::Trimmed(cause ? cause->message : "the SVG file can't be drawn")));
}

using Drawing = std::unique_ptr<RsvgHandle, Frees<g_object_unref>>;

Drawing Load(std::string_view svg) {
    GError* error = nullptr;
    Drawing drawing(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    Check(drawing != nullptr, error);
    return drawing;
}

engine::Vec2 SizeOf(const Drawing& drawing) {
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing.get(), &width, &height))
        throw std::runtime_error("an SVG file needs a width and a height");
    return {static_cast<float>(width), static_cast<float>(height)};
}

} // namespace

engine::Vec2 SvgSize(std::string_view svg) { return SizeOf(Load(svg)); }

engine::Pixels DrawSvg(std::string_view svg, float scale) {
    const Drawing drawing = Load(svg);
    const engine::Vec2 size = SizeOf(drawing) * scale;
    engine::Pixels pixels(static_cast<int>(std::lround(size.x)), static_cast<int>(std::lround(size.y)));
    const std::unique_ptr<cairo_surface_t, Frees<cairo_surface_destroy>> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels.width, pixels.height));
    const std::unique_ptr<cairo_t, Frees<cairo_destroy>> canvas(cairo_create(surface.get()));
    const RsvgRectangle all{0, 0, static_cast<double>(pixels.width), static_cast<double>(pixels.height)};
    GError* error = nullptr;
    const bool drawn = rsvg_handle_render_document(drawing.get(), canvas.get(), &all, &error);
    Check(drawn, error);

    // Cairo may still hold back drawing until a flush, so this comes before the pixels are read.
    cairo_surface_flush(surface.get());
    const auto* rows = cairo_image_surface_get_data(surface.get());
    // Cairo decides how many bytes a row takes, while the rows of the result follow each other
    // without gaps.
    const int stride = cairo_image_surface_get_stride(surface.get());
    for (int y = 0; y < pixels.height; ++y)
        Copy(reinterpret_cast<const std::uint32_t*>(rows + static_cast<std::ptrdiff_t>(y) * stride),
             &pixels.rgba[static_cast<size_t>(y) * static_cast<size_t>(pixels.width) * 4], pixels.width);
    return pixels;
}

} // namespace pack
