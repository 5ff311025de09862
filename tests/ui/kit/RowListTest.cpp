/*
 * Runs the same tests on two pages that show fifty letters, one through a LoopList and one through
 * a ListView, to prove that RowList behaves alike over both. The page owns the letters and hands
 * them over with Refresh; taps come back through the handlers bound in OnCreate. Selection goes by
 * id and not by place, so it must survive scrolling, inserting and renaming, and end when its
 * letter is gone.
 */
#include "UITest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/RowList.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {
namespace {

struct Letter {
    int id;
    std::string title;
};

class Com_Letter final : public LoopListItem, public IListViewSelector {
public:
    View<Text> Txt_Title{this, "Txt_Title"};
    View<Node> Btn_Burn{this, "Btn_Burn"}, GO_Selected{this, "GO_Selected"};

    void OnCreate() override { Owner().Add<Image>(); }
    // Called by the list to match a row's mark to the selection. Rows are reused for other
    // letters, so the mark has to be switched off as well as on.
    void SelectItem(bool isSelect) override { GO_Selected->SetActive(isSelect); }
};
ENGINE_COMPONENT(Com_Letter);

template <class Widget>
class LetterPage : public UIBase {
public:
    RowList<Com_Letter, Letter, Widget> list{this, "List", {.cell = {600, 100}}};
    std::vector<Letter> letters;

    void OnCreate() override {
        for (int id = 100; id < 150; ++id) letters.push_back({id, fmt::format("Letter {}", id)});
        // The handlers are bound before the first Refresh, so the first rows are already filled
        // through them.
        list.Bind([](Com_Letter& row, const Letter& letter) { row.Txt_Title->SetText(letter.title); });
        list.OnTap([this](const Letter& letter) { list.Select(letter.id); });
        list.OnTap(&Com_Letter::Btn_Burn, [this](const Letter&, int index) {
            // The index counts in the records last shown, so it fits letters only while each
            // change is followed by a Refresh.
            letters.erase(letters.begin() + index);
            Refresh();
        });
        Refresh();
    }
    void Refresh(Scroll scroll = Scroll::Stay) { list.Show(letters, &Letter::id, scroll); }
};

class Page_LoopLetters final : public LetterPage<LoopList> {
public:
    static constexpr std::string_view kLayout = R"([{
        "rect": {"delta": [600, 350]},
        "components": [{"type": "Image"}, {"type": "RectMask"}, {"type": "ScrollView", "content": "ref:./List"}],
        "children": [{"name": "List", "components": [{"type": "LoopList"}]}]}])";
};
ENGINE_COMPONENT(Page_LoopLetters);

class Page_GridLetters final : public LetterPage<ListView> {
public:
    static constexpr std::string_view kLayout =
        R"([{"name": "List", "rect": {"delta": [600, 350]}, "components": [{"type": "ListArea"}]}])";
};
ENGINE_COMPONENT(Page_GridLetters);

template <class Page>
class RowListTest : public UITest {
protected:
    RowListTest() {
        AddTemplate<Page>(Page::kLayout);
        AddTemplate<Com_Letter>(R"([
            {"name": "Txt_Title", "rect": {"delta": [300, 90]}, "components": [{"type": "Text"}]},
            {"name": "GO_Selected", "rect": {"delta": [20, 20], "at": [-250, 0]}, "components": [{"type": "Image"}]},
            {"name": "Btn_Burn", "rect": {"delta": [90, 90], "at": [250, 0]}, "components": [{"type": "Image"}]}])");
        page_ = Open<Page>();
        player_.Frames();
    }
    /// The titles of the rows that are seen to be selected.
    std::vector<std::string> Marked() const {
        std::vector<std::string> titles;
        // Only marks in view are counted, and each one's parent is its row, whose only text is the
        // title. A selected row that has scrolled away is thus missing from the result.
        for (const auto& mark : player_.All("GO_Selected")) titles.push_back(player_.Text(mark->Parent()));
        return titles;
    }

    Ref<Page> page_;
};
using Pages = testing::Types<Page_LoopLetters, Page_GridLetters>;
// Every test below runs once for each page type. The fixture is a template, which is why its
// members are reached through this.
TYPED_TEST_SUITE(RowListTest, Pages);

