#include "common/popups/Page_PlayerLevelUp.h"

#include "common/model/Screens.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

int StaminaLimitAt(int level) {
    const auto* row = PlayerLevelExpCSVData::Instance().getInfoByID(level);
    return row ? row->PhyscalLimit : 0;
}

std::string FeaturesUnlocked(int oldLevel, int newLevel) {
    std::string features;
    for (const auto& row : PlayerLevelExpCSVData::Instance().mDataInfoList()) {
        if (row.Level > oldLevel && row.Level <= newLevel && !StringUtil::IsEmpty(row.FuncUnlock.Key()))
            features += std::string(row.FuncUnlock) + "  ";
    }
    return features;
}

const AtStart kConnectLevelUp([] {
    screens::openLevelUp.Set([](int oldLevel, int newLevel) {
        UIManagerEx::Instance().OpenUI<Page_PlayerLevelUp>([=](auto& page) { page.Refresh(oldLevel, newLevel); });
    });
});

} // namespace

ENGINE_COMPONENT(Page_PlayerLevelUp);

void Page_PlayerLevelUp::Refresh(int oldLv, int newLv) {
    const auto gain = [](int amount) { return fmt::format("{:+}", amount); };
    auto& player = PlayerDataManager::Instance();
    player.LastLevel = newLv;
    Txt_LvUpVal->SetText(Format("LV.{0}", newLv));
    Txt_LvUpMax->SetText(gain(newLv - oldLv));
    Txt_PhysicalLimit1->SetText(std::to_string(StaminaLimitAt(newLv)));
    Txt_PhysicalLimit2->SetText(gain(StaminaLimitAt(newLv) - StaminaLimitAt(oldLv)));
    Txt_Physical1->SetText(std::to_string(player.CurPhysical()));
    Txt_Physical2->SetText(gain(player.CurPhysical() - player.oldPhysiclal));

    const auto features = FeaturesUnlocked(oldLv, newLv);
    Tran_FuncUnlock->SetActive(!features.empty());
    Txt_lockfunc->SetText(features);
}

} // namespace game
