#pragma once
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

namespace game {

// The entries of the handbook. The server tells which are unlocked, and looks at their conditions.

/// One of the ten parts of a collection of equipment.
struct HandBookEquipCSVDataInfo {
    int GroupId{};
    LocalText Name; // that of part 1 names the group
    int Quality{};
    int EquipPart{};
    std::string BundlePartImg, PartImg;
    Cell<Ints> EquipList; // any of these pieces fills it
    RewardCell Reward;    // for the whole group
    TABLE_COLUMNS(GroupId, Name, Quality, EquipPart, BundlePartImg, PartImg, EquipList, Reward)
    std::string RowKey() const { return CompositeKey(GroupId, EquipPart); }

    const Ints& EquipLists() const { return *EquipList; }
};
class HandBookEquipCSVData final : public CsvTable<HandBookEquipCSVData, HandBookEquipCSVDataInfo> {
public:
    /// The parts of all groups.
    int Total() const { return static_cast<int>(mDataInfoList().size()); }
    /// The first row of each group: the lower quality first, then the lower group.
    Rows Qualitys() const;
    /// The rows of a group by their parts.
    std::map<int, const HandBookEquipCSVDataInfo*> GetQulityData(int group) const;
    /// Returns null when there is none.
    const HandBookEquipCSVDataInfo* GetEquipInfo(int group, int part) const {
        return Lookup(CompositeKey(group, part));
    }

private:
    GroupBy<&HandBookEquipCSVDataInfo::GroupId> ofGroup_{*this};
};

/// A role or a card.
struct HandBookPartnerCSVDataInfo {
    static constexpr int kRole = 1, kCard = 2;

    int ID{};
    int TagType{}; // kRole or kCard
    std::string BundleImg, Img;
    int UnitId{};
    std::string ConditionType, Params;
    TABLE_COLUMNS(ID, TagType, BundleImg, Img, UnitId, ConditionType, Params)
};
class HandBookPartnerCSVData final : public CsvTable<HandBookPartnerCSVData, HandBookPartnerCSVDataInfo> {
public:
    /// Returns all roles for kRole, and else the cards of that rank, where 0 stands for all. They are sorted by rising
    /// id.
    Rows GetTypeInfo(int type, int quality) const;
};

/// A kind of creature.
struct HandBookSpeciesCSVDataInfo {
    int ID{};
    int TagType{}; // the tab, from 1
    LocalText Name, Desc;
    std::string BundleSmallImg, SmallImg;
    std::string BundleExLithography, ExLithography, Skin; // the moving figure
    std::string ConditionType, Params;
    TABLE_COLUMNS(ID, TagType, Name, Desc, BundleSmallImg, SmallImg, BundleExLithography, ExLithography, Skin,
                  ConditionType, Params)
};
class HandBookSpeciesCSVData final : public CsvTable<HandBookSpeciesCSVData, HandBookSpeciesCSVDataInfo> {
public:
    /// The entries of a tab by rising id.
    Rows GetTypeData(int type) const;
};

/// A sight on the journey.
struct HandBookTravelCSVDataInfo {
    int ID{};
    int TagType{}; // the tab, and what BigImg is: 1 a texture, 2 the template of a scene
    LocalText Name;
    std::string BundleSmallImg, SmallImg;
    std::string BundleBigImg, BigImg;
    std::string ConditionType, Params;
    TABLE_COLUMNS(ID, TagType, Name, BundleSmallImg, SmallImg, BundleBigImg, BigImg, ConditionType, Params)
};
class HandBookTravelCSVData final : public CsvTable<HandBookTravelCSVData, HandBookTravelCSVDataInfo> {
public:
    /// The entries of a tab by rising id.
    Rows GetTypeData(int type) const;
};

} // namespace game
