/*
 * Turns a short notice into a toast, and a lack of currency into a question that leads to where it
 * is sold. The toast travels as an event to its page, while the question is a dialog whose OK
 * button calls JumpShop. The selling pages are reached through ports.
 */
#include "ui/dialogs/DialogTipsMgr.h"

#include "startup/scenes/GameSceneManager.h"
#include "tables/system/Localization.h"
#include "tables/system/SelfType.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/dialogs/Page_HurryTemplate.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void DialogTipsMgr::HurryTemplate(const std::string& info) {
    if (info.starts_with('#') || battleHidesUI()) return;
    // The page has to be opened before the event is posted, because it begins to listen in its
    // OnCreate. In the other order the first toast would be lost.
    UIManagerEx::Instance().OpenUI<Page_HurryTemplate>();
    EventManagerEx::Instance().PostNotification(SharedEventMsg::RefreshHurryTemplate, info);
}

void DialogTipsMgr::ResNotEnough(pb::SpecialID specialID) {
    const auto& loader = GameSceneManager::Instance().Loader();
    // Without a loader the scene counts as the log-in, so the request is refused.
    const auto scene = loader ? loader->Type() : eGameSceneType::Login;
    if (scene != eGameSceneType::MainCity && scene != eGameSceneType::Dormitory)
        return log::Error("Cant Jump. _mSceneType = {}", NameOf(scene));

    // The row is found by the name of the enum value, not by its number. A currency without a row
    // raises no question.
    const auto* special = SelfTypeCSVData::Instance().getInfoByID(pb::EnumName(specialID));
    if (!special) return;
    Page_Dialog::Show(LocalizationManager::GetLocalString("UI_BASIC_HINT"),
                      LocalizationManager::GetFormatLocalString("UI_BASIC_ENOUGH_DESC", special->Name.Text()),
                      CancelAndOk([specialID] { Instance().JumpShop(specialID); }));
}

void DialogTipsMgr::JumpShop(pb::SpecialID specialID) {
    if (specialID == pb::SPECIAL_PAY_MONEY || specialID == pb::SPECIAL_DIAMOND)
        openRechargeShop();
    else if (specialID == pb::SPECIAL_GOLD)
        openGoldBuy();
    else
        log::Error("Not Implemented. SpecialID = {}", pb::EnumName(specialID));
}

} // namespace game
