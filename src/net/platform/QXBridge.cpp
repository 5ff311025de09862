#include "net/platform/QXBridge.h"

#include "engine/base/Json.h"
#include "engine/device/HostActivity.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/PlayerPreferences.h"
#include "net/http/WebAddress.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/PayPorts.h"
#include "tables/shop/Mall.h"

namespace game {

ENGINE_COMPONENT(QXBridge);

void from_json(const Json& json, QX_User& user) {
    // Both keys are required: at() throws on a missing one instead of leaving the text empty.
    json.at("accountId").get_to(user.accountId);
    json.at("accessToken").get_to(user.accessToken);
}

void QXBridge::Init() {
    // Outside a template the branch not taken is still compiled, so both platforms must build
    // everywhere.
    if constexpr (STAND_IN_PLATFORM) {
        Init(std::make_unique<QXEditor>());
    } else {
        Init(std::make_unique<QXAndroid>());
    }
}

void QXBridge::Init(std::unique_ptr<IQX> qx) {
    // Stored before its Init runs, so that a callback from there which needs Platform() finds this
    // one instead of installing another.
    qx_ = std::move(qx);
    qx_->Init();
}

void QXBridge::InitSDK() {
    std::string products;
    for (const auto& goods : ShopingMallCSVData::Instance().mDataInfoList()) {
        // A product without a usable third-party id can't be paid for. Ids "a", "0" and "b" give
        // "a,b".
        if (!goods.View || goods.ThirdId.empty() || goods.ThirdId == "0") continue;
        products += (products.empty() ? "" : ",") + goods.ThirdId;
    }
    Platform().InitSDK(products);
}

void QXBridge::Logon() {
    user_.reset();
    Platform().Logon();
}

void QXBridge::LogOut() {
    // The account stays until the platform answers with OnLogOut, so IsLogon() may still be true
    // after this.
    if (user_) Platform().LogOut();
}

void QXBridge::Pay(const std::string& sku, float priceUSD, const std::string& productName) {
    const auto& server = LoginDataManager::Instance().CurSelectServerData();
    // Player 42 on server 7 gives the mark "42,7"; without a selected server it is "42,0".
    Platform().Pay(sku, fmt::format("{},{}", currentPlayerId(), server ? server->serverId : 0), priceUSD, productName);
}

void QXBridge::TrackingEvent(const std::string& trackingEventType, const std::string& arg) {
    Platform().TrackingEvent(trackingEventType, arg);
}

void QXBridge::Restart() {
    user_.reset();
    Platform().Restart();
    restartGame();
}

void QXBridge::Exit() {
    Platform().Exit();
    Engine::Get().Quit();
}

std::string QXBridge::ReInstall(const std::string& targetUrl) {
    if (!WebAddress::IsPackageSource(targetUrl)) return "the package's address is neither https nor that of a store";
    return Platform().ReInstall(targetUrl);
}

// Text that is no number gives 0, which is also the value before any platform has reported.
void QXBridge::SetSdkInfo(const std::string& sdkInfo) { channelCode_ = ParseNumber<int>(sdkInfo).value_or(0); }

void QXBridge::OnLogon(const std::string& json) {
    const auto user = ReadJson<QX_User>(json);
    if (!user) return log::Error("the platform's log-on is malformed");
    // Stored before the event goes out, so listeners already see IsLogon() as true. A malformed
    // answer leaves `user_` as it was.
    user_ = user;
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToSDK_LOGON, *user);
}

void QXBridge::OnLogOut() {
    // Cleared first, so whatever the scene change or the event sets off finds nobody logged on.
    user_.reset();
    backToLoginScene();
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToSDK_LOGOFF);
}

void QXBridge::OnSDKPayMask(const std::string& pstr) {
    // Only the first character decides. The mask opens before the text is handed over, so that it
    // is there to take it.
    if (pstr.starts_with('1')) openPayMask();
    tellPayMask(pstr);
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToSDK_ONSDKPAYMASK, pstr);
}

void QXBridge::BeforeStart() {
    auto& host = HostActivity::Get();
    const Ref<QXBridge> self(this);
    host.On("SetSdkInfo").Add(self, [this](const std::string& text) { SetSdkInfo(text); });
    host.On("OnLogon").Add(self, [this](const std::string& text) { OnLogon(text); });
    host.On("OnLogOut").Add(self, [this](const std::string&) { OnLogOut(); });
    host.On("OnSDKPayMask").Add(self, [this](const std::string& text) { OnSDKPayMask(text); });
}

IQX& QXBridge::Platform() {
    if (!qx_) Init();
    return *qx_;
}

} // namespace game
