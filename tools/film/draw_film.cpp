// Makes the movie of the sample game's card draw: stars are drawn into a light, which grows and bursts. The movie is
// kept in the content, so this is not part of the build. After a change:
//
//     c++ -std=c++20 -O2 tools/film/draw_film.cpp -lavformat -lavcodec -lavutil -o /tmp/draw_film
//     /tmp/draw_film content/files/Assets/Video/Extract/Extract.mp4
#include <algorithm>
#include <cmath>
#include <vector>

#include "Film.h"

namespace {

constexpr int kWidth = 832, kHeight = 384, kPerSecond = 24, kFrames = 60, kStars = 90;

/// The brightness of each pixel when so much of the movie has passed, from 0 to 1.
std::vector<float> Light(float time) {
    std::vector<float> light(kWidth * kHeight);
    const float core = 12 + 50 * time * time + 2500 * std::pow(time, 16.f);
    for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x) {
            const float dx = x - kWidth / 2.f, dy = y - kHeight / 2.f, distance = std::hypot(dx, dy);
            const float rays = std::pow(std::abs(std::cos(4 * std::atan2(dy, dx) + 5 * time)), 6.f);
            const float ring = std::abs(distance - 170 * std::sqrt(time)) / 2.5f;
            light[y * kWidth + x] =
                1.3f * std::exp(-distance / (core * (1 + rays * time))) + 0.5f * time * std::exp(-ring * ring);
        }
    }
    for (int star = 0; star < kStars; ++star) {
        for (int trail = 0; trail < 24; ++trail) {
            const float way = std::fmod(star * 0.618f + time * (0.4f + time) - trail * 0.003f * time + 1, 1.f);
            const float angle = star * 1.7f + 2.2f * way * way, distance = 480 * (1 - way);
            const int x = kWidth / 2 + static_cast<int>(distance * std::cos(angle));
            const int y = kHeight / 2 + static_cast<int>(distance * std::sin(angle) * 0.6f);
            if (x < 0 || y < 0 || x + 1 >= kWidth || y + 1 >= kHeight) continue;
            for (const int near : {0, 1, kWidth, kWidth + 1}) light[y * kWidth + x + near] += 0.012f * (24 - trail);
        }
    }
    return light;
}

/// Darkness is night blue, and light is gold that turns white.
void Paint(AVFrame& frame, const std::vector<float>& light) {
    for (int y = 0; y < kHeight; ++y) {
        for (int x = 0; x < kWidth; ++x) {
            const float bright = std::min(light[y * kWidth + x], 1.f), gold = 4 * bright * (1 - bright);
            frame.data[0][y * frame.linesize[0] + x] = static_cast<uint8_t>(42 + 190 * bright);
            frame.data[1][y / 2 * frame.linesize[1] + x / 2] = static_cast<uint8_t>(142 - 20 * bright - 30 * gold);
            frame.data[2][y / 2 * frame.linesize[2] + x / 2] = static_cast<uint8_t>(122 + 8 * bright + 26 * gold);
        }
    }
}

} // namespace

int main(int count, char** arguments) {
    Check(count == 2, "Reading the name of the file");
    WriteFilm(arguments[1], kWidth, kHeight, kPerSecond, kFrames, 2,
              [](AVFrame& frame, int index) { Paint(frame, Light(static_cast<float>(index) / (kFrames - 1))); });
}
