/*
 * Parses one step of the story script into a StoryData, and maps the script's names to enum values
 * and back. ParseStoryStep splits the text at "*", finds the type number and passes the fields to
 * ReadStep, which picks the reader for that type. The readers split fields further by side and
 * piece, and throw MalformedStep when something is missing or is no number. ParseStoryStep catches
 * that and returns an error step instead. The fields are views into the caller's text until they
 * are copied into the step.
 */
#include "missions/model/StoryData.h"

#include "engine/base/Numbers.h"
#include "framework/Namespace.h"

namespace game {
namespace {

// The order must be that of ObjPos, because the index of a name is the value of its member.
constexpr std::array<std::string_view, 7> kPositionNames{"LLeft",  "Left",  "Center", "Right",
                                                         "RRight", "Left2", "Right2"};
// These follow the order of ExpressType, and the spelling must stay as the script has it, since
// names are compared exactly.
constexpr std::array<std::string_view, 17> kExpressionNames{
    "Role",      "Happy",   "Angry",     "Shy",     "Sad",     "Doubt", "Helpless",     "Hungry",  "Relax",
    "Surprised", "Despise", "Disppoint", "Awkward", "Playful", "Proud", "Role_Special", "Pathetic"};
constexpr std::array<std::string_view, 3> kShakeNumbers{"0", "1", "2"};
/// Those after the last StoryStepType are reserved.
constexpr std::array<std::string_view, 12> kStepTypes{"0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11"};

// The comparison is exact and heeds case. A name that is not found gives 0, so callers can't tell
// it from the first member.
template <class Enum>
Enum MemberNamed(std::span<const std::string_view> names, std::string_view name) {
    const auto found = std::ranges::find(names, name);
    return static_cast<Enum>(found == names.end() ? 0 : found - names.begin());
}

std::string_view NameOfMember(std::span<const std::string_view> names, auto member) {
    // A negative value becomes a huge index here, so it also ends up at the first name.
    const auto index = static_cast<size_t>(member);
    return names[index < names.size() ? index : 0];
}

/// Thrown while a step is read, with the end of the step's error message.
struct MalformedStep {
    // A view is enough because the reasons are string literals, which outlive the exception.
    std::string_view reason;
};
constexpr MalformedStep kSyntaxError{"语法错误"}, kNoSuchType{"该类型语句不存在"},
    kWrongNumber{"请填入正确的数字格式或者检查语法"};

using StepFields = std::vector<std::string_view>;

std::string_view Required(const StepFields& fields, size_t index) {
    if (index >= fields.size()) throw kSyntaxError;
    return fields[index];
}

// The whole step fails on a bad number; there is no fallback to 0.
template <class Number>
Number NumberIn(std::string_view field) {
    const auto number = ParseNumber<Number>(field);
    if (!number) throw kWrongNumber;
    return *number;
}

/// Reads a field that has a left and a right part. `read` gets the side and the pieces of its part.
void ReadSides(StoryData& step, std::string_view field, std::string_view pieceSeparator, auto read) {
    // Both sides must be present, even if one holds just "0". Parts after a second ";" are
    // ignored.
    const StepFields parts = Split(field, ";");
    read(step.left, Split(Required(parts, 0), pieceSeparator));
    read(step.right, Split(Required(parts, 1), pieceSeparator));
}

// The exact count means that a "*" inside a name spoils the step. In "0*1*street*rain" the blur is
// on, the picture is street and the music is rain.
void ReadBackground(StoryData& step, const StepFields& fields) {
    if (fields.size() != 3 && fields.size() != 4) throw kSyntaxError;
    step.UseBackBlur = fields[1] == "1";
    step.picName = fields[2];
    step.paramCount = fields.size() == 3 ? 1 : 2;
    // Music behind a "0" picture is skipped, though paramCount still becomes 2.
    if (fields.size() == 4 && step.picName != "0") step.musicName = fields[3];
}

// The number of fields selects the form, so the talk itself can't hold a "*": it would be cut, and
// the rest read as the delay.
void ReadDialogue(StoryData& step, const StepFields& fields) {
    if (fields.size() != 3 && fields.size() != 4) throw kSyntaxError;
    step.talk = fields[2];
    step.paramCount = fields.size() == 3 ? 2 : 3;
    if (fields.size() == 4) {
        // In the timed form the whole field is the left name. It isn't split, so there is no
        // highlight and no right speaker: "1*Amy*Hi*1500" shows Amy for 1500.
        step.left.mName = fields[1];
        step.mDelayTime = NumberIn<int>(fields[3]);
        return;
    }
    ReadSides(step, fields[1], "-", [](StorySide& side, const StepFields& pieces) {
        side.mName = Required(pieces, 0);
        // The "-" ends the name, so names in this form can't contain one. "Amy-1;0" gives a
        // highlighted Amy on the left and "0" on the right.
        side.IsHightlight = pieces.size() > 1 && pieces[1] == "1";
    });
}

void ReadJump(StoryData& step, const StepFields& fields) {
    if (fields.size() != 2) throw kSyntaxError;
    step.GotoStoryID = NumberIn<int>(fields[1]);
}

// "3*Yes,12;No,13" offers Yes, leading to story 12, and No, leading to 13. Both buttons need a
// text and a number.
void ReadChoice(StoryData& step, const StepFields& fields) {
    ReadSides(step, Required(fields, 1), ",", [](StorySide& side, const StepFields& pieces) {
        side.BtnName = Required(pieces, 0);
        side.StoryIndex = NumberIn<int>(Required(pieces, 1));
    });
}

void ReadPicture(StorySide& side, const StepFields& pieces) {
    side.IsRole = Required(pieces, 0) != "0";
    side.picName = Required(pieces, 1);
    // The short form "0-0" for an absent picture stops here and leaves both flags false.
    if (pieces.size() < 4) return;
    side.IsHightlight = pieces[2] == "1";
    side.isBack = pieces[3] == "1";
}

void ReadPositions(StorySide& side, const StepFields& pieces) {
    if (pieces.size() < 2) return;
    side.pos = pieces[0];
    side.posE = pieces[1];
}

// An absent side is written "0-0", which replaces the default "Role" by "0". ParseExpressType maps
// that to Role again, since it is no known name.
void ReadExpression(StorySide& side, const StepFields& pieces) {
    side.ExpressionName = Required(pieces, 0);
    side.ExpressionAudio = pieces.size() > 1 ? pieces[1] : "0";
}

void ReadShake(StorySide& side, const StepFields& pieces) { side.roleShackType = pieces.size() > 1 ? pieces[1] : "0"; }

// Field 1 decides the layout: "0" moves the pictures, and other values change the expressions. A
// move has a show type, positions and a time that an expression lacks, so the fields behind them
// shift.
void ReadPortrait(StoryData& step, const StepFields& fields) {
    const bool moves = Required(fields, 1) == "0";
    step.RoleEditorType = moves ? RoleType::EnterOrExit : RoleType::Expression;
    if (moves) {
        step.ShowType = Required(fields, 2);
        ReadSides(step, Required(fields, 3), "-", ReadPicture);
        ReadSides(step, Required(fields, 4), ",", ReadPositions);
        step.AnimTime = NumberIn<float>(Required(fields, 5));
    } else {
        ReadSides(step, Required(fields, 2), "-", ReadPicture);
        ReadSides(step, Required(fields, 3), "-", ReadExpression);
    }
    // The shake field may be left out. The roleShackType of both sides then stays empty, whereas a
    // field of "0;0" sets it to "0".
    if (const size_t shake = moves ? 6 : 4; shake < fields.size()) ReadSides(step, fields[shake], "-", ReadShake);
}

// The time is required even for a fade to black. The name is stored unchecked.
void ReadBlackScreen(StoryData& step, const StepFields& fields) {
    step.EnterBlackType = Required(fields, 1);
    step.BackBlackTime = NumberIn<float>(Required(fields, 2));
}

/// The first field is the type.
StoryData ReadStep(const StepFields& fields) {
    // `fields` must not be empty, and must start with a member of kStepTypes. Otherwise
    // MemberNamed would turn an unknown type into a background.
    StoryData step;
    step.type = MemberNamed<StoryStepType>(kStepTypes, fields.front());
    switch (step.type) {
        case StoryStepType::Background:
            ReadBackground(step, fields);
            break;
        case StoryStepType::Dialogue:
            ReadDialogue(step, fields);
            break;
        case StoryStepType::Jump:
            ReadJump(step, fields);
            break;
        case StoryStepType::Choice:
            ReadChoice(step, fields);
            break;
        case StoryStepType::Portrait:
            ReadPortrait(step, fields);
            break;
        case StoryStepType::BlackScreen:
            ReadBlackScreen(step, fields);
            break;
        case StoryStepType::Shake:
            break;
        default:
            // The reserved numbers get here: "7" is found in kStepTypes, but has no member in
            // StoryStepType.
            throw kNoSuchType;
    }
    return step;
}

// The type stays Background, so check isError before going by the type.
StoryData ErrorStep(std::string message) {
    StoryData step;
    step.isError = true;
    step.errorMessage = std::move(message);
    return step;
}

} // namespace

ObjPos ParseObjPos(std::string_view name) { return MemberNamed<ObjPos>(kPositionNames, name); }
ExpressType ParseExpressType(std::string_view name) { return MemberNamed<ExpressType>(kExpressionNames, name); }
RoleShackType ParseRoleShackType(std::string_view number) { return MemberNamed<RoleShackType>(kShakeNumbers, number); }
std::string_view EnumName(ObjPos position) { return NameOfMember(kPositionNames, position); }
std::string_view EnumName(ExpressType expression) { return NameOfMember(kExpressionNames, expression); }

StoryData ParseStoryStep(std::string_view text, int line) {
    StepFields fields = Split(text, "*");
    // Drops whatever stands before the first field that is exactly a type number, so "note*2*12"
    // is read as "2*12". Without such a field everything is erased, and the step counts as empty.
    fields.erase(fields.begin(), std::ranges::find_first_of(fields, kStepTypes));
    if (fields.empty()) return ErrorStep("列表为空");
    try {
        return ReadStep(fields);
    } catch (const MalformedStep& error) {
        // Fields that were read before the failure are lost, as ReadStep's half-filled step never
        // gets out.
        return ErrorStep(fmt::format("第{}行：{}", line, error.reason));
    }
}

} // namespace game
