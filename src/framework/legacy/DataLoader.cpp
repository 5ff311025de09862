#include "framework/legacy/DataLoader.h"

#include "framework/util/GeneralUtil.h"

namespace game::Tarnex::DataHandler {
namespace {

/// An escape that means nothing here stays, and so do the halves of a character beyond 16 bits.
std::string Unescaped(std::string_view text) {
    constexpr std::string_view kLetters = "abefnrtv", kMeanings = "\a\b\x1B\f\n\r\t\v";
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '\\' || i + 1 == text.size()) {
            plain += text[i];
            continue;
        }
        const char sign = text[++i];
        const auto code = sign == 'u' ? ParseNumber<std::uint16_t>(text.substr(i + 1, 4), 16) : std::nullopt;
        if (code && (*code < 0xD800 || *code > 0xDFFF)) {
            utf8::Append(plain, *code);
            i += 4;
        } else if (const auto letter = kLetters.find(sign); letter != kLetters.npos) {
            plain += kMeanings[letter];
        } else {
            if (std::isalnum(static_cast<unsigned char>(sign))) plain += '\\';
            plain += sign;
        }
    }
    return plain;
}

/// JSON wants no bare line breaks or tabs inside its strings, but Unescaped leaves them there.
std::string WithControlsEscaped(std::string_view text) {
    std::string json;
    bool inString = false, escaped = false;
    for (const char letter : text) {
        if (letter == '"' && !escaped) inString = !inString;
        escaped = letter == '\\' && !escaped;
        if (inString && static_cast<unsigned char>(letter) < ' ')
            json += fmt::format("\\u{:04x}", int{letter});
        else
            json += letter;
    }
    return json;
}

} // namespace

Json DataLoaderBase::ParseFile(const files::Path& file) const {
    const auto text = GeneralUtil::ReadText(file);
    Json content = Parse(Unescaped(text));
    // A sound file with \" in a string is one only as it stands.
    return content.is_null() ? Parse(text) : content;
}

Json DataLoaderJson::Parse(std::string_view text) const {
    return ReadJson<Json>(WithControlsEscaped(text)).value_or(nullptr);
}

} // namespace game::Tarnex::DataHandler
