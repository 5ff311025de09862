/*
 * Announces level-ups, joining those that come close together into one page. A handler set at
 * start works out the stamina gained, then hands the announcement to ShowAfterRun. When its turn
 * comes, a page that is already open gets RiseTo and otherwise a new one gets Refresh, which
 * itself ends in RiseTo.
 */
#include "common/popups/Page_PlayerLevelUp.h"

#include "battle_ui/model/BattleContinuousfighting.h"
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
        // The old level is left out and the new one counts: a rise from 4 to 6 lists the features
        // of levels 5 and 6.
        if (row.Level > oldLevel && row.Level <= newLevel && !StringUtil::IsEmpty(row.FuncUnlock.Key()))
            features += std::string(row.FuncUnlock) + "  ";
    }
    return features;
}

const AtStart kConnectLevelUp([] {
    screens::openLevelUp.Set([](int oldLevel, int newLevel) {
        auto& player = PlayerDataManager::Instance();
        // Noted now, since the announcement may wait for the end of a run, whose fights go on changing both.
        player.LastLevel = newLevel;
        // The old value is widened before it is negated, so that the negation cannot overflow an
        // int.
        const int stamina = ClampedSum(player.CurPhysical(), -std::int64_t{player.oldPhysiclal});
        player.oldPhysiclal = player.CurPhysical(); // so that the next level counts only what it brings itself
        BattleContinuousfighting::Instance().ShowAfterRun([=] {
            auto& pages = UIManagerEx::Instance();
            // The open page keeps its own starting level and ignores oldLevel: 4 to 5 followed by
            // 5 to 6 reads +2, with the stamina of both.
            if (const auto open = pages.GetUI<Page_PlayerLevelUp>()) return open->RiseTo(newLevel, stamina);
            pages.OpenUI<Page_PlayerLevelUp>([=](auto& page) { page.Refresh(oldLevel, newLevel, stamina); });
        });
    });
});

} // namespace

ENGINE_COMPONENT(Page_PlayerLevelUp);

void Page_PlayerLevelUp::Refresh(int oldLv, int newLv, int stamina) {
    oldLevel_ = oldLv;
    // RiseTo adds to this sum, so it has to start from 0 for each new announcement.
    stamina_ = 0;
    RiseTo(newLv, stamina);
}

void Page_PlayerLevelUp::RiseTo(int newLv, int stamina) {
    // The format writes the sign in front of any number: 3 becomes "+3", 0 becomes "+0".
    const auto gain = [](int amount) { return fmt::format("{:+}", amount); };
    stamina_ = ClampedSum(stamina_, stamina);
    Txt_LvUpVal->SetText(Format("LV.{0}", newLv));
    Txt_LvUpMax->SetText(gain(newLv - oldLevel_));
    Txt_PhysicalLimit1->SetText(std::to_string(StaminaLimitAt(newLv)));
    Txt_PhysicalLimit2->SetText(gain(StaminaLimitAt(newLv) - StaminaLimitAt(oldLevel_)));
    Txt_Physical1->SetText(std::to_string(PlayerDataManager::Instance().CurPhysical()));
    Txt_Physical2->SetText(gain(stamina_));

    const auto features = FeaturesUnlocked(oldLevel_, newLv);
    Tran_FuncUnlock->SetActive(!features.empty());
    Txt_lockfunc->SetText(features);
}

} // namespace game
