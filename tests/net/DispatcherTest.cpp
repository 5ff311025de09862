#include "NetTest.h"
#include "framework/base/DataModel.h"
#include "framework/base/SharedEventMsg.h"
#include "net/Dispatcher.h"
#include "net/system/ModelDispatcher.h"
#include "net/system/SystemRequestDispatcher.h"
#include "proto/mail.pb.h"
#include "proto/player.pb.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;

struct Mailbox final : DataModel<Mailbox> {
    void Add(const pb::S2CNotifyAddMail& push) { mails += push.mails_size(); }
    void MarkRead() { ++read; }
    int mails = 0, read = 0;
};

struct Postman final : Dispatcher<Postman> {
    void Regist() override {
        notes.push_back("postman");
        Push<pb::S2CNotifyAddMail>(&Mailbox::Add);
        Answer<pb::ResMailRead>(&Mailbox::MarkRead, {{1, "NO_MAIL"}});
        Answer<pb::ResReceiveMail>({{1, "NO_MAIL"}, {3, "NO_ROOM"}});
        Answer<pb::ResReName>(ResultTexts::ByName());
        AnyAnswer<pb::ResBuyGold>(&Postman::Bought, {{1, "NO_DIAMONDS"}});
    }
    void Bought(const pb::ResBuyGold& answer) { notes.push_back(std::to_string(answer.result())); }
    Texts notes;
};

class DispatcherTest : public NetTest {
protected:
    DispatcherTest() {
        Postman::Join(DispatcherOrder::Mail);
        ModelDispatcher::Join(DispatcherOrder::Model);
        SystemRequestDispatcher::Join(DispatcherOrder::System);
        server_.Connect();
    }
};

TEST_F(DispatcherTest, RegistrationKeepsItsOrderAndCanBeRepeated) {
    auto& notes = Postman::Instance().notes;
    Registration::Instance().Join(DispatcherOrder::ActivityTrial2, [&] { notes.push_back("last"); });
    Registration::Instance().Join(DispatcherOrder::Login, [&] { notes.push_back("first"); });
    int pagesShown = 0;
    lockFeaturesOfPage.Set([&](const Event&) { ++pagesShown; });
    notes.clear();
    net_.ResetDispatcher();
    EXPECT_EQ(notes, (Texts{"first", "postman", "last"}));
    EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgWindowShow);
    EXPECT_EQ(pagesShown, 1);
    EXPECT_EQ(TakeLog(), "");

    net_.RegistDispatcher<pb::S2CNotifyAddMail>({});
    EXPECT_EQ(TakeLog(), "error: Repeat Regist Event : ProtoNetWorkMessage.S2CNotifyAddMail<12504>\n");
}

TEST_F(DispatcherTest, APushReachesTheModelOfTheDay) {
    server_.Send<pb::S2CNotifyAddMail>("mails {} mails {}");
    EXPECT_EQ(Mailbox::Instance().mails, 2);
    DataModelManager::Clear();
    server_.Send<pb::S2CNotifyAddMail>("mails {}");
    EXPECT_EQ(Mailbox::Instance().mails, 1);
}

TEST_F(DispatcherTest, SuccessGoesToTheHandlerAndKnownFailuresToThePlayer) {
    for (const auto* fields : {"", "result: 1", "result: 99"}) {
        server_.Send<pb::ResMailRead>(fields);
        server_.Send<pb::ResReceiveMail>(fields);
        server_.Send<pb::ResReName>(fields);
        server_.Send<pb::ResBuyGold>(fields);
    }
    EXPECT_EQ(Mailbox::Instance().read, 1);
    EXPECT_EQ(Postman::Instance().notes, (Texts{"postman", "0", "1", "99"}));
    EXPECT_EQ(shown_.toasts, (Texts{"#NO_MAIL#", "#NO_MAIL#", "#NAME_REPEAT#", "#NO_DIAMONDS#", "#99#"}));
}

TEST_F(DispatcherTest, ASweepIsAwaitedAndOnlyItsSuccessIsPosted) {
    int rewarded = 0;
    EventManager::Instance().RegisterEventMsg(SharedEventMsg::SWEEP_MISSION_RETURN, this, [&](const Event& e) {
        rewarded += e.Data<pb::ResSweepMission>().reward().items_size();
    });
    SystemRequestDispatcher::Instance().SendSweep(12, 3);
    EXPECT_EQ(server_.Take<pb::ReqSweepMission>().ShortDebugString(), "source_id: 12 count: 3");
    Frames(1);
    EXPECT_TRUE(shown_.masked);
    server_.Send<pb::ResSweepMission>("result: 3 reward { items {} }");
    server_.Send<pb::ResSweepMission>("reward { items {} }");
    EXPECT_EQ(rewarded, 1);
    EXPECT_EQ(shown_.toasts, Texts{"#UI_SWEEP_MISSION_NOT_OPEN#"});
}

TEST_F(DispatcherTest, SettingsAndFeaturesAreHandedOn) {
    bool locks = false;
    std::vector<int> open;
    setAutoLock.Set([&](bool bind) { locks = bind; });
    openFeaturesAre.Set([&](const auto& m) { open.assign(m.model_id().begin(), m.model_id().end()); });
    featuresHaveOpened.Set([&](const auto& m) { open.push_back(m.model_id(0)); });
    server_.Send<pb::ResSetDefaultBindNewCard>("result: 4 bind: true");
    server_.Send<pb::S2CNotifyModelInit>("model_id: [1, 2]");
    server_.Send<pb::S2CNotifyModelOpen>("model_id: 110");
    EXPECT_TRUE(locks);
    EXPECT_EQ(open, (std::vector{1, 2, 110}));
}

} // namespace
} // namespace game
