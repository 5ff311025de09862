#pragma once
#include <string>
#include <string_view>
#include <vector>

/// What files name, found without parsing them: every packing asks this of all layouts and all sources.
namespace pack {

/// Returns the texts that a member of this name has anywhere in a JSON file.
std::vector<std::string_view> TextsOfMember(std::string_view json, std::string_view member);

struct KeyInCode {
    std::string key;
    int line;
    bool operator==(const KeyInCode&) const = default;
};

/// Returns the keys of texts that C++ code writes as literals where a key is expected. content/README.md lists those
/// places.
std::vector<KeyInCode> TextKeysInCode(std::string_view code);

} // namespace pack
