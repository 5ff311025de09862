#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// The web service runs on other threads and cannot reach the players. So the game server redeems a gift code when it
/// is asked to sign it, and the signature carries the result to the web service.
namespace server {

/// The results that the web service replies.
enum class GiftResult { Redeemed = 200, NoSuchCode = 1001, WrongSignature = 1006, UsedBefore = 1007 };

std::string SignGiftCode(std::string_view code, std::int64_t playerId, GiftResult result);
/// The result that was signed for this code and player.
GiftResult CheckGiftCode(std::string_view code, std::int64_t playerId, std::string_view signature);

} // namespace server
