#pragma once
#include <string>
#include <string_view>

/// The steps of the story script. missions/README.md describes how the script is written.
namespace game {

enum class StoryStepType { Background, Dialogue, Jump, Choice, Portrait, BlackScreen, Shake };

/// What a portrait step does with the two standing pictures.
enum class RoleType { EnterOrExit, Expression };
/// Where a standing picture can be. The script uses these names.
enum class ObjPos { LLeft, Left, Center, Right, RRight, Left2, Right2 };
/// The faces of a standing picture. The script uses these names; Role is the neutral face.
enum class ExpressType {
    Role,
    Happy,
    Angry,
    Shy,
    Sad,
    Doubt,
    Helpless,
    Hungry,
    Relax,
    Surprised,
    Despise,
    Disppoint,
    Awkward,
    Playful,
    Proud,
    Role_Special,
    Pathetic,
};
/// How a standing picture shakes. The script uses the numbers.
enum class RoleShackType { None, UpAndDown, LeftAndRight };
/// EnterBack fades to black. OutBack holds the black and then fades back. The script uses these names.
enum class BlackType { EnterBack, OutBack };

// These turn a text of the script into its value and back. An unknown text or value counts as the first member.
ObjPos ParseObjPos(std::string_view name);
ExpressType ParseExpressType(std::string_view name);
RoleShackType ParseRoleShackType(std::string_view number);
std::string_view EnumName(ObjPos position);
std::string_view EnumName(ExpressType expression);

/// Tells whether a field of the script names something. A field is "0" for no name, picture, music or voice.
inline bool IsNamed(std::string_view field) { return !field.empty() && field != "0"; }

/// What a step says about the left or the right side of the screen.
struct StorySide {
    // Dialogue
    /// The speaker. It may hold "{0}" for the unit of the story, "{name}" for the player, and "@" for a line break.
    std::string mName{};
    /// Highlights the speaker's name and picture; in a portrait step, the picture.
    bool IsHightlight = false;

    // Choice
    std::string BtnName{};
    int StoryIndex = 0; // the story to go on with

    // Portrait
    std::string picName{};
    bool IsRole = false; // only the authoring tool uses it
    bool isBack = false; // shown as a silhouette
    /// The names of the ObjPos where the move starts and ends. Both are empty when the side is not placed.
    std::string pos{}, posE{};
    std::string ExpressionName = "Role";
    std::string ExpressionAudio{};
    /// The number of a RoleShackType. Empty when the step has no shake field.
    std::string roleShackType{};

    bool operator==(const StorySide&) const = default;
};

/// One step of a story. Its type decides which fields count.
struct StoryData {
    StoryStepType type{};
    /// Used by dialogues, choices and portraits.
    StorySide left, right;
    /// The form of the step. A background has 2 with a music field, else 1. A dialogue has 3 when it goes on by itself
    /// after mDelayTime, and then only a left name; else 2.
    int paramCount = 0;

    // Background
    bool UseBackBlur = false;
    /// "0" for none, "black" for a plain dark backdrop, else a texture. It may hold "{bgname}".
    std::string picName;
    std::string musicName;

    // Dialogue
    /// It may hold "{name}", "{0}" and so on for the talk parameters, and "@" for a line break.
    std::string talk;
    int mDelayTime = 0; // in milliseconds

    // Jump
    int GotoStoryID = 0;

    // Portrait
    RoleType RoleEditorType{};
    /// "FadeIn" enters, and anything else leaves.
    std::string ShowType;
    float AnimTime = 0; // in seconds

    // Black screen
    /// The name of a BlackType.
    std::string EnterBlackType;
    float BackBlackTime = 0; // in seconds

    /// The step could not be read. Whoever reaches it logs the message.
    bool isError = false;
    std::string errorMessage;

    bool operator==(const StoryData&) const = default;
};

/// Reads one step. A malformed one gives an error step, whose message names `line`.
StoryData ParseStoryStep(std::string_view text, int line = 0);

} // namespace game
