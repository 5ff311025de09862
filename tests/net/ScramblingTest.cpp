/*
 * Shows how the client masks payloads: a session key turns the masking on for the first bytes, and
 * Start turns it off again.
 */
#include "FakeServer.h"
#include "GameTest.h"
#include "net/connection/NetClient.h"
#include "net/http/NetWorkConfig.h"

namespace game {
namespace {

using ScramblingTest = GameTest;

std::string Converted(NetClient& client, std::string payload) {
    client.CovertData(payload);
    return payload;
}

TEST_F(ScramblingTest, OnlyTheStartOfAPayloadIsScrambledAndOnlyUntilTheNextStart) {
    FakeServer server;
    NetClient client;
    EXPECT_EQ(Converted(client, "payload"), "payload");

    client.SetSessionKey("ab", 3);
    const auto shared = NetWorkConfig::SCRAMBLING_KEY;
    const char even = 'a' ^ shared[0], odd = 'b' ^ shared[1];
    // Zero bytes show the bare mask, as 0 ^ m is m. The key of two letters repeats, so byte 2 has
    // the mask of byte 0, and the length of 3 leaves byte 3 alone.
    EXPECT_EQ(Converted(client, std::string(4, 0)), (std::string{even, odd, even, 0}));
    // The same mask applied twice cancels out, which needs it to begin anew with the second call.
    EXPECT_EQ(Converted(client, Converted(client, "x")), "x");

    client.Start("fake", 1);
    EXPECT_EQ(Converted(client, "payload"), "payload");
    for (const auto& [key, length] : {std::pair("", 3), {"ab", 0}, {"ab", -1}}) {
        client.SetSessionKey(key, length);
        EXPECT_EQ(Converted(client, "payload"), "payload");
    }
}

} // namespace
} // namespace game
