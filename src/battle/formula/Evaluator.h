#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "battle/formula/Function.h"
#include "battle/formula/ParsedFormula.h"

namespace game::Tarnex::Evalator {

/// Computes formulas like "1200*0.25 > #{PI} && !0": numbers, operators, parentheses, variables, calls of functions
/// and quoted texts, which count as 0 beside an operator. Whatever fails throws an EvaluationError.
///
/// Making one costs nothing. One that is kept parses a repeated text once, and uses its memory again for the next.
class Evaluator {
public:
    using Variables = std::map<std::string, std::string, std::less<>>;

    /// A whole number has no point, so a comparison gives "1" or "0". Other numbers have the digits that it takes to
    /// read them back exactly; a division by 0 gives "inf", "-inf" or "nan".
    std::string evaluate(std::string_view expression);

    /// Throws when the name is not valid, or taken.
    void putVariable(std::string_view variableName, std::string variableValue);
    /// Holds "E" and "PI" at first.
    Variables& GetVariables();
    void SetVariables(Variables variables) { variables_ = std::move(variables); }
    const std::shared_ptr<VariableResolver>& GetVariableResolver() const { return variableResolver_; }
    void SetVariableResolver(std::shared_ptr<VariableResolver> resolver) { variableResolver_ = std::move(resolver); }
    /// Asks the resolver first, and then looks among the variables.
    std::string GetVariableValue(std::string_view variableName);
    /// Puts its value in place of each "#{name}". What the values hold is not replaced in turn.
    std::string ReplaceVariables(std::string_view expression);

    /// Holds no function at first.
    Functions& GetFunctions() { return functions_; }
    void SetFunctions(Functions functions) { functions_ = std::move(functions); }
    /// Calls may stand in the arguments of calls; it is for the outer function to evaluate them.
    bool GetProcessNestedFunctions() const { return true; }

    char GetQuoteCharacter() const { return quoteCharacter_; }
    /// Takes the single or the double quote.
    void SetQuoteCharacter(char quoteCharacter);
    /// Returns whether the text stands between quotes. Throws when it doesn't but has a quote in it.
    bool isExpressionString(std::string_view expressionString) const;

    /// Throws when no variable or function can have this name.
    static void IsValidName(std::string_view name) { CheckName(name); }

private:
    using Step = ParsedFormula::Step;
    /// A quoted text is the number 0.
    struct Value {
        double number = 0;
        std::string quoted{};
    };

    std::string Run(const ParsedFormula& formula);
    Value ValueOfOperand(const ParsedFormula& formula, const Step& step);
    Value ValueOfCall(const ParsedFormula& formula, const Step& step);

    char quoteCharacter_ = EvaluationConstants::SINGLE_QUOTE;
    std::optional<Variables> variables_; ///< made on first use: the formulas of fights have none
    std::shared_ptr<VariableResolver> variableResolver_;
    Functions functions_;
    ParsedFormula previous_;
    int depth_ = 0; ///< how many evaluations are under way, one inside the other
};

} // namespace game::Tarnex::Evalator
