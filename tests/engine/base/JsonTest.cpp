/*
 * Checks how JSON text becomes values and how failures show. ParseJson throws an exception with a
 * readable reason, while ReadJson gives an empty result both for broken text and for a member of
 * the wrong type. The two from_json overloads fill Server and Reply member by member, and Reply's
 * list of servers is read through Server's overload.
 */
#include <chrono>
#include <gtest/gtest.h>

#include "engine/base/Json.h"

namespace engine {
namespace {

struct Server {
    int id = 0;
    bool fresh = false;
};
void from_json(const Json& json, Server& server) { JsonMembers(json).Take("id", server.id).Take("new", server.fresh); }

struct Reply {
    std::int64_t code = -1;
    std::string message = "none";
    std::vector<Server> servers;
};
void from_json(const Json& json, Reply& reply) {
    JsonMembers(json).Take("code", reply.code).Take("msg", reply.message).Take("servers", reply.servers);
}

TEST(JsonTest, MissingMembersKeepTheirDefaults) {
    // Null counts as missing, so the message stays "none"; the empty second server keeps its
    // defaults, and the unknown member "x" is ignored.
    const auto reply =
        ReadJson<Reply>(R"({"code": 9007199254740993, "msg": null, "servers": [{"id": 3}, {}], "x": 1})");
    ASSERT_TRUE(reply);
    EXPECT_EQ(reply->code, 9007199254740993); // more than a double can tell
    EXPECT_EQ(reply->message, "none");
    ASSERT_EQ(reply->servers.size(), 2u);
    EXPECT_EQ(reply->servers[0].id, 3);
    // A number outside the range of int is moved to the nearest end instead of being refused.
    EXPECT_EQ(ReadJson<Server>(R"({"id": 99999999999})")->id, INT_MAX);
    EXPECT_EQ(ReadJson<Server>(R"({"id": -1e300})")->id, INT_MIN);
}

TEST(JsonTest, MalformedTextsGiveNone) {
    for (const std::string text : {"", "{", "[]", "12", "null", R"({"code": "200"})", R"({"msg": 5})",
                                   R"({"servers": [1]})", "{\"msg\": \"\xFF\"}"})
        EXPECT_FALSE(ReadJson<Reply>(text)) << text;
}

TEST(JsonTest, ManySmallObjectsTakeNoLongerThanAsMuchText) {
    std::string text = "[{}";
    for (int i = 0; i < 200000; ++i) text += ",{}";
    const auto begin = std::chrono::steady_clock::now();
    EXPECT_EQ(ParseJson(text + "]").size(), 200001u);
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(20)); // it was minutes
}

TEST(JsonTest, OnlyBracketsOutsideOfTextsCountAsNested) {
    const std::string brackets(300, '[');
    // The first element is an escaped quote. A depth count that took it for the end of the text
    // would see the 300 brackets as nesting.
    EXPECT_EQ(ParseJson(R"(["\"" , ")" + brackets + R"("])")[1], brackets);
}

TEST(JsonTest, WhatIsWrongIsTold) {
    const std::pair<std::string, std::string_view> cases[]{
        {"{\"a\":\n1,}", "parse error at line 2, column 3: "},
        // Once read, walking through it would run out of stack.
        {std::string(200000, '[') + std::string(200000, ']'), "nested too deep"},
    };
    for (const auto& [text, reason] : cases) {
        try {
            ParseJson(text);
            ADD_FAILURE() << reason;
        } catch (const std::exception& error) {
            EXPECT_TRUE(std::string_view(error.what()).starts_with(reason)) << error.what();
        }
    }
}

} // namespace
} // namespace engine
