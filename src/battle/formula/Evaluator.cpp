/*
 * Computes a formula by running the steps that ParsedFormula makes of it over a stack of numbers.
 * Operands and calls give a Value, operators take their numbers from the stack, and the last
 * number left becomes the result text. Variables are filled in while the steps run and not while
 * the text is parsed, so a kept parse stays right when their values change. Functions get the
 * evaluator itself and may call evaluate again, which is why the kept formula and the depth are
 * handled with care there.
 */
#include "battle/formula/Evaluator.h"

#include <charconv>
#include <cmath>
#include <numbers>

#include "engine/base/Hold.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace game::Tarnex::Evalator {
namespace {

using namespace EvaluationConstants;

/// Functions and resolvers may evaluate formulas that call them again.
constexpr int kMaxDepth = 64;

std::optional<double> ReadNumber(std::string_view text) {
    if (text.find(',') != text.npos) return {}; // ParseNumber would read "1,5" as 15
    return engine::ParseNumber<double>(text);
}

// Fixed notation keeps exponents out, so a result can be put into another formula as it is.
std::string NumberText(double number) {
    if (number == 0) return "0"; // these two have no sign
    if (std::isnan(number)) return "nan";
    char text[400]; // the smallest numbers have 324 decimals
    return {text, std::to_chars(text, std::end(text), number, std::chars_format::fixed).ptr};
}

double WithUnary(const Operator* op, double number) { return op ? op->unary(number) : number; }

std::string WithoutUnary(const Operator* op, std::string quoted) {
    // A quoted text has no number to work on, so a sign before it is an error, although the text
    // counts as 0 beside a binary operator.
    if (op) throw EvaluationError("Invalid operand for unary operator.");
    return quoted;
}

/// Runs a function or a resolver. What it throws goes on as an error of the formula, with the same message.
template <class Callback>
auto CallOut(Callback callback) {
    // What isn't derived from std::exception passes through unchanged.
    try {
        return callback();
    } catch (const std::exception& error) {
        std::throw_with_nested(EvaluationError(error.what()));
    }
}

} // namespace

std::string Evaluator::evaluate(std::string_view expression) {
    // Stops a function that keeps evaluating its own call before the program's stack runs out.
    if (depth_ == kMaxDepth) throw EvaluationError(kInvalidExpression);
    const Hold nesting(depth_);
    // Taken out while it runs, since a function may evaluate another text meanwhile.
    ParsedFormula formula = std::move(previous_);
    // Does nothing when the text and the quote are those of the kept formula. When this or Run
    // throws, the formula isn't put back into previous_.
    formula.Parse(expression, quoteCharacter_, functions_);
    std::string result = Run(formula);
    // Replaces whatever nested evaluations have left there, so the outer text is the one that is
    // remembered.
    previous_ = std::move(formula);
    return result;
}

void Evaluator::putVariable(std::string_view variableName, std::string variableValue) {
    CheckName(variableName);
    // emplace leaves an existing value as it is, so a failed call changes nothing.
    if (!GetVariables().emplace(variableName, std::move(variableValue)).second)
        throw EvaluationError(fmt::format("There is already a variable with name equal to \"{}\".", variableName));
}

Evaluator::Variables& Evaluator::GetVariables() {
    // Variables given through SetVariables beforehand stay as they are: "E" and "PI" aren't added
    // to them.
    if (!variables_) variables_ = Variables{{"E", NumberText(std::numbers::e)}, {"PI", NumberText(std::numbers::pi)}};
    return *variables_;
}

std::string Evaluator::GetVariableValue(std::string_view variableName) {
    // The copy of the pointer keeps the resolver alive even if it sets another one during the
    // call.
    if (const auto resolver = variableResolver_)
        if (auto value = CallOut([&] { return resolver->ResolveVariable(variableName); })) return *std::move(value);
    const Variables& variables = GetVariables();
    if (const auto found = variables.find(variableName); found != variables.end()) return found->second;
    throw EvaluationError(fmt::format("Can not resolve variable with name equal to \"{}\".", variableName));
}

