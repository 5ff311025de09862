/*
 * Turns the XML of a behaviour tree into nested functions. Reader walks the nodes from the root
 * down, and each node becomes a step that holds the steps of its children, so running the root
 * runs the tree. Names, arguments and numbers of nodes are checked while reading, and a mistake
 * throws before anything runs. The steps own copies of what they need and don't refer to the XML,
 * the Reader or the map of operations.
 */
#include "engine/behavior/BehaviorTree.h"

#include <algorithm>
#include <fmt/format.h>
#include <pugixml.hpp>
#include <ranges>
#include <stdexcept>

#include "engine/base/Numbers.h"

namespace engine {
namespace {

using Step = BehaviorStep;

/// No sound tree is nested deeper.
constexpr int kDeepest = 100;

struct Comparison {
    std::string_view name;
    bool (*passes)(int answer, int value);
};
// The answer of the node comes first and the value from the XML second, so less="3" passes for 2
// and fails for 3.
constexpr Comparison kComparisons[]{
    {"is", [](int a, int b) { return a == b; }},    {"not", [](int a, int b) { return a != b; }},
    {"less", [](int a, int b) { return a < b; }},   {"more", [](int a, int b) { return a > b; }},
    {"least", [](int a, int b) { return a >= b; }}, {"most", [](int a, int b) { return a <= b; }}};

class Reader {
public:
    Reader(std::string_view xml, const BehaviorOperations& operations) : xml_(xml), operations_(operations) {}

    Step Read() const {
        pugi::xml_document document;
        const auto result = document.load_buffer(xml_.data(), xml_.size());
        if (!result) throw std::invalid_argument(result.description());
        const auto root = document.document_element();
        if (root.next_sibling()) Fail(root.next_sibling(), "a tree has one root");
        return ReadNode(root, 0);
    }

private:
    [[noreturn]] void Fail(const pugi::xml_node& node, std::string_view what) const {
        // The line is one more than the line breaks before the node. An unknown offset is negative
        // and counts as the start of the text.
        const auto before = xml_.substr(0, static_cast<size_t>(std::max<ptrdiff_t>(node.offset_debug(), 0)));
        throw std::invalid_argument(fmt::format("line {}: {}", std::ranges::count(before, '\n') + 1, what));
    }

    Step ReadNode(const pugi::xml_node& node, int depth) const {
        // The root has depth 0, so 100 levels pass and the next one throws. This bounds the
        // recursion both of reading and of running the tree.
        if (depth == kDeepest) Fail(node, "nested too deep");
        const std::string_view kind = node.name();
        if (kind == "call") return ReadCall(node);
        // Children are read before the kind of this node is checked, so a mistake further inside
        // is the one reported.
        auto steps = ReadChildren(node, depth);
        const auto need = [&](size_t least, size_t most) {
            if (steps.size() < least || steps.size() > most)
                Fail(node, fmt::format("wrong number of nodes in {}", kind));
        };
        const auto succeeds = [](const Step& step) { return step() != 0; };
        // Stops at the first child that fails, and the later ones don't run. Without children a
        // sequence succeeds and a selector fails.
        if (kind == "sequence") return [=, all = std::move(steps)] { return std::ranges::all_of(all, succeeds); };
        if (kind == "selector") return [=, all = std::move(steps)] { return std::ranges::any_of(all, succeeds); };
        if (kind == "not") {
            need(1, 1);
            return [step = steps[0]] { return step() == 0; };
        }
        if (kind == "compare") {
            need(1, 1);
            return Compare(node, steps[0]);
        }
        if (kind == "if-else") {
            need(2, 3);
            // Fills in the missing branch with a step that succeeds, so that the step below can
            // count on three.
            if (steps.size() == 2) steps.emplace_back([] { return 1; });
            return [all = std::move(steps)] { return all[0]() ? all[1]() : all[2](); };
        }
        Fail(node, fmt::format("there is no node \"{}\"", kind));
    }

    std::vector<Step> ReadChildren(const pugi::xml_node& node, int depth) const {
        std::vector<Step> steps;
        for (const auto& child : node.children()) steps.push_back(ReadNode(child, depth + 1));
        return steps;
    }

    Step ReadCall(const pugi::xml_node& node) const {
        const auto& operation = OperationOf(node);
        std::vector<int> arguments;
        const std::string_view list = node.attribute("args").value();
        // A missing or empty list has no parts, which suits an operation without arguments; "3,0"
        // gives 3 and 0.
        for (const auto part : std::views::split(list, ',')) {
            const auto number = ParseNumber<int>(std::string_view(part.begin(), part.end()));
            if (!number) Fail(node, "only whole numbers can be arguments");
            arguments.push_back(*number);
        }
        // The call made by BehaviorAgent reads its arguments by index without looking at their
        // number, so it must be right here.
        if (arguments.size() != operation.arguments)
            Fail(node, fmt::format("{} takes {} arguments", node.attribute("name").value(), operation.arguments));
        return [call = operation.call, arguments] { return call(arguments); };
    }

    const BehaviorOperation& OperationOf(const pugi::xml_node& call) const {
        const std::string_view name = call.attribute("name").value();
        const auto found = operations_.find(name);
        if (found == operations_.end()) Fail(call, fmt::format("the agent has no operation \"{}\"", name));
        return found->second;
    }

    Step Compare(const pugi::xml_node& node, const Step& answer) const {
        std::vector<std::pair<Comparison, int>> tests;
        for (const auto& attribute : node.attributes()) {
            const auto* known = std::ranges::find(kComparisons, attribute.name(), &Comparison::name);
            if (known == std::end(kComparisons))
                Fail(node, fmt::format("there is no comparison \"{}\"", attribute.name()));
            tests.emplace_back(*known, ValueOf(node, attribute.value()));
        }
        if (tests.empty()) Fail(node, "nothing to compare with");
        // The node inside runs once per run, however many tests there are, because its answer is
        // taken when the inner function is created. With least="2" most="5" an answer of 4 passes
        // and 6 fails. The plain answer counts here, so is="0" succeeds on a 0 that would be a
        // failure elsewhere.
        return [answer, tests] {
            return std::ranges::all_of(
                tests, [value = answer()](const auto& test) { return test.first.passes(value, test.second); });
        };
    }

    /// A number, or the name of one by which the operation inside may answer.
    int ValueOf(const pugi::xml_node& compare, std::string_view text) const {
        if (const auto number = ParseNumber<int>(text)) return *number;
        // Names are known only when the node directly inside is a call. Around any other node,
        // only numbers work.
        if (const auto inner = compare.child("call")) {
            const auto& names = OperationOf(inner).names;
            if (const auto found = names.find(text); found != names.end()) return found->second;
        }
        Fail(compare, fmt::format("\"{}\" is no value to compare with", text));
    }

    // Both are only borrowed, so the text and the map must last until Read returns.
    std::string_view xml_;
    const BehaviorOperations& operations_;
};

} // namespace

BehaviorStep ReadBehaviorTree(std::string_view xml, const BehaviorOperations& operations) {
    return Reader(xml, operations).Read();
}

} // namespace engine
