#pragma once
#include <string>

#include "framework/base/Port.h"
#include "framework/base/Singleton.h"
#include "tables/Protocol.h"

namespace game {

/// Returns whether a test fight is shown without its interface. The test mode of the battle answers.
inline Port<bool()> battleHidesUI;
/// These two open the shop on its tab for recharging, and the page that sells gold. Those pages answer.
inline Port<void()> openRechargeShop, openGoldBuy;

/// How every feature tells the player a short thing, or that a currency is short.
class DialogTipsMgr final : public TSingleton<DialogTipsMgr> {
public:
    /// Shows a toast. The text is localised already. A text that begins with "#", as that of a missing key does, is not
    /// shown.
    void HurryTemplate(const std::string& info);
    /// Asks the player whether to go where the currency is sold. It works only in the city and the dormitory, and logs
    /// an error elsewhere.
    void ResNotEnough(pb::SpecialID specialID);
    /// Opens the page that sells it, or logs that there is none.
    void JumpShop(pb::SpecialID specialID);
};

} // namespace game
