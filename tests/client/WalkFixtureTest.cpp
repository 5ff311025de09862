/*
 * Tries out the helpers of the walk tests themselves, with small pages made for the purpose.
 * Page_Drill gives them rows to scroll, a field to fill and an error to find, while Page_Wall
 * gives them nothing to tap. Tests that use a page enter the city first, then add its template and
 * open it. A helper that cannot do its move throws MoveFailed, and several tests expect just that.
 */
#include <numeric>

#include "UITest.h"
#include "WalkTest.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/login.pb.h"
#include "proto/player.pb.h"
#include "proto/system.pb.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/kit/RowList.h"

namespace game {
namespace {

class Com_DrillRow final : public LoopListItem {
public:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Btn_Take{this, "Btn_Take"};
};
ENGINE_COMPONENT(Com_DrillRow);

/// A long list, a field, and a button that logs an error. Nothing closes it.
class Page_Drill final : public UIBase {
public:
    // No row has the number -1, so a tap on row 0 can be told from no tap at all.
    int taken = -1;
    View<Node> Btn_Fault{this, "Btn_Fault"};

private:
    void OnCreate() override {
        rows_.Bind([](Com_DrillRow& row, int number) { row.Txt_Name->SetText(fmt::format("Row {}", number)); });
        rows_.OnTap(&Com_DrillRow::Btn_Take, [this](int number) { taken = number; });
        std::vector<int> numbers(60);
        std::iota(numbers.begin(), numbers.end(), 0);
        rows_.Show(numbers);
        Tap(Btn_Fault, [] { log::Error("a planted fault"); });
    }

    // A cell is 100 high and the mask around the list 350, so about four of the sixty rows fit at
    // once and the others have to be scrolled to.
    RowList<Com_DrillRow, int> rows_{this, "List", {.cell = {600, 100}}};
};
ENGINE_COMPONENT(Page_Drill);

// Its template is one image over the whole screen without anything to tap, which makes it a dead
// end.
class Page_Wall final : public UIBase {};
ENGINE_COMPONENT(Page_Wall);

class WalkFixtureTest : public WalkTest {
protected:
    // The names in the templates must match those given to the views and the list of the two
    // classes. Both templates are added before the page opens, since its list is made of
    // Com_DrillRow.
    Ref<Page_Drill> OpenDrill() {
        AddTestTemplate("Com_DrillRow", R"([
            {"name": "Txt_Name", "rect": {"delta": [300, 90]}, "components": [{"type": "Text"}]},
            {"name": "Btn_Take", "rect": {"delta": [90, 90], "at": [250, 0]}, "components": [{"type": "Image"}]}])");
        AddTestTemplate("Page_Drill", R"([
            {"rect": {"min": [0, 0], "max": [1, 1]}, "components": [{"type": "Image"}]},
            {"rect": {"delta": [600, 350]},
             "components": [{"type": "Image"}, {"type": "RectMask"}, {"type": "ScrollView", "content": "ref:./List"}],
             "children": [{"name": "List", "components": [{"type": "LoopList"}]}]},
            {"name": "Ipt", "rect": {"delta": [600, 90], "at": [0, 300]},
             "components": [{"type": "Image"}, {"type": "InputField"}]},
            {"name": "Btn_Fault", "rect": {"delta": [90, 90], "at": [-700, -300]}, "components": [{"type": "Image"}]}])");
        return Open<Page_Drill>();
    }
    // Gives the message of the move that failed, or an empty string when all moves went well.
    // Other exceptions pass through and fail the test.
    std::string FindingOfRoaming(int moves) {
        try {
            Roam(moves);
        } catch (const MoveFailed& failure) {
            return failure.what();
        }
        return {};
    }
};

TEST_F(WalkFixtureTest, ThePlayerIsChangedBeforeHeLogsInAndComesBackAfterACut) {
    // The callback edits the player's record on the server before the login, so the name the
    // client holds at the end must have come from there.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifyPlayerInit>().set_nick_name("Changed"); });
    ExpectPage("Page_MainCity");
    CutConnection();
    // One request belongs to the entry and one to the return after the cut.
    EXPECT_EQ(Received<pb::ReqUserLogin>().size(), 2u);
    EXPECT_EQ(PlayerDataManager::Instance().PlayerName, "Changed");
}

TEST_F(WalkFixtureTest, AMoveEndsAfterTheAnswerAndARefusalHoldsOnce) {
    EnterCity("ann");
    std::vector<int> results;
    auto& network = NetworkManager::Instance();
    // The dispatcher in place is taken out first, so that the answers go to the test's own one.
    network.RemoveDispatcher<pb::ResSetDefaultBindNewCard>();
    network.RegistDispatcher<pb::ResSetDefaultBindNewCard>(
        [&](const auto& answer) { results.push_back(answer.result()); });
    const int refusal = 7;
    Refuse<pb::ReqSetDefaultBindNewCard>(refusal);
    for (int times = 0; times < 2; ++times) {
        network.Send(pb::ReqSetDefaultBindNewCard());
        Settle();
    }
    // Two equal requests give 7 and then 0: the refusal is used up by the first of them.
    EXPECT_EQ(results, (std::vector{refusal, 0}));
}

TEST_F(WalkFixtureTest, ListsAreScrolledFieldsAreFilledAndToastsAreRead) {
    EnterCity();
    const auto page = OpenDrill();
    // The last row, one in the middle and the first make the list scroll down and then back up.
    for (const int row : {59, 31, 0}) {
        TapRow("List", Saying(fmt::format("Row {}", row)), "Btn_Take");
        EXPECT_EQ(page->taken, row);
    }
    // The rows run from 0 to 59, so a search for 60 has to give up with an exception instead of
    // scrolling on.
    EXPECT_THROW(ScrollTo("List", Saying("Row 60")), MoveFailed);

    Type("Ipt", "first");
    Type("Ipt", "second");
    // Typing replaces what the field held; appending would give "firstsecond".
    EXPECT_EQ(TextOf("Ipt"), "second");

    DialogTipsMgr::Instance().HurryTemplate(LocalizationManager::GetFormatLocalString("UI_BASIC_ENOUGH_DESC", "Gold"));
    ExpectToast("UI_BASIC_ENOUGH_DESC");
    // The first call has taken the toast, so the same toast cannot satisfy a second one.
    EXPECT_THROW(ExpectToast("UI_BASIC_ENOUGH_DESC"), MoveFailed);
}

TEST_F(WalkFixtureTest, TheRestlessPlayerFindsAnErrorAndTellsHisMoves) {
    EnterCity();
    OpenDrill();
    const auto finding = FindingOfRoaming(50);
    EXPECT_NE(finding.find("a planted fault"), finding.npos) << finding;
    // The finding must name the button as well as the error, so that a reader can repeat the way
    // to it.
    EXPECT_NE(finding.find("Page_Drill/Btn_Fault"), finding.npos) << finding;
}

TEST_F(WalkFixtureTest, TheRestlessPlayerFindsADeadEnd) {
    EnterCity();
    AddTestTemplate("Page_Wall", R"([{"rect": {"min": [0, 0], "max": [1, 1]}, "components": [{"type": "Image"}]}])");
    pages_.OpenUI("Page_Wall");
    EXPECT_NE(FindingOfRoaming(1).find("nothing that takes a touch"), std::string::npos);
}

} // namespace
} // namespace game
