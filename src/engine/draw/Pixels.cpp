/*
 * Turns picture files into plain RGBA bytes and those bytes back into PNG files. Read asks
 * PictureHeader about the format and the size before SDL_image decodes anything, checks the size
 * of the decoded surface once more, and copies it into the pixels row by row. Errors travel as
 * exceptions through Read and ToPng; Decode and SavePng catch them, log them and return none or
 * false.
 */
#include "engine/draw/Pixels.h"

#include <SDL_image.h>

#include "engine/base/Log.h"
#include "engine/draw/PictureHeader.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

// Takes doubles, so that a 32-bit width from a header is compared as it is and not after a cast
// that could make it negative. 4096 passes; 0, 4097 and what is no number do not.
bool Fits(double width, double height) {
    return width >= 1 && height >= 1 && width <= Pixels::kMaxSide && height <= Pixels::kMaxSide;
}

// Picks the loader by the format that the header has told, so both judge the file alike. The
// result is empty when the loading or the conversion fails, which the caller has to check.
Surface Load(const PictureHeader& header, std::span<const std::uint8_t> bytes) {
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    SDL_Surface* loaded = nullptr;
    switch (header.format) {
        case PictureHeader::Format::Png:
            loaded = IMG_LoadPNG_RW(stream);
            break;
        case PictureHeader::Format::Jpeg:
            loaded = IMG_LoadJPG_RW(stream);
            break;
        case PictureHeader::Format::WebP:
            loaded = IMG_LoadWEBP_RW(stream);
            break;
        case PictureHeader::Format::Bmp:
            loaded = IMG_LoadBMP_RW(stream);
            break;
    }
    // The loaders leave the stream open whether they succeed or not, so it is closed here on both
    // ways.
    if (stream) SDL_RWclose(stream);
    Surface surface(loaded, SDL_FreeSurface);
    // RGBA32 means the byte order red, green, blue, alpha on every processor, which is the order
    // of Pixels::rgba. Another format is converted into a second surface, and the first is freed
    // on return.
    if (!surface || surface->format->format == SDL_PIXELFORMAT_RGBA32) return surface;
    return {SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface};
}

} // namespace

Pixels::Pixels(int pixelWidth, int pixelHeight, Color fill) : width(pixelWidth), height(pixelHeight) {
    // Must come before the resize: a negative side cast to size_t would ask for an enormous amount
    // of memory.
    if (!Fits(width, height)) throw std::length_error(fmt::format("no picture can be {} x {}", width, height));
    rgba.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
    // resize has already filled the bytes with zeros, so a clear picture is done.
    if (fill == kClear) return;
    const auto bytes = ToBytes(fill);
    for (size_t i = 0; i < rgba.size(); ++i) rgba[i] = bytes[i % 4];
}

std::optional<Pixels> Pixels::Decode(std::span<const std::uint8_t> bytes) {
    try {
        return Read(bytes);
    } catch (const std::exception& error) {
        log::Error("can't read a picture: {}", error.what());
        return {};
    }
}

Pixels Pixels::Read(std::span<const std::uint8_t> bytes) {
    const auto header = PictureHeader::Read(bytes);
    if (!header) throw std::runtime_error(fmt::format("{} bytes that are no readable picture", bytes.size()));
    if (!Fits(header->width, header->height))
        throw std::runtime_error(fmt::format("{} x {} pixels are too many", header->width, header->height));
    const Surface surface = Load(*header, bytes);
    // The decoder has the last word on the size, which may differ from that in the header, so the
    // limits are checked again before memory is reserved by it.
    if (!surface || !Fits(surface->w, surface->h)) throw std::runtime_error(SDL_GetError());
    Pixels pixels;
    pixels.width = surface->w;
    pixels.height = surface->h;
    const auto row = static_cast<ptrdiff_t>(surface->w) * 4;
    pixels.rgba.reserve(static_cast<size_t>(row) * static_cast<size_t>(surface->h));
    for (int y = 0; y < surface->h; ++y) {
        // A surface may pad its rows, so pitch can be more than width * 4. Only the pixels of each
        // row are taken, because At and Set count on rows without gaps.
        const auto* from =
            static_cast<const std::uint8_t*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch;
        pixels.rgba.insert(pixels.rgba.end(), from, from + row);
    }
    return pixels;
}

bool Pixels::SavePng(const std::string& path) const {
    try {
        files::Write(path, ToPng());
        return true;
    } catch (const std::exception& error) {
        log::Error("{}", error.what());
        return false;
    }
}

std::string Pixels::ToPng() const {
    // The surface borrows the bytes of rgba and doesn't free them. Saving only reads them, so the
    // const_cast changes nothing.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(rgba.data()), width, height, 32,
                                                             width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    // What can't be compressed grows by less than this.
    std::string bytes(rgba.size() + rgba.size() / 64 + 4096, '\0');
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    // The 0 keeps the stream open after saving, since its position tells below how many bytes of
    // the buffer were written.
    const bool written = surface && stream && IMG_SavePNG_RW(surface.get(), stream, 0) == 0;
    bytes.resize(written ? static_cast<size_t>(SDL_RWtell(stream)) : 0);
    if (stream) SDL_RWclose(stream);
    if (!written) throw std::runtime_error(fmt::format("can't make a PNG: {}", SDL_GetError()));
    return bytes;
}

Color Pixels::At(int x, int y) const {
    // Each side is checked by itself: x == width would otherwise give the first pixel of the next
    // row. In a picture 10 wide, the pixel (3, 2) starts at byte (2 * 10 + 3) * 4 = 92.
    if (x < 0 || y < 0 || x >= width || y >= height) return kClear;
    const auto* p = &rgba[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) * 4];
    return ToColor(std::span<const std::uint8_t, 4>(p, 4));
}

void Pixels::Set(int x, int y, Color color) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    auto* p = &rgba[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) * 4];
    std::ranges::copy(ToBytes(color), p);
}

} // namespace engine
