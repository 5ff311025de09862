/*
 * Turns story steps into typed records for editing, and records into script text.
 * GetMinStoryByType fills a record from a StoryData, and StoryWriter writes it as fields joined by
 * "*". ParseView2Str closes the circle by handing that text to ParseStoryStep, so the order and
 * number of fields in the Write overloads must match what the parser expects. A writer keeps the
 * last speaker and picture name of both sides, so what an empty name becomes depends on the order
 * in which its records are written.
 */
#include "missions/model/StoryAuthoring.h"

#include "framework/util/StringUtil.h"

namespace game {
namespace {

using PictureRecord = RolePicEnterOut::Picture;

// A "0" is still copied into Name, so SpeakerText goes by HasName and not by the text.
ControlStoryTxt::Speaker SpeakerOf(const StorySide& side) {
    return {IsNamed(side.mName), side.IsHightlight, side.mName};
}

// An absent picture still gets its other fields, but its shake is forced to None. Position or
// expression names that are not known become the first member of their enum.
PictureRecord PictureOf(const StorySide& side) {
    const bool shown = IsNamed(side.picName);
    return {.HasRole = shown,
            .IsRole = side.IsRole,
            .IsHighlight = side.IsHightlight,
            .IsBlack = side.isBack,
            .RoleName = side.picName,
            .InitPos = ParseObjPos(side.pos),
            .EndPos = ParseObjPos(side.posE),
            .ExpressionName = ParseExpressType(side.ExpressionName),
            .ExpressionAudio = side.ExpressionAudio,
            .RoleShack = shown ? ParseRoleShackType(side.roleShackType) : RoleShackType::None};
}

// An empty name leaves `last` alone, so after "Amy", "" and "Bob" the results are Amy, Amy, Bob.
// Before a name has been written on that side, the result is empty.
const std::string& NameOrLast(const std::string& name, std::string& last) {
    if (!name.empty()) last = name;
    return last;
}

// A silent side does not touch `lastName`, so a later empty name still finds the speaker from
// before the silence.
std::string SpeakerText(const ControlStoryTxt::Speaker& speaker, std::string& lastName) {
    if (!speaker.HasName) return "0";
    return fmt::format("{}-{:d}", NameOrLast(speaker.Name, lastName), speaker.IsHighlight);
}

// A highlighted role "Amy" that is no silhouette gives "1-Amy-1-0". An absent picture needs two
// pieces, because ReadPicture demands a flag and a name.
std::string PictureText(const PictureRecord& picture, std::string& lastName) {
    if (!picture.HasRole) return "0-0";
    return fmt::format("{:d}-{}-{:d}-{:d}", picture.IsRole, NameOrLast(picture.RoleName, lastName), picture.IsHighlight,
                       picture.IsBlack);
}

// The lone "0" has no comma, so ReadPositions sees one piece and leaves both positions empty.
std::string PositionsText(const PictureRecord& picture) {
    return picture.HasRole ? fmt::format("{},{}", EnumName(picture.InitPos), EnumName(picture.EndPos)) : "0";
}

std::string ExpressionText(const PictureRecord& picture) {
    return picture.HasRole ? fmt::format("{}-{}", EnumName(picture.ExpressionName), picture.ExpressionAudio) : "0-0";
}

// The side number is filler for the parser, which tells the sides apart by the ";" and takes the
// second piece as the shake.
std::string ShakeText(const PictureRecord& picture, int side) {
    return picture.HasRole ? fmt::format("{}-{}", side, static_cast<int>(picture.RoleShack)) : "0";
}

} // namespace

// A null step is replaced by a default one, which gives an empty record of the wanted type. Names
// other than "OutBack" give a fade to black, whose time stays 0.
std::optional<MinStoryBase> StoryTool::GetMinStoryByType(const StoryData* step, StoryStepType type) {
    const StoryData from = step ? *step : StoryData();
    switch (type) {
        case StoryStepType::Background:
            return ControlBg{from.UseBackBlur, IsNamed(from.picName), IsNamed(from.musicName), from.picName,
                             from.musicName};
        case StoryStepType::Dialogue:
            return ControlStoryTxt{SpeakerOf(from.left), SpeakerOf(from.right), from.talk};
        case StoryStepType::Jump:
            return AssignStory{from.GotoStoryID};
        case StoryStepType::Choice:
            return Choose{from.left.BtnName, from.right.BtnName, from.left.StoryIndex, from.right.StoryIndex};
        case StoryStepType::Portrait:
            return RolePicEnterOut{from.RoleEditorType, from.ShowType == "FadeIn", PictureOf(from.left),
                                   PictureOf(from.right), from.AnimTime};
        case StoryStepType::BlackScreen:
            return from.EnterBlackType == "OutBack" ? BlackEnterOrOut{BlackType::OutBack, from.BackBlackTime}
                                                    : BlackEnterOrOut{};
        case StoryStepType::Shake:
            return Shake{};
    }
    return {};
}

// The variant index doubles as the step type, so a mismatch is caught before writing. The new
// writer knows no earlier names, so an empty name stays empty here. Text that the parser rejects
// comes back as an error step, not as none.
std::optional<StoryData> StoryTool::ParseView2Str(const MinStoryBase& record, StoryStepType type) {
    if (record.index() != static_cast<size_t>(type)) return {};
    return ParseStoryStep(StoryWriter().SaveToTxt(record));
}

// Without an edited record, or with one of another type, the step stays as it is.
void StoryMinStepData::SaveData() {
    if (!storyBase) return;
    if (auto step = StoryTool::ParseView2Str(*storyBase, CurSetpType)) mStoryData = std::move(*step);
}

// The index becomes the first field, by which the parser picks the type: a jump to story 12 gives
// "2*12".
std::string StoryWriter::SaveToTxt(const MinStoryBase& record, std::string_view separator) {
    const std::string fields = std::visit([this](const auto& typed) { return Write(typed); }, record);
    // A "#" would end the steps of the line. The reader puts it back into the colour.
    return fmt::format("{}*{}{}", record.index(), Replaced(fields, "<color=#", "<color="), separator);
}

// Story 5, not old, with two steps gives "5#0#step|step". The remembered names are not reset
// between stories, so an empty name at the start of one takes the last name of the story before.
std::string StoryWriter::SaveToTxt(const StoryDataRoot& project) {
    std::string script;
    for (const EachStoryStep& story : project.EachStoryData) {
        if (!script.empty()) script += "\r\n";
        script += fmt::format("{}#{:d}#", story.mIndex, story.IsOldStory);
        for (const StoryMinStepData& step : story.storyMinStep)
            if (const auto record = step.storyBase ? step.storyBase : step.GetStroy())
                script += SaveToTxt(*record, &step == &story.storyMinStep.back() ? "" : "|");
    }
    return script;
}

// Without a background the music is dropped too, which agrees with ReadBackground ignoring music
// behind a "0".
std::string StoryWriter::Write(const ControlBg& record) const {
    if (!record.useBg) return fmt::format("{:d}*0", record.usebackblur);
    return fmt::format("{:d}*{}*{}", record.usebackblur, record.bgName, record.UseBGM ? record.BGMName : "0");
}

std::string StoryWriter::Write(const ControlStoryTxt& record) {
    return fmt::format("{};{}*{}", SpeakerText(record.left, left_.speaker), SpeakerText(record.right, right_.speaker),
                       record.TalkDesc);
}

std::string StoryWriter::Write(const AssignStory& record) const { return std::to_string(record.theNextStoryIndex); }

std::string StoryWriter::Write(const Choose& record) const {
    return fmt::format("{},{};{},{}", record.BtnNameL, record.LStoryIndex, record.BtnNameR, record.RStoryIndex);
}

// The leading 1 or 0 selects the layout that ReadPortrait expects. Amy entering alone on the left
// may give "4*0*FadeIn*1-Amy-1-0;0-0*Left,Center;0*0.5*0-0;0" once the type is in front. The
// shakes come last, as the parser looks for them at field 6 here and at field 4 for an expression.
std::string StoryWriter::Write(const RolePicEnterOut& record) {
    const PictureRecord &left = record.left, &right = record.right;
    const std::string pictures = PictureText(left, left_.picture) + ';' + PictureText(right, right_.picture);
    const std::string shakes = ShakeText(left, 0) + ';' + ShakeText(right, 1);
    if (record.CurRoleEditorType == RoleType::Expression)
        return fmt::format("1*{}*{};{}*{}", pictures, ExpressionText(left), ExpressionText(right), shakes);
    return fmt::format("0*{}*{}*{};{}*{}*{}", record.IsEnter ? "FadeIn" : "FadeOut", pictures, PositionsText(left),
                       PositionsText(right), record.AnimTime, shakes);
}

// The parser requires a time for both kinds, so a fade to black writes 0 and ignores
// mOutBlackTime.
std::string StoryWriter::Write(const BlackEnterOrOut& record) const {
    return record.mBlackType == BlackType::EnterBack ? "EnterBack*0" : fmt::format("OutBack*{}", record.mOutBlackTime);
}

std::string StoryWriter::Write(const Shake&) const { return "0"; }

} // namespace game
