/*
 * Turns a received frame into a typed message and passes it to the handler registered for it. Add
 * fills two tables, and DispatchEvent reads both: the first translates a request's id into that of
 * its response, the second finds prototype and handler. Registration therefore has to come before
 * the first frame.
 */
#include "net/connection/ProtocolDispatcher.h"

#include "engine/base/Log.h"
#include "framework/base/EventManager.h"
#include "net/Registration.h"
#include "net/RequestFailed.h"

namespace game {
namespace {

/// A response without a result always means success.
bool IsRefusal(const Message& response) {
    const auto* result = response.GetDescriptor()->FindFieldByName("result");
    return result && response.GetReflection()->GetInt32(response, result) != 0;
}

} // namespace

void ProtocolDispatcher::Regist() { Registration::Instance().Run(); }

void ProtocolDispatcher::DispatchEvent(const ReadMessage& message) {
    const auto response = reqToRes_.find(message.Code);
    const auto key = response == reqToRes_.end() ? message.Code : response->second;
    const auto found = events_.find(key);
    if (found == events_.end()) return log::Error("DispatchEvent Error Code : {} => {}", message.Code, key);

    const auto binding = found->second;
    const std::unique_ptr<Message> decoded(binding->prototype.New());
    // A plain payload is read where it lies.
    messages::Decode(message.ZipFlag ? std::string_view(message.Payload()) : message.Stream, *decoded);
    // Only a frame that came under a request's id is tested. The notification goes out first, and
    // the handler still gets the refused message.
    if (response != reqToRes_.end() && IsRefusal(*decoded)) EventManagerEx::Instance().PostNotification(kRequestFailed);
    binding->handler(*decoded);
}

void ProtocolDispatcher::Add(std::uint32_t code, const Message& prototype, std::uint32_t sCode,
                             std::function<void(const Message&)> handler) {
    if (events_.contains(code)) log::Error("Repeat Regist Event : {}<{}>", prototype.GetTypeName(), code);
    // With code 20 and sCode 10, frames of id 10 and of id 20 both reach this handler.
    // UnRegistEvent and Clear leave the entry in place.
    if (sCode) reqToRes_[sCode] = code;
    events_[code] = std::make_shared<const Binding>(Binding{prototype, std::move(handler)});
}

} // namespace game