std::string Evaluator::ReplaceVariables(std::string_view expression) {
    std::string result;
    for (size_t open; (open = expression.find(OPEN_VARIABLE)) != expression.npos;) {
        result += expression.substr(0, open);
        expression.remove_prefix(open + OPEN_VARIABLE.size());
        const size_t close = expression.find(CLOSED_VARIABLE);
        // The index counts in the text with values already filled in: for "#{A}+#{B" with A as 100
        // it is 4, the length of "100+".
        if (close == expression.npos)
            throw EvaluationError(fmt::format("A variable has not been closed (index={}).", result.size()));
        const std::string_view name = expression.substr(0, close);
        CheckNameOf("variable", name);
        result += GetVariableValue(name);
        expression.remove_prefix(close + CLOSED_VARIABLE.size());
    }
    result += expression;
    return result;
}

void Evaluator::SetQuoteCharacter(char quoteCharacter) {
    if (quoteCharacter != SINGLE_QUOTE && quoteCharacter != DOUBLE_QUOTE)
        throw EvaluationError("Invalid quote character.");
    quoteCharacter_ = quoteCharacter;
}

bool Evaluator::isExpressionString(std::string_view expressionString) const {
    if (expressionString.find(quoteCharacter_) == expressionString.npos) return false;
    // Without the check of the size, a lone quote would pass as both the opening and the closing
    // one.
    if (expressionString.size() > 1 && expressionString.starts_with(quoteCharacter_) &&
        expressionString.ends_with(quoteCharacter_))
        return true;
    throw EvaluationError("Invalid use of quotes.");
}

std::string Evaluator::Run(const ParsedFormula& formula) {
    SmallStack<double> numbers;
    for (const Step& step : formula.Steps()) {
        if (step.kind == Step::Kind::Binary) {
            // The right operand was pushed last and must be popped first: for "8-2" the stack
            // holds 8, 2 and the result is 6.
            const double right = numbers.Pop(), left = numbers.Pop();
            numbers.Push(step.op->binary(left, right));
        } else if (step.kind == Step::Kind::Unary) {
            numbers.Push(step.op->unary(numbers.Pop()));
        } else {
            Value value = step.kind == Step::Kind::Call ? ValueOfCall(formula, step) : ValueOfOperand(formula, step);
            // A text that is the whole formula is returned with its quotes. In a longer formula
            // its number 0 goes on the stack instead.
            if (formula.Steps().size() == 1 && !value.quoted.empty()) return std::move(value.quoted);
            numbers.Push(value.number);
        }
    }
    return NumberText(numbers.Pop());
}

Evaluator::Value Evaluator::ValueOfOperand(const ParsedFormula& formula, const Step& step) {
    const std::string_view written = formula.Text(step.text);
    // A plain number is done here, without a search for variables or quotes.
    if (const auto number = ReadNumber(written)) return {WithUnary(step.op, *number)};

    std::string text = ReplaceVariables(written);
    if (isExpressionString(text)) return {.quoted = WithoutUnary(step.op, std::move(text))};
    // The value of a variable has to be a number or a quoted text by itself. One like "2+3" isn't
    // computed and ends in the error below.
    if (const auto number = ReadNumber(text)) return {WithUnary(step.op, *number)};

    if (formula.Steps().size() == 1) engine::log::Error("Expression is invalid. Expression={}", text);
    if (step.isLeftOperand) engine::log::Error("Expression is invalid.Expression={}", text);
    throw EvaluationError(kInvalidExpression);
}

Evaluator::Value Evaluator::ValueOfCall(const ParsedFormula& formula, const Step& step) {
    // Looked up again, because a kept parse may be older than the present functions. The index is
    // that of the "(", one before the arguments.
    const auto function = FindFunction(functions_, formula.Text(step.text), step.arguments.start - 1);
    const std::string arguments = ReplaceVariables(formula.Text(step.arguments));
    const FunctionResult result = CallOut([&] { return function->Execute(*this, arguments); });
    // The quotes make the result equal to a text written in the formula, so the same rules hold
    // for it in Run.
    if (result.Type() == FunctionResult::FUNCTION_RESULT_TYPE_STRING)
        return {.quoted = WithoutUnary(step.op, quoteCharacter_ + result.GetResult() + quoteCharacter_)};
    if (const auto number = ReadNumber(result.GetResult())) return {WithUnary(step.op, *number)};
    throw EvaluationError(kInvalidExpression);
}

} // namespace game::Tarnex::Evalator
