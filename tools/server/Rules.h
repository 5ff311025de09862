#pragma once
#include <functional>
#include <source_location>

#include "server/Player.h"

namespace server {

struct Deed;

/// What the features have taught the server. A feature adds to it through a Feature object.
class Rules {
public:
    /// The rules of all features in the program.
    static const Rules& All();

    // --- Messages ----------------------------------------------------------------------------------------------------

    /// Handles a request with `void(Player&, const pb::ReqX&, pb::ResX&)`. The response is sent when the handler
    /// returns, with the code of success. A message can have only one handler.
    void Answer(auto handler) { AddAnswer(+handler); }
    /// Handles a notice, which has no response, with `void(Player&, const pb::C2SX&)`.
    void Hear(auto handler) { AddNotice(+handler); }

    using Numbers = std::vector<int>;
    using CommandAction = void (*)(Player&, const Numbers&);
    /// Adds a game-master command. The usage is its name and a word for each number that it takes: "item ID COUNT".
    void Command(std::string_view usage, CommandAction action);

    // --- The life of a player. What these push is dropped, since the log-in that follows tells everything ------------

    using Step = void (*)(Player&);
    /// Early steps give what other features build on: the level, cards, items, roles and passed missions.
    enum When { Early, Normal };
    /// Sets up every new player.
    void Newcomer(Step step, When when = Normal) { newcomer[when].push_back(step); }
    /// Takes the account "veteran" far into the game, after all steps for a newcomer.
    void Veteran(Step step, When when = Normal) { veteran[when].push_back(step); }
    /// Runs before the first log-in of each later day, and at midnight for those who are playing. The place to reset
    /// daily counts.
    void NewDay(Step step) { newDay.push_back(step); }
    /// Runs before each log-in, and at midnight. The place to set times, so that nothing of a saved player expires.
    void LogIn(Step step) { logIn.push_back(step); }

    /// Runs before each log-in, and all the time for those who are playing, who are sent what it pushes. It waits for
    /// the end of a fight. The place to end what has a deadline.
    void Watch(Step step) { watch.push_back(step); }

    /// Is told of all that any handler reports. See Deeds.h.
    using Observer = void (*)(Player&, const Deed&);
    void Observe(Observer observer) { observers.push_back(observer); }

    // --- What was added ----------------------------------------------------------------------------------------------

    /// The response is null for a notice.
    using Handler = std::function<void(Player&, const Message& request, Message* response)>;
    struct KnownCommand {
        std::string usage;
        size_t numbers = 0;
        CommandAction action = nullptr;
    };
    std::map<std::uint32_t, Handler> handlers;
    std::map<std::string, KnownCommand, std::less<>> commands;
    std::map<When, std::vector<Step>> newcomer, veteran;
    std::vector<Step> newDay, logIn, watch;
    std::vector<Observer> observers;

private:
    template <class Request, class Response>
    void AddAnswer(void (*handler)(Player&, const Request&, Response&)) {
        static_assert(messages::RequestIdOf(Response::ID) == Request::ID, "this response answers another request");
        Add(Request::ID, [handler](Player& player, const Message& request, Message* response) {
            handler(player, static_cast<const Request&>(request), static_cast<Response&>(*response));
        });
    }
    template <class Notice>
    void AddNotice(void (*handler)(Player&, const Notice&)) {
        Add(Notice::ID, [handler](Player& player, const Message& notice, Message*) {
            handler(player, static_cast<const Notice&>(notice));
        });
    }
    void Add(std::uint32_t id, Handler handler);
};

/// Stands once in each source of handlers/, at namespace scope. Features add their rules in the order of their paths.
///
///     const Feature kMail([](Rules& rules) { rules.Answer(ReadMail); });
class Feature {
public:
    explicit Feature(void (*teach)(Rules&), std::source_location place = std::source_location::current());
};

/// Ends a handler. All changes to the player are undone, the queued pushes are dropped, and the response has only the
/// code.
struct Refusal {
    int code = 0;
};
[[noreturn]] inline void Refuse(int code) { throw Refusal{code}; }

/// Refuses unless the condition holds.
inline void Require(bool condition, int code) {
    if (!condition) Refuse(code);
}

/// Returns what a look-up has found, or refuses: `auto& card = Need(FindCard(player, uid), response.CARD_NOT_EXSIT)`.
template <class T>
T& Need(T* found, int code) {
    Require(found != nullptr, code);
    return *found;
}

} // namespace server
