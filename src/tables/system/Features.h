#pragma once
#include "tables/core/CsvTable.h"

namespace game {

/// A feature that is locked at first. The server tells when it opens; one without a row is always open.
struct ModelConditionCSVDataInfo {
    int ModelId{};    // a pb::ModelType
    std::string Page; // the class of the page that it guards
    /// What the player is told to do: keys of texts, and a group of numbers for each.
    Cell<Strings> ConditionType;
    Cell<std::vector<Ints>> Params;
    /// While the feature is locked, 0 refuses the page and 1 opens it without the nodes of Path.
    int OperateType{};
    Cell<Strings> Path;
    bool ContinuousFighting{}; // its fights may be repeated
    int Story{};               // is played when it opens
    int DungeonType{};         // what a jump to it opens
    TABLE_COLUMNS(ModelId, Page, ConditionType, Params, OperateType, Path, ContinuousFighting, Story, DungeonType)

    const Strings& ConditionTypes() const { return *ConditionType; }
    const std::vector<Ints>& Param() const { return *Params; }
    const Strings& Paths() const { return *Path; }
};
class ModelConditionCSVData final : public CsvTable<ModelConditionCSVData, ModelConditionCSVDataInfo> {};

/// A place to which the button of a task, or the list of where to get an item, sends the player.
struct SourceCSVDataInfo {
    int ID{};
    LocalText Name;
    int JumpTo{};       // a pb::ModelType
    std::string Params; // go with the jump
    bool Sweep{};       // the list offers to sweep it
    TABLE_COLUMNS(ID, Name, JumpTo, Params, Sweep)

    /// Returns the numbers of Params, which "," or ";" separates. A single 0 stands for none.
    Ints Arguments() const;
};
class SourceCSVData final : public CsvTable<SourceCSVData, SourceCSVDataInfo> {};

} // namespace game
