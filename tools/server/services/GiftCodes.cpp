#include "server/services/GiftCodes.h"

#include <fmt/format.h>

namespace server {

std::string SignGiftCode(std::string_view code, std::int64_t playerId, GiftResult result) {
    // A checksum, which shows whether the client passes each field on unchanged. It keeps nothing secret.
    const auto fields = fmt::format("{}/{}/{}", code, playerId, static_cast<int>(result));
    return fmt::format("{:x}", std::hash<std::string>()(fields));
}

GiftResult CheckGiftCode(std::string_view code, std::int64_t playerId, std::string_view signature) {
    for (const auto result : {GiftResult::Redeemed, GiftResult::NoSuchCode, GiftResult::UsedBefore})
        if (signature == SignGiftCode(code, playerId, result)) return result;
    return GiftResult::WrongSignature;
}

} // namespace server
