/*
 * Checks the models that many pages share: the gate that locks pages and their parts, price tags,
 * guards, conditions, rewards, guides and sweeps. Each test loads the table rows it needs, sends
 * the messages of the server itself and then looks at the toasts, the requests or the page. Tests
 * with a page call PreparePage before OpenPage, since the template has to be there when the page
 * is opened.
 */
#include "ModelTest.h"
#include "UITest.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/ConditionCheckManager.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/model/PlayerGuideRequestDispatcher.h"
#include "common/model/Screens.h"
#include "common/model/SystemRequestDispatcher.h"
#include "common/widgets/PriceTag.h"
#include "framework/util/PlayerPreferences.h"
#include "player/model/PlayerDataManager.h"
#include "proto/guide.pb.h"
#include "tables/TableTest.h"

namespace game {
namespace {

class Page_Gated final : public UIBase {
public:
    // The two names must match the nodes of the template in PreparePage. Grouping makes 1000
    // appear as "1,000".
    PriceTag price{this, "Icon", "Amount", {.grouped = true}};
};
ENGINE_COMPONENT(Page_Gated);

class CommonModelsTest : public ModelTest {
protected:
    // Gives an empty reference when the gate refuses the page, which is what the test of the gate
    // relies on.
    static Ref<Page_Gated> OpenPage() {
        UIManagerEx::Instance().OpenUI<Page_Gated>();
        return UIManagerEx::Instance().GetUI<Page_Gated>();
    }
    static void PreparePage() {
        UIManagerEx::Instance().Init();
        AddTestTemplate("Page_Gated", R"([{"name": "Icon", "components": [{"type": "Image"}]},
                                          {"name": "Amount", "components": [{"type": "Text"}]}])");
    }
};

TEST_F(CommonModelsTest, TheGateRefusesAPageAndHidesItsLockedParts) {
    // The first row has a path and locks just that node of the page, the second locks the page as
    // a whole. Types and parameters are paired by their place between the semicolons: level 20 for
    // the first, mission 10010006 for the second.
    Load<ModelConditionCSVData>({
        {{"ModelId", "1"}, {"Page", "Page_Gated"}, {"OperateType", "1"}, {"Path", "Icon"}},
        {{"ModelId", "2"},
         {"Page", "Page_Gated"},
         {"ConditionType", "PLAYER_TO_LEVEL;PASS_MISSION"},
         {"Params", "20;1,10010006"}},
    });
    PreparePage();
    // An empty message means that no model is open yet.
    server_.Send<pb::S2CNotifyModelInit>();
    EXPECT_FALSE(OpenPage());
    EXPECT_EQ(shown_.toasts, Strings{"Reach level 20 first,Win mission 1-6 first"});
    EXPECT_EQ(ModelManager::OpenTxt(pb::SAND_TABLE_MODEL), "Opens at level 20,Opens after mission 1-6");

    // Model 77 is in no row and must do no harm. Model 2 opens the page, while its icon still
    // waits for model 1.
    server_.Send<pb::S2CNotifyModelOpen>("model_id: [77, 2]");
    const auto page = OpenPage();
    ASSERT_TRUE(page);
    EXPECT_FALSE(page->Owner().FindBelow("Icon")->ActiveSelf());
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgWindowShow);
    // The page is already open, so the icon has to appear without the page being opened again.
    server_.Send<pb::S2CNotifyModelOpen>("model_id: 1");
    EXPECT_TRUE(page->Owner().FindBelow("Icon")->ActiveSelf());

    for (const bool hasOpened : {false, true}) {
        // The message at the start of a connection replaces what was open before: both models
        // were, yet after an empty one the page is locked again.
        server_.Send<pb::S2CNotifyModelInit>(hasOpened ? "model_id: 2" : "");
        EXPECT_EQ(ModelManager::Instance().CheckCanOpenPage<Page_Gated>(), hasOpened) << "after a new connection";
    }
}

TEST_F(CommonModelsTest, APriceFollowsWhatThePlayerHasEachTimeItsPageIsOpen) {
    PreparePage();
    const auto amount = OpenPage()->Owner().FindBelow("Amount")->Get<Text>();
    // Must be read before the first price is shown, because a price that is too high changes the
    // colour.
    const Color usual = amount->GetColor();
    for (int opening = 0; opening < 2; ++opening) {
        // 999 is one short of the price of 1000. The next message brings exactly 1000, which is
        // enough, and the tag has to change without another call of Show.
        server_.Send<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_GOLD num: 999 }");
        OpenPage()->price.Show(pb::SPECIAL_GOLD, 1000);
        EXPECT_NE(amount->GetColor(), usual);
        server_.Send<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_GOLD num: 1000 }");
        EXPECT_EQ(amount->GetColor(), usual);
        EXPECT_EQ(amount->GetText(), "1,000");
    }
    EXPECT_EQ(OpenPage()->Owner().FindBelow("Icon")->Get<Image>()->GetSprite()->Name(), "coin");
}

TEST_F(CommonModelsTest, TheFirstGuardThatFailsSpeaks) {
    // Asking for nothing passes, and so does a currency, which needs no room. None of these may
    // leave a toast.
    EXPECT_TRUE(Guards::RoomFor({}) && Guards::RoomForStamina(0) && Guards::RoomFor(Resource().AddSpecail(2, 9)));
    EXPECT_FALSE(Guards::RoomFor(Resource().AddItem(101, 1).AddCard(1001, 1)));
    // The stamina is not asked for once the gold is missing, so there is one toast here. The line
    // above also gives only one, for the card and not for the item.
    EXPECT_FALSE(Guards::Afford({pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, 1}) && Guards::RoomForStamina(9999));
    EXPECT_EQ(shown_.toasts,
              (Strings{LocalizationManager::GetLocalString("CARD_BOX_NOT_EXSIT"), "You don't have enough Gold."}));
}

