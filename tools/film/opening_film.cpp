// Makes the opening movie of the sample game: the islands rise, their beacons are lit, and then go out one by one. Its
// times follow content/tables/Caption.csv. The movie is kept in the content, so this is not part of the build:
//
//     c++ -std=c++20 -O2 tools/film/opening_film.cpp -lavformat -lavcodec -lavutil -o /tmp/opening_film
//     /tmp/opening_film content/files/Assets/Video/Enter.mp4
#include <algorithm>
#include <cmath>

#include "Film.h"

namespace {

// Width and height are even because the colour planes have half of each. The movie has 14 * 20 =
// 280 pictures.
constexpr int kWidth = 1168, kHeight = 540, kPerSecond = 20, kSeconds = 14;

struct Color {
    float r, g, b;
};
constexpr Color kNight{22, 32, 58}, kDusk{43, 58, 99}, kPlum{90, 74, 156}, kGold{255, 205, 110}, kMoon{243, 239, 228};
constexpr Color kRock{44, 36, 68}, kGrass{51, 119, 111}, kTower{169, 180, 208};

// The place is in pixels, with y pointing down, once the island has risen. `size` is half its
// width, and all its other parts are measured by it.
struct Island {
    float x, y, size;
    /// The seconds at which its beacon is lit, and at which it goes out.
    float lit, dark;
};
/// The farthest first.
constexpr Island kIslands[]{{400, 170, 52, 5.8f, 9.4f},
                            {790, 150, 46, 6.1f, 10.0f},
                            {1010, 270, 96, 5.4f, 10.7f},
                            {180, 280, 104, 5.0f, 11.4f},
                            {590, 310, 150, 4.6f, 12.4f}};

/// 0 before `from`, 1 after `to`, and a soft step between.
float Step(float from, float to, float value) {
    // `from` may be larger than `to`, which turns the step round: Step(380, 120, y) is 1 up to
    // 120, 0.5 at 250 and 0 from 380. They must not be equal.
    const float part = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return part * part * (3 - 2 * part);
}

// Clamping lets callers pass the distance to a shape's edge in pixels, positive inside. That gives
// full cover from one pixel inwards, none outside and a soft edge between. The smallest of several
// distances is where the shapes overlap.
void Lay(Color& ground, Color color, float cover) {
    cover = std::clamp(cover, 0.f, 1.f);
    ground = {std::lerp(ground.r, color.r, cover), std::lerp(ground.g, color.g, cover),
              std::lerp(ground.b, color.b, cover)};
}

Color Sky(float x, float y) {
    Color color = kNight;
    Lay(color, kDusk, Step(0, 280, y));
    Lay(color, kPlum, Step(220, 520, y));
    // Each square of 48 pixels holds one star. Its chances depend only on the square and the salt,
    // so stars keep still from picture to picture.
    const float column = std::floor(x / 48), row = std::floor(y / 48);
    const auto chance = [&](float salt) {
        return std::fmod(std::abs(std::sin(column * 12.99f + row * 78.23f + salt)) * 4375, 1.f);
    };
    // A star stays at least 4.8 pixels from the sides of its square, and its radius is 2, so it is
    // not cut off.
    const float star =
        std::hypot(x - (column + 0.1f + 0.8f * chance(1)) * 48, y - (row + 0.1f + 0.8f * chance(2)) * 48);
    Lay(color, kMoon, std::min(2 - star, 1.f) * chance(3) * Step(380, 120, y));
    // The crescent is a disc of radius 34 without a second disc of radius 30.
    Lay(color, kMoon, std::min(34 - std::hypot(x - 130, y - 84), std::hypot(x - 146, y - 74) - 30));
    return color;
}

void LayIsland(Color& color, const Island& island, float x, float y, float time) {
    const float size = island.size, adrift = Step(island.dark, island.dark + 4, time);
    // Once dark, an island drifts outwards by 8% of its distance from the middle: 34 pixels to the
    // right for the one at 1010.
    const float dx = x - island.x - (island.x - kWidth / 2.f) * 0.08f * adrift;
    // The step runs backwards, so the island comes up from below and arrives at 4 + size / 200
    // seconds, larger ones later: 4.75 for a size of 150. Then only the drift and a sway of 3
    // pixels remain.
    const float dy = y - island.y - 420 * Step(4 + size / 200, -1, time) - 24 * adrift - 3 * std::sin(time + island.x);
    const float across = std::abs(dx) / size;
    if (across < 1) {
        const float hill = 0.12f * size * (1 - across * across);
        const float root = size * (1 - across) * (0.8f + 0.1f * std::sin(dx * 16 / size));
        Lay(color, kRock, std::min(dy, root - dy));
        Lay(color, kGrass, std::min(dy + hill, 0.5f * hill - dy));
        Lay(color, kTower, std::min({0.1f * size + 0.07f * dy - std::abs(dx), dy + 0.6f * size, -dy - 0.1f * size}));
        Lay(color, kRock, std::min(0.8f * (dy + 0.84f * size) - std::abs(dx), -dy - 0.7f * size));
    }
    // The second step runs backwards: it is 1 until `dark` and 0 from 0.6 seconds later.
    const float light = Step(island.lit, island.lit + 0.5f, time) * Step(island.dark + 0.6f, island.dark, time);
    const float lamp = std::hypot(dx, dy + 0.65f * size) / size;
    Lay(color, kRock, (0.065f - lamp) * size);
    // Outside the condition above because the glow reaches past the island's sides. The first term
    // is the bright core, the second the wide halo.
    Lay(color, kGold, light * (1.3f * std::exp(-lamp * 7) + 0.3f * std::exp(-lamp * 1.4f)));
}

Color Scene(float x, float y, float time) {
    Color color = Sky(x, y);
    for (const auto& island : kIslands) LayIsland(color, island, x, y, time);
    for (const float bank : {0.f, 1.f}) {
        // The arches of a bank rise up to 26 pixels above its base. The nearer bank lies lower,
        // drifts faster and covers fully, while the farther one covers at most 0.4.
        const float edge = 448 + 36 * bank - 26 * std::abs(std::sin((x + time * (8 + 10 * bank)) / (56 + 20 * bank)));
        Lay(color, bank > 0 ? kDusk : kTower, std::min(y - edge, 0.4f + 0.6f * bank));
    }
    Lay(color, kNight, Step(1, 0, time) + Step(kSeconds - 1, kSeconds, time));
    return color;
}

void Paint(AVFrame& frame, int index) {
    for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x) {
            const auto [r, g, b] = Scene(x, y, static_cast<float>(index) / kPerSecond);
            frame.data[0][y * frame.linesize[0] + x] = 16 + 0.257f * r + 0.504f * g + 0.098f * b;
            // Four pixels share one colour value, and the last one painted, at odd x and y,
            // decides it. Rows are found by linesize, as they can be longer than the picture.
            frame.data[1][y / 2 * frame.linesize[1] + x / 2] = 128 - 0.148f * r - 0.291f * g + 0.439f * b;
            frame.data[2][y / 2 * frame.linesize[2] + x / 2] = 128 + 0.439f * r - 0.368f * g - 0.071f * b;
        }
    }
}

} // namespace

int main(int count, char** arguments) {
    Check(count == 2, "Reading the name of the file");
    WriteFilm(arguments[1], kWidth, kHeight, kPerSecond, kSeconds * kPerSecond, 3, Paint);
}
