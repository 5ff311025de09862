/*
 * Turns the text of a formula into steps in postfix order, which can be computed with a stack and
 * without parentheses. Parser keeps two stacks meanwhile: operators that wait for their right
 * side, and the steps whose values are still to be used. For "2+3*4" the steps are 2, 3, 4, * and
 * +, since + waits while the tighter * is read. The arguments of a call stay unparsed text. Parse
 * keeps its result, and FindFunction serves both the parser and the later call.
 */
#include "battle/formula/ParsedFormula.h"

#include <fmt/format.h>
#include <utility>

#include "engine/base/Text.h"

namespace game::Tarnex::Evalator {
namespace {

using Step = ParsedFormula::Step;
using enum Step::Kind;

constexpr size_t kUsualSteps = 12;

/// Reads a text from left to right. Operands become steps at once; an operator waits until one follows that binds no
/// tighter.
class Parser {
public:
    Parser(std::string_view text, char quote, const Functions& functions, std::vector<Step>& steps)
        : text_(text), quote_(quote), functions_(functions), steps_(steps) {}

    void Run() {
        while (pos_ < text_.size()) {
            if (EvaluationHelper::isSpace(text_[pos_])) {
                ++pos_;
                continue;
            }
            const NextOperator next = FindOperator(text_, pos_, quote_);
            if (next.index > pos_) ReadOperand(next.index);
            if (next.op) ReadOperator(next);
        }
        while (!waiting_.Empty()) Reduce();
        // One value must remain, the result. A blank text leaves none and "(2)3" leaves two.
        if (values_.Size() != 1) throw EvaluationError(kInvalidExpression);
    }

private:
    struct Waiting {
        const Operator* op;
        const Operator* unary; ///< what stood before a "("
    };

    void ReadOperand(size_t end) {
        const std::string_view operand = engine::Trimmed(text_.substr(pos_, end - pos_));
        // The place is stored as an offset, so Trimmed has to return a part of text_ itself. The
        // step also takes the sign that stood before it.
        Add({Operand, std::exchange(unary_, nullptr), {size_t(operand.data() - text_.data()), operand.size()}});
        afterOperand_ = true;
        pos_ = end;
    }

    void ReadOperator(NextOperator next) {
        pos_ = next.index + next.op->symbol.size();
        // Where no operand came before, a sign is unary: in "2*-3" the minus waits in unary_ for
        // the 3, while in "2-3" it is binary.
        if (next.op->unary && !afterOperand_) {
            if (std::exchange(unary_, next.op))
                throw EvaluationError(fmt::format("Consecutive unary operators are not allowed (index={}).", pos_));
            return;
        }
        // A sign before a "(" goes onto the stack with it, and CloseGroup applies it to the whole
        // group.
        const Operator* unary = std::exchange(unary_, nullptr);
        if (next.Is(")")) return CloseGroup();
        // Reducing at equal precedence too makes operators group from the left: "8-3-2" gives 3
        // and not 7. A waiting "(" must have a lower precedence than the binary operators, or it
        // would be taken for one of them here.
        if (!next.Is("(")) {
            while (!waiting_.Empty() && waiting_.Top().op->precedence >= next.op->precedence) Reduce();
        } else if (afterOperand_) {
            return ReadCall(next.index);
        }
        waiting_.Push({next.op, unary});
        afterOperand_ = false;
    }

    void CloseGroup() {
        while (!waiting_.Empty() && waiting_.Top().op->symbol != "(") Reduce();
        // The ")" has no matching "(".
        if (waiting_.Empty()) throw EvaluationError(kInvalidExpression);
        const Operator* unary = waiting_.Pop().unary;
        if (!unary) return;
        if (values_.Empty()) throw EvaluationError(kInvalidExpression);
        // The sign takes the value of the group: "-(1+2)" gives the steps 1, 2, + and -.
        // afterOperand_ is still true from the last operand, so a minus after the group is binary.
        TakeLeftOperand();
        Add({Unary, unary});
    }

    /// The operand before the parenthesis turns out to be the name of a function.
    void ReadCall(size_t open) {
        // Inner parentheses are counted, so that the call ends at its own ")" and not at that of a
        // nested call.
        for (size_t depth = 1; depth > 0;) {
            const NextOperator next = FindOperator(text_, pos_, quote_);
            if (!next.op) throw EvaluationError("Function is not closed.");
            if (next.Is("(")) ++depth;
            if (next.Is(")")) --depth;
            pos_ = next.index + 1;
        }
        Step& step = steps_.back();
        // Rejects a "(" after something that is no name, as in "(1+2)(3)", where the last step is
        // the +.
        if (step.kind != Operand) throw EvaluationError(kInvalidExpression);
        const std::string_view name = text_.substr(step.text.start, step.text.length);
        CheckNameOf("function", name);
        FindFunction(functions_, name, open);
        // The step keeps its place and its sign, so "-f(2)" needs no step of its own for the
        // minus.
        step.kind = Call;
        // In "max(1,2)" the "(" is at 3 and pos_ is 8 by now, which gives the start 4 and the
        // length 3 for "1,2".
        step.arguments = {open + 1, pos_ - open - 2};
    }

    void Reduce() {
        values_.Pop();
        TakeLeftOperand();
        Add({Binary, waiting_.Pop().op});
    }

    void TakeLeftOperand() {
        // The mark lets the evaluator log an invalid operand that stood on the left.
        if (!values_.Empty()) steps_[values_.Pop()].isLeftOperand = true;
    }

    void Add(const Step& step) {
        values_.Push(steps_.size());
        steps_.push_back(step);
    }

    const std::string_view text_;
    const char quote_;
    const Functions& functions_;
    std::vector<Step>& steps_;

    size_t pos_ = 0;
    bool afterOperand_ = false;
    const Operator* unary_ = nullptr; ///< read, but not yet given to an operand or a group
    SmallStack<Waiting> waiting_;
    SmallStack<size_t> values_; ///< the steps whose values no operator has taken yet
};

} // namespace

void ParsedFormula::Parse(std::string_view text, char quote, const Functions& functions) {
    if (quote == quote_ && text == text_ && !steps_.empty()) return;
    // Set back until the parser is done. If it throws, no real quote equals 0, so the unfinished
    // steps aren't taken for a kept result.
    quote_ = 0;
    text_ = text;
    steps_.clear();
    steps_.reserve(kUsualSteps);
    Parser(text_, quote, functions, steps_).Run();
    quote_ = quote;
}

std::shared_ptr<Function> FindFunction(const Functions& functions, std::string_view name, size_t index) {
    const auto found = functions.find(name);
    // A name that is registered with a null pointer counts as undefined, so callers can use the
    // result without a check.
    if (found == functions.end() || !found->second)
        throw EvaluationError(fmt::format("A function is not defined (index={}).", index));
    return found->second;
}

} // namespace game::Tarnex::Evalator
