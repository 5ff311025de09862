/*
 * Redeems gift codes, once per player and code, and sends the gift by mail. Redeem decides the
 * outcome, and SignCode passes it to the client inside a signature.
 */
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "server/services/GiftCodes.h"
#include "server/services/Mailbox.h"

namespace server {
namespace {

std::optional<Resource> GiftOf(std::string_view code) {
    if (code == "LANTERN") return Gems(100);
    if (code == "HARBOUR") return Gold(10'000);
    return std::nullopt;
}

GiftResult Redeem(Player& player, const std::string& typed) {
    std::string code = typed;
    // Codes are compared in capitals, so any mix of cases is accepted. The cast to unsigned char
    // is needed because toupper is undefined for negative values.
    for (char& letter : code) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
    const auto gift = GiftOf(code);
    if (!gift) return GiftResult::NoSuchCode;
    // The counter is keyed by the capitalised code, so typing it in another case doesn't redeem it
    // again. Unknown codes have returned before this and leave no counter behind.
    if (std::exchange(player.Counter("gift." + code), 1) != 0) return GiftResult::UsedBefore;
    SendMail(player, "Your gift", fmt::format("Here is what the code {} brings. Enjoy!", code), gift);
    return GiftResult::Redeemed;
}

void SignCode(Player& player, const pb::ReqActiveCodeSign& request, pb::ResActiveCodeSign& response) {
    const auto id = Profile(player).player_id();
    response.set_active_code(request.active_code());
    response.set_open_id(std::to_string(id));
    response.set_server_id(1);
    // The outcome has no field of its own in this response; it goes into the signature, together
    // with the code as it was typed and the player's id.
    response.set_signature(SignGiftCode(request.active_code(), id, Redeem(player, request.active_code())));
}

const Feature kGifts([](Rules& rules) { rules.Answer(SignCode); });

} // namespace
} // namespace server