TEST_F(CommonModelsTest, ConditionsHoldOnlyWhenTheyAreWellFormedAndMet) {
    PlayerDataManager::Instance().Level = 30;
    struct Case {
        Strings names, params;
        bool holds;
    };
    // Level 30 meets "30," in spite of the comma at its end. A name without parameters of its own
    // is passed over, as with GET_UNIT, but the first name needs one, and more parameters than
    // names fail.
    for (const auto& [names, params, holds] : std::vector<Case>{
             {{"PLAYER_TO_LEVEL"}, {"30,"}, true},
             {{"PLAYER_TO_LEVEL"}, {"31"}, false},
             {{"PLAYER_TO_LEVEL"}, {"x"}, false},
             {{"PLAYER_TO_LEVEL"}, {}, false},
             {{"PLAYER_TO_LEVEL"}, {"1", "1"}, false},
             {{"PLAYER_TO_LEVEL", "GET_UNIT"}, {"1"}, true},
             {{"UNIT_LIKING_TO_LEVEL"}, {"4,1,-1"}, true},
             {{"UNIT_LIKING_TO_LEVEL"}, {"4,1"}, false},
             {{"PASS_MISSION"}, {"0,1"}, false},
             {{"PLAYER_LOGIN"}, {"1"}, true},
             {{"NO_SUCH_THING"}, {"1"}, false},
         })
        EXPECT_EQ(ConditionCheckManager::CheckCondition(names, params), holds) << testing::PrintToString(params);
}

TEST_F(CommonModelsTest, ExperiencesAreNoRewardToShow) {
    std::vector<ResourceItems> shown;
    screens::openReward.Set([&](const ResourceItems& items) { shown.push_back(items); });
    // Nothing but experience opens no page at all. The second reward opens it with the item alone,
    // so just one list is recorded.
    CommonRewardManager::Instance().Reward(Resource().AddExperience(1));
    CommonRewardManager::Instance().Reward(Resource().AddExperience(1).AddItem(101, 2));
    EXPECT_EQ(shown, std::vector<ResourceItems>(1, {ResourceItem(pb::RESOURCE_ITEM, 101, 2)}));
}

TEST_F(CommonModelsTest, AGuideIsCompletedOnceWithThoseAppendedToIt) {
    Load<PlayerGuideCSVData>({{{"ID", "1"}, {"Head", "true"}, {"Append", "3;2"}},
                              {{"ID", "2"}, {"Head", "true"}},
                              {{"ID", "3"}, {"Head", "true"}}});
    // Guide 3 is already known to the server, so the report names 1 and 2 although the row appends
    // 3 and 2.
    server_.Send<pb::S2CNotifyPlayerGuideInit>("guides: 3");
    EXPECT_TRUE(PlayerGuideManager::Instance().CheckGuideToFight());
    // The second call must send nothing; otherwise a request would be left over after the one that
    // is taken.
    for (int time = 0; time < 2; ++time) PlayerGuideRequestDispatcher::Instance().FinishStep(1);
    EXPECT_EQ(server_.Take<pb::ReqCompleteGuide>().ShortDebugString(), "guide: 1 guide: 2");
    EXPECT_TRUE(server_.Ids().empty());
    EXPECT_TRUE(PlayerGuideManager::Instance().Steps.empty());

    // The report was lost with the connection.
    server_.Send<pb::S2CNotifyPlayerGuideInit>("guides: 3");
    EXPECT_TRUE(PlayerGuideManager::Instance().Steps.empty());
    // The server knows only guide 3 again, but the client still remembers what it has finished and
    // can send the same report once more.
    PlayerGuideRequestDispatcher::Instance().ReportAgain();
    EXPECT_EQ(server_.Take<pb::ReqCompleteGuide>().ShortDebugString(), "guide: 1 guide: 2");
}

TEST_F(CommonModelsTest, ASweepIsAwaitedAndOnlyItsSuccessIsPosted) {
    int rewarded = 0;
    EventManager::Instance().RegisterEventMsg(SharedEventMsg::SWEEP_MISSION_RETURN, this, [&](const Event& e) {
        rewarded += e.Data<pb::ResSweepMission>().reward().items_size();
    });
    SystemRequestDispatcher::Instance().SendSweep(12, 3);
    EXPECT_EQ(server_.Take<pb::ReqSweepMission>().ShortDebugString(), "source_id: 12 count: 3");
    player_.Wait(0.05);
    EXPECT_TRUE(shown_.masked);
    // Result 3 is a refusal and gives a toast; its reward must not be posted. The second answer
    // has no result, which counts as success, so the sum stays at 1.
    server_.Send<pb::ResSweepMission>("result: 3 reward { items {} }");
    server_.Send<pb::ResSweepMission>("reward { items {} }");
    EXPECT_EQ(rewarded, 1);
    EXPECT_EQ(shown_.toasts, Strings{LocalizationManager::GetLocalString("UI_SWEEP_MISSION_NOT_OPEN")});
}

TEST_F(CommonModelsTest, TheLockOfNewCardsIsStoredWhateverTheResult) {
    // Result 4 is not a success, but the value that comes with it is stored all the same, with 2
    // standing for false.
    server_.Send<pb::ResSetDefaultBindNewCard>("result: 4 bind: false");
    EXPECT_EQ(MiscUtil::GetInt("SETTING_NEW_CARD_LOCKED"), 2);
}

} // namespace
} // namespace game
