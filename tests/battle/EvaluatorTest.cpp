/*
 * Checks the expression evaluator by comparing the text it returns, or the message of the
 * EvaluationError it throws, with what is expected. Tests hand Expect pairs of expression and
 * outcome, and it runs a pair twice on the fixture's one evaluator, so that whatever the first run
 * leaves behind can't change the second. Variables, functions and the quote character set by a
 * test stay for its later Expect calls; some tests use this to see the same text give another
 * result.
 */
#include <functional>
#include <gtest/gtest.h>

#include "battle/formula/Evaluator.h"
#include "engine/base/Log.h"

namespace game::Tarnex::Evalator {
namespace {

using Cases = std::initializer_list<std::pair<std::string, std::string>>;

/// The result, or the message of the error.
std::string Outcome(const std::function<std::string()>& work) {
    // Another kind of exception isn't caught here and fails the test, so an expected message also
    // proves the type that was thrown.
    try {
        return work();
    } catch (const EvaluationError& error) {
        return error.what();
    }
}

struct TestFunction final : Function {
    using Body = std::function<std::string(Evaluator&, std::string_view)>;
    TestFunction(int resultType, Body run) : type(resultType), body(std::move(run)) {}
    std::string GetName() const override { return "test"; }
    FunctionResult Execute(Evaluator& evaluator, std::string_view arguments) override {
        return {body(evaluator, arguments), type};
    }
    // The evaluator reads a result of type 0 as a number and puts one of type 1 in quotes; the
    // tests use 2 as a type that it refuses.
    int type;
    Body body;
};

class EvaluatorTest : public testing::Test {
protected:
    void Expect(Cases cases) {
        for (const auto& one : cases)
            for (int time = 0; time < 2; ++time) // the second one meets what the first has left
                EXPECT_EQ(Outcome([&] { return evaluator_.evaluate(one.first); }), one.second)
                    << one.first.substr(0, 40);
    }
    void Define(const std::string& name, int type, TestFunction::Body body) {
        evaluator_.GetFunctions()[name] = std::make_shared<TestFunction>(type, std::move(body));
    }

