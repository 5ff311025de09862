#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// A line of a dialogue between up to three figures. The client plays the story script instead.
struct DramaCSVDataInfo {
    int ID{};
    std::string Background;
    // The figures on the left (1), on the right (2) and in the middle (3). One with Statics is a still picture.
    std::string Name1, BundleModelID1, ModelID1, Expression1;
    bool Statics1{}, Speaking1{}, Flip1{};
    std::string Name2, BundleModelID2, ModelID2, Expression2;
    bool Statics2{}, Speaking2{}, Flip2{};
    std::string Name3, BundleModelID3, ModelID3, Expression3;
    bool Statics3{}, Speaking3{}, Flip3{};
    LocalText Text;
    std::string Voice;
    TABLE_COLUMNS(ID, Background, Name1, BundleModelID1, ModelID1, Statics1, Expression1, Speaking1, Flip1, Name2,
                  BundleModelID2, ModelID2, Statics2, Expression2, Speaking2, Flip2, Name3, BundleModelID3, ModelID3,
                  Statics3, Expression3, Speaking3, Flip3, Text, Voice)

    // Returns none when nobody stands there.
    std::optional<IAssetInfo> Left() const;
    std::optional<IAssetInfo> Center() const;
    std::optional<IAssetInfo> Right() const;
};
class DramaCSVData final : public CsvTable<DramaCSVData, DramaCSVDataInfo> {};

/// The lines of one such dialogue.
struct DramaStageCSVDataInfo {
    int ID{};
    Cell<Ints> DramaID;
    TABLE_COLUMNS(ID, DramaID)

    const Ints& DramaIdInts() const { return *DramaID; }
};
class DramaStageCSVData final : public CsvTable<DramaStageCSVData, DramaStageCSVDataInfo> {};

} // namespace game
