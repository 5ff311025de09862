#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// A special resource: a currency, stamina, experience.
struct SelfTypeCSVDataInfo {
    std::string SelfType; // the name of a pb::SpecialID
    LocalText Name, Desc;
    int Index{};
    std::string ImgBundle, Img;         // beside prices and counters
    std::string ImgItemBundle, ImgItem; // in the frame of an item
    int Quality{};
    Cell<Ints> Source; // where to get it
    TABLE_COLUMNS(SelfType, Name, Desc, Index, ImgBundle, Img, ImgItemBundle, ImgItem, Quality, Source)

    const Ints& SourceInts() const { return *Source; }
    static pb::ResourceType Type() { return pb::RESOURCE_SPECIAL; }
    operator ResourceInfo() const;
};
class SelfTypeCSVData final : public CsvTable<SelfTypeCSVData, SelfTypeCSVDataInfo> {
public:
    static constexpr std::string_view textTagString = "<quad path={0};{1} align=1 size=40>";

    /// The row of a pb::SpecialID. Null when there is none, which is logged.
    const SelfTypeCSVDataInfo* OfSpecial(int id) const;
    /// The tag that shows its small icon inside a text; empty when it has no row.
    std::string GetTextTagString(int id) const;
};

} // namespace game
