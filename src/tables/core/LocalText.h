#pragma once
#include <string>

#include "framework/Namespace.h"

namespace game {

/// A column that holds a key of the localisation table, and reads as the text of that key. "0" stays "0".
class LocalText {
public:
    LocalText() = default;
    explicit LocalText(std::string key) : key_(std::move(key)) {}

    const std::string& Key() const { return key_; }
    std::string Text() const;
    operator std::string() const { return Text(); }

private:
    std::string key_;
};

} // namespace game
