/*
 * Drives lists on pages that have no layout of their own, by taps and drags. AddStandIns has to
 * come before Open, for the page and its row types alike. OnCreate binds the rows before Show
 * fills them, and a tap leaves its index in fought for the test to read.
 */
#include "StandInPages.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/kit/RowList.h"
#include "ui/lists/CustomLoopList.h"

namespace game {
namespace {

class Com_Rival final : public LoopListItem {
public:
    View<Image> Img_Head{this, "Img_Head"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Score{this, "Txt_Score"};
    View<Node> Btn_Fight{this, "Btn_Fight"};
};
ENGINE_COMPONENT(Com_Rival);

class Com_Prize final : public UIBase {
public:
    View<Text> Txt_Name{this, "Txt_Name"};
};
ENGINE_COMPONENT(Com_Prize);

class Page_Rivals final : public UIBase {
public:
    RowList<Com_Rival> rivals{this, "List_Rivals", {.cell = {900, 150}}};
    // Two rows share a line and the lines follow each other sideways, so this list scrolls by
    // horizontal drags.
    RowList<Com_Prize> prizes{this, "Tran_Prizes", {.cell = {240, 180}, .perLine = 2, .horizontal = true}};
    View<CustomLoopList> List_Roles{this, "List_Roles"};
    // Means that no row was tapped; 0 would be a valid index.
    int fought = -1;

    void OnCreate() override {
        rivals.Bind([](Com_Rival& row, int index) { row.Txt_Name->SetText(fmt::format("Rival {}", index)); });
        rivals.OnTap(&Com_Rival::Btn_Fight, [this](int index) { fought = index; });
        rivals.Show(100);
        prizes.Bind([](Com_Prize& row, int index) { row.Txt_Name->SetText(fmt::format("Prize {}", index)); });
        prizes.Show(100);
    }
};
ENGINE_COMPONENT(Page_Rivals);

using StandInLists = StandInPages;

TEST_F(StandInLists, ScrollAndHaveRoomForTheirRows) {
    AddStandIns<Page_Rivals, Com_Rival, Com_Prize>();
    const auto page = Open<Page_Rivals>();
    Look("rivals");
    player_.Tap(Ref<Node>(page->rivals.RowAt(2)->Btn_Fight));
    EXPECT_EQ(page->fought, 2);
    EXPECT_EQ(page->prizes.RowAt(0)->Owner().Size(), (Vec2{240, 180}));
    EXPECT_TRUE(page->List_Roles->Content());

    // As far as one cell is high, which takes row 0 out of view.
    player_.Drag(Saying("Rival 3"), {0, 150});
    EXPECT_FALSE(player_.Sees(Saying("Rival 0")));
    player_.Drag(Saying("Prize 7"), {-200, 0});
    EXPECT_FALSE(player_.Sees(Saying("Prize 0")));
    EXPECT_EQ(TakeLog(), "");
}

} // namespace
} // namespace game
