#include "engine/draw/PictureHeader.h"

namespace engine {
namespace {

using Bytes = std::span<const std::uint8_t>;
using Size = std::optional<std::pair<double, double>>;

/// Reads numbers at any place; outside of the bytes there are zeros, and a size of 0 is refused in the end.
struct HeaderNumbers {
    Bytes bytes;
    std::uint32_t Byte(size_t at) const { return at < bytes.size() ? bytes[at] : 0; }
    std::uint32_t Big16(size_t at) const { return Byte(at) << 8 | Byte(at + 1); }
    std::uint32_t Big32(size_t at) const { return Big16(at) << 16 | Big16(at + 2); }
    std::uint32_t Little16(size_t at) const { return Byte(at) | Byte(at + 1) << 8; }
    std::uint32_t Little24(size_t at) const { return Little16(at) | Byte(at + 2) << 16; }
    std::uint32_t Little32(size_t at) const { return Little24(at) | Byte(at + 3) << 24; }
};

bool Has(Bytes bytes, size_t at, std::string_view mark) {
    return bytes.size() >= at + mark.size() &&
           std::ranges::equal(bytes.subspan(at, mark.size()), mark, {}, {}, [](char c) { return std::uint8_t(c); });
}

/// Each scan passes over the whole picture again, and a text of a few bytes can unpack to megabytes.
constexpr int kMostScans = 100, kMostPackedTexts = 4;

bool HasNoLength(std::uint32_t jpegMarker) { return jpegMarker == 0x01 || (jpegMarker >= 0xd0 && jpegMarker <= 0xd7); }

/// Counts the scans of a JPEG up to its end. What belongs to no segment is the packed picture. In there the decoder
/// steps over an unknown marker, and so does this: taken for a segment, it could hide all scans behind it.
int ScansOf(Bytes bytes) {
    const HeaderNumbers numbers{bytes};
    int scans = 0;
    for (size_t at = 2; at < bytes.size();) {
        const auto kind = numbers.Byte(at + 1);
        if (numbers.Byte(at) != 0xff || kind < 0xc0 || kind == 0xff) {
            at += 1;
            continue;
        }
        if (kind == 0xd9) break;
        if (kind == 0xda) ++scans;
        at += HasNoLength(kind) ? 2 : 2 + std::max(numbers.Big16(at + 2), 2u);
    }
    return scans;
}

int PackedTextsOf(Bytes png) {
    const HeaderNumbers numbers{png};
    int texts = 0;
    for (size_t at = 8; at + 12 <= png.size(); at += 12 + size_t{numbers.Big32(at)}) {
        if (Has(png, at + 4, "zTXt")) ++texts;
        if (!Has(png, at + 4, "iTXt")) continue;
        size_t endOfName = at + 8;
        while (numbers.Byte(endOfName) != 0) ++endOfName;
        if (numbers.Byte(endOfName + 1) != 0) ++texts;
    }
    return texts;
}

/// Walks the segments up to the one that tells the size, just as the decoder does: a step that it takes otherwise would
/// let a file hide its size.
Size JpegSize(Bytes bytes) {
    const HeaderNumbers numbers{bytes};
    for (size_t at = 2; at + 9 < bytes.size();) {
        if (numbers.Byte(at) != 0xff) return {};
        const auto kind = numbers.Byte(at + 1);
        const bool tellsSize = kind >= 0xc0 && kind <= 0xcf && kind != 0xc4 && kind != 0xc8 && kind != 0xcc;
        if (tellsSize) return {{numbers.Big16(at + 7), numbers.Big16(at + 5)}};
        if (!HasNoLength(kind) && kind < 0xc0) return {};
        if (kind == 0xff)
            at += 1; // a filling byte
        else
            at += HasNoLength(kind) ? 2 : 2 + std::max(numbers.Big16(at + 2), 2u);
    }
    return {};
}

Size WebPSize(Bytes bytes) {
    const HeaderNumbers numbers{bytes};
    if (Has(bytes, 12, "VP8X")) return {{numbers.Little24(24) + 1, numbers.Little24(27) + 1}};
    if (Has(bytes, 12, "VP8L")) {
        const auto bits = numbers.Little32(21);
        return {{(bits & 0x3fff) + 1, (bits >> 14 & 0x3fff) + 1}};
    }
    return {{numbers.Little16(26) & 0x3fff, numbers.Little16(28) & 0x3fff}};
}

} // namespace

std::optional<PictureHeader> PictureHeader::Read(Bytes bytes) {
    const HeaderNumbers numbers{bytes};
    Format format{};
    Size size;
    if (Has(bytes, 0, "\x89PNG\r\n\x1a\n")) {
        if (PackedTextsOf(bytes) > kMostPackedTexts) return {};
        format = Format::Png;
        if (Has(bytes, 12, "IHDR")) size = {{numbers.Big32(16), numbers.Big32(20)}};
    } else if (Has(bytes, 0, "\xff\xd8\xff")) {
        if (ScansOf(bytes) > kMostScans) return {};
        format = Format::Jpeg;
        size = JpegSize(bytes);
    } else if (Has(bytes, 0, "RIFF") && Has(bytes, 8, "WEBPVP8")) {
        format = Format::WebP;
        size = WebPSize(bytes);
    } else if (Has(bytes, 0, "BM")) {
        format = Format::Bmp;
        // The height is below 0 when the rows run downwards.
        size = {{numbers.Little32(18), std::abs(double(static_cast<std::int32_t>(numbers.Little32(22))))}};
    }
    if (!size || !(size->first > 0) || !(size->second > 0)) return {};
    return PictureHeader{format, size->first, size->second};
}

} // namespace engine
