#pragma once
#include <string>

#include "framework/base/Port.h"
#include "framework/base/Singleton.h"
#include "tables/Protocol.h"

namespace game {

/// Whether a test fight is shown without its interface. The test mode of the battle answers.
inline Port<bool()> battleHidesUI;
/// The shop answers with its page on the tab for recharging, the page that sells gold with itself.
inline Port<void()> openRechargeShop, openGoldBuy;

/// How every feature tells the player a short thing, or that a currency is short.
class DialogTipsMgr final : public TSingleton<DialogTipsMgr> {
public:
    /// A toast; the text is localised already. One that begins with "#", as that of a missing key does, is dropped.
    void HurryTemplate(const std::string& info);
    /// Asks whether to go where it is sold. Only in the city and the dormitory; elsewhere it logs an error.
    void ResNotEnough(pb::SpecialID specialID);
    /// Opens the page that sells it, or logs that there is none.
    void JumpShop(pb::SpecialID specialID);
};

} // namespace game
