/*
 * Draws numbers from one shared generator, and those for pictures from a second. After seeding,
 * each further draw from the shared one shifts all that follow, so the order of calls matters.
 */
#include "framework/util/Chance.h"

#include "engine/base/Random.h"
#include "framework/base/Singleton.h"

namespace game::MiscUtil {
namespace {

Random& Shared() { return Singleton<Random>::Instance(); }

} // namespace

void SeedRandom(std::uint64_t seed) { Shared() = Random(seed); }

int RandBetween(int min, int max) { return Shared().Int(min, max); }

float RandFloat() { return Shared().Float(); }

float StageRandom(float min, float max) {
    struct Seen {
        // Starts from a fixed seed, and SeedRandom doesn't touch it.
        Random dice{1};
    };
    return min + (max - min) * Singleton<Seen>::Instance().dice.Float();
}

std::optional<std::vector<int>> RandomArray(int min, int max, int n) {
    // From 3 to 6 there are three numbers, so asking for four gives none; the loop below would
    // never end. The difference is taken in 64 bits, where it can't overflow.
    if (max < min || std::int64_t{max} - min < n) return {};
    std::vector<int> drawn;
    while (std::ssize(drawn) < n) {
        const int number = RandBetween(min, max);
        // A number drawn before is drawn again, so this may use up more than n draws.
        if (std::ranges::find(drawn, number) == drawn.end()) drawn.push_back(number);
    }
    return drawn;
}

} // namespace game::MiscUtil
