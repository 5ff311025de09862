#pragma once
#include <cstdint>
#include <functional>

/// The ways into the pages about one card, and into the handbook.
namespace game {

class IGroup;
struct CardSkinShopCSVDataInfo;
struct ShopGoodsCSVDataInfo;

/// The tabs of the card page.
enum class CardInfoTapType { DEFAULT, CardInfo, Strengthen, Skill, Liking, Skin, Fetter, GrainPrint };

void OpenCardInfo(std::int64_t cardUid, CardInfoTapType tab = CardInfoTapType::CardInfo);
/// Opens the card page from a page that edits a line-up. The player can leaf through the cards of the line-up if
/// `inLineUp`, and otherwise through those that are offered for it.
void OpenCardInfo(std::int64_t cardUid, const IGroup& lineUp, bool inLineUp);
/// Shows the skin that these goods sell, with a button to buy it. `closed` runs when the player has left the page.
void OpenSkinDetail(const CardSkinShopCSVDataInfo& goods, std::function<void()> closed = {});
void OpenSkinDetail(const ShopGoodsCSVDataInfo& goods, std::function<void()> closed = {});
void OpenFetters(std::int64_t cardUid);
/// Explains a grain print of the bag, and offers to lock and to strengthen it.
void OpenGrainPrintTip(std::int64_t itemUid);
void OpenHandBook();

} // namespace game
