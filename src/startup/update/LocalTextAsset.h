#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Format.h"
#include "framework/base/Singleton.h"

namespace game {

/// The early texts: the few that are needed before there are tables, out of a file that the program brings along.
class LocalTextAsset final : public Singleton<LocalTextAsset> {
public:
    /// Reads rows of a mark, a key and a text, in which "@" breaks the line. Does nothing once it has texts.
    void LoadData(std::string_view content);
    std::optional<std::string> GetValue(std::string_view key) const;
    /// The next access finds an empty one.
    static void Release() { Forget(); }

private:
    std::map<std::string, std::string, std::less<>> texts_;
};

/// An early text with the values in the places of {0}, {1} and so on. A key without a text reads as itself.
template <class... Values>
std::string EarlyText(std::string_view key, const Values&... values) {
    return Format(LocalTextAsset::Instance().GetValue(key).value_or(std::string(key)), values...);
}

} // namespace game
