/*
 * Checks a map that is walked in order of insertion, that may be changed during the walk, and
 * whose values keep their addresses as it grows.
 */
#include <gtest/gtest.h>

#include "engine/base/OrderedMap.h"

namespace engine {
namespace {

template <class Map>
std::string Keys(const Map& map) {
    std::string keys;
    for (const auto& [key, value] : map) keys += std::to_string(key) + " ";
    return keys;
}

TEST(OrderedMapTest, KeepsTheOrderOfArrival) {
    OrderedMap<int, std::string> map{{5, "five"}, {1, "one"}, {3, "three"}};
    // Assigning to a present key keeps its place; only after a removal does the same key go to the
    // end.
    map[5] = "again";
    EXPECT_EQ(Keys(map), "5 1 3 ");
    EXPECT_TRUE(map.Remove(5));
    EXPECT_FALSE(map.Remove(5));
    map[5];
    EXPECT_EQ(Keys(map), "1 3 5 ");
    EXPECT_EQ(map.Find(7), nullptr);
    EXPECT_EQ(map.Count(), 3);

    auto copy = map;
    copy[1] = "other";
    EXPECT_EQ(map[1], "one");
    copy = {{9, "nine"}};
    EXPECT_EQ(Keys(copy), "9 ");
}

TEST(OrderedMapTest, MayChangeWhileItIsWalked) {
    OrderedMap<int, std::string> map;
    for (int i = 0; i < 6; ++i) map[i] = std::string(40, static_cast<char>('a' + i));
    std::string met;
    for (const auto& [key, value] : map) {
        if (key == 1) {
            for (int gone : {0, 1, 2}) map.Remove(gone);
            for (int i = 10; i < 12; ++i) map[i];
        }
        // The walk carries on into the new content: 5, 10 and 11 are never met, but 20 is.
        if (key == 4) map = {{20, "new"}};
        met += std::to_string(key) + value.substr(0, 1) + " "; // the visited one is still readable
    }
    EXPECT_EQ(met, "0a 1b 3d 4e 20n ");
}

TEST(OrderedMapTest, ValuesDontMoveAndMayLookAtTheMapWhileTheyGo) {
    struct Nosy {
        OrderedMap<int, Nosy>* map = nullptr;
        ~Nosy() {
            // Runs while the map is still busy removing or clearing the value, so the map has to
            // stand a nested Remove at that moment.
            if (map) map->Remove(2);
        }
    };
    OrderedMap<int, Nosy> map;
    Nosy* first = &map[1];
    for (int i = 2; i < 100; ++i) map[i];
    EXPECT_EQ(map.Find(1), first);
    first->map = &map;
    map.Remove(1);
    EXPECT_FALSE(map.Contains(2));
    map[1].map = &map;
    map.Clear();
    EXPECT_TRUE(map.Empty());
}

} // namespace
} // namespace engine
