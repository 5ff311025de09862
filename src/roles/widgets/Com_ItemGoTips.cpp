/*
 * Shows one source of an item and acts on taps by jumping there or sweeping its mission. FreshItem
 * stores the source, the items and whether the place is open, and the tap handlers work from
 * these, so it must run before a tap. Both sweep buttons go through MissionToSweep, which refuses
 * with a toast when the place is closed, the mission is not cleared or the target is already
 * reached.
 */
#include "roles/widgets/Com_ItemGoTips.h"

#include "battle/server/BattleNetManager.h"
#include "common/Open.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "missions/Open.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/SandTableManager.h"
#include "missions/model/SweepData.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Features.h"
#include "ui/effects/UIGray.h"

namespace game {
namespace {

pb::ModelType FeatureOf(const SourceCSVDataInfo& source) { return static_cast<pb::ModelType>(source.JumpTo); }

/// A source that names a mission of the chapter map is open as soon as the player has reached that mission.
bool SourceIsOpen(const SourceCSVDataInfo& source) {
    const Ints arguments = source.Arguments();
    // Without arguments the source names no mission, and the general check of the feature below
    // decides.
    if (FeatureOf(source) == pb::SAND_TABLE_MODEL && !arguments.empty())
        return SandTableManager::Instance().GetMission(arguments.front()) != nullptr;
    return ModelManager::Instance().Check(FeatureOf(source), false);
}

/// Returns none unless the source leads to a mission that the player has cleared.
std::optional<ImssionConf> ClearedMissionOf(const SourceCSVDataInfo& source) {
    const auto* feature = ModelConditionCSVData::Instance().Lookup(source.JumpTo);
    if (!feature || feature->DungeonType == 0) return {};
    const auto dungeon = static_cast<pb::DungeonType>(feature->DungeonType);
    const Ints arguments = source.Arguments();
    // Stays 0 for other kinds of dungeon and when the arguments are too short.
    int missionId = 0;
    if (dungeon == pb::DUNGEON_SANDTABLE && !arguments.empty()) missionId = arguments[0];
    // The first argument of an activity's map is the activity.
    if (dungeon == pb::DUNGEON_ACTIVITY_SAND && arguments.size() > 1) missionId = arguments[1];

    const auto mission = DungeonManager::GetMission(dungeon, missionId);
    if (!mission || mission->Status != pb::MISSION_STATUS_FINISH) return {};
    return DungeonManager::GetMissionConf(dungeon, missionId);
}

void ClosePageAround(const Node& row) {
    Ref<UIBase> page;
    // The climb goes on to the root and overwrites page at each owner, so the outermost page is
    // closed and not a widget nested within it.
    for (auto node = row.Parent(); node; node = node->Parent())
        if (const auto owner = node->Get<UIBase>()) page = owner;
    if (page) page->Close();
}

} // namespace

ENGINE_COMPONENT(Com_ItemGoTips);

void Com_ItemGoTips::FreshItem(const SourceCSVDataInfo& source, ResourceItem item, bool sweepView,
                               ResourceItem target) {
    // Only the address is kept, so the source must outlive its use by this row.
    source_ = &source;
    item_ = std::move(item);
    target_ = std::move(target);
    placeIsOpen_ = SourceIsOpen(source);

    Txt_ItemGoFromName->SetText(source.Name);
    GO_Open->SetActive(placeIsOpen_);
    GO_Lock->SetActive(!placeIsOpen_);
    GO_SWEEP->SetActive(source.Sweep && sweepView && SweepsAreOffered());
    // The other branch undoes the grey, which matters when a row is filled again with an open
    // source.
    if (sweepView && !placeIsOpen_)
        UIGray::SetSceneObjectGraphicGray(Owner());
    else
        UIGray::RecoverySceneObject(Owner());
}

void Com_ItemGoTips::OnCreate() {
    Tap(Owner(), kPlain, [this] { OnJump(); });
    Tap(GO_SweepOne, [this] { SweepOnce(); });
    Tap(GO_SweepBatch, [this] { SweepBatch(); });
}

void Com_ItemGoTips::OnJump() {
    if (!Guards::Need(placeIsOpen_, "MODEL_NOT_OPEN")) return;
    Ints arguments = source_->Arguments();
    // The item and mission are handed over before the jump, which then takes the arguments away by
    // move.
    if (FeatureOf(*source_) == pb::SAND_TABLE_MODEL && !arguments.empty())
        BattleNetManager::Instance().GetExtraItem = {item_, arguments.front()};
    JumpTo(FeatureOf(*source_), std::move(arguments));
}

void Com_ItemGoTips::SweepOnce() {
    const auto mission = MissionToSweep();
    // The order matters, since the cost can be read only from a mission that was found.
    if (mission &&
        Guards::Need(PlayerDataManager::Instance().CheckEnough(mission->consume), "UI_SWEEP_PHYSCIAL_NOT_ENOUGH"))
        StartSweep(SweepData::Create(target_, source_->ID, *mission), 1);
}

void Com_ItemGoTips::SweepBatch() {
    const auto mission = MissionToSweep();
    if (!mission) return;
    ClosePageAround(Owner());
    OpenSweepBatch(*mission, target_, source_->ID);
}

std::optional<ImssionConf> Com_ItemGoTips::MissionToSweep() const {
    // A closed place skips the lookup and ends in the same toast as a mission that is not cleared.
    const auto mission = placeIsOpen_ ? ClearedMissionOf(*source_) : std::nullopt;
    const bool hasEnough = PlayerDataManager::Instance().GetResourceNum(target_.Type, target_.Id) >= target_.Num;
    // The mission is checked first, so a refusal gives one toast and not two. Holding 5 of a
    // target of 5 counts as enough and refuses the sweep.
    if (Guards::Need(mission.has_value(), "MODEL_NOT_OPEN") && Guards::Need(!hasEnough, "UI_SWEEP_ITEM_ENOUGH"))
        return mission;
    return {};
}

} // namespace game
