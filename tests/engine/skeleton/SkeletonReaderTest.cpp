/*
 * Checks what the skeleton reader does with faulty input: a description that contradicts itself
 * makes it throw, while a picture that cannot be found costs a warning and leaves the figure
 * usable.
 */
#include "Figure.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

TEST(SkeletonReader, RefusesWhatDoesNotFit) {
    // Each text has one fault, and its second half names it when nothing is thrown. Bones must
    // follow their parents, and the keys of a bone must rise in time, although events may come in
    // any order. An unknown word is refused as well, so that a misspelling does not pass
    // unnoticed.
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
        {R"({"bones": [{"name": "A"}], "animations": {"x": {"blned": 1}}})", "a misspelled word"},
    };
    for (const auto& [json, what] : cases) EXPECT_ANY_THROW(ReadFigure(json)) << what;
}

TEST(SkeletonReader, AMissingPictureLeavesTheRestStanding) {
    log::Capture lines;
    const auto figure = ReadFigure(R"({"bones": [{"name": "A"}], "slots": [
        {"name": "S", "bone": "A", "picture": "missing"}, {"name": "T", "bone": "A", "picture": "there"}]})");
    EXPECT_EQ(lines.Text(), "warning: skeleton doll: no picture missing\n");
    // The slot stays in the list without a picture, so the slots after it keep their index.
    EXPECT_FALSE(figure->slots[0].piece.picture);
    EXPECT_TRUE(figure->slots[1].piece.picture);
}

} // namespace
} // namespace engine
