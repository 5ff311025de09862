#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

/// What the boxes of a maze hold and what a walk through it can give. Which box holds what, the server tells.
namespace game {

struct MarzeBoxFuncitionCSVDataInfo {
    int ID{};
    int Type{};        // a MarzeBoxFuncType
    Cell<Ints> Params; // of a fight its MarzeMission, of a door the boxes that open it
    std::string BundleImg, Img;
    std::string BundleTemplate, Template; // shown when there is no icon
    Cell<Strings> TemplateParam;          // of a fight bundle, model and perhaps skin of its figure
    std::string BundleMiniImg, MiniImg;
    int Morale{};
    std::string Desc;
    TABLE_COLUMNS(ID, Type, Params, BundleImg, Img, BundleTemplate, Template, TemplateParam, BundleMiniImg, MiniImg,
                  Morale, Desc)

    /// The boxes that must be done with before this door opens; empty for what is no door.
    Ints GetDoorEventBoxs() const { return Type == pb::MARZE_FUNC_DOOR ? *Params : Ints(); }
};
class MarzeBoxFuncitionCSVData final : public CsvTable<MarzeBoxFuncitionCSVData, MarzeBoxFuncitionCSVDataInfo> {};

struct MarzeBuffCSVDataInfo {
    int ID{};
    LocalText Name;
    int Type{};           // a MarzeBuffType
    int BuffEffectType{}; // a MarzeBuffEffectType
    std::string Effect;
    int Count{};
    std::string BundleImg, Img;
    std::string BundleSelectImg, SelectImg; // where one of several is chosen
    TABLE_COLUMNS(ID, Name, Type, BuffEffectType, Effect, Count, BundleImg, Img, BundleSelectImg, SelectImg)
};
class MarzeBuffCSVData final : public CsvTable<MarzeBuffCSVData, MarzeBuffCSVDataInfo> {};

/// What a camp gives, by the liking of the team.
struct MarzeCampCSVDataInfo {
    int TeamLikingLv{}, LikingVal{}, OtherLikingVal{}, Morale{};
    TABLE_COLUMNS(TeamLikingLv, LikingVal, OtherLikingVal, Morale)
};
class MarzeCampCSVData final : public CsvTable<MarzeCampCSVData, MarzeCampCSVDataInfo> {};

/// What a card can be asked at a camp.
struct MarzeCampCardDialogueCSVDataInfo {
    int ID{}, CardId{}, OpenLikingLv{}, CloseLikingLv{};
    LocalText Question;
    int DramaId{};
    TABLE_COLUMNS(ID, CardId, OpenLikingLv, CloseLikingLv, Question, DramaId)
};
class MarzeCampCardDialogueCSVData final
    : public CsvTable<MarzeCampCardDialogueCSVData, MarzeCampCardDialogueCSVDataInfo> {};

struct MarzeChestCSVDataInfo {
    int ID{};
    LocalText Name;
    int Quality{};
    std::string FixedDrop, RandomDrop;
    TABLE_COLUMNS(ID, Name, Quality, FixedDrop, RandomDrop)
};
class MarzeChestCSVData final : public CsvTable<MarzeChestCSVData, MarzeChestCSVDataInfo> {};

struct MarzeItemCSVDataInfo {
    int ID{};
    int ItemType{}; // a MarzeItemType
    int Quality{};
    LocalText Name, Des;
    std::string BundleItemPic, ItemPic, UseEffect;
    TABLE_COLUMNS(ID, ItemType, Quality, Name, Des, BundleItemPic, ItemPic, UseEffect)

    operator ResourceInfo() const { return {pb::RESOURCE_MARZE_ITEM, Quality, BundleItemPic, ItemPic, Name, Des}; }
};
class MarzeItemCSVData final : public CsvTable<MarzeItemCSVData, MarzeItemCSVDataInfo> {};

/// What the trader in the maze may offer.
struct MarzeShopGoodsCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    RewardCell BuyResource, Consume;
    std::string ConditionType, Param;
    int Liking{};
    int LimitBuy{}; // 0 is without limit
    int Ratio{};
    bool Off{};
    std::string CloseConditionType, CloseCondititionParam;
    int MarzeId{};
    TABLE_COLUMNS(ID, Name, Desc, BuyResource, Consume, ConditionType, Param, Liking, LimitBuy, Ratio, Off,
                  CloseConditionType, CloseCondititionParam, MarzeId)

    const std::optional<Resource>& Resources() const { return *BuyResource; }
    const std::optional<Resource>& Consumes() const { return *Consume; }
};
class MarzeShopGoodsCSVData final : public CsvTable<MarzeShopGoodsCSVData, MarzeShopGoodsCSVDataInfo> {};

} // namespace game
