#pragma once
#include <string>

#include "framework/Namespace.h"

namespace game {

/// A platform: it knows the accounts, takes the payments and counts what players do. It answers by the callbacks of
/// QXBridge.
class IQX {
public:
    virtual ~IQX() = default;

    virtual void Init() = 0;
    /// Begins the payments. `skuIdStr` has the names of all products, with "," between them.
    virtual void InitSDK(const std::string& skuIdStr) = 0;
    virtual void Logon() = 0;
    virtual void LogOut() = 0;
    virtual void Pay(const std::string& sku, const std::string& usermark, float priceUSD,
                     const std::string& productName) = 0;
    virtual void SaveCharactor() = 0;
    virtual void TrackingEvent(const std::string& trackingEventType, const std::string& arg) = 0;
    virtual void Restart() = 0;
    virtual void Exit() = 0;
    /// Gives the reason when it can't; else an empty text.
    virtual std::string ReInstall(const std::string& targetUrl) = 0;
};

/// The platform of a phone, which lives in the host activity.
class QXAndroid final : public IQX {
public:
    void Init() override;
    void InitSDK(const std::string& skuIdStr) override;
    void Logon() override;
    void LogOut() override;
    void Pay(const std::string& sku, const std::string& usermark, float priceUSD,
             const std::string& productName) override;
    void SaveCharactor() override {}
    void TrackingEvent(const std::string&, const std::string&) override {}
    void Restart() override;
    void Exit() override;
    std::string ReInstall(const std::string& targetUrl) override;
};

/// Stands in on a developer's desktop: any name logs on, nothing is paid, and the rest is only logged.
class QXEditor final : public IQX {
public:
    /// The name that the next Logon takes; the log-in page sets what was typed.
    static const std::string& AccountId();
    static void SetAccountId(std::string accountId);

    void Init() override;
    void InitSDK(const std::string& skuIdStr) override;
    void Logon() override;
    void LogOut() override;
    void Pay(const std::string& sku, const std::string& usermark, float priceUSD,
             const std::string& productName) override;
    void SaveCharactor() override;
    void TrackingEvent(const std::string& trackingEventType, const std::string& arg) override;
    void Restart() override;
    void Exit() override;
    std::string ReInstall(const std::string& targetUrl) override;
};

} // namespace game
