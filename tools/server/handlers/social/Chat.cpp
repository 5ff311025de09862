/*
 * Delivers the player's chat lines and lets made-up people answer them. SendChat chooses by
 * channel: a personal line is echoed and may get a reply, a guild line goes to SayInGuild, and a
 * local line is followed by one from somebody present. The replies come from kSmallTalk in turn.
 */
#include "engine/base/Text.h"
#include "proto/chat.pb.h"
#include "proto/friends.pb.h"
#include "server/Handler.h"
#include "server/handlers/guild/Guilds.h"
#include "server/services/People.h"

namespace server {
namespace {

constexpr int kLongestChatLine = 200;
constexpr const char* kSmallTalk[] = {
    "Good to hear from you!", "Have you been up the tower yet? The view is worth every step.",
    "I am saving my gems for the next draw.",
    "The ferry was late again, so I spent the morning on the pier and counted the lanterns. There are forty-one."};

const char* NextSmallTalk(Player& player) {
    // The counter only grows and the remainder picks the line: with four lines, the fifth answer
    // is the first line again. Personal and local chat share the counter.
    return kSmallTalk[player.Counter("chat.answers")++ % std::size(kSmallTalk)];
}

/// The echo of the player's own line names the player as both sender and receiver.
void SayToPlayer(Player& player, std::int64_t senderId, const std::string& content) {
    auto& line = player.PushAfter<pb::S2CNotifyChatContent>();
    line.set_type(pb::CHANNEL_TYPE_PERSONAL);
    line.set_content(content);
    line.set_sender_id(senderId);
    line.set_receiver_id(Profile(player).player_id());
    line.set_time(Now());
}

void SayInHarbour(Player& player, const Person& sender, const std::string& content) {
    auto& line = player.Push<pb::S2CNotifyLocalChatContent>();
    line.set_content(content);
    line.set_time(Now());
    Describe(sender, line.mutable_sender());
}

void SomebodySpeaks(Player& player) {
    std::vector<const Person*> present;
    // A lastSeen of 0 counts as present. At least one such person has to exist, because the pick
    // below indexes the list unchecked.
    for (const auto& person : MadeUpPeople())
        if (person.lastSeen == 0) present.push_back(&person);
    SayInHarbour(player, *present[player.Roll(static_cast<int>(present.size()))], NextSmallTalk(player));
}

void SendChat(Player& player, const pb::ReqSendChat& request, pb::ResSendChat& response) {
    Require(utf8::Count(request.content()) <= kLongestChatLine, response.YOUR_CONTENT_TOO_LONG);
    // A channel type without a case here sends nothing.
    switch (request.type()) {
        case pb::CHANNEL_TYPE_PERSONAL:
            // Called for its check alone: the receiver has to be on the friend list, but the
            // record found is not used.
            Need(Find(player.Get<pb::S2CNotifyFriendInit>().mutable_friends(), &pb::MsgFriendInfo::uid, request.uid()),
                 response.PLAYER_NOT_YOUR_FRIEND);
            SayToPlayer(player, Profile(player).player_id(), request.content());
            // The echo is pushed before the reply, so the two keep their order. A friend who is
            // not present, or is not among the people FindPerson knows, stays silent.
            if (const auto* person = FindPerson(request.uid()); person && person->lastSeen == 0)
                SayToPlayer(player, person->id, NextSmallTalk(player));
            return;
        case pb::CHANNEL_TYPE_GUILD:
            return SayInGuild(player, request.content(), response.YOU_NOT_IN_GUILD);
        case pb::CHANNEL_TYPE_LOCAL:
            SayInHarbour(player, PersonOf(player), request.content());
            return SomebodySpeaks(player);
    }
}

const Feature kChat([](Rules& rules) {
    rules.Answer(SendChat);
    rules.Command("gossip LINES", [](Player& player, const Rules::Numbers& numbers) {
        // One command brings at most 1000 lines, and a number of 0 or less brings none.
        for (int line = 0; line < std::min(numbers[0], 1000); ++line) SomebodySpeaks(player);
    });
});

} // namespace
} // namespace server
