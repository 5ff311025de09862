/*
 * Records what the client asks of its host, and brings calls of the host to their listeners. At
 * first the host is a Recorder, which gives prepared answers, or an empty text where there is
 * none.
 */
#include "engine/device/HostActivity.h"

#include "engine/base/Log.h"

namespace engine {

std::string HostActivity::Recorder::Call(std::string_view method, std::span<const Argument> arguments) {
    // Makes room by dropping the oldest call, so the last kMost remain.
    if (calls.size() == kMost) calls.erase(calls.begin());
    calls.push_back({std::string(method), {arguments.begin(), arguments.end()}});
    const auto answer = answers.find(calls.back().method);
    return answer == answers.end() ? std::string() : answer->second;
}

HostActivity::HostActivity() : host_(std::make_shared<Recorder>()) {}

void HostActivity::CallBack(std::string name, std::string text) {
    // The task owns both texts, and looks for listeners only when it runs, so one added in the
    // meantime is still called.
    Engine::Post([name = std::move(name), text = std::move(text)] {
        auto& callbacks = Get().callbacks_;
        const auto found = callbacks.find(name);
        if (found == callbacks.end() || found->second.Empty()) {
            log::Warning("the host calls {}, which nobody listens to", name);
        } else {
            found->second(text);
        }
    });
}

} // namespace engine
