#pragma once
#include <optional>
#include <variant>
#include <vector>

#include "missions/model/StoryData.h"

/// These types serve a tool in which stories are written: a typed record for each type of step, and the writer that
/// turns the records into script. The game itself only reads the script.
namespace game {

/// How a background comes in. The script has no field for it.
enum class BGEnterType { Default, FromLeft, FromRight };

struct ControlBg {
    bool usebackblur = false, useBg = false, UseBGM = false;
    std::string bgName{}, BGMName{};
    BGEnterType mEnterType{};
};

struct ControlStoryTxt {
    struct Speaker {
        bool HasName = false, IsHighlight = false;
        /// An empty name repeats the one that was last written on this side.
        std::string Name{};
    };
    Speaker left{}, right{};
    std::string TalkDesc{};
};

struct AssignStory {
    int theNextStoryIndex = 0;
};

struct Choose {
    std::string BtnNameL{}, BtnNameR{};
    int LStoryIndex = 0, RStoryIndex = 0;
};

struct RolePicEnterOut {
    struct Picture {
        bool HasRole = false, IsRole = false, IsHighlight = false, IsBlack = false;
        /// An empty name repeats the one that was last written on this side.
        std::string RoleName{};
        ObjPos InitPos{}, EndPos{};
        ExpressType ExpressionName{};
        std::string ExpressionAudio{};
        RoleShackType RoleShack{};
    };
    RoleType CurRoleEditorType{};
    bool IsEnter = false;
    Picture left{}, right{};
    float AnimTime = 0;
};

struct BlackEnterOrOut {
    BlackType mBlackType{};
    float mOutBlackTime = 0;
};

struct Shake {};

/// The record of any step. The alternatives are in the order of StoryStepType.
using MinStoryBase =
    std::variant<ControlBg, ControlStoryTxt, AssignStory, Choose, RolePicEnterOut, BlackEnterOrOut, Shake>;

/// The base of the copies of records that the tool shows.
struct MinStoryViewBase {};

/// A copy of a record. The tool may change it without changing the story.
template <class Record>
struct MinStoryView final : MinStoryViewBase, Record {
    explicit MinStoryView(const Record& record) : Record(record) {}
};
using ControlBgView = MinStoryView<ControlBg>;
using ControlStoryTxtView = MinStoryView<ControlStoryTxt>;
using AssignStoryView = MinStoryView<AssignStory>;
using RolePicEnterOutView = MinStoryView<RolePicEnterOut>;

namespace StoryTool {

/// Returns the record of a type, filled from `step` unless that is null. Returns none for an unknown type.
std::optional<MinStoryBase> GetMinStoryByType(const StoryData* step, StoryStepType type);
/// Turns a record back into a step. Returns none when the record is of another type.
std::optional<StoryData> ParseView2Str(const MinStoryBase& record, StoryStepType type);

} // namespace StoryTool

/// A step as the tool edits it.
struct StoryMinStepData {
    StoryStepType CurSetpType{};
    StoryData mStoryData{};
    /// The record that is being edited, if there is one.
    std::optional<MinStoryBase> storyBase{};

    /// Takes the edited record over into the step.
    void SaveData();
    /// Returns the record of the step as it was last saved.
    std::optional<MinStoryBase> GetStroy() const { return StoryTool::GetMinStoryByType(&mStoryData, CurSetpType); }
};

/// A story as the tool edits it.
struct EachStoryStep {
    int mIndex = 0; // the id of the story
    bool IsOldStory = false;
    std::vector<StoryMinStepData> storyMinStep{};
};

/// All stories of a script.
struct StoryDataRoot {
    std::vector<EachStoryStep> EachStoryData;
};

/// Writes records in the form that the script's parser reads back. It remembers the names that it has written.
class StoryWriter {
public:
    /// Writes one step, followed by the separator.
    std::string SaveToTxt(const MinStoryBase& record, std::string_view separator = {});
    /// Writes a whole script, with the edited records where there are some.
    std::string SaveToTxt(const StoryDataRoot& project);

private:
    struct LastNames {
        std::string speaker, picture;
    };

    std::string Write(const ControlBg& record) const;
    std::string Write(const ControlStoryTxt& record);
    std::string Write(const AssignStory& record) const;
    std::string Write(const Choose& record) const;
    std::string Write(const RolePicEnterOut& record);
    std::string Write(const BlackEnterOrOut& record) const;
    std::string Write(const Shake& record) const;

    LastNames left_, right_;
};

} // namespace game
