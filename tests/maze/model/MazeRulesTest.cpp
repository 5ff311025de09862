/*
 * Checks the rules of the maze that need no manager: the path search, on one written graph and
 * against a slow reference on random maps, and the formulas for the morale penalty and the price
 * of a revival.
 */
#include <gtest/gtest.h>
#include <random>

#include "maze/model/MazeRules.h"

namespace game {

namespace {

using Graph = MarzeMapBoxCSVData::Graph;

/// The rule in its plain form, which takes exponential time: a box is queued again by each neighbour until it has been
/// expanded, and of the copies of the first in the queue the newest is taken.
Ints PathByThePlainRule(const Graph& graph, int start, int end) {
    // Each entry is a whole way from the start, so its last box is the one it reaches.
    std::vector<Ints> open{{start}};
    std::set<int> closed;
    while (!open.empty()) {
        const int box = open.front().back();
        const auto newest =
            std::find_if(open.rbegin(), open.rend(), [&](const Ints& way) { return way.back() == box; });
        const Ints way = *newest;
        // The base of a reverse iterator lies one element further on, so the step by next is
        // needed to erase the found way itself. It was copied before, as erasing invalidates the
        // iterator.
        open.erase(std::next(newest).base());
        closed.insert(box);
        if (box == end) return way;
        for (const int next : graph[box].ChildChequerIds)
            if (!closed.contains(next)) open.emplace_back(way).push_back(next);
    }
    return {};
}

TEST(MazePath, MayTakeADetourAndSkipsUnknownBoxes) {
    const Graph graph{{1, {2, 3}}, {2, {1, 4, 5, 99}}, {3, {1}}, {4, {2, 5}}, {5, {2, 4}}, {6, {}}};
    // The detour follows from the queue: 2 adds the ways to 4 and 5, then 4 adds 1-2-4-5. When 5
    // is first in the queue, its newest way is taken, which is the longer one.
    EXPECT_EQ(FindMazePath(graph, 1, 5), (Ints{1, 2, 4, 5}));
    EXPECT_EQ(FindMazePath(graph, 1, 1), Ints{1});
    EXPECT_EQ(FindMazePath(graph, 1, 6), Ints{});
    EXPECT_EQ(FindMazePath(graph, 1, 99), Ints{});
}

TEST(MazePath, IsThatOfThePlainRuleOnRandomMaps) {
    constexpr int kBoxes = 9;
    std::mt19937 random(7);
    for (int round = 0; round < 1000; ++round) {
        Graph graph(kBoxes);
        for (int box = 0; box < kBoxes; ++box) {
            // The id has to equal the position, because the plain rule looks a box up by
            // graph[box].
            graph[box].ChequerID = box;
            for (int other = 0; other < box; ++other) {
                if (random() % 3 != 0) continue;
                graph[box].ChildChequerIds.push_back(other);
                graph[other].ChildChequerIds.push_back(box);
            }
        }
        // The order of the neighbours decides which way is newest, so it is mixed too.
        for (auto& node : graph) std::ranges::shuffle(node.ChildChequerIds, random);
        ASSERT_EQ(FindMazePath(graph, 0, kBoxes - 1), PathByThePlainRule(graph, 0, kBoxes - 1)) << "map " << round;
    }
}

TEST(MazeFormulas, ThePenaltyGrowsWithTheDepthOfTheMorale) {
    const std::vector<MoraleBand> bands{{0, 20, 1000}, {20, 40, 2500}, {40, MoraleBand::kNoEnd, 5000}};
    // A band excludes its start and includes its end, counted in points below zero: -20 still
    // costs 1000, -21 already 2500. Zero and above cost nothing.
    const std::pair<int, int> cases[] = {{30, 0}, {0, 0}, {-1, 1000}, {-20, 1000}, {-21, 2500}, {-41, 5000}};
    for (const auto& [morale, penalty] : cases) EXPECT_EQ(MoralePenalty(bands, morale), penalty) << morale;
}

TEST(MazeFormulas, LaterRevivalsCostTheLastPrice) {
    // The count of revivals is the index into the prices; 7 lies past the end and takes the last
    // one. Without prices the cost is 0.
    EXPECT_EQ(ReviveCost({0, 50, 100}, 1), 50);
    EXPECT_EQ(ReviveCost({0, 50, 100}, 7), 100);
    EXPECT_EQ(ReviveCost({}, 0), 0);
}

} // namespace

} // namespace game
