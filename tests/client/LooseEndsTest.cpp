// Finds what one part of the client counts on and no other part does, by a pass over the sources: ports that nobody
// sets, events that nobody posts, requests that the local server does not know.
#include <algorithm>
#include <cctype>
#include <gtest/gtest.h>
#include <set>
#include <string_view>

#include "Sources.h"
#include "net/Messages.h"
#include "server/Rules.h"

namespace {

using Names = std::set<std::string, std::less<>>;

// The cast matters: std::isalnum is undefined for a negative char, which a byte beyond ASCII can
// be.
bool IsWord(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; }

// The result points into the text, which has to outlive it. It is empty if the character at the
// start belongs to no word.
std::string_view WordAt(std::string_view text, size_t start) {
    const auto end = std::find_if_not(text.begin() + static_cast<std::ptrdiff_t>(start), text.end(), IsWord);
    return text.substr(start, static_cast<size_t>(end - text.begin()) - start);
}

// Walks back from the end, which itself is left out: in "onBack.Set(" with the end at the dot, the
// result is "onBack".
std::string_view WordBefore(std::string_view text, size_t end) {
    size_t start = end;
    while (start > 0 && IsWord(text[start - 1])) --start;
    return text.substr(start, end - start);
}

/// Calls back with the place behind each occurrence of `mark`.
void ForEachAfter(std::string_view text, std::string_view mark, const std::function<void(size_t)>& look) {
    for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + mark.size())) look(at + mark.size());
}

std::string WithoutComments(std::string_view text) {
    std::string code;
    while (!text.empty()) {
        const auto comment = text.find("//");
        code += text.substr(0, comment);
        const auto end = comment == text.npos ? text.npos : text.find('\n', comment);
        // Goes on at the line break, not behind it, so the words of two lines do not run together.
        // Without a further comment the text becomes empty and the loop ends.
        text = end == text.npos ? "" : text.substr(end);
    }
    return code;
}

TEST(LooseEndsTest, EveryPortIsSet) {
    // Only the tests and the local server replace the socket.
    Names set{"otherTransport"}, declared;
    ForEachSource([&](const auto&, const std::string& text) {
        const auto code = WithoutComments(text);
        // The place given is behind the five characters of ".Set(", so five back is the dot, and
        // the word before it is the name.
        ForEachAfter(code, ".Set(", [&](size_t at) { set.emplace(WordBefore(code, at - 5)); });
        ForEachAfter(code, "inline Port<", [&](size_t at) {
            // One declaration may name several: "inline Port<void()> first, second;"
            const size_t end = code.find(';', at);
            // Starts behind the last > before the semicolon, which skips nested template
            // arguments. Each step from another character to a word character begins a name.
            for (size_t i = code.rfind('>', end) + 1; i < end; ++i)
                if (IsWord(code[i]) && !IsWord(code[i - 1])) declared.emplace(WordAt(code, i));
        });
    });
    // Guards against a pass that finds nothing, for then the loop below would succeed without a
    // single check.
    EXPECT_GT(declared.size(), 50u);
    for (const auto& port : declared) EXPECT_TRUE(set.contains(port)) << port << " is asked, and nobody answers";
}

/// Whether this mention of an event posts it. All others listen to it.
bool IsPosted(const std::filesystem::path& file, std::string_view code, size_t mention) {
    // Cuts out the statement up to the mention. If no ; or } comes before it, npos + 1 wraps to 0
    // and the text is taken from the start of the file.
    const auto start = code.find_last_of(";}", mention);
    const auto before = code.substr(start + 1, mention - start - 1);
    const auto last = [before](std::initializer_list<std::string_view> words) {
        std::ptrdiff_t place = -1;
        for (const auto word : words)
            if (const auto found = before.rfind(word); found != before.npos)
                place = std::max(place, static_cast<std::ptrdiff_t>(found));
        return place;
    };
    // The nearer word decides: in "WhileOpen(a, [] { Post(b" the event a is heard and b is posted.
    // "atch(" fits Watch( as well as watch(. Both places are equal just when no word occurs (-1),
    // and then the folder of the file decides.
    const auto posts = last({"Post", "Announce("}), listens = last({"WhileOpen", "WhileAlive", "Listen(", "atch("});
    // Models also hand the name to a function that posts it.
    return posts == listens ? file.string().find("/model/") != std::string::npos : posts > listens;
}

TEST(LooseEndsTest, EveryEventThatIsHeardIsPosted) {
    Names events;
    const auto constants = ProjectFile("src/framework/base/SharedEventMsg.h");
    ForEachAfter(constants, "std::string_view ", [&](size_t at) { events.emplace(WordAt(constants, at)); });
    EXPECT_GT(events.size(), 200u);

    // The client is ready for these, but nothing in it has a reason to send them.
    Names posted{"Mgr_HTTP_SERVER_FAIL", "MgrToSDK_SWITCH", "MgrToUI_StoryStart"};
    Names heard;
    ForEachSource([&](const auto& file, const std::string& text) {
        if (file.filename() == "SharedEventMsg.h") return;
        const auto code = WithoutComments(text);
        // One using directive anywhere makes bare names count in the whole file; names behind
        // another scope or right after a quote still do not.
        const bool unqualified = code.find("using namespace SharedEventMsg") != code.npos;
        for (size_t at = 0; at < code.size(); ++at) {
            if (!IsWord(code[at])) continue;
            const auto word = WordAt(code, at);
            const auto scope = std::string_view(code).substr(0, at);
            const bool isEvent = scope.ends_with("SharedEventMsg::") || scope.ends_with("msg::") ||
                                 (unqualified && !scope.ends_with("::") && !scope.ends_with('"'));
            if (isEvent && events.contains(word)) (IsPosted(file, code, at) ? posted : heard).emplace(word);
            // Lands on the character behind the word, which the loop's own step may skip, as no
            // word can begin there.
            at += word.size();
        }
        for (const std::string_view call : {"PostNotification(", "WhileOpen(", "WhileAlive("})
            ForEachAfter(code, call, [&](size_t at) {
                // This is the first character of the first argument, so a quote here means a
                // literal name.
                EXPECT_NE(code[at], '"') << file << " names an event by a text. SharedEventMsg.h has a constant for it";
            });
    });
    EXPECT_GT(heard.size(), 100u);
    for (const auto& event : heard) EXPECT_TRUE(posted.contains(event)) << event << " is heard, and nobody posts it";
}

TEST(LooseEndsTest, TheLocalServerKnowsEveryRequest) {
    Names requests;
    ForEachSource([&](const auto&, const std::string& text) {
        const auto code = WithoutComments(text);
        ForEachAfter(code, "pb::", [&](size_t at) {
            const auto word = WordAt(code, at);
            if (word.starts_with("Req") || word.starts_with("C2S")) requests.emplace(word);
        });
    });
    EXPECT_GT(requests.size(), 150u);

    const auto& handlers = server::Rules::All().handlers;
    const auto readme = ProjectFile("tools/server/README.md");
    for (const auto& request : requests) {
        // The pool holds the message types linked into this program, under their full names with
        // the package. An unknown name gives null, and the ASSERT then ends the test before the
        // pointer is followed.
        const auto* type =
            google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName("ProtoNetWorkMessage." + request);
        ASSERT_TRUE(type) << request;
        // The backticks make the match exact: a mention of ReqBuyGold does not stand for ReqBuy.
        EXPECT_TRUE(handlers.contains(game::messages::IdOf(*type)) || readme.find('`' + request + '`') != readme.npos)
            << request << " has no handler, and the server's README doesn't say why it needs none";
    }
}

} // namespace
