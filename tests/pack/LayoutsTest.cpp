/*
 * Expands layouts written in short form into the nodes the engine reads, and finds text keys in
 * source code. The layout tests hand JSON to Layouts, pieces before layouts, and compare the
 * rects, components or error messages that come out. The last test feeds fragments of code to
 * TextKeysInCode and joins the keys it mentions.
 */
#include <gtest/gtest.h>

#include "pack/Mentions.h"
#include "pack/layouts/Layouts.h"

namespace pack {
namespace {

using engine::Json;
using engine::ParseJson;

constexpr auto kPieces = R"({
    "Dot": {"size": 32, "top": 0, "right": 0},
    "Word": {"with": {"key": null}, "Text": {"size": 32}, "LocalizationText": {"if": "$key", "key": "$key"}},
    "Box": {"with": {"inner": "Inner"}, "children": [{"name": "$inner", "children": ["$children"]}]},
    "Loop": {"children": [{"is": "Loop", "name": "L"}]}})";

/// What the children of a layout become.
Json Expanded(const std::string& children) {
    Layouts layouts;
    layouts.AddPieces("layouts", kPieces);
    layouts.AddLayout("layouts/mail", "Sample", R"({"children": [)" + children + "]}");
    return layouts.Expanded("Sample").at("children");
}

// "at" is measured to the middle unless a pivot is given. Size 20, left 8 and top 4 give 8 + 10 =
// 18 and -(4 + 10) = -14, as y goes up. With left "50%+10" and right 30 the width is -(10 + 30) =
// -40 against the anchors, and the middle lies at (10 - 30) / 2 = -10. A height that fits its
// content hangs from the top by a pivot of 1.
TEST(Layouts, EdgesAndSizesBecomeTheRectOfTheEngine) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", R"({"min": [0, 0], "max": [1, 1], "delta": [0, 0]})"},
        {R"({"size": [40, 20], "y": 5})", R"({"delta": [40, 20], "at": [0, 5]})"},
        {R"({"size": 20, "left": 8, "top": 4})",
         R"({"min": [0, 1], "max": [0, 1], "delta": [20, 20], "at": [18, -14]})"},
        {R"({"left": "50%+10", "right": 30, "height": 10, "bottom": 0})",
         R"({"min": [0.5, 0], "max": [1, 0], "delta": [-40, 10], "at": [-10, 5]})"},
        {R"({"margin": 6, "top": 4, "height": "fit"})",
         R"({"min": [0, 1], "max": [1, 1], "pivot": [0.5, 1], "delta": [-12, 0], "at": [0, -4]})"},
        // The edge of the use takes the place of that of the piece.
        {R"({"is": "Dot", "left": 0})", R"({"min": [0, 1], "max": [0, 1], "delta": [32, 32], "at": [16, -16]})"},
    };
    for (const auto& [node, rect] : cases) EXPECT_EQ(Expanded(node).at(0).at("rect"), ParseJson(rect)) << node;
}

// The first Word gets its size from the piece and bold from its use. The second has no key, so the
// "if" leaves its LocalizationText out. "each": 2 makes Star1 and Star2, and "find:" becomes the
// path to the node of that name, here in a sibling that stands later.
TEST(Layouts, PiecesTakeParametersFieldsAndChildren) {
    const Json nodes = Expanded(R"(
        {"is": "Word", "key": "UI_OK", "Text": {"bold": true}, "meant": ["small"]},
        {"is": "Word", "ScrollView": {"content": "find:Star2"}},
        {"is": "Box", "inner": "Stars", "children": [{"each": 2, "name": "Star$n"}]})");
    EXPECT_EQ(nodes.at(0).at("components"), ParseJson(R"([{"type": "LocalizationText", "key": "UI_OK"},
        {"type": "Meant", "flaws": ["small"]}, {"type": "Text", "size": 32, "bold": true}])"));
    EXPECT_EQ(nodes.at(1).at("name"), "Word2");
    EXPECT_EQ(nodes.at(1).at("components"),
              ParseJson(R"([{"type": "ScrollView", "content": "ref:Box/Stars/Star2"}, {"type": "Text", "size": 32}])"));
}

