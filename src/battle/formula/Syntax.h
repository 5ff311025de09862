#pragma once
#include <array>
#include <cstddef>
#include <memory_resource>
#include <stdexcept>
#include <string_view>
#include <vector>

/// What formulas are made of: operators, names and a few marks.
namespace game::Tarnex::Evalator {

/// All that is wrong with a formula. Where another error led to it, that one is nested.
struct EvaluationError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
inline constexpr char kInvalidExpression[] = "Expression is invalid.";

namespace EvaluationConstants {
inline constexpr std::string_view OPEN_VARIABLE = "#{", CLOSED_VARIABLE = "}";
inline constexpr char SINGLE_QUOTE = '\'', DOUBLE_QUOTE = '"', OPEN_BRACE = '{', CLOSED_BRACE = '}', POUND_SIGN = '#',
                      FUNCTION_ARGUMENT_SEPARATOR = ',';
} // namespace EvaluationConstants

namespace EvaluationHelper {
constexpr bool isSpace(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\f' || c == '\r'; }
} // namespace EvaluationHelper

/// An operator or a parenthesis. Truth is exactly 1: any other number is false.
struct Operator {
    std::string_view symbol;
    int precedence;
    double (*binary)(double left, double right);
    double (*unary)(double operand) = nullptr; ///< null when it cannot stand before an operand
};

struct NextOperator {
    const Operator* op; ///< null when there is none
    size_t index;       ///< then the length of the text
    bool Is(std::string_view symbol) const { return op && op->symbol == symbol; }
};
/// Finds the first operator from `start` on that is not between quotes.
NextOperator FindOperator(std::string_view text, size_t start, char quote);

/// Throws when no variable or function can have this name.
void CheckName(std::string_view name);
/// Checks a name that stands in a formula, and throws with a message that shows it. The kind is "variable" or
/// "function".
void CheckNameOf(std::string_view kind, std::string_view name);

/// A stack that asks for no memory until it is deeper than any usual formula makes it.
template <class T>
class SmallStack {
public:
    SmallStack() { items_.reserve(kUsualDepth); }

    size_t Size() const { return items_.size(); }
    bool Empty() const { return items_.empty(); }
    const T& Top() const { return items_.back(); }
    void Push(T item) { items_.push_back(item); }
    /// An empty stack gives T{}.
    T Pop() {
        if (Empty()) return {};
        const T top = Top();
        items_.pop_back();
        return top;
    }

private:
    static constexpr size_t kUsualDepth = 16;
    alignas(T) std::array<std::byte, kUsualDepth * sizeof(T)> room_;
    std::pmr::monotonic_buffer_resource memory_{room_.data(), room_.size()};
    std::pmr::vector<T> items_{&memory_};
};

} // namespace game::Tarnex::Evalator
