#pragma once
#include <google/protobuf/unknown_field_set.h>

namespace game {

/// Whether the server has sent a number in an enumeration field that no member has. Such a field reads as its default.
bool HasUnnamedValue(const auto& message, int fieldNumber) {
    const google::protobuf::UnknownFieldSet& unknown = message.unknown_fields();
    for (int i = 0; i < unknown.field_count(); ++i)
        if (unknown.field(i).number() == fieldNumber) return true;
    return false;
}

} // namespace game
