#pragma once
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

namespace game {

/// The looks of the cards. All pictures of a card are those of the skin that it wears.
struct CardSkinCSVDataInfo {
    int ID{}, CardId{};
    std::string ModelID, BundleModelID; // the figure in fights
    std::string BundleModel, Model;     // the figure on pages
    std::string BundleCutin, Cutin;
    std::string BundlePortraitRes, PortraitRes;
    LocalText Name, Des;
    std::string EnterType;
    std::string BundleLithography, Lithography; // the full picture that moves, where there is one
    std::string BundleExtractLith, ExtractLith; // the still one
    float RoleSize{};
    Cell<Vec3> LinkageAttackpoint, LinkageAttackBypoint;
    float BattleRoleHight{};                        // of the marks above the head
    std::string BundleCardEntityImg, CardEntityImg; // the face of the card in lists
    bool UseShadow{};
    Cell<ProBox> Attribute;
    int LikingUp{};
    std::string BundleBg, Bg;
    int PortaitID{};
    int Source{};             // 1 the skin shop, 2 an activity, 3 an entry of the activity list, 4 the new-player book
    std::string SourceParams; // the id of that activity or entry
    std::string ShowSkinImg, ShowSkinBundle;
    std::string ExclusiveSceneImg, ExclusiveSceneBundle;
    std::string BundleItemPic, ItemPic;
    TABLE_COLUMNS(ID, CardId, ModelID, BundleModelID, BundleModel, Model, BundleCutin, Cutin, BundlePortraitRes,
                  PortraitRes, Name, Des, EnterType, BundleLithography, Lithography, BundleExtractLith, ExtractLith,
                  RoleSize, LinkageAttackpoint, LinkageAttackBypoint, BattleRoleHight, BundleCardEntityImg,
                  CardEntityImg, UseShadow, Attribute, LikingUp, BundleBg, Bg, PortaitID, Source, SourceParams,
                  ShowSkinImg, ShowSkinBundle, ExclusiveSceneImg, ExclusiveSceneBundle, BundleItemPic, ItemPic)

    /// Where its picture stands when the card begins a linkage attack, and when it joins that of another.
    Vec3 LinkageAttackPoint() const { return *LinkageAttackpoint; }
    Vec3 LinkageAttackByPoint() const { return *LinkageAttackBypoint; }

    operator IAssetInfo() const;
    operator ResourceInfo() const;
    operator ISkinInfo() const { return {.CardSkinId = ID}; }
};
class CardSkinCSVData final : public CsvTable<CardSkinCSVData, CardSkinCSVDataInfo> {
public:
    GroupBy<&CardSkinCSVDataInfo::CardId> GetCardSkinsByCardId{*this};

    /// Returns what the skin adds to its card, or null when it has no such cell.
    const ProBox* GetCurSkinAttribute(int skinId) const;
    /// Returns the same for the player to read: a phrase for each attribute that the skin raises, with "," between
    /// them.
    std::string GetCurSkinAttributeDesc(int skinId) const;
};

} // namespace game
