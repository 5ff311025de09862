#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "battle/formula/Function.h"
#include "battle/formula/Syntax.h"

namespace game::Tarnex::Evalator {

/// A formula as steps on a stack of numbers: "1+2*3" is 1, 2, 3, *, +. Neither making nor running them recurses, so
/// parentheses may nest to any depth.
class ParsedFormula {
public:
    /// A piece of the text. Unlike a view it stays right when the formula is moved.
    struct Span {
        size_t start = 0, length = 0;
    };
    struct Step {
        enum class Kind {
            Operand, ///< pushes what `text` stands for
            Call,    ///< pushes what the function named `text` makes of `arguments`
            Binary,  ///< joins the two topmost numbers; one that is missing is 0
            Unary,   ///< changes the topmost number
        };
        Kind kind;
        const Operator* op = nullptr; ///< for an operand or a call, the unary operator before it, if any
        Span text{}, arguments{};
        bool isLeftOperand = false;
    };

    /// Does nothing when this is what it holds already. Throws what is wrong with the form of the text.
    void Parse(std::string_view text, char quote, const Functions& functions);

    /// After the last of them exactly one value is on the stack.
    const std::vector<Step>& Steps() const { return steps_; }
    std::string_view Text(Span span) const { return std::string_view(text_).substr(span.start, span.length); }

private:
    std::string text_;
    char quote_ = 0; ///< 0 while the steps are not those of the text
    std::vector<Step> steps_;
};

/// Throws when there is none of this name. The index is that of the parenthesis of the call.
std::shared_ptr<Function> FindFunction(const Functions& functions, std::string_view name, size_t index);

} // namespace game::Tarnex::Evalator
