#include "pack/Mentions.h"

#include <algorithm>
#include <cstring>
#include <optional>

namespace pack {
namespace {

/// Stands for the place of an argument where keys are written in pairs of a code and a key, {1, "MAIL_NOT_EXSIT"}.
constexpr int kInPairs = -1;

/// The functions that take the key of a text, and which of their arguments it is.
constexpr std::pair<std::string_view, int> kKeyTakers[] = {{"Toast", 0},
                                                           {"FixedToast", 0},
                                                           {"GetLocalString", 0},
                                                           {"GetFormatLocalString", 0},
                                                           {"SetTextDesc", 1},
                                                           {"SetFormatTextDesc", 1},
                                                           {"Need", 1},
                                                           {"Afford", 1},
                                                           {"Answer", kInPairs},
                                                           {"AnyAnswer", kInPairs},
                                                           {"ToastResult", kInPairs},
                                                           {"ResultTexts", kInPairs}};

bool IsWordLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// Reads the tokens of C++ code: words, literals with their quotes, and single signs. Comments are skipped.
class Tokens {
public:
    explicit Tokens(std::string_view code) : rest_(code) {}

    /// Empty at the end.
    std::string_view Next() {
        for (;;) {
            Take(rest_.find_first_not_of(" \t\r\n"));
            if (!rest_.starts_with("//") && !rest_.starts_with("/*")) return Take(TokenLength());
            Take(EndOf(rest_[1] == '/' ? "\n" : "*/"));
        }
    }
    std::string_view Peek() const { return Tokens(*this).Next(); }

private:
    std::string_view Take(size_t length) {
        const auto taken = rest_.substr(0, length);
        rest_.remove_prefix(taken.size());
        return taken;
    }
    size_t EndOf(std::string_view mark) const { return std::min(rest_.find(mark, 2), rest_.size()) + mark.size(); }

    size_t TokenLength() const {
        if (rest_.empty()) return 0;
        if (rest_.starts_with("R\"(")) return EndOf(")\"");
        const char first = rest_.front();
        size_t end = 1;
        if (first == '"' || first == '\'') {
            while (end < rest_.size() && rest_[end] != first && rest_[end] != '\n') end += rest_[end] == '\\' ? 2 : 1;
            return end + 1;
        }
        const bool number = std::isdigit(static_cast<unsigned char>(first));
        while (IsWordLetter(first) && end < rest_.size() &&
               (IsWordLetter(rest_[end]) || (number && rest_[end] == '\'')))
            ++end;
        return end;
    }

    std::string_view rest_;
};

/// An opening bracket whose closing one is still to come.
struct Bracket {
    /// Which argument is a key, if it is that of a call that takes one.
    std::optional<int> keyAt;
    int argument = 0;
};

bool IsOneOf(std::string_view token, std::string_view signs) {
    return token.size() == 1 && signs.find(token.front()) != signs.npos;
}

/// Whether a literal between these two tokens is a key: the whole argument, or a whole branch of a condition there.
bool IsKey(const std::vector<Bracket>& open, std::string_view before, std::string_view after) {
    if (open.empty()) return false;
    if (open.back().keyAt == open.back().argument) return IsOneOf(before, "(,?:") && IsOneOf(after, "),:");
    const bool endsPair = open.back().argument == 1 && before == "," && after == "}";
    return endsPair && open.size() > 1 && open.back().keyAt == kInPairs;
}

} // namespace

std::vector<std::string_view> TextsOfMember(std::string_view json, std::string_view member) {
    const std::string quoted = '"' + std::string(member) + '"';
    std::vector<std::string_view> texts;
    while (const void* found = memmem(json.data(), json.size(), quoted.data(), quoted.size())) {
        json.remove_prefix(static_cast<size_t>(static_cast<const char*>(found) - json.data()) + quoted.size());
        const auto start = json.find_first_not_of(": \t\r\n");
        if (start == json.npos || json[start] != '"') continue;
        texts.push_back(json.substr(start + 1, json.find('"', start + 1) - start - 1));
    }
    return texts;
}

std::vector<KeyInCode> TextKeysInCode(std::string_view code) {
    std::vector<KeyInCode> keys;
    const auto isNamed = [&](const auto& taker) {
        return memmem(code.data(), code.size(), taker.first.data(), taker.first.size()) != nullptr;
    };
    if (std::ranges::none_of(kKeyTakers, isNamed)) return keys;

    std::vector<Bracket> open;
    // Set from the name of a function up to its bracket, over its template arguments or the name of a variable.
    std::optional<int> called;
    Tokens tokens(code);
    for (std::string_view before, token; !(token = tokens.Next()).empty(); before = token) {
        if (IsOneOf(token, "({[")) {
            // Pairs lie in braces within the call, but not in the body of a lambda there.
            const bool inPairs =
                token == "{" && IsOneOf(before, "({,") && !open.empty() && open.back().keyAt == kInPairs;
            open.push_back({inPairs ? kInPairs : called});
            called.reset();
        } else if (IsOneOf(token, ")}]")) {
            if (!open.empty()) open.pop_back();
            called.reset();
        } else if (IsOneOf(token, ",;")) {
            if (!open.empty()) ++open.back().argument;
            called.reset();
        } else if (token.front() == '"') {
            if (token.size() > 2 && IsKey(open, before, tokens.Peek()))
                keys.push_back({std::string(token.substr(1, token.size() - 2)),
                                1 + static_cast<int>(std::count(code.data(), token.data(), '\n'))});
        } else if (const auto taker = std::ranges::find(kKeyTakers, token, &std::pair<std::string_view, int>::first);
                   taker != std::end(kKeyTakers) && (taker->second == kInPairs || tokens.Peek() == "(")) {
            called = taker->second;
        }
    }
    return keys;
}

} // namespace pack
