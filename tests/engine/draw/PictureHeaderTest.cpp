/*
 * Checks that the size of a picture is read from its first bytes without being misled, and that
 * files which would cost a decoder much work are refused. The tests assemble JPEG and PNG data
 * from hexadecimal text and pass it to PictureHeader::Read, which gives an empty result for what
 * it refuses.
 */
#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/draw/PictureHeader.h"

namespace engine {
namespace {

// Takes hexadecimal numbers separated by spaces; std::stoi throws on a piece that is no number.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (const auto byte : Split(hex, " ")) bytes += static_cast<char>(std::stoi(std::string(byte), nullptr, 16));
    return bytes;
}

std::optional<PictureHeader> Read(const std::string& bytes) {
    return PictureHeader::Read({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
}

/// A decoder would take each of these for 32768 x 32768 pixels.
TEST(PictureHeaderTest, NoFileHidesItsSizeBehindASmallerOne) {
    const auto large = Bytes("FF C0 00 11 08 80 00 80 00 03 01 11 00 02 11 00 03 11 00");
    // Differs from the large one in its size alone, 00 08 twice instead of 80 00 twice.
    const auto small = Bytes("FF C0 00 11 08 00 08 00 08 03 01 11 00 02 11 00 03 11 00");
    const auto jpeg = [&](const char* hidesIt) {
        // The large header comes right after the tested bytes and small ones follow. A reader that
        // lost its place there would skip the large one and report a width of 8.
        return Read(Bytes("FF D8") + Bytes(hidesIt) + large + small + small);
    };
    for (const char* mark : {"FF 01", "FF D0", "FF D7", "FF FF E0 00 02", "FF E0 00 04 FF C0"}) {
        const auto header = jpeg(mark);
        ASSERT_TRUE(header) << mark;
        EXPECT_EQ(header->width, 32768) << mark;
    }
    // After these bytes the reader must give up rather than search on for a header.
    for (const char* mark : {"FF 00", "FF 02", "FF BF"}) EXPECT_FALSE(jpeg(mark)) << mark;

    const auto png = [](std::string_view first) {
        return Read(Bytes("89 50 4E 47 0D 0A 1A 0A 00 00 00 0D") + std::string(first) +
                    Bytes("00 00 00 08 00 00 00 08 08 06 00 00 00"));
    };
    EXPECT_EQ(png("IHDR")->width, 8);
    // The bytes after the name are the same as above, so the name of the first chunk alone
    // decides.
    EXPECT_FALSE(png("juNk"));
}

std::string Times(int count, const std::string& part) {
    std::string all;
    for (int i = 0; i < count; ++i) all += part;
    return all;
}

TEST(PictureHeaderTest, NoFileHidesMuchWorkInFewBytes) {
    const auto jpeg = [](const std::string& scans) {
        return Read(Bytes("FF D8 FF C2 00 0B 08 00 08 00 08 01 01 11 00") + scans).has_value();
    };
    const auto scan = Bytes("FF DA 00 08 01 01 00 00 00 00 12 FF 00 34");
    EXPECT_TRUE(jpeg(Times(100, scan)));
    // A hundred scans are the limit.
    EXPECT_FALSE(jpeg(Times(101, scan)));
    EXPECT_FALSE(jpeg(Bytes("FF 02 FF FF") + Times(101, scan))); // no segment, whatever its length says
    // A note may hold anything, and so may what follows the end.
    EXPECT_TRUE(jpeg(Bytes("FF FE 01 92") + Times(200, Bytes("FF DA")) + scan + Bytes("FF D9") + Times(200, scan)));

    const auto png = [](const std::string& texts) {
        return Read(Bytes("89 50 4E 47 0D 0A 1A 0A 00 00 00 0D") + "IHDR" +
                    Bytes("00 00 00 08 00 00 00 08 08 06 00 00 00 00 00 00 00") + texts)
            .has_value();
    };
    const auto text = [](const char* kind, const char* bytes) {
        return Bytes("00 00 00 06") + kind + Bytes(bytes) + Bytes("00 00 00 00");
    };
    const auto packed = text("zTXt", "41 00 00 78 9C 03"), packedToo = text("iTXt", "41 00 01 00 00 00");
    // Four packed texts are allowed, counted over both kinds together. The nine others are iTXt
    // too but not packed, so they don't count; a fifth packed one of either kind is too many.
    EXPECT_TRUE(png(Times(2, packed + packedToo) + Times(9, text("iTXt", "41 00 00 00 00 41"))));
    EXPECT_FALSE(png(Times(2, packed + packedToo) + packed));
    EXPECT_FALSE(png(Times(2, packed + packedToo) + packedToo));
}

} // namespace
} // namespace engine
