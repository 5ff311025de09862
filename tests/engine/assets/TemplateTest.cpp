/*
 * Turns JSON into templates, makes copies of them and compares the copies with the JSON. Read
 * packs the text into a bundle in memory and loads it as "Page"; Instantiate then builds live
 * nodes from it. TemplateProbe offers fields of several kinds to the reader and notes its node's
 * name in woken when it wakes. Mistakes in the JSON are expected to cost one log line and no more
 * than the part they are in, unless the whole is not an object.
 */
#include <gtest/gtest.h>
#include <sstream>

#include "engine/Engine.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Log.h"
#include "engine/scene/Layers.h"

namespace engine {
namespace {

std::string woken;

class TemplateProbe final : public Component {
public:
    // An element of a list field. Members passes each member with its JSON name, and one the JSON
    // leaves out keeps its default, so {"node": "ref:Bg"} has the number 1.
    struct Mark {
        Ref<Node> node;
        int number = 1;
        void Members(auto&& member) { member("node", node), member("number", number); }
    };
    std::vector<Mark> marks;
    int number = 0;
    Color color;
    Ref<Node> near;
    Ref<TemplateProbe> other;
    std::shared_ptr<TextAsset> text;

    void OnWake() override { woken += Owner().Name() + " "; }
    // The names given here are the keys the JSON uses; a key without a field, such as "numbre", is
    // reported.
    static void Describe(Fields& fields) {
        Component::Describe(fields);
        fields.Add<TemplateProbe>("number", &TemplateProbe::number)
            .Add<TemplateProbe>("color", &TemplateProbe::color)
            .Add<TemplateProbe>("near", &TemplateProbe::near)
            .Add<TemplateProbe>("other", &TemplateProbe::other)
            .Add<TemplateProbe>("text", &TemplateProbe::text)
            .Add<TemplateProbe>("marks", &TemplateProbe::marks);
    }
};
ENGINE_COMPONENT(TemplateProbe);

class TemplateTest : public testing::Test {
protected:
    void SetUp() override { woken.clear(); }

    /// A template with this JSON, in a bundle that also holds the text "story".
    std::shared_ptr<Template> Read(std::string_view json) {
        BundleWriter writer("page.bundle");
        writer.Add(AssetKind::Text, "story", "once");
        writer.Add(AssetKind::Template, "Page", json);
        auto stream = std::make_unique<std::stringstream>();
        writer.Write(*stream);
        // Each call replaces the bundle of the call before.
        bundle_ = Bundle::Open(std::move(stream));
        return bundle_->Load<Template>("Page");
    }

    Engine engine_{{.draw = false}};
    std::shared_ptr<Bundle> bundle_;
};

TEST_F(TemplateTest, CopiesAreWhatTheFileSays) {
    const log::Capture lines;
    // A reference is a path from the root of the template, or from the component's own node if it
    // starts with "./". Both "ref:Bg/Txt_a" on the root and "ref:./Txt_a" on Bg therefore mean the
    // same node. An asset may be named with or without its bundle.
    const auto page = Read(R"({
        "layer": "UI", "rect": {"delta": [200, 100]},
        "components": [{"type": "TemplateProbe", "near": "ref:Bg/Txt_a", "other": "ref:Bg", "text": "story",
                        "marks": [{"node": "ref:Bg"}, {"number": 5}]}],
        "children": [
            {"name": "Bg", "rect": {"min": [0, 0], "max": [1, 1], "delta": [-20, 0], "at": [5, 0]},
             "components": [{"type": "TemplateProbe", "number": 7, "color": "#ff0000", "near": "ref:./Txt_a",
                             "text": "page.bundle:story"}],
             "children": [{"name": "Txt_a", "active": false, "pos": [1, 2, 3], "rot": 90, "scale": [2, 3]}]}]})");
    // Reading a template wakes none of its components; only copies wake.
    EXPECT_EQ(woken, "");
    const auto parent = Node::Create("parent");
    const auto copy = page->Instantiate(parent), second = page->Instantiate();
    // Parents wake before their children, and the first copy is complete before the second begins.
    EXPECT_EQ(woken, "Page Bg Page Bg ");
    EXPECT_EQ(lines.Text(), "");
    EXPECT_EQ(copy->Parent(), parent);
    EXPECT_FALSE(second->Parent());

