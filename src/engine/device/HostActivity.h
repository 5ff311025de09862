#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Signal.h"

namespace engine {

/// The program of the phone around the client: it logs players on, takes payments, and more. The client calls it by
/// method names and is called back by names. What is said may be secret, so nothing of it is ever logged.
class HostActivity : public System {
public:
    using Argument = std::variant<bool, int, std::int64_t, float, double, std::string>;

    /// The program around the client. A phone's start-up code sets it; without it a Recorder takes the calls.
    class Host {
    public:
        virtual ~Host() = default;
        /// Returns what the method returns, as text; empty when it returns nothing.
        virtual std::string Call(std::string_view method, std::span<const Argument> arguments) = 0;
    };

    /// Stands in for a host where there is none: keeps the calls for tests and gives the answers that it was told.
    class Recorder final : public Host {
    public:
        struct Record {
            std::string method;
            std::vector<Argument> arguments;
        };
        std::string Call(std::string_view method, std::span<const Argument> arguments) override;

        /// The last calls, at most kMost, oldest first.
        static constexpr size_t kMost = 100;
        std::vector<Record> calls;
        std::unordered_map<std::string, std::string> answers;
    };

    static HostActivity& Get() { return Engine::Get().Part<HostActivity>(); }
    HostActivity();
    /// Sets the program around the client.
    void SetHost(std::shared_ptr<Host> host) {
        host_ = std::move(host);
        hasHost_ = true;
    }
    bool HasHost() const { return hasHost_; }

    template <class... Arguments>
    std::string Call(std::string_view method, Arguments&&... arguments) {
        const std::vector<Argument> all{Argument(std::forward<Arguments>(arguments))...};
        return host_->Call(method, all);
    }

    /// The signal that is called on the main thread when the host calls back by this name. It carries the host's text.
    Signal<const std::string&>& On(const std::string& name) { return callbacks_[name]; }

    /// The host calls this, from any thread. The signal of that name is called in the next frame. A name that nobody
    /// listens to is one warning.
    static void CallBack(std::string name, std::string text = {});

private:
    std::shared_ptr<Host> host_;
    bool hasHost_ = false;
    std::unordered_map<std::string, Signal<const std::string&>> callbacks_;
};

} // namespace engine
