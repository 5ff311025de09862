/*
 * Checks how a drop-down shows, opens and reports its options, played by a simulated player on a
 * page. The fixture writes the index of a pick into told_, and Told() hands that over and clears
 * it, so an expectation covers only what came since the last look. Indices count from 0.
 */
#include "engine/ui/DropDown.h"
#include "engine/ui/PageTest.h"

namespace engine {
namespace {

class DropDownTest : public PageTest {
protected:
    void SetUp() override {
        tags_->picked.Add([this](int index) { told_ += fmt::format("{} ", index); });
        tags_->SetOptions({"none", "friends", "family"});
    }

    Ref<DropDown> tags_ = Make("tags", {300, 96})->Add<DropDown>();
};

TEST_F(DropDownTest, OnlyThePlayersPicksAreTold) {
    EXPECT_EQ(player_.Text("tags"), "none");
    tags_->Show(2);
    EXPECT_EQ(player_.Text("tags"), "family");
    EXPECT_EQ(Told(), "");

    player_.Tap("tags");
    EXPECT_EQ(player_.Texts("Options"), (std::vector<std::string>{"none", "friends", "family"}));
    player_.Tap(Saying("friends"));
    EXPECT_EQ(Told(), "1 ");
    EXPECT_EQ(player_.Text("tags"), "friends");
    EXPECT_FALSE(player_.Sees("Options"));

    player_.Tap("tags");
    player_.Tap("Options/1"); // the one that is shown
    player_.Look();
    player_.Tap("tags");
    player_.Look();
    player_.Tap("Options"); // beside the list
    EXPECT_FALSE(tags_->IsOpen());
    EXPECT_EQ(Told(), "");
}

TEST_F(DropDownTest, TheShownOptionIsAlwaysOneOfThem) {
    // What Show is given is clamped to the options there are: 5 of three becomes 2, and -1 becomes
    // 0. An empty list gives 0 and an empty text.
    const struct {
        int show, shown;
        std::vector<std::string> options;
        std::string_view text;
    } cases[] = {{5, 2, {"a", "b", "c"}, "c"}, {-1, 0, {"a", "b"}, "a"}, {1, 0, {"a"}, "a"}, {1, 0, {}, ""}};
    for (const auto& [show, shown, options, text] : cases) {
        tags_->SetOptions(options);
        tags_->Show(show);
        EXPECT_EQ(tags_->Shown(), shown);
        EXPECT_EQ(player_.Text("tags"), text);
    }
    player_.Tap("tags"); // nothing to choose from
    EXPECT_FALSE(tags_->IsOpen());
}

TEST_F(DropDownTest, ALongListOpensWhereThereIsRoomAndScrolls) {
    std::vector<std::string> options;
    // The squares tell an option from its index: 400 stands at 20 and 100 at 10, which is what the
    // pick has to report.
    for (int i = 0; i < 30; ++i) options.push_back(std::to_string(i * i));
    tags_->SetOptions(options);
    tags_->Show(20);
    tags_->Owner().SetAnchoredPosition({0, -300}); // 192 units are left below, 792 above
    player_.Tap("tags");
    EXPECT_TRUE(player_.Sees(Saying("400")));
    EXPECT_FALSE(player_.Sees(Saying("100")));
    // The finger goes down by 300 pixels, or 600 units, which pulls earlier options into sight;
    // the wait lets the list come to rest before the tap.
    player_.Drag(Saying("400"), {0, -300});
    player_.Wait(1);
    player_.Tap(Saying("100"));
    EXPECT_EQ(Told(), "10 ");
}

TEST_F(DropDownTest, TheListGoesWithItsDropDown) {
    player_.Tap("tags");
    tags_->Owner().SetActive(false);
    EXPECT_FALSE(player_.Sees("Options"));
    tags_->Owner().SetActive(true);
    player_.Tap("tags");
    // The page is destroyed while the pick is still being told, and the drop-down with it.
    tags_->picked.Add([this](int) { Destroy(page_); });
    player_.Tap(Saying("family"));
    EXPECT_EQ(Told(), "2 ");
}

} // namespace
} // namespace engine
