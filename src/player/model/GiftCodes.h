#pragma once
#include <string>

namespace game {

/// The second step of redeeming a gift code: posts what the game server has signed to the web service. The wait mask is
/// shown until the reply, whose result becomes a toast. The gift itself comes from the game server.
void SendHttpActiveCode(const std::string& giftCode, const std::string& signature, int areaId,
                        const std::string& accountId);

} // namespace game
