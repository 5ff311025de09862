/*
 * Sends a gift code to the server and tells the player the outcome in a toast. The wait mask spans
 * the whole request: SendHttpActiveCode raises it, and OnGiftCodeReply lowers it before looking at
 * the reply.
 */
#include "player/model/GiftCodes.h"

#include "net/http/LoginService.h"
#include "net/platform/QXBridge.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

void ToastGiftCodeResult(int code) {
    switch (code) {
        case LoginService::kSuccess:
            return Toast("UI_ACTIVE_CODE_USE_SUCCESS");
        case 999:
            return Toast("UI_ACTIVE_CODE_USE_NNKNOWN");
        case 1001:
            return Toast("UI_ACTIVE_CODE_USE_INVALID_GIFT");
        case 1002:
            return Toast("UI_ACTIVE_CODE_USE_TIMEOUT_GIFT");
        case 1003:
            return Toast("UI_ACTIVE_CODE_USE_CANNOT_USE_GIFT_SERVER");
        case 1004:
            return Toast("UI_ACTIVE_CODE_USE_IN_EFFECT_GIFT");
        case 1005:
            return Toast("UI_ACTIVE_CODE_USE_ACCOUNT_GIFT_ACCEPTED");
        case 1006:
            return Toast("UI_ACTIVE_CODE_USE_SIGN_INVALID");
        case 1007:
            return Toast("UI_ACTIVE_CODE_USE_CODE_USED");
        case 1008:
            return Toast("UI_ACTIVE_CODE_USE_CHANNEL_ERROR");
        default:
            return Toast("UI_Login_FAIL_Check_NetWork");
    }
}

void OnGiftCodeReply(const HttpRequest& request) {
    // Comes before the check, as the early return for a failed request would otherwise leave the
    // mask up.
    prompts::waitMask(false);
    if (!request.CheckState())
        return EventManagerEx::Instance().PostNotification(SharedEventMsg::Mgr_HTTP_CONNECT_FAIL);
    // An unreadable reply is replaced by a default GiftCodeToken, so the player still gets a
    // toast, chosen by that token's code.
    ToastGiftCodeResult(LoginService::Read<GiftCodeToken>(request).value_or(GiftCodeToken()).code);
}

} // namespace

void SendHttpActiveCode(const std::string& giftCode, const std::string& signature, int areaId,
                        const std::string& accountId) {
    // Raised before the request goes out, so that a reply can't lower the mask first. The callback
    // is a plain function and depends on no page staying open.
    prompts::waitMask(true);
    LoginService::RequestGiftCode(giftCode, signature, areaId, PlayerDataManager::Instance().PlayerId, accountId,
                                  QXBridge::Instance().ChannelCode(), OnGiftCodeReply);
}

} // namespace game
