#pragma once
#include <functional>
#include <map>
#include <memory>

#include "net/Frame.h"
#include "net/Messages.h"

namespace game {

/// Turns a frame into its message and calls the one handler of its id. Handlers may add and remove handlers.
class ProtocolDispatcher {
public:
    /// Lets all dispatchers that have joined (net/Dispatcher.h) register their handlers.
    void Regist();

    /// `sCode` is the id of the request that M answers, or 0. A second handler for an id is logged and wins.
    template <class M>
    void RegistEvent(std::uint32_t code, std::function<void(const M&)> callBack, std::uint32_t sCode) {
        Add(code, M::default_instance(), sCode, [handler = std::move(callBack)](const Message& message) {
            if (handler) handler(static_cast<const M&>(message));
        });
    }
    void UnRegistEvent(std::uint32_t code) { events_.erase(code); }
    /// Removes all handlers.
    void Clear() { events_.clear(); }

    /// An id without a handler is logged. Throws when the payload is damaged, and what the handler throws.
    void DispatchEvent(const ReadMessage& message);
    /// Whether this is the id of a request whose response was ever registered.
    bool CheckWait(std::uint32_t code) const { return reqToRes_.contains(code); }

private:
    struct Binding {
        const Message& prototype;
        std::function<void(const Message&)> handler;
    };
    void Add(std::uint32_t code, const Message& prototype, std::uint32_t sCode,
             std::function<void(const Message&)> handler);

    /// Shared, since a handler may remove itself.
    std::map<std::uint32_t, std::shared_ptr<const Binding>> events_;
    std::map<std::uint32_t, std::uint32_t> reqToRes_;
};

} // namespace game
