/*
 * Runs the page of the active boss and the page that stands in for it. Both take their data from
 * WorldBossManager and ask the server only when the ranks are old or the list of the best is
 * absent; events from the manager then bring the display up to date. CurrentWorldBoss turns the
 * manager's mission id into a table row and may return null, so the callers here check it before
 * they use it.
 */
#include "missions/world_boss/Page_WorldBoss.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "framework/util/Chance.h"
#include "missions/Open.h"
#include "missions/model/MissionDispatchers.h"
#include "missions/model/WorldBossManager.h"
#include "missions/world_boss/WorldBossPopups.h"
#include "roles/Open.h"
#include "shop/Open.h"
#include "tables/contests/WorldBoss.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/LoadInto.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_WorldBoss);
ENGINE_COMPONENT(Page_WorldBossRankLith);

namespace {

constexpr int kWorldBossStore = 6;
constexpr float kSecondsBetweenPoses = 5;
// A skeleton may lack some of these; PlayRandomAnimation skips the ones it doesn't have.
constexpr std::array kBossPoses{"idle",  "move",    "into",    "hit",     "dizzy",
                                "death", "skill01", "skill03", "skill02", "skill04"};

void ShowStageOfBoss(StageBackdrop& backdrop) {
    const auto* mission = CurrentWorldBoss();
    // Without a mission the backdrop is cleared, so that the stage of an earlier boss doesn't
    // stay.
    mission ? backdrop.ShowStage(mission->StageId) : backdrop.Clear();
}

Color OutlineOfElement(pb::AtkElement element) {
    // Turns components of 0 to 255 into 0 to 1, so a red of 178 becomes about 0.7.
    const auto rgb = [](float red, float green, float blue) { return Color{red / 255, green / 255, blue / 255, 1}; };
    switch (element) {
        case pb::Fire:
            return rgb(178, 25, 25);
        case pb::Earth:
            return rgb(150, 74, 28);
        case pb::Wind:
            return rgb(28, 150, 108);
        // Every element without a case of its own gets this blue.
        default:
            return rgb(57, 144, 215);
    }
}

bool IsTopOfTower(const WorldBossMissionCSVDataInfo& mission) {
    const auto rows = WorldBossMissionCSVData::Instance().mDataInfoList();
    // Takes the number of rows of the same type as the highest layer. This works as long as the
    // layers of a type run from 1 without gaps: among 30 rows, layer 30 is the top.
    return std::ranges::count(rows, mission.Type(), &WorldBossMissionCSVDataInfo::Type) == mission.Layer;
}

void EnterWorldBoss() {
    const auto* mission = CurrentWorldBoss();
    // A closed event and an unknown mission both stop here, before the row is dereferenced.
    if (!WorldBossManager::Instance().Open || !mission) return Toast("WORLD_BOSS_CLOSE");
    const auto fight = [](int teamId) {
        // The assistant is read when the callback runs, not when the entry opens, so a choice made
        // in between counts.
        const auto [index, position] = ChosenAssist();
        WorldBossReqDispatcher::SendEnterWorldBoss(teamId, index, position);
    };
    FightEntry{.stageId = mission->StageId, .fight = fight}.Open();
}

void OpenWorldBossGuide() { UIManagerEx::Instance().OpenUI<Page_WorldBossHelper>(); }

} // namespace

const WorldBossMissionCSVDataInfo* CurrentWorldBoss() {
    const int id = WorldBossManager::Instance().MissionId;
    return id == 0 ? nullptr : WorldBossMissionCSVData::Instance().getInfoByID(id);
}

void Page_WorldBoss::OnCreate() {
    ranks_.Bind([](Com_WorldBossRank& row, const pb::MsgWorldBossRank& rank) { row.Refresh(rank); });
    Tap(GO_Enter, EnterWorldBoss);
    Tap(GO_Help, OpenWorldBossGuide);
    Tap(GO_FirstReward, [] { UIManagerEx::Instance().OpenUI<Page_WorldBossFirstReward>(); });
    Tap(GO_Shop, [] { OpenStore(kWorldBossStore); });
}

