/*
 * Walks the table of messages and checks that ids, names and request-response pairs agree, then
 * that encoding fills in what a strict protobuf peer demands. Further tests decode hand-written
 * bytes to settle what happens on absent or cut-off input. The last one covers the end at which a
 * list of integers grows.
 */
#include "FakeServer.h"
#include "net/Messages.h"
#include "net/connection/CommonData.h"
#include "proto/battle.pb.h"
#include "proto/items.pb.h"
#include "proto/system.pb.h"

namespace game {
namespace {

TEST(MessagesTest, EveryMessageIsLinkedAndEveryRequestHasItsResponse) {
    int withId = 0;
    for (const MessageType* type : messages::All()) {
        const auto id = messages::IdOf(*type);
        if (!id) continue;
        SCOPED_TRACE(type->name());
        ++withId;
        EXPECT_TRUE(messages::FromClient(id) == type || messages::FromServer(id) == type);
        if (!type->name().starts_with("Req")) continue;
        const MessageType* response = messages::ResponseTo(*type);
        ASSERT_TRUE(response);
        EXPECT_EQ(messages::RequestIdOf(messages::IdOf(*response)), id);
    }
    // A lower bound, so that messages may be added, while a table that lost its entries can't pass
    // with an empty loop.
    EXPECT_GE(withId, 704);
    EXPECT_FALSE(messages::FromServer(11302));
    EXPECT_FALSE(messages::Named("ReqNothing"));
}

TEST(MessagesTest, EveryEmptyMessageIsWrittenSoThatAStrictPeerAcceptsIt) {
    for (const MessageType* type : messages::All()) {
        const auto message = messages::Make(*type);
        EXPECT_TRUE(message->ParseFromString(messages::Encode(*message))) << type->name();
    }
}

TEST(MessagesTest, RequiredFieldsAreFilledInListsAndRecordsButOptionalOnesStayOut) {
    const auto sent = FakeServer::Parse<pb::S2CNotifyItemInit>("info { uid: 5 equip { level: 2 } } info {}");
    EXPECT_EQ(messages::Decode<pb::S2CNotifyItemInit>(messages::Encode(sent)).ShortDebugString(),
              "info { uid: 5 def_id: 0 num: 0 create_time: 0 equip { level: 2 exp: 0 bind: false role_id: 0 } } "
              "info { uid: 0 def_id: 0 num: 0 create_time: 0 } box_num: 0");
}

TEST(MessagesTest, AnEmptyResponseIsASuccessAndAnUnknownCodeIsNot) {
    using Response = pb::ResSetDefaultBindNewCard;
    EXPECT_EQ(messages::Decode<Response>("").result(), Response::SUCCESS);
    // The byte 08 announces field 1 as a number and 07 is its value, so the result comes out as 7.
    EXPECT_EQ(messages::Decode<Response>("\x08\x07").result(), 7);
    // Here the announced number is cut off, which has to throw instead of passing for a success.
    EXPECT_THROW(messages::Decode<Response>("\x08"), std::runtime_error);
}

TEST(CommonDataTest, AListGrowsAtItsEnd) {
    ListData<CommonIntData> list;
    for (const int value : {3, 1}) list.Add({value});
    EXPECT_EQ(list.dataList.back().value, 1);
}

} // namespace
} // namespace game
