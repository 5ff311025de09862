#include "missions/dungeons/Page_Challenge.h"

#include "battle_ui/Open.h"
#include "common/model/ModelManager.h"
#include "common/widgets/TopBar.h"
#include "engine/ui/Text.h"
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

/// Returns nothing for a feature that the player has unlocked.
std::string WhyLocked(pb::ModelType feature) {
    return ModelManager::Instance().Check(feature, false) ? std::string() : ModelManager::OpenTxt(feature);
}

/// Greys an entry that can't be entered, and tells on it why.
void ShowEntry(Ref<Node> entry, const std::string& whyClosed) {
    ShowGray(entry, !whyClosed.empty());
    const auto note = entry->Find("Tran_Lock");
    note->SetActive(!whyClosed.empty());
    note->GetBelow<Text>().front()->SetText(whyClosed);
}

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
    FillAfter({SharedEventMsg::FLOATISLAND_FIGHT_OPEN, SharedEventMsg::FLOATISLAND_FIGHT_CLOSE});
}

void Page_Challenge::Fill() {
    ShowEntry(GO_WorldBoss, WhyLocked(pb::WORLD_BOSS_MODEL));
    ShowEntry(GO_SinglePvp, WhyLocked(pb::BATTLE_CLOUD));
    std::string whyNoFort = WhyLocked(pb::FORT_MODEL);
    if (whyNoFort.empty() && !FortFightManager::Instance().IsOpen())
        whyNoFort = LocalizationManager::GetLocalString("UI_ACTIVITY_NOT_OPEN");
    ShowEntry(GO_Fort, whyNoFort);
    ShowFloatIsland();
}

void Page_Challenge::ShowFloatIsland() {
    const Bools& setting = *DiscreteCSVData::Instance().FLOAT_ISLAND_SYSTEM_OPEN;
    const bool exists = !setting.empty() && setting.front();
    GO_FloatIsland->SetActive(exists);
    if (!exists) return;
    const auto whyLocked = WhyLocked(pb::FLOAT_ISLAND);
    ShowEntry(GO_FloatIsland, whyLocked);
    Img_FloatIslandOpen->SetActive(whyLocked.empty() && FloatIslandManager::Instance().IsFIOpen());
}

} // namespace game