// Both folders define a Mark. Goods sits inside Letter but must still take the 2 of the shop,
// while Letter's own Mark takes the 3 of mail.
TEST(Layouts, AnEmbeddedLayoutKeepsThePiecesOfItsOwnFolder) {
    Layouts layouts;
    layouts.AddPieces("layouts/shop", R"({"Mark": {"scale": 2}})");
    layouts.AddPieces("layouts/mail", R"({"Mark": {"scale": 3}})");
    layouts.AddLayout("layouts/shop", "Goods", R"({"is": "Mark"})");
    layouts.AddLayout("layouts/mail", "Letter", R"({"children": [{"is": "Goods"}, {"is": "Mark"}]})");
    const Json children = layouts.Expanded("Letter").at("children");
    EXPECT_EQ(children.at(0).at("scale"), 2);
    EXPECT_EQ(children.at(1).at("scale"), 3);
}

TEST(Layouts, ErrorsNameTheirNode) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"is": "Box", "children": [{"is": "Buton", "name": "B"}]})",
         R"(Box/Inner/B: no piece or layout is named "Buton")"},
        {R"({"name": "A", "left": 0, "right": 0, "width": 9})", "A: left and right leave no choice of width"},
        {R"({"name": "A", "top": "half"})", R"(A: top: 32, "50%" or "50%+16" wanted, found "half")"},
        {R"({"name": "A", "HorizontalGroup": {}, "children": [{"name": "B"}]})",
         "A/B: in a row or column it needs a width"},
        {R"({"name": "A", "Slider": {"fill": "find:B"}})", "A: no node is named B"},
        {R"({"is": "Loop"})", "L: Loop contains itself"},
    };
    for (const auto& [node, wanted] : cases) {
        try {
            Expanded(node);
            // Reached when a faulty layout was accepted, which would otherwise pass unnoticed.
            ADD_FAILURE() << node;
        } catch (const std::invalid_argument& error) {
            // The end is compared, so that text in front of the node's path doesn't matter.
            EXPECT_TRUE(std::string_view(error.what()).ends_with(wanted)) << error.what();
        }
    }
}

TEST(TextKeysInCode, AreTheLiteralsInThePlacesOfKeys) {
    // The keys are one letter long and joined in the order found. Both branches of a choice count,
    // but not a compared string, an argument of a nested call such as Find, or a literal that is
    // just part of a key. The quote marks in 1'000 and '"' must not be taken for the start of a
    // literal.
    const std::pair<const char*, const char*> cases[] = {
        {R"(Toast("A", "value"); x = GetLocalString(won ? "B" : "C");)", "ABC"},
        {R"(Need(name == "x" && Has(1, "y"), "A"); SetTextDesc(Find("Txt"), "B");)", "AB"},
        {R"(Answer<pb::Res>(&Mail::Read, {{1, "A"}, {pb::Res::FULL, "B"}}); const ResultTexts kTexts{{2, "C"}};)",
         "ABC"},
        {R"(Answer<pb::Res>([](auto& m) { Post({1, "event"}); Toast("A"); }); Other({{1, "x"}});)", "A"},
        {R"(Toast("PREFIX_" + name); Toast(fmt::format("KEY_{}", 1'000)); Toast(kind == "x" ? a : b);)", ""},
        {"// Toast(\"x\")\n/* Toast(\"y\") */ c = '\"'; Toast(\"A\");", "A"},
    };
    for (const auto& [code, wanted] : cases) {
        std::string found;
        for (const auto& mention : TextKeysInCode(code)) found += mention.key;
        EXPECT_EQ(found, wanted) << code;
    }
}

} // namespace
} // namespace pack
