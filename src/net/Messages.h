#pragma once
#include <cstdint>
#include <google/protobuf/message.h>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "tables/Protocol.h"

namespace game {

using Message = google::protobuf::Message;
using MessageType = google::protobuf::Descriptor;

/// What holds for all classes of proto/.
namespace messages {

/// A message that travels by itself, unlike a record.
template <class M>
concept WithId = requires { M::ID; };

/// The id of the request that a response answers: its own, with one exception.
constexpr std::uint32_t RequestIdOf(std::uint32_t responseId) {
    constexpr std::uint32_t kReqBatchFetterUp = 11233, kResBatchFetterUp = 11234;
    return responseId == kResBatchFetterUp ? kReqBatchFetterUp : responseId;
}

/// Required fields that were not set are written too, with their defaults: the peer may refuse a message without them.
std::string Encode(const Message& message);
/// Required fields that are missing read as their defaults. Throws when the bytes are no message.
void Decode(std::string_view payload, Message& into);
template <class M>
M Decode(std::string_view payload) {
    M message;
    Decode(payload, message);
    return message;
}

// These are for programs that learn the type while they run. They return null when they find nothing.

std::span<const MessageType* const> All();
/// Returns the id of a message, or 0 for a record.
std::uint32_t IdOf(const MessageType& type);
/// Finds a message by its name without the package: "ReqUserLogin".
const MessageType* Named(std::string_view name);
/// The request or notice with that id.
const MessageType* FromClient(std::uint32_t id);
/// The response or push with that id.
const MessageType* FromServer(std::uint32_t id);
const MessageType* ResponseTo(const MessageType& request);
std::unique_ptr<Message> Make(const MessageType& type);

} // namespace messages
} // namespace game
