/*
 * Gathers what a player should know before a fight and shows it in one panel. The free functions
 * turn table rows into enemies, stars, drops and a stamina cost, from which a caller fills
 * MissionFacts; Show then spreads these over the sections. Of the facts, the panel itself keeps
 * only the mission to sweep, which OnSweep reads at a tap.
 */
#include "missions/widgets/Com_MissionPanel.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "missions/Open.h"
#include "missions/model/SweepData.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/system/Features.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_SandtableStar);
ENGINE_COMPONENT(Com_MissionPanel);

// Walks the waves in order and keeps an enemy at its first appearance, comparing row pointers. The
// sort is stable and puts higher types first, so types 1, 3, 1, 2 become 3, 2, 1, 1, with the two
// of type 1 still in wave order. An unknown stage gives an empty list.
std::vector<const EnemyCSVDataInfo*> EnemiesOfStage(int stageId) {
    std::vector<const EnemyCSVDataInfo*> enemies;
    const auto* stage = StageCSVData::Instance().getInfoByID(stageId);
    if (!stage) return enemies;
    for (const int waveId : stage->EnemyFormationInts()) {
        const auto* wave = EnemyTeamCSVData::Instance().getInfoByID(waveId);
        if (!wave) continue;
        for (const int id : wave->EnemyIdsInts()) {
            const auto* enemy = EnemyCSVData::Instance().getInfoByID(id);
            if (enemy && std::ranges::find(enemies, enemy) == enemies.end()) enemies.push_back(enemy);
        }
    }
    std::ranges::stable_sort(enemies, std::greater(), &EnemyCSVDataInfo::Type);
    return enemies;
}

std::vector<MissionStar> StarsOfMission(const MissionStarColumns& row, const std::set<int>& met) {
    std::vector<MissionStar> stars;
    auto rewards = row.GetStarReward();
    int index = 0;
    for (const int id : row.StarConditionInts()) {
        // The index moves on before the condition is looked up, so rewards stay paired with their
        // conditions. If the second of three has no row, the third still takes rewards[2]. The row
        // must hold a reward entry, even an empty one, for each condition.
        const ResourceItems& reward = rewards[index++];
        const auto* condition = SandTableStarConditionCSVData::Instance().getInfoByID(id);
        if (!condition) continue;
        stars.push_back({condition, met.contains(id)});
        // Only the first item of an entry is shown, and an empty entry leaves the star without a
        // reward.
        if (!reward.empty()) stars.back().reward = reward.front();
    }
    return stars;
}

ResourceItems DropsOfMission(const MissionRewardColumns& row) {
    ResourceItems drops;
    Resource::AddToViewListItem(row.First(), drops, true);
    Resource::AddToViewListItem(row.View(), drops);
    return drops;
}

int StaminaIn(const std::optional<Resource>& cost) {
    return cost ? cost->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL) : 0;
}

void Com_SandtableStar::Refresh(const MissionStar& star) {
    constexpr Color kNotMet{148 / 255.f, 148 / 255.f, 149 / 255.f, 1};
    Txt_Star->SetText(star.condition->Desc);
    Txt_Star->SetColor(star.met ? kWhite : kNotMet);
    Img_Hook->SetActive(star.met);
    Img_BrightStar->SetActive(star.met);

    // A reward is on view only while its star is still to be won. Without one the section is
    // hidden, so the old icon and number can stay as they are.
    Tran_Rewards->SetActive(star.reward && !star.met);
    if (!star.reward) return;
    ShowSmallIcon(Img_Money, star.reward->Type, star.reward->Id);
    Txt_Num->SetText(std::to_string(star.reward->Num));
}

// The tap handler copies `cardBubble`, because `look` may be a temporary that is gone by the time
// of a tap.
void DropStrip::Show(const ResourceItems& drops, bool won, const DropLook& look) {
    Strip::Show(
        drops,
        [&](Com_LikingMaterial& icon, const ResourceItem& drop) {
            icon.Refresh(drop, {.name = look.name,
                                .suitText = look.suitText,
                                .printMarks = !look.suitText,
                                .received = won && drop.FirstPass});
        },
        [this, bubble = look.cardBubble](const ResourceItem& drop, int index) {
            if (bubble && drop.Type == pb::RESOURCE_CARD) return OpenCardTip(drop.Id, At(index)->Icon().Owner());
            OpenItemTip(drop);
        });
}

void Com_MissionPanel::Show(const MissionFacts& facts) {
    ShowEnemies(facts.stageId);
    Tran_Stars->SetActive(!facts.stars.empty());
    stars_.Show(facts.stars, &Com_SandtableStar::Refresh);
    drops_.Show(facts.drops, facts.won, facts.dropLook);
    Txt_huobi->SetText(std::to_string(facts.cost));
    ShowPower(facts.recommendedPower);
    ShowSweep(facts);
}

void Com_MissionPanel::SetCaptions(std::string dropsKey, std::string fightKey) {
    Txt_drop->key = std::move(dropsKey);
    Txt_Ensure->key = std::move(fightKey);
}

void Com_MissionPanel::OnCreate() {
    Tap(Tran_Ensure, [this] {
        if (onFight) onFight();
    });
    Tap(Tran_Property, [this] { OpenElementChart(Tran_Property); });
    Tap(Tran_SweepBatch, [this] { OnSweep(); });
}

void Com_MissionPanel::ShowEnemies(int stageId) {
    // `onEnemy` is tested at the tap, so it may be set after Show.
    heads_.Show(
        EnemiesOfStage(stageId), [](Com_EnemyHead& head, const EnemyCSVDataInfo* enemy) { head.Refresh(*enemy); },
        [this](const EnemyCSVDataInfo* enemy, int index) { onEnemy ? onEnemy(*enemy) : heads_.At(index)->ShowTip(); });
}

void Com_MissionPanel::ShowPower(int recommended) {
    auto& teams = GroupManager::Instance();
    Txt_Power->SetText(std::to_string(recommended));
    // A best team that just equals the recommended power gets the simple board: with 5000
    // recommended, 4999 is difficult and 5000 is simple.
    Util::SetSprite(Img_PowerBoard, "atlas/08_sandtable.bundle",
                    teams.GetMaxTeamPower() < recommended ? "08_bg_tjzl_difficulty" : "08_bg_tjzl_simple");
}

// Whether the button is there and whether it works are separate matters. A mission that is not yet
// won, or whose sweep source has no row, keeps a grey button, and `sweepable_` is emptied so that
// a tap gives a toast instead of opening the page with an earlier mission.
void Com_MissionPanel::ShowSweep(const MissionFacts& facts) {
    const bool sweepable = facts.sweep && facts.won && SourceCSVData::Instance().Lookup(facts.sweep->sweepSourceId);
    sweepable_ = sweepable ? facts.sweep : std::nullopt;
    Tran_SweepBatch->SetActive(facts.sweep && SweepsAreOffered());
    ShowGray(Tran_SweepBatch, !sweepable);
}

void Com_MissionPanel::OnSweep() const { sweepable_ ? OpenSweep(*sweepable_) : Toast("MODEL_NOT_OPEN"); }

} // namespace game
