#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Numbers.h"
#include "framework/Namespace.h"
#include "proto/common.pb.h"

namespace ProtoNetWorkMessage {

template <class E>
concept Enumeration = google::protobuf::is_proto_enum<E>::value;

/// The name of the member, or the digits of a number that has none.
template <Enumeration E>
std::string EnumName(E value) {
    const auto* member = google::protobuf::GetEnumDescriptor<E>()->FindValueByNumber(value);
    return member ? member->name() : std::to_string(value);
}

/// Finds a member by its exact name, or by any number.
template <Enumeration E>
std::optional<E> ParseEnum(std::string_view text) {
    const auto* member = google::protobuf::GetEnumDescriptor<E>()->FindValueByName(std::string(engine::Trimmed(text)));
    const auto number = member ? member->number() : engine::ParseNumber<int>(text);
    if (!number) return {};
    return static_cast<E>(*number);
}

} // namespace ProtoNetWorkMessage

namespace game {

/// The messages and their enumerations. Many members have short names, so they are always written with it: pb::HP.
namespace pb = ProtoNetWorkMessage;

} // namespace game
