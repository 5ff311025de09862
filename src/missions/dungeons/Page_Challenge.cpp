#include "missions/dungeons/Page_Challenge.h"

#include "battle_ui/Open.h"
#include "common/model/ModelManager.h"
#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/Open.h"
#include "guild/model/FloatIslandManager.h"
#include "guild/model/FortFightManager.h"
#include "missions/Open.h"
#include "missions/model/WorldBossManager.h"
#include "tables/system/Discrete.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_Challenge);

namespace {

bool IsChallengeUnlocked(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }

void OnClickWorldBoss() {
    if (!ModelManager::Instance().Check(pb::WORLD_BOSS_MODEL)) return;
    WorldBossManager::Instance().Open ? OpenWorldBoss() : OpenWorldBossRankLith();
}

void OnClickFortFight() {
    if (!ModelManager::Instance().Check(pb::FORT_MODEL)) return;
    FortFightManager::Instance().IsOpen() ? OpenFort() : Toast("UI_ACTIVITY_NOT_OPEN");
}

} // namespace

void Page_Challenge::OnCreate() {
    Tap(GO_WorldBoss, OnClickWorldBoss);
    Tap(GO_Fort, OnClickFortFight);
    // The pages of these two deal with a closed mode themselves.
    Tap(GO_SinglePvp, [] { OpenArena(); });
    Tap(GO_FloatIsland, [] { OpenFloatIsland(); });
}

void Page_Challenge::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_chanllenge"});
    for (const auto event : {SharedEventMsg::FLOATISLAND_FIGHT_OPEN, SharedEventMsg::FLOATISLAND_FIGHT_CLOSE})
        WhileOpen(event, [this] { ShowFloatIsland(); });
}

void Page_Challenge::Fill() {
    const bool bossLocked = !IsChallengeUnlocked(pb::WORLD_BOSS_MODEL);
    ShowGray(GO_WorldBoss, bossLocked);
    Tran_Lock->SetActive(bossLocked);
    if (bossLocked) Txt_WorldBossLock->SetText(ModelManager::OpenTxt(pb::WORLD_BOSS_MODEL));

    ShowGray(GO_SinglePvp, !IsChallengeUnlocked(pb::BATTLE_CLOUD));
    ShowGray(GO_Fort, !IsChallengeUnlocked(pb::FORT_MODEL) || !FortFightManager::Instance().IsOpen());
    ShowFloatIsland();
}

void Page_Challenge::ShowFloatIsland() {
    const Bools& setting = *DiscreteCSVData::Instance().FLOAT_ISLAND_SYSTEM_OPEN;
    const bool exists = !setting.empty() && setting.front();
    GO_FloatIsland->SetActive(exists);
    if (!exists) return;
    const bool unlocked = IsChallengeUnlocked(pb::FLOAT_ISLAND);
    ShowGray(GO_FloatIsland, !unlocked);
    Img_FloatIslandOpen->SetActive(unlocked && FloatIslandManager::Instance().IsFIOpen());
}

} // namespace game
