#include "Figure.h"
#include "engine/base/Log.h"
#include "engine/skeleton/KeyLine.h"

namespace engine {
namespace {

TEST(SkeletonReader, RefusesWhatDoesNotFit) {
    const std::pair<const char*, const char*> cases[] = {
        {"{\"bones\": [", "cut"},
        {"[]", "no object"},
        {"{}", "no bones"},
        {R"({"bones": [{"name": "A", "parent": "B"}, {"name": "B"}]})", "a parent below its child"},
        {R"({"bones": [{"name": "A"}, {"name": "A"}]})", "a name twice"},
        {R"({"bones": [{"name": "A", "at": "here"}]})", "no place"},
        {R"({"bones": [{"name": "A"}], "slots": [{"name": "S", "bone": "B"}]})", "a slot on no bone"},
        {R"({"bones": [{"name": "A"}], "skins": {"red": {"S": "x"}}})", "a skin for no slot"},
        {R"({"bones": [{"name": "A"}], "animations": {"x": {"bones": {"B": {}}}}})", "moves no bone"},
        {R"({"bones": [{"name": "A"}], "animations": {"x": {"bones": {"A": {"rot": [[1, 0], [0, 1]]}}}}})", "order"},
        {R"({"bones": [{"name": "A"}], "animations": {"x": {"bones": {"A": {"rot": 5}}}}})", "no keys"},
        {R"({"bones": [{"name": "A"}], "animations": {"x": {"events": [5]}}})", "no event"},
    };
    for (const auto& [json, what] : cases) EXPECT_ANY_THROW(ReadFigure(json)) << what;
}

TEST(SkeletonReader, AMissingPictureLeavesTheRestStanding) {
    log::Capture lines;
    const auto figure = ReadFigure(R"({"bones": [{"name": "A"}], "slots": [
        {"name": "S", "bone": "A", "picture": "missing"}, {"name": "T", "bone": "A", "picture": "there"}]})");
    EXPECT_EQ(lines.Text(), "warning: skeleton doll: no picture missing\n");
    EXPECT_FALSE(figure->slots[0].piece.picture);
    EXPECT_TRUE(figure->slots[1].piece.picture);
}

TEST(KeyLine, IsSmoothAndNeverOvershoots) {
    const KeyLine<float> line({{0, 0}, {1, 10}, {2, 30}, {3, 30}, {4, 0}}, 4);
    float before = line.At(0), step = 0;
    for (int i = 1; i <= 400; ++i) {
        const float now = line.At(static_cast<float>(i) / 100);
        EXPECT_LE(std::abs(now - before - step), 0.02f) << "a jolt at " << i;
        step = now - before;
        before = now;
        EXPECT_TRUE(now >= -1e-4f && now <= 30.0001f);
    }
    EXPECT_FLOAT_EQ(line.At(1), 10);
    EXPECT_FLOAT_EQ(line.At(-1), 0);
    EXPECT_FLOAT_EQ(line.At(9), 0);
}

TEST(KeyLine, GoesRoundWithoutAStop) {
    const KeyLine<float> round({{0, 0}, {1, 10}, {3, -10}, {4, 0}}, 4);
    EXPECT_GT(round.At(0.01f) - round.At(0), 0.05f) << "it passes the seam at full speed";
    EXPECT_GT(round.At(4) - round.At(3.99f), 0.05f);
}

} // namespace
} // namespace engine
