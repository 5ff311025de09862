#pragma once
#include "tables/core/CsvTable.h"

namespace game {

/// A step of the tutorial. A guide is a chain of steps, and is known by the id of its first.
///
/// A condition or an operation is a code followed by its numbers. The path of a target is pairs of a path of names and
/// the index of a child: "Panel/Grid;2;Btn".
struct PlayerGuideCSVDataInfo {
    int ID{};
    Cell<Ints> PreGuide; // the guides that must be complete
    Cell<std::vector<Ints>> TriggerCondition;
    std::string TipBundle, Tip; // a picture
    // The speaker: the side, the words and the place.
    bool Left{};
    LocalText Info;
    Cell<Vec2> Position;
    // The target: its page, its node, and the hole in the mask around it.
    std::string Window;
    Cell<Strings> Path;
    Cell<Vec2> AreaOffset, AreaSize;
    int ArrowDirect{}; // any but 0 turns the finger round
    Cell<Strings> ShowPath, HidePath;
    Cell<std::vector<Ints>> PreOperation;
    Cell<Ints> FinishCondition; // what has to be tapped, and how often
    Cell<std::vector<Ints>> PostOperation;
    int Next{};
    bool Head{};       // begins a guide
    Cell<Ints> Append; // the guides that are completed with this one
    bool End{};        // completes the guide
    TABLE_COLUMNS(ID, PreGuide, TriggerCondition, TipBundle, Tip, Left, Info, Position, Window, Path, AreaOffset,
                  AreaSize, ArrowDirect, ShowPath, HidePath, PreOperation, FinishCondition, PostOperation, Next, Head,
                  Append, End)

    const Ints& PreGuides() const { return *PreGuide; }
    const std::vector<Ints>& TriggerConditions() const { return *TriggerCondition; }
    Vec2 PositionParser() const { return *Position; }
    const Strings& PathParser() const { return *Path; }
    Vec2 AreaOffsetParser() const { return *AreaOffset; }
    Vec2 AreaSizeParser() const { return *AreaSize; }
    const Strings& ShowPaths() const { return *ShowPath; }
    const Strings& HidePaths() const { return *HidePath; }
    const std::vector<Ints>& PreOperations() const { return *PreOperation; }
    const Ints& FinishConditions() const { return *FinishCondition; }
    const std::vector<Ints>& PostOperations() const { return *PostOperation; }
    const Ints& Appends() const { return *Append; }
    bool CheckContainApped(int step) const { return std::ranges::count(Appends(), step) > 0; }
};
class PlayerGuideCSVData final : public CsvTable<PlayerGuideCSVData, PlayerGuideCSVDataInfo> {};

/// A finger that points at a node while no step of the tutorial runs.
struct PlayerTipCSVDataInfo {
    int ID{};
    bool Head{}; // begins a chain
    Cell<std::vector<Ints>> TriggerCondition;
    std::string Window;
    Cell<Strings> Path;
    float Time{}; // seconds until Next; with 0 it stays
    int Direct{}; // any but 0 turns it round
    int Next{};
    TABLE_COLUMNS(ID, Head, TriggerCondition, Window, Path, Time, Direct, Next)

    const std::vector<Ints>& TriggerConditions() const { return *TriggerCondition; }
    const Strings& Paths() const { return *Path; }
};
class PlayerTipCSVData final : public CsvTable<PlayerTipCSVData, PlayerTipCSVDataInfo> {};

/// A subtitle of the opening video. They are shown in the order of the file; all times are seconds.
struct CaptionCSVDataInfo {
    int ID{};
    float Time{};
    int EnterType{};
    float EnterTime{};  // to fade in, and again to fade out
    float DuringTime{}; // between the two
    LocalText Content;
    TABLE_COLUMNS(ID, Time, EnterType, EnterTime, DuringTime, Content)
};
class CaptionCSVData final : public CsvTable<CaptionCSVData, CaptionCSVDataInfo> {};

} // namespace game
