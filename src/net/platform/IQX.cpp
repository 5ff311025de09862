#include "net/platform/IQX.h"

#include "engine/base/Json.h"
#include "engine/device/HostActivity.h"
#include "framework/base/Singleton.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/PayPorts.h"
#include "net/platform/QXBridge.h"

namespace game {
namespace {

// Gives the text a type of its own, because Singleton is looked up by type.
struct TypedAccount {
    std::string id;
};

/// Waits for the connection while it is lost, but not for another player.
void Deliver(const std::string& sku) {
    const auto& login = LoginDataManager::Instance();
    // When neither test holds, the chain of retries ends and the product isn't delivered. Each
    // retry carries its own copy of `sku`, since the caller's text may be gone by then.
    if (login.MayAsk()) return deliverUnpaid(sku);
    if (login.EnterGame()) QXBridge::Instance().DelayTimeAction([sku] { Deliver(sku); }, 1);
}

} // namespace

void QXAndroid::Init() { QXBridge::Instance().SetSdkInfo(HostActivity::Get().Call("getSdkInfo")); }
void QXAndroid::InitSDK(const std::string& skuIdStr) { HostActivity::Get().Call("doInitSDK", skuIdStr); }
void QXAndroid::Logon() { HostActivity::Get().Call("doLogon"); }
void QXAndroid::LogOut() { HostActivity::Get().Call("doLogOut"); }

void QXAndroid::Pay(const std::string& sku, const std::string& usermark, float priceUSD,
                    const std::string& productName) {
    HostActivity::Get().Call("doPay", sku, usermark, priceUSD, productName);
}

void QXAndroid::Restart() { HostActivity::Get().Call("doRestart"); }
void QXAndroid::Exit() { HostActivity::Get().Call("doExit"); }

std::string QXAndroid::ReInstall(const std::string& targetUrl) {
    // An empty result means only that the request was handed over, not that the package was
    // installed.
    if (!HostActivity::Get().HasHost()) return "there is no host that could install it";
    HostActivity::Get().Call("doReInstall", targetUrl);
    return {};
}

const std::string& QXEditor::AccountId() { return Singleton<TypedAccount>::Instance().id; }
void QXEditor::SetAccountId(std::string accountId) { Singleton<TypedAccount>::Instance().id = std::move(accountId); }

// Takes the same way as the host's text, so ChannelCode() gives 300 on a desktop.
void QXEditor::Init() { QXBridge::Instance().SetSdkInfo("300"); }
void QXEditor::InitSDK(const std::string& skuIdStr) { log::Error("QXEditor.InitSDK skuIdStr={}", skuIdStr); }

void QXEditor::Logon() {
    // A typed name may hold broken UTF-8, on which a strict dump would throw; `replace`
    // substitutes those bytes. Both keys must be present, or OnLogon rejects the text.
    const Json account{{"accountId", AccountId()}, {"accessToken", "placeholder"}};
    QXBridge::Instance().OnLogon(account.dump(-1, ' ', false, Json::error_handler_t::replace));
}

void QXEditor::LogOut() { QXBridge::Instance().OnLogOut(); }

void QXEditor::Pay(const std::string& sku, const std::string& usermark, float priceUSD,
                   const std::string& productName) {
    log::Error("QXEditor.Pay sku={} usermark={} priceUSD={} productName={}", sku, usermark, priceUSD, productName);
    auto& bridge = QXBridge::Instance();
    // The leading 1 makes OnSDKPayMask open the mask before it passes the text on.
    bridge.OnSDKPayMask("1;2.99;QXEditor can not use Pay function!");
    // Runs after Pay has returned, hence the copy of `sku`. The mask is told first, because
    // Deliver may go on waiting for the connection.
    const auto finish = [sku] {
        QXBridge::Instance().OnSDKPayMask("0;0");
        Deliver(sku);
    };
    bridge.DelayTimeAction(finish, 3);
}

void QXEditor::SaveCharactor() { log::Error("QXEditor.SaveCharactor"); }

void QXEditor::TrackingEvent(const std::string& trackingEventType, const std::string& arg) {
    log::Error("QXEditor.TrackingEvent: trackingEventType={}, arg={}", trackingEventType, arg);
}

void QXEditor::Restart() { log::Error("QXEditor.Restart"); }
void QXEditor::Exit() { Engine::Get().Quit(); }
// Never empty, so callers always read it as a refusal.
std::string QXEditor::ReInstall(const std::string& targetUrl) { return "编辑器不支持换包 targetUrl=" + targetUrl; }

} // namespace game
