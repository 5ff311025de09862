#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/formula/Syntax.h"

/// The ways to teach an evaluator more than it knows by itself.
namespace game::Tarnex::Evalator {

class Evaluator;

class FunctionResult {
public:
    static constexpr int FUNCTION_RESULT_TYPE_NUMERIC = 0, FUNCTION_RESULT_TYPE_STRING = 1;

    FunctionResult(std::string result, int type) : result_(std::move(result)), type_(type) {
        if (type != FUNCTION_RESULT_TYPE_NUMERIC && type != FUNCTION_RESULT_TYPE_STRING)
            throw EvaluationError("Invalid function result type.");
    }

    const std::string& GetResult() const { return result_; }
    int Type() const { return type_; }

private:
    std::string result_;
    int type_;
};

/// What a formula calls as name(arguments).
class Function {
public:
    virtual ~Function() = default;
    virtual std::string GetName() const = 0;
    /// Gets the text between the parentheses, with variables replaced but not evaluated. It may use the evaluator.
    virtual FunctionResult Execute(Evaluator& evaluator, std::string_view arguments) = 0;
};
using Functions = std::map<std::string, std::shared_ptr<Function>, std::less<>>;

/// Functions that are given to an evaluator together.
class FunctionGroup {
public:
    virtual ~FunctionGroup() = default;
    virtual std::string GetName() const = 0;
    virtual std::vector<std::shared_ptr<Function>> GetFunctions() const = 0;
    virtual void Load(Evaluator& evaluator) = 0;
    virtual void Unload(Evaluator& evaluator) = 0;
};

/// Is asked for the value of a variable before the evaluator looks at its own.
class VariableResolver {
public:
    virtual ~VariableResolver() = default;
    virtual std::optional<std::string> ResolveVariable(std::string_view variableName) = 0;
};

} // namespace game::Tarnex::Evalator
