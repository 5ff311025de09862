/*
 * Collects what each Feature object registers, and turns it into one shared set of rules on the
 * first call of Rules::All. A Feature made after that call is left out.
 */
#include "server/Rules.h"

#include "engine/base/Text.h"

namespace server {
namespace {

/// By the path of the source, since the order in which the linker puts them is not defined.
auto& Features() {
    // Made on first use, so a Feature in another source can register before this source's own
    // statics are set up.
    static std::multimap<std::string_view, void (*)(Rules&)> features;
    return features;
}

} // namespace

const Rules& Rules::All() {
    static const Rules all = [] {
        Rules rules;
        for (const auto& [path, teach] : Features()) teach(rules);
        return rules;
    }();
    return all;
}

void Rules::Command(std::string_view usage, CommandAction action) {
    // "item ID COUNT" gives three words: the name item, and 2 as the count of numbers.
    const auto words = Split(usage, " ");
    if (!commands.emplace(words.at(0), KnownCommand{std::string(usage), words.size() - 1, action}).second)
        throw std::logic_error("there are two commands " + std::string(words[0]));
}

void Rules::Add(std::uint32_t id, Handler handler) {
    if (!handlers.emplace(id, std::move(handler)).second)
        throw std::logic_error("there are two handlers of " + messages::FromClient(id)->name());
}

Feature::Feature(void (*teach)(Rules&), std::source_location place) {
    const std::string_view path = place.file_name();
    const auto folder = path.rfind("handlers/");
    // Cutting off what precedes handlers/ keeps the order independent of the build folder:
    // /a/handlers/Mail.cpp becomes handlers/Mail.cpp.
    Features().emplace(folder == path.npos ? path : path.substr(folder), teach);
}

} // namespace server
