#pragma once
#include <cstdint>

/// The ways into the pages about one card, and into the handbook.
namespace game {

/// The tabs of the card page.
enum class CardInfoTapType { DEFAULT, CardInfo, Strengthen, Skill, Liking, Skin, Fetter, GrainPrint };

void OpenCardInfo(std::int64_t cardUid, CardInfoTapType tab = CardInfoTapType::CardInfo);
void OpenFetters(std::int64_t cardUid);
void OpenHandBook();

} // namespace game
