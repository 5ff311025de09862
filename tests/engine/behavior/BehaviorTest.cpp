/*
 * Checks behaviour trees from their XML text to the operations they run. A test stores a tree as a
 * file, the fighter loads it by name, and Execute walks its nodes, calling operations that the
 * fighter offered under the names used in the XML. What was done is collected in a string, and the
 * log is captured where failures are expected. A tree that can't be loaded leaves the agent
 * without one, and Execute then gives false.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/behavior/BehaviorAgent.h"
#include "engine/files/TestFolder.h"

namespace engine {
namespace {

// Angry is 5 rather than 1, so that its number differs from its position in the list of names.
enum class Mood { Calm, Angry = 5 };
// Gives the names that a compare node accepts for this type; numbers work as well, as "5" does for
// ANGRY below.
constexpr auto EnumNames(Mood) {
    return std::to_array<std::pair<std::string_view, Mood>>({{"CALM", Mood::Calm}, {"ANGRY", Mood::Angry}});
}

/// Writes down what its trees do.
class Fighter final : public BehaviorAgent {
public:
    // The names are what call nodes refer to. The number of arguments isn't given here, yet a call
    // of Hit with one argument is refused on loading, so it follows from the method's signature.
    Fighter() {
        Offer("Turn", &Fighter::Turn);
        Offer("Rests", &Fighter::Rests);
        Offer("GetMood", &Fighter::GetMood);
        Offer("Hit", &Fighter::Hit);
        Offer("Change", &Fighter::Change);
        Offer("Break", &Fighter::Break);
    }
    // With turn at 5, Turn(5) is 0 and counts as failure, Turn(2) is 1 and counts as success, and
    // Turn(3) is 2, the value that the compare nodes test.
    int Turn(int value) const { return turn % value; }
    bool Rests() { return rests; }
    Mood GetMood() { return mood; }
    void Hit(int from, int to) { did += fmt::format("{}-{} ", from, to); }
    // Replaces the tree from within one of its own operations, so the running tree must stay alive
    // until Execute is through with it.
    void Change() {
        LoadTree("Other");
        did += "changed ";
    }
    void Break() { throw std::runtime_error("broken"); }

    int turn = 5;
    bool rests = false;
    Mood mood = Mood::Angry;
    std::string did;
};

class BehaviorTest : public testing::Test {
protected:
    static void Store(const std::string& name, std::string_view xml) {
        files::Write(files::Persistent("Assets/BehaviorTree/" + name + ".xml"), xml);
    }

    // Declared before the fighter, so it is set up earlier and torn down later than the agent that
    // reads from it.
    TestFolder folder_;
    Fighter fighter_;
};

TEST_F(BehaviorTest, NodesDecideWhatIsDone) {
    // The fighter's rests stays false throughout, so that call always fails here. Hit returns
    // nothing, which counts as success. The did string shows which branches ran: a sequence stops
    // at its first failure, a selector at its first success.
    const struct {
        std::string_view xml;
        bool succeeds;
        std::string_view did = "";
    } cases[]{
        {R"(<call name="Hit" args="1, -2"/>)", true, "1--2 "},
        {R"(<call name="Turn" args="5"/>)", false},
        {R"(<not><call name="Rests"/></not>)", true},
        {R"(<sequence><call name="Hit" args="1,2"/><call name="Rests"/><call name="Hit" args="3,4"/></sequence>)",
         false, "1-2 "},
        {R"(<selector><call name="Rests"/><call name="Hit" args="1,2"/><call name="Hit" args="3,4"/></selector>)", true,
         "1-2 "},
        {R"(<if-else><call name="Turn" args="2"/><call name="Hit" args="1,2"/><call name="Hit" args="3,4"/></if-else>)",
         true, "1-2 "},
        {R"(<if-else><call name="Rests"/><call name="Hit" args="1,2"/><call name="Hit" args="3,4"/></if-else>)", true,
         "3-4 "},
        // What need not be done doesn't hold up what comes after it.
        {R"(<sequence><if-else><call name="Rests"/><call name="Hit" args="1,2"/></if-else>
            <call name="Hit" args="3,4"/></sequence>)",
         true, "3-4 "},
        {R"(<compare is="2"><call name="Turn" args="3"/></compare>)", true},
        {R"(<compare not="2"><call name="Turn" args="3"/></compare>)", false},
        {R"(<compare least="2" less="3"><call name="Turn" args="3"/></compare>)", true},
        {R"(<compare least="2" less="2"><call name="Turn" args="3"/></compare>)", false},
        {R"(<compare more="1" most="2"><call name="Turn" args="3"/></compare>)", true},
        {R"(<compare is="ANGRY"><call name="GetMood"/></compare>)", true},
        {R"(<compare is="5"><call name="GetMood"/></compare>)", true},
        {R"(<compare is="0"><call name="Rests"/></compare>)", true},
        {"<?xml version=\"1.0\"?>\n<!-- why --><sequence>\n</sequence>\n", true},
    };
    for (const auto& test : cases) {
        Store("Monst", test.xml);
        fighter_.did.clear();
        ASSERT_TRUE(fighter_.LoadTree("Monst")) << test.xml;
        // Loading must not run an operation; the text is filled by Execute alone.
        EXPECT_EQ(fighter_.did, "");
        EXPECT_EQ(fighter_.Execute(), test.succeeds) << test.xml;
        EXPECT_EQ(fighter_.did, test.did) << test.xml;
    }
}

TEST_F(BehaviorTest, AFaultyTreeIsAbsentWithOneLine) {
    std::string deep = "<call name=\"Rests\"/>";
    // The nesting is far deeper than a recursive reader could follow, so it has to be refused by a
    // limit and not by running out of stack.
    for (int i = 0; i < 50000; ++i) deep = "<not>" + std::move(deep) + "</not>";
    const std::pair<std::string, std::string_view> cases[]{
        {"", "No document element found"},
        {"<sequence>", "Start-end tags mismatch"},
        {"<sequence>\n<jump/></sequence>", "line 2: there is no node \"jump\""},
        {"<call name='Fly'/>", "line 1: the agent has no operation \"Fly\""},
        {"<call name='Hit' args='1'/>", "line 1: Hit takes 2 arguments"},
        {"<call name='Hit' args='1,'/>", "line 1: only whole numbers can be arguments"},
        {"<call name='Turn' args='99999999999'/>", "line 1: only whole numbers can be arguments"},
        {"<compare is='SAD'><call name='GetMood'/></compare>", "line 1: \"SAD\" is no value to compare with"},
        {"<compare like='1'><call name='GetMood'/></compare>", "line 1: there is no comparison \"like\""},
        {"<compare><call name='GetMood'/></compare>", "line 1: nothing to compare with"},
        {"<not/>", "line 1: wrong number of nodes in not"},
        {"<if-else><call name='Rests'/></if-else>", "line 1: wrong number of nodes in if-else"},
        {"<call name='Rests'/>\n<call name='Rests'/>", "line 2: a tree has one root"},
        {deep, "line 1: nested too deep"},
    };
    // Loading writes the one line. The Execute after it must fail without adding another, since
    // the whole log is compared.
    for (const auto& [xml, reason] : cases) {
        Store("Monst", xml);
        const log::Capture lines;
        EXPECT_FALSE(fighter_.LoadTree("Monst"));
        EXPECT_FALSE(fighter_.Execute());
        EXPECT_EQ(lines.Text(), fmt::format("error: behaviour tree Monst: {}\n", reason));
    }
}

TEST_F(BehaviorTest, ATreeCanComeLaterAndNeverFromElsewhere) {
    const log::Capture lines;
    EXPECT_FALSE(fighter_.LoadTree("Monst"));
    EXPECT_FALSE(fighter_.Execute());
    Store("Monst", "<call name='Hit' args='1,2'/>");
    EXPECT_TRUE(fighter_.LoadTree("Monst"));
    EXPECT_TRUE(fighter_.Execute());
    // A name that leads through other folders is refused, although this path would end at the very
    // file stored above.
    EXPECT_FALSE(fighter_.LoadTree("../BehaviorTree/Monst"));
    EXPECT_FALSE(fighter_.Execute()); // the old tree is gone too
    EXPECT_EQ(fighter_.did, "1-2 ");
    // One error comes from the tree that wasn't there yet and one from the refused name; running
    // without a tree adds none.
    EXPECT_EQ(lines.Count(log::Level::Error), 2);
}

TEST_F(BehaviorTest, OperationsMayThrowAndMayChangeTheTree) {
    Store("Other", "<call name='Hit' args='0,0'/>");
    // Change loads Other in the middle of this tree, but the run goes on with the old one: Hit
    // writes "1-2 ", then Break throws and Execute gives false. The next Execute runs Other and
    // writes "0-0 ".
    Store("Monst", "<sequence><call name='Change'/><call name='Hit' args='1,2'/><call name='Break'/></sequence>");
    const log::Capture lines;
    ASSERT_TRUE(fighter_.LoadTree("Monst"));
    EXPECT_FALSE(fighter_.Execute());
    EXPECT_EQ(fighter_.did, "changed 1-2 ");
    EXPECT_TRUE(fighter_.Execute());
    EXPECT_EQ(fighter_.did, "changed 1-2 0-0 ");
    // The line names Monst, the tree that was running, although Other had already been loaded by
    // then.
    EXPECT_EQ(lines.Text(), "exception: behaviour tree Monst: broken\n");
}

} // namespace
} // namespace engine
