#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/MonoSingleton.h"
#include "framework/base/Port.h"
#include "net/platform/IQX.h"

namespace game {

/// Set by start-up, to GameUtil::BackLoginScene and GameUtil::Restart.
inline Port<void()> backToLoginScene, restartGame;
/// Opens the wait mask of a payment, unless that is open. Set by the mall.
inline Port<void()> openPayMask;

/// An account of the platform.
struct QX_User {
    std::string accountId, accessToken;
    std::vector<std::string> pfIdList{};

    /// Describes the user for the log, so without the token.
    std::string ToString() const { return "accountId=" + accountId; }
};

/// The only class that talks to the platform. The answers of the platform become events on the bus of the scene.
class QXBridge final : public GlobalMonoSingleton<QXBridge> {
public:
    /// Installs the platform of this build: the stand-in on a developer's desktop, else that of the host activity. An
    /// operation that needs a platform earlier installs it too.
    void Init();
    void Init(std::unique_ptr<IQX> qx);
    /// Tells the platform what the mall sells.
    void InitSDK();

    /// Forgets the account and asks for one. OnLogon follows, or nothing.
    void Logon();
    bool IsLogon() const { return user_.has_value(); }
    /// Does nothing while nobody is logged on.
    void LogOut();
    const std::optional<QX_User>& User() const { return user_; }
    /// Through whom this copy of the game was distributed.
    int ChannelCode() const { return channelCode_; }

    void Pay(const std::string& sku, float priceUSD, const std::string& productName);
    void SaveCharactor() { Platform().SaveCharactor(); }
    void TrackingEvent(const std::string& trackingEventType, const std::string& arg = {});
    void Restart();
    void Exit();
    /// Has the platform install the package at this address, which must be https. Gives the reason when that can't be
    /// done; else an empty text.
    std::string ReInstall(const std::string& targetUrl);

    // The callbacks of the platform. The host reaches these four by their names, and nothing else.

    /// The channel code, in decimal digits.
    void SetSdkInfo(const std::string& sdkInfo);
    /// {"accountId": "...", "accessToken": "..."}. Posts MgrToSDK_LOGON with the QX_User.
    void OnLogon(const std::string& json);
    /// Returns to the login scene and posts MgrToSDK_LOGOFF.
    void OnLogOut();
    /// "flag;seconds;message", where the flag 1 keeps the mask. Posts MgrToSDK_ONSDKPAYMASK with the text.
    void OnSDKPayMask(const std::string& pstr);

private:
    void BeforeStart() override;
    IQX& Platform();

    std::unique_ptr<IQX> qx_;
    std::optional<QX_User> user_;
    int channelCode_ = 0;
};

} // namespace game
