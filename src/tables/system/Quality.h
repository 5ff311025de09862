#pragma once
#include "tables/core/CsvTable.h"

namespace game {

/// How things of a quality look, from 1 (white) to 6 (red). Most pictures are named by bundle and asset.
struct QualityCSVDataInfo {
    int ID{};
    LocalText Name, ItemDesc;
    std::string BundleCardIcon, CardIcon;
    std::string CardQIconBundle, CardQIcon;       // the mark on a card
    std::string BundleCardBigQIcon, CardBigQIcon; // the same after a draw
    std::string CardName;                         // a text as it is shown, not a key
    std::string EquipSpecailBg, ItemBg;           // sprites of the common atlas
    std::string DailyQuestColor;
    std::string BundleCardConsumeQuality, CardConsumeQuality; // the frame of a card that is used up
    std::string BundleHandBookHead, HandBookHead, HandBookHeadOut;
    std::string BundleHandBookPartner, HandBookPartner;
    std::string GroupColor; // six hexadecimal digits
    // The textures behind a drawn card: ground, ring and light.
    std::string BundleCardRecuitBg, CardRecuitBg;
    std::string BundleCardQuanBg, CardQuanBg;
    std::string BundleCardLightBg, CardLightBg;
    std::string CardHeadBundle, CardHeadBg;
    std::string CardBundle, CardImg; // the frame of a card
    std::string BundleShopImg, ShopImg;
    std::string BundleHandBook, HandBookImg;
    // The point of a grain print that has a position, and of one that has none.
    std::string BundleGrainPrintImg, GrainPrintImg;
    std::string BundleGPNoPosImg, GPNoPosImgImg;
    TABLE_COLUMNS(ID, Name, ItemDesc, BundleCardIcon, CardIcon, CardQIconBundle, CardQIcon, BundleCardBigQIcon,
                  CardBigQIcon, CardName, EquipSpecailBg, ItemBg, DailyQuestColor, BundleCardConsumeQuality,
                  CardConsumeQuality, BundleHandBookHead, HandBookHead, HandBookHeadOut, BundleHandBookPartner,
                  HandBookPartner, GroupColor, BundleCardRecuitBg, CardRecuitBg, BundleCardQuanBg, CardQuanBg,
                  BundleCardLightBg, CardLightBg, CardHeadBundle, CardHeadBg, CardBundle, CardImg, BundleShopImg,
                  ShopImg, BundleHandBook, HandBookImg, BundleGrainPrintImg, GrainPrintImg, BundleGPNoPosImg,
                  GPNoPosImgImg)
};
class QualityCSVData final : public CsvTable<QualityCSVData, QualityCSVDataInfo> {};

} // namespace game
