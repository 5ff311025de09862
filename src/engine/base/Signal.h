#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/base/Log.h"

namespace engine {

/// Signal::Add returns a token, with which the handler can be taken away again. An old token does nothing.
using Token = std::uint64_t;

/// A slot that holds several handlers. A call works on the handlers as they were at its start and skips those removed
/// meanwhile; handlers may add, remove, clear and even destroy the signal. A handler that throws is logged, the rest
/// run.
template <class... Args>
class Signal {
public:
    using Handler = std::function<void(Args...)>;

    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;
    ~Signal() { Clear(); }

    Token Add(Handler handler) {
        entries_.push_back(std::make_shared<Entry>(++lastToken_, std::move(handler), std::function<bool()>()));
        return lastToken_;
    }

    /// The handler falls silent when its owner (anything that turns false, like a Ref) is gone. It is dropped
    /// when the next one with an owner is added, so a signal doesn't grow with owners that come and go.
    template <class Owner>
    Token Add(const Owner& owner, Handler handler) {
        const auto before = entries_; // see entries_
        std::erase_if(entries_, [](const auto& entry) { return entry->Orphaned(); });
        entries_.push_back(
            std::make_shared<Entry>(++lastToken_, std::move(handler), [owner] { return static_cast<bool>(owner); }));
        return lastToken_;
    }

    void Remove(Token token) {
        const auto before = entries_; // see entries_
        std::erase_if(entries_, [token](const auto& entry) {
            if (entry->token != token) return false;
            entry->removed = true;
            return true;
        });
    }

    /// Puts this handler in the place of all others.
    Token Set(Handler handler) {
        Clear();
        return Add(std::move(handler));
    }

    void Clear() {
        for (const auto& entry : entries_) entry->removed = true;
        std::exchange(entries_, {});
    }

    /// Handlers whose owner is gone don't count.
    bool Empty() const {
        for (const auto& entry : entries_)
            if (!entry->Orphaned()) return false;
        return true;
    }

    void operator()(Args... args) const {
        if (entries_.empty()) return;
        const auto snapshot = entries_;
        for (const auto& entry : snapshot) {
            if (entry->removed || entry->Orphaned()) continue;
            Fenced("handler", [&] { entry->handler(args...); });
        }
    }

private:
    struct Entry {
        Entry(Token t, Handler h, std::function<bool()> a) : token(t), handler(std::move(h)), alive(std::move(a)) {}
        bool Orphaned() const { return alive && !alive(); }

        Token token;
        Handler handler;
        std::function<bool()> alive;
        bool removed = false;
    };
    /// What takes entries out keeps them until the list is whole again, since what a handler holds may use the signal
    /// as it goes.
    std::vector<std::shared_ptr<Entry>> entries_;
    Token lastToken_ = 0;
};

} // namespace engine
