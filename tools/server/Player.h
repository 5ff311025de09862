#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "framework/Namespace.h"
#include "net/Messages.h"
#include "tables/rewards/Resource.h"

namespace server {

/// The tables, the messages and the engine's helpers are used by their plain names.
using namespace game;

struct RunningFight;

/// One account's game. Most of it is the pushes that fill a client at the log-in, so what a handler changes in them is
/// there at the next log-in too. A change is not sent by itself: the handler also queues the push that tells of it.
class Player {
public:
    Player() = default;
    Player(const Player& other) { *this = other; }
    /// Copies all but the queued messages. References to records that both have stay valid.
    Player& operator=(const Player& other);

    // --- What is saved -----------------------------------------------------------------------------------------------

    /// The log-in push of this type, such as S2CNotifyMailInit. It is made on first use, and sent from then on.
    template <messages::WithId M>
    M& Get() {
        return static_cast<M&>(Record(*M::descriptor(), ""));
    }
    /// A record of any type that only the server sees, by a name like "guild.chat". It is empty at first.
    template <class M>
    M& Kept(const std::string& name) {
        return static_cast<M&>(Record(*M::descriptor(), name));
    }
    /// A number that only the server sees, by a name like "shop.refreshes.3". It is 0 at first.
    std::int64_t& Counter(const std::string& name) { return counters_[name]; }

    /// An id that no other card, item or mail of this player has.
    std::int64_t NewUid();
    /// A random number from 0 to count - 1. Each new player gets the same series, so tests can be repeated.
    int Roll(int count);

    /// The sum of each kind of deed, by its type followed by its subjects. See Deeds.h.
    std::map<std::vector<int>, std::int64_t> tallies;
    /// The fight that is going on or was settled last. It outlasts a connection, but is not saved.
    std::shared_ptr<const RunningFight> fight;

    // --- Telling the client ------------------------------------------------------------------------------------------

    /// Queues a push and returns it to be filled. It goes out before the response to the current request.
    template <messages::WithId M>
    M& Push() {
        return static_cast<M&>(*outbox.before.emplace_back(std::make_unique<M>()));
    }
    /// Returns the queued push of this type, or a new one. It is for lists, when the client shows a message for each
    /// push.
    template <messages::WithId M>
    M& PushOnce() {
        for (const auto& queued : outbox.before)
            if (auto* const same = dynamic_cast<M*>(queued.get())) return *same;
        return Push<M>();
    }
    /// Adds a push that follows the response.
    template <messages::WithId M>
    M& PushAfter() {
        return static_cast<M&>(*outbox.after.emplace_back(std::make_unique<M>()));
    }

    // --- For the realm -----------------------------------------------------------------------------------------------

    struct Outbox {
        std::vector<std::unique_ptr<Message>> before, after;
        /// All that the current request has cost. A fight that it begins gives that back when it ends without a result.
        Resource paid;
    } outbox;

    /// All that Get has made, in no useful order.
    std::vector<const Message*> LogInPushes() const;
    /// The text of a saved player.
    std::string Save() const;
    /// Throws when the text is damaged.
    static Player Load(std::string_view text);

private:
    Message& Record(const MessageType& type, const std::string& name);

    /// The records by the full name of their type and their own name, which is empty for a log-in push.
    std::map<std::pair<std::string, std::string>, std::unique_ptr<Message>> records_;
    std::map<std::string, std::int64_t> counters_;
};

} // namespace server
