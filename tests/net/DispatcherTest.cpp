/*
 * Checks how server messages get to models and players. Postman's Regist binds message types to
 * methods or result texts, Registration runs such functions in DispatcherOrder, and a received
 * message then changes Mailbox, adds a note or shows a toast.
 */
#include "NetTest.h"
#include "framework/base/DataModel.h"
#include "net/Dispatcher.h"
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
        // Unlike Answer, AnyAnswer calls its method for failures too, besides showing their text.
        AnyAnswer<pb::ResBuyGold>(&Postman::Bought, {{1, "NO_DIAMONDS"}});
    }
    void Bought(const pb::ResBuyGold& answer) { notes.push_back(std::to_string(answer.result())); }
    Texts notes;
};

class DispatcherTest : public NetTest {
protected:
    DispatcherTest() {
        Postman::Join(DispatcherOrder::Mail);
        server_.Connect();
    }
};

TEST_F(DispatcherTest, RegistrationKeepsItsOrderAndCanBeRepeated) {
    auto& notes = Postman::Instance().notes;
    Registration::Instance().Join(DispatcherOrder::ActivityTrial2, [&] { notes.push_back("last"); });
    Registration::Instance().Join(DispatcherOrder::Login, [&] { notes.push_back("first"); });
    notes.clear();
    // The functions joined in another order than they run. An empty log shows that the reset
    // removed the old handlers first, since a second registration is an error.
    net_.ResetDispatcher();
    EXPECT_EQ(notes, (Texts{"first", "postman", "last"}));
    EXPECT_EQ(TakeLog(), "");

    net_.RegistDispatcher<pb::S2CNotifyAddMail>({});
    EXPECT_EQ(TakeLog(), "error: Repeat Regist Event : ProtoNetWorkMessage.S2CNotifyAddMail<12504>\n");
}

TEST_F(DispatcherTest, APushReachesTheModelOfTheDay) {
    server_.Send<pb::S2CNotifyAddMail>("mails {} mails {}");
    EXPECT_EQ(Mailbox::Instance().mails, 2);
    // The binding must look up the current Mailbox for each push; holding on to the old one would
    // leave the new count at 0.
    DataModelManager::Clear();
    server_.Send<pb::S2CNotifyAddMail>("mails {}");
    EXPECT_EQ(Mailbox::Instance().mails, 1);
}

TEST_F(DispatcherTest, SuccessGoesToTheHandlerAndKnownFailuresToThePlayer) {
    // No fields means result 0, a success. Result 1 is known to all four and gives four toasts; 99
    // gives one toast in all, made from the number.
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

} // namespace
} // namespace game