TYPED_TEST(RowListTest, TheSelectionStaysWithItsId) {
    auto& page = *this->page_;
    this->player_.Tap(Saying("Letter 101"));
    this->player_.Tap(Saying("Letter 102"));
    EXPECT_EQ(this->Marked(), std::vector<std::string>{"Letter 102"});

    page.list.ScrollTo(20);
    EXPECT_EQ(this->Marked(), std::vector<std::string>{});
    page.letters.insert(page.letters.begin(), {7, "Letter 7"});
    // With Letter 7 in front, Letter 102 moves from index 2 to 3. That row starts at 300 in a
    // window of 350, so its mark is still in view.
    page.Refresh(Scroll::ToStart);
    EXPECT_EQ(this->Marked(), std::vector<std::string>{"Letter 102"});
    EXPECT_EQ(page.list.SelectedIndex(), 3);

    this->player_.Tap(Ref<Node>(page.list.RowAt(3)->Btn_Burn));
    EXPECT_FALSE(this->player_.Sees(Saying("Letter 102")));
    EXPECT_EQ(page.list.Selected(), std::nullopt);
    EXPECT_EQ(this->TakeLog(), "");
}

TYPED_TEST(RowListTest, ADragOnARowScrollsAndIsNoTap) {
    auto& page = *this->page_;
    this->player_.Drag(Saying("Letter 102"), {0, 100});
    EXPECT_FALSE(this->player_.Sees(Saying("Letter 100")));
    EXPECT_EQ(page.list.Selected(), std::nullopt);

    page.Refresh(Scroll::ToEnd);
    this->player_.Tap(Saying("Letter 149"));
    EXPECT_EQ(page.list.Selected(), 149);
    // Only the title changes and the id stays 149, so the row must be filled again and keep its
    // mark.
    page.letters.back().title = "Read";
    page.Refresh();
    EXPECT_EQ(this->Marked(), std::vector<std::string>{"Read"});

    // The list stands at its end when 48 letters go. Even with Scroll::Stay it has to come back to
    // where the two remaining rows are.
    page.letters.resize(2);
    page.Refresh();
    EXPECT_TRUE(this->player_.Sees(Saying("Letter 100")));
    EXPECT_EQ(this->TakeLog(), "");
}

TYPED_TEST(RowListTest, ItKeepsItsRecordsWhenTheModelLosesThem) {
    auto& page = *this->page_;
    this->player_.Tap(Saying("Letter 101"));
    page.letters = {};
    // Assigning an empty list can keep the old buffer, so this asks for it to be released. Without
    // a Refresh the list knows nothing of the loss and must fill rows and answer SelectedRecord
    // from records of its own.
    page.letters.shrink_to_fit();

    page.list.Select({});
    page.list.ScrollTo(30);
    this->player_.Look();
    this->player_.Tap(Saying("Letter 131"));
    EXPECT_EQ(page.list.SelectedRecord().value().title, "Letter 131");
}

TYPED_TEST(RowListTest, TheRowsFollowTheSizeOfTheWindow) {
    auto& page = *this->page_;
    const auto resize = [&](float height) {
        // The first child is the window in both layouts: the scroll view around the LoopList on
        // one page, the ListView's own node on the other.
        page.Owner().Child(0)->SetSize({600, height});
        this->player_.Frames(2);
    };
    page.Refresh(Scroll::ToEnd);
    // Eight rows of 100 fit into 850, so Letters 142 to 149 must all show. The window of 350
    // needed far fewer rows, so more have to appear.
    resize(850);
    EXPECT_TRUE(this->player_.Sees(Saying("Letter 142")));
    EXPECT_TRUE(this->player_.Sees(Saying("Letter 149")));

    resize(250);
    page.list.ScrollTo(0);
    EXPECT_TRUE(this->player_.Sees(Saying("Letter 100")));
    // In a window of 250 the third row is cut in half, and Letter 103 would start at 300, below
    // the edge.
    EXPECT_FALSE(this->player_.Sees(Saying("Letter 103")));
    page.list.ScrollTo(49);
    this->player_.Tap(Saying("Letter 149"));
    EXPECT_EQ(page.list.Selected(), 149);
}

} // namespace
} // namespace game