    const auto background = copy->Find("Bg"), text = copy->Find("Bg/Txt_a");
    // The anchors span the whole parent, so delta is added to its size: 200 - 20 by 100 + 0.
    EXPECT_EQ(background->Size(), (Vec2{180, 100}));
    EXPECT_EQ(background->AnchoredPosition(), (Vec2{5, 0}));
    // Only the root names a layer; the child takes it over.
    EXPECT_EQ(background->Layer(), kUiLayer);
    EXPECT_EQ(text->LocalPosition(), (Vec3{1, 2, 3}));
    // A single number turns around z, and a scale of two numbers leaves z at 1.
    EXPECT_EQ(text->LocalRotation(), (Vec3{0, 0, 90}));
    EXPECT_EQ(text->LocalScale(), (Vec3{2, 3, 1}));
    EXPECT_FALSE(text->ActiveSelf());
    const auto probe = copy->Get<TemplateProbe>(), inner = background->Get<TemplateProbe>();
    // References lead to the nodes of this very copy, inactive ones included.
    EXPECT_EQ(probe->near, text);
    EXPECT_EQ(inner->near, text);
    EXPECT_EQ(probe->other, inner);
    EXPECT_EQ(probe->marks.at(0).node, background);
    // The default 1 of the first mark and the 5 of the second.
    EXPECT_EQ(probe->marks.at(0).number + probe->marks.at(1).number, 6);
    EXPECT_EQ(probe->text->Bytes(), "once");
    // Both spellings of the name give the same shared object.
    EXPECT_EQ(probe->text, inner->text);
    EXPECT_EQ(inner->number, 7);
    EXPECT_EQ(inner->color, (Color{1, 0, 0, 1}));
}

TEST_F(TemplateTest, WhatIsWrongIsOneLineAndTheRestCounts) {
    // Each component has one mistake, and line is how its message begins. "ref:c" leads to no
    // node, while "ref:a" leads to one that has no TemplateProbe.
    const struct {
        std::string_view component, line;
    } cases[] = {
        {R"({"type": "Nobody"})", "error: Page: a/b: component: no component class is named Nobody"},
        {R"({"number": 1})", "error: Page: a/b: component: "},
        {R"({"type": "TemplateProbe", "number": "x"})",
         "error: Page: a/b: TemplateProbe.number: a whole number wanted, found \"x\""},
        {R"({"type": "TemplateProbe", "numbre": 1})", "error: Page: a/b: TemplateProbe.numbre: no such value"},
        {R"({"type": "TemplateProbe", "marks": [{"nmuber": 1}]})",
         "error: Page: a/b: TemplateProbe.marks: no such member: nmuber"},
        {R"({"type": "TemplateProbe", "near": "ref:c"})", "error: Page: a/b: TemplateProbe.near: nothing is at ref:c"},
        {R"({"type": "TemplateProbe", "other": "ref:a"})", "error: Page: a/b: TemplateProbe.other: "},
        {R"({"type": "TemplateProbe", "text": "x:story"})",
         "warning: page.bundle:Page needs the text x:story, which is missing"},
    };
    for (const auto& [component, line] : cases) {
        const log::Capture lines;
        // Doubled braces stand for single ones in the format; the lone {} takes the faulty
        // component. The correct one after it shows that reading goes on.
        const auto page = Read(fmt::format(R"({{"children": [{{"name": "a", "children": [{{"name": "b", "components":
            [{}, {{"type": "TemplateProbe", "number": 3}}]}}]}}]}})",
                                           component));
        // Checked before Instantiate, so the message has to come from reading.
        EXPECT_TRUE(lines.Text().starts_with(line)) << lines.Text();
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1);
        // The faulty component may be a TemplateProbe too, hence the last one is asked.
        EXPECT_EQ(page->Instantiate()->Find("a/b")->GetAll<TemplateProbe>().back()->number, 3);
    }
}

TEST_F(TemplateTest, BrokenFilesAreAbsentOrWhole) {
    // Without a JSON object at the top there is no template at all.
    for (const auto& json : {"", "[]", "3", "{\"name\":"}) {
        const log::Capture lines;
        EXPECT_FALSE(Read(json));
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
    }
    // Here the top is an object and only something in it is wrong, so the template is still made.
    for (const auto& json : {R"({"name": 3})", R"({"children": 3})", R"({"children": [3]})", R"({"rect": 3})",
                             R"({"rect": {"mni": [0, 0]}})", R"({"size": 3})", R"({"components": ["Text"]})"}) {
        const log::Capture lines;
        EXPECT_TRUE(Read(json));
        EXPECT_EQ(std::ranges::count(lines.Text(), '\n'), 1) << lines.Text();
    }
}

TEST_F(TemplateTest, InstancesOutliveTheirTemplate) {
    auto page = Read(R"({"components": [{"type": "TemplateProbe", "number": 4}]})");
    const auto copy = page->Instantiate();
    const auto pattern = page->Pattern();
    bundle_.reset();
    // The template is kept by page alone now, without its bundle.
    EXPECT_TRUE(pattern);
    page.reset();
    // pattern does not own the node: it turns false once the last owner of the template is gone.
    EXPECT_FALSE(pattern);
    EXPECT_EQ(copy->Get<TemplateProbe>()->number, 4);
    // Just the copy; the pattern did not count as a root while it lived, nor has it left one
    // behind.
    EXPECT_EQ(RootNodes().size(), 1u);
}

} // namespace
} // namespace engine