void Page_WorldBoss::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "WORLD_BOSS_NAME_LOCAL", .showHelp = false});
    // AskServer sends nothing while the ranks are still fresh, so it can be called at each change.
    WhileOpen(SharedEventMsg::WORLD_BOSS_CHANGE, [this] { AskServer(); });
    // New ranks redraw only the lists. A full Fill would also go through ShowBoss, which puts the
    // boss back into its idle pose.
    WhileOpen(SharedEventMsg::WORLD_BOSS_RANK_FLUSH, [this] { ShowRanks(); });
    FillAfter({SharedEventMsg::WORLD_BOSS_CHANGE});
    // Gives the first pose at once instead of after the first five seconds.
    WhileOpen().After(0, [this] { PlayRandomAnimation(); });
    WhileOpen().Every(kSecondsBetweenPoses, [this] { PlayRandomAnimation(); });
}

void Page_WorldBoss::AskServer() {
    if (WorldBossManager::Instance().ranksAge.IsOld()) WorldBossReqDispatcher::SendFlushBossRank();
}

void Page_WorldBoss::Fill() {
    ShowRanks();
    ShowStageOfBoss(backdrop_);

    const auto& boss = WorldBossManager::Instance();
    const auto* mission = CurrentWorldBoss();
    ShowGray(GO_Enter, !boss.Open);
    Tran_Boss->SetActive(mission != nullptr);
    // Hidden when there is no mission, or when the top layer is finished and no first win is left.
    // A finished lower layer keeps the button.
    GO_FirstReward->SetActive(mission && !(IsTopOfTower(*mission) && boss.Status == pb::MISSION_STATUS_FINISH));
    if (mission) ShowBoss(*mission);
}

void Page_WorldBoss::ShowRanks() {
    ranks_.Show(WorldBossManager::Instance().ranks);
    mine_->Refresh(WorldBossManager::Instance().mineRank);
}

void Page_WorldBoss::ShowBoss(const WorldBossMissionCSVDataInfo& mission) {
    using LocalizationManager::GetFormatLocalString;
    // The type of a mission is also the key of its element. If the table lacks it, the text and
    // the picture stay as they are, while the outline and the layer are still set.
    if (const auto* element = AtkElementCSVData::Instance().getInfoByID(mission.Type())) {
        Txt_Element->SetText(GetFormatLocalString("WORLD_BOSS_ELEMENT_MISSION", element->Desc.Text()));
        ShowSprite(Img_Element, element->BundleWorldBossBG, element->WorldBossBG);
    }
    outline_->SetOutlineColor(OutlineOfElement(mission.Type()));
    Txt_Layer->SetText(GetFormatLocalString("WORLD_BOSS_LAYER", mission.Layer));
    // The idle pose starts in the callback, because the skeleton has its animations only after
    // loading.
    LoadOver(SkeG_Boss, mission.BundleExLithography, mission.ExLithography, [this] { SkeG_Boss->Play("idle", true); });
}

void Page_WorldBoss::PlayRandomAnimation() {
    const auto* pose = kBossPoses[MiscUtil::RandInt(kBossPoses.size())];
    if (!SkeG_Boss->HasAnimation(pose)) return;
    SkeG_Boss->Play(pose);
    // Queued and not played directly, so that it follows the pose instead of cutting it off.
    SkeG_Boss->Queue("idle", true);
}

void Page_WorldBossRankLith::OnCreate() {
    Tap(GO_Help, OpenWorldBossGuide);
    Tap(GO_Rank, OpenWorldBoss);
}

void Page_WorldBossRankLith::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "WORLD_BOSS_NAME_LOCAL"});
    FillAfter({SharedEventMsg::WORLD_BOSS_RANK_LITH});
    WhileOpen(SharedEventMsg::WORLD_BOSS_CHANGE, [this] {
        // The event alone doesn't say that the boss is back, so the flag is tested before closing.
        if (WorldBossManager::Instance().Open) Close();
    });
}

void Page_WorldBossRankLith::AskServer() {
    // A list already held isn't requested again, even if it is empty.
    if (!WorldBossManager::Instance().RankLith) WorldBossReqDispatcher::SendRankLith();
}

void Page_WorldBossRankLith::Fill() {
    ShowStageOfBoss(backdrop_);
    const auto& best = WorldBossManager::Instance().RankLith;
    // Until the answer arrives the podium is shown with 0 players. Show calls the callback only
    // for an index below that number, so an absent list is never dereferenced.
    podium_->Show(best ? best->size() : 0,
                  [&](Com_WorldBossRankPlayer& view, size_t index) { view.Refresh((*best)[index]); });
}

} // namespace game
