#pragma once
#include <optional>
#include <string>
#include <vector>

#include "tables/rewards/Resource.h"

/// What rows of several tables say alike. A row that can be described so converts to it:
///
///     operator ResourceInfo() const { return {.Type = pb::RESOURCE_CARD, .Quality = Rank, .Name = Name}; }
///
/// so a function that takes a description takes any such row. What a row has nothing to say to stays empty.
namespace game {

/// The description of a row that may be missing: As<ResourceInfo>(table.getInfoByID(id)).
template <class Description, class Row>
std::optional<Description> As(const Row* row) {
    if (!row) return {};
    const Description& description = *row;
    return description;
}

/// Anything that a reward or a cost can name.
struct ResourceInfo {
    pb::ResourceType Type{};
    int Quality{};
    /// The icon.
    std::string Bundle{}, Asset{};
    std::string Name{}, Desc{};
    /// The icon beside prices and counters.
    std::string SmallImg{}, SmallImgBundle{};
};

/// What is kept in the bag: items, equipment and grain prints.
struct ItemInfo : ResourceInfo {
    int DefId{};
    /// How many things one slot holds; 0 is any number.
    int StackNum{};
    bool CanUse{}, CanSale{};
    pb::ItemType ItemType{};
};

/// The pictures of a card, a skin, an enemy or a role, each by bundle and asset.
struct IAssetInfo {
    std::string BundleModelID{}, ModelID{};
    std::string BundleModel{}, Model{};
    /// The standing figure, and its still picture.
    std::string BundleLithography{}, Lithography{};
    std::string BundleExtractLith{}, ExtractLith{};
    std::string BundleCutin{}, Cutin{};
    pb::UnitType UnitType{};
    std::string Name{};
    int ID{};
    std::string BundlePortraitRes{}, PortraitRes{};
};
/// A description that is put together by hand.
using WrapAssetInfo = IAssetInfo;

struct IPortrait {
    std::string PortraitRes{}, BundlePortraitRes{};
};

/// A card or a role as the handbook shows it.
struct IHandBookUnitInfo {
    std::vector<int> HDSkillIds{};
    std::string HDName{};
    int HDID{};
    std::string HDBundleExtractLith{}, HDExtractLith{};
    int HDRank{};
    pb::UnitType HDUnitType{};
};

/// One attribute with its value.
struct ProVal {
    pb::Property Pro{};
    float Val{};
    static ProVal ValueOf(pb::Property pro, float val) { return {pro, val}; }
    bool operator==(const ProVal&) const = default;
};
/// The attributes that a level gives.
struct ProInfo {
    std::vector<ProVal> Pros{};
};

/// A level of liking.
struct ILikingInfo {
    /// All the experience that leads up to this level.
    int LikingExp{};
};

/// What a card or a role gives to the player at a level of liking.
struct ILikingConf {
    int LikingLv{};
    std::optional<Resource> LikingReward{};
    int UnitId{};
};

/// A stage of an upgrade or of liking.
struct IUnitUpgrade {
    std::string Desc{};
};

/// What a range of ranks wins.
struct IRank {
    std::optional<Resource> ImmediateRewards{};
    std::string range{};
};

/// A flag or a mark of a guild.
struct ISignet {
    static constexpr int kFlag = 1, kMark = 2;
    int ID{};
    std::string Bundle{}, Asset{};
    int Type{};
};

/// Where a skin is offered.
struct ISkinInfo {
    int CardSkinId{}, ShopId{};
    std::string ShopEndTime{};
    int ShopTagType{};
};

/// What a skin costs.
struct ICardSkinGoods {
    int GoodsId{};
    pb::SpecialID MoneyType{};
    float MoneyNum{};
};

/// Something that the player must have reached. What the numbers mean depends on the type.
struct ICondition {
    pb::ConditionType Type{};
    std::vector<int> Params{};
    bool operator==(const ICondition&) const = default;
};

/// A mission of any kind.
struct ImssionConf {
    int missionId{};
    pb::DungeonType type{};
    /// What entering it costs.
    std::optional<Resource> consume{};
    int sweepSourceId{};
};

/// Where the player stands with a mission of any kind.
struct Imission {
    int MissionId{};
    pb::MissionStatus Status{};
    std::optional<Resource> consumes{};
    /// The rewards, one for each star.
    std::vector<std::optional<Resource>> StarReward{};
};

} // namespace game