    engine::log::Capture log_;
    Evaluator evaluator_;
};

// 1||0&&0 is 1 because && goes first; strictly from the left it would be (1||0)&&0 = 0. In 1 == 3
// > 2 the part 3 > 2 gives 1 first, and then 1 == 1 holds. A remainder takes the sign of its left
// side.
TEST_F(EvaluatorTest, OperatorsBindByPrecedenceAndFromTheLeft) {
    Expect({{"1 + 2 * 3", "7"},
            {"(1 + 2) * 3", "9"},
            {"2 - 3 - 4", "-5"},
            {"10 / 4", "2.5"},
            {"24/4/2", "3"},
            {"1+7 % 3", "2"},
            {"-7 % 3", "-1"},
            {"2 * -3", "-6"},
            {"2--3", "5"},
            {"+3", "3"},
            {"-(2 + 3)*2", "-10"},
            {"(2)-3", "-1"},
            {"-(-(3))", "3"},
            {"0-820*0.25", "-205"},
            {"\t1\r\n+\f2 ", "3"},
            {"1||0&&0", "1"},
            {"1 == 3 > 2", "1"},
            {"2 < 1 + 2", "1"},
            {"2==2&&3==3", "1"}});
}

// Other numbers than 1 count as false: 2 && 1 is 0, and !5 is 1.
TEST_F(EvaluatorTest, OnlyOneIsTrue) {
    Expect({{"3 > 2 && 2 > 1", "1"},
            {"2 && 1", "0"},
            {"2 || 0", "0"},
            {"0 || 1", "1"},
            {"!0", "1"},
            {" !0", "1"},
            {"!5", "1"},
            {"!1", "0"},
            {"!(1 == 1)", "0"},
            {"1 != 1", "0"},
            {"1!=2", "1"},
            {"2<=2", "1"},
            {"2<2", "0"},
            {"2>=2", "1"},
            {"2>2", "0"},
            {"3<=2", "0"},
            {"2>=3", "0"}});
}

// A result has the digits needed to read back the same double, but no exponent, and minus zero
// loses its sign. Infinity can be calculated with, so 1/0>5 holds.
TEST_F(EvaluatorTest, NumbersAreWrittenPlainlyAndLoseNothing) {
    Expect({{"1.0", "1"},
            {"1e5*10", "1000000"},
            {".5", "0.5"},
            {"1/100000", "0.00001"},
            {"-1*0", "0"},
            {"0.1+0.2", "0.30000000000000004"},
            {"1/0", "inf"},
            {"0/0", "nan"},
            {"1/0>5", "1"}});
}

// A missing operand makes *5 into 0*5. Quoted text counts as 0 in a calculation, so 'a' == 'b'
// holds; alone, even in brackets, it comes back with its quotes.
TEST_F(EvaluatorTest, AMissingOperandAnOpenGroupAndAQuotedTextAreZero) {
    Expect({{"*5", "0"}, {"(1 + 2", "0"}, {"1!0", "0"}, {"'a' == 'b'", "1"}, {"'a+b'+2", "2"}, {"('a+b')", "'a+b'"}});
}

TEST_F(EvaluatorTest, WhatIsWrongIsNamed) {
    for (const char* text : {"", " ", "()", "-()", "1 + 2)", "(1)2", "(1+2)(3)", "1 2", "1,5", "1=1", "inf", "1e999"})
        Expect({{text, "Expression is invalid."}});
    Expect({{"--3", "Consecutive unary operators are not allowed (index=2)."},
            {"-'a'", "Invalid operand for unary operator."},
            {"'a", "Invalid use of quotes."},
            {"'", "Invalid use of quotes."},
            {"abs(1)", "A function is not defined (index=3)."},
            {"abs((1)", "Function is not closed."},
            {"1(2)", "Invalid function name of \"1\"."},
            {"#{PI", "A variable has not been closed (index=0)."},
            {"#{1}", "Invalid variable name of \"1\"."},
            {"#{X}", "Can not resolve variable with name equal to \"X\"."}});
}

TEST_F(EvaluatorTest, ALoneOrLeftOperandThatIsNoNumberIsLogged) {
    // The third text throws too but adds no line to the log, since its bad operand is on the
    // right.
    for (const char* text : {"a", "b+1", "1+c"}) EXPECT_THROW(evaluator_.evaluate(text), EvaluationError);
    EXPECT_EQ(log_.Text(), "error: Expression is invalid. Expression=a\nerror: Expression is invalid.Expression=b\n");
}

TEST_F(EvaluatorTest, NamesAreChecked) {
    const auto put = [&](const std::string& name) {
        return Outcome([&] { return evaluator_.putVariable(name, "1"), ""; });
    };
    // Names that break several rules fix the order of the checks: 1' is blamed for its number and
    // not its quote, a}{ for the open brace although the closed one comes first.
    for (const auto& [name, fault] : Cases{{"1'", "start with a number"},
                                           {"a\"{", "contain a quote character"},
                                           {"a}{", "contain an open brace character"},
                                           {"#}", "contain a closed brace character"},
                                           {"+#", "contain a pound sign character"},
                                           {"~&&", "contain an operator symbol"},
                                           {"a^", "contain a special character"}})
        EXPECT_EQ(put(name), "A variable or function name can not " + fault + ".");
    EXPECT_EQ(put(""), "Variable is empty.");
    EXPECT_EQ(put("a&b"), "");
    EXPECT_NE(put("PI"), "");
}

TEST_F(EvaluatorTest, VariablesAreReadAtEachEvaluationAndInOnePass) {
    evaluator_.putVariable("X", "-2");
    // With X = -2 the two signs don't clash as they do in --3: -(-2) * -2 is -4.
    Expect({{"#{PI}*2", "6.283185307179586"}, {"#{E}", "2.718281828459045"}, {"-#{X}*#{X}", "-4"}});
    evaluator_.GetVariables()["X"] = "3";
    Expect({{"-#{X}*#{X}", "-9"}});
    evaluator_.putVariable("Self", "<#{Self}>");
    EXPECT_EQ(evaluator_.ReplaceVariables("#{Self}, #{X}#{X}."), "<#{Self}>, 33.");
}

TEST_F(EvaluatorTest, TheResolverIsAskedFirst) {
    struct Resolver final : VariableResolver {
        std::optional<std::string> ResolveVariable(std::string_view name) override {
            // The evaluator has to pass this on as an EvaluationError with the same message, or
            // Outcome wouldn't catch it.
            if (name == "Bad") throw std::logic_error("no such thing");
            return name == "PI" ? std::optional<std::string>("3") : std::nullopt;
        }
    };
    evaluator_.SetVariableResolver(std::make_shared<Resolver>());
    Expect({{"#{PI}", "3"}, {"#{E}>2", "1"}, {"#{Bad}", "no such thing"}});
}

TEST_F(EvaluatorTest, AnotherQuoteChangesHowTheSameTextIsRead) {
    Expect({{"'a+b'", "'a+b'"}});
    evaluator_.SetQuoteCharacter('"');
    Expect({{"'a+b'", "Expression is invalid."}, {"\"a+b\"", "\"a+b\""}});
    EXPECT_THROW(evaluator_.SetQuoteCharacter('`'), EvaluationError);
}

TEST_F(EvaluatorTest, FunctionsGetTheirArgumentsAsTextAndMayEvaluateThem) {
    const auto echo = [](Evaluator&, std::string_view text) { return std::string(text); };
    Define("twice", 0, [](Evaluator& e, std::string_view text) { return e.evaluate(fmt::format("2*({})", text)); });
    Define("text", 1, echo);
    Define("number", 0, echo);
    Define("odd", 2, echo);
    evaluator_.putVariable("X", "4");
    // 1+4 is 5, doubled twice 20, and 1 + -20 * 2 is -39. In text(...) the variable is replaced
    // before the call, and the bracket in quotes doesn't close it.
    Expect({{"1 + -twice(twice(1+#{X})) * 2", "-39"},
            {"(twice(3))-1", "5"},
            {"text(#{X},')')", "'4,')''"},
            {"text(5)+1", "1"},
            {"-text(5)", "Invalid operand for unary operator."},
            {"number(a)", "Expression is invalid."},
            {"twice(1) 5 + 1", "Expression is invalid."},
            {"odd()", "Invalid function result type."},
            {"twice(1)", "2"}});
    evaluator_.SetFunctions({});
    Expect({{"twice(1)", "A function is not defined (index=5)."}});
}

// Each of the 20001 brackets adds 1 to the 0 inside. again() calls itself through the evaluator
// without end and has to stop with an error; 1+1 shows that the evaluator still works afterwards.
TEST_F(EvaluatorTest, NoDepthOverflowsTheStack) {
    constexpr int kDepth = 20001;
    std::string nested;
    for (int i = 0; i < kDepth; ++i) nested += "1+(";
    Define("again", 0, [](Evaluator& e, std::string_view) { return e.evaluate("again()"); });
    Expect({{nested + "0" + std::string(kDepth, ')'), "20001"}, {"again()", "Expression is invalid."}, {"1+1", "2"}});
}

} // namespace
} // namespace game::Tarnex::Evalator
