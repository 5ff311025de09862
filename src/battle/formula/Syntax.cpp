/*
 * Looks up operators in formula text and refuses names that would be mistaken for something else
 * in it. FindOperator walks the text against one table of symbols, precedences and functions.
 * CheckName runs the same search, so a new row in the table also forbids its symbol in names.
 */
#include "battle/formula/Syntax.h"

#include <cmath>
#include <exception>
#include <fmt/format.h>

namespace game::Tarnex::Evalator {
namespace {

constexpr double Truth(bool holds) { return holds ? 1 : 0; }
// Fills `binary` for parentheses and "!", so no row has a null there; `unary` can be null and
// needs a test before a call.
constexpr double Zero(double, double) { return 0; }

/// The first that matches wins, so "<=" stands before "<".
constexpr Operator kOperators[] = {
    {"(", 0, Zero},
    {")", 0, Zero},
    {"+", 5, [](double l, double r) { return l + r; }, [](double x) { return x; }},
    {"-", 5, [](double l, double r) { return l - r; }, [](double x) { return -x; }},
    {"*", 6, [](double l, double r) { return l * r; }},
    {"/", 6, [](double l, double r) { return l / r; }},
    {"==", 3, [](double l, double r) { return Truth(l == r); }},
    {"!=", 3, [](double l, double r) { return Truth(l != r); }},
    {"<=", 4, [](double l, double r) { return Truth(l <= r); }},
    {"<", 4, [](double l, double r) { return Truth(l < r); }},
    {">=", 4, [](double l, double r) { return Truth(l >= r); }},
    {">", 4, [](double l, double r) { return Truth(l > r); }},
    {"&&", 2, [](double l, double r) { return Truth(l == 1 && r == 1); }},
    {"||", 1, [](double l, double r) { return Truth(l == 1 || r == 1); }},
    {"!", 0, Zero, [](double x) { return Truth(x != 1); }},
    {"%", 6, [](double l, double r) { return std::fmod(l, r); }},
};

constexpr bool IsDigit(char c) { return c >= '0' && c <= '9'; }

} // namespace

NextOperator FindOperator(std::string_view text, size_t start, char quote) {
    bool quoted = false;
    for (size_t i = start; i < text.size(); ++i) {
        const char c = text[i];
        if (c == quote) quoted = !quoted;
        // No symbol starts with a digit or a dot, so the table need not be searched for them. In
        // "1+2*3" a search from 0 gives "+" at 1, from 2 "*" at 3, and from 4 no operator and
        // index 5.
        if (quoted || IsDigit(c) || c == '.') continue; // most of a formula is numbers
        for (const Operator& op : kOperators)
            if (op.symbol.front() == c && text.substr(i).starts_with(op.symbol)) return {&op, i};
    }
    return {nullptr, text.size()};
}

void CheckName(std::string_view name) {
    using namespace EvaluationConstants;
    const auto has = [name](auto... marks) { return (... || (name.find(marks) != name.npos)); };
    const auto refuse = [](bool wrong, std::string_view what) {
        if (wrong) throw EvaluationError(fmt::format("A variable or function name can not {}.", what));
    };
    if (name.empty()) throw EvaluationError("Variable is empty.");
    refuse(IsDigit(name.front()), "start with a number");
    refuse(has(SINGLE_QUOTE, DOUBLE_QUOTE), "contain a quote character");
    refuse(has(OPEN_BRACE), "contain an open brace character");
    refuse(has(CLOSED_BRACE), "contain a closed brace character");
    refuse(has(POUND_SIGN), "contain a pound sign character");
    // Quotes were refused above, so none can hide an operator from this search.
    refuse(FindOperator(name, 0, SINGLE_QUOTE).op != nullptr, "contain an operator symbol");
    refuse(has('~', '^', FUNCTION_ARGUMENT_SEPARATOR), "contain a special character");
}

void CheckNameOf(std::string_view kind, std::string_view name) {
    try {
        CheckName(name);
    } catch (const EvaluationError&) {
        // Has to be thrown inside the handler, because throw_with_nested attaches the error being
        // handled. The outer text shows the name, the nested one the reason.
        std::throw_with_nested(EvaluationError(fmt::format("Invalid {} name of \"{}\".", kind, name)));
    }
}

} // namespace game::Tarnex::Evalator
