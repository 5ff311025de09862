/*
 * Draws what lies on an event map beside its missions: roads, the markers of trials and bosses,
 * and the entries to tasks and stores. Roads and markers are placed by their refresh from the data
 * it is given, while an entry takes only its name, picture, text and dot from its row. The state
 * of a trial or boss is asked for anew at each refresh, so a marker stays as it was until the map
 * refreshes it again. An entry alone handles its own tap, and for that it keeps the row of its
 * activity.
 */
#include "activities/maps/MapIcons.h"

#include "activities/maps/Page_ActivityTask_1.h"
#include "activities/maps/TrialKind.h"
#include "activities/model/ActivityBossManger.h"
#include "common/widgets/Pictures.h"
#include "shop/Open.h"
#include "shop/model/ShopingMallManager.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Com_ActivityMapLine);
ENGINE_COMPONENT(Com_ActivitySandMissionTrial);
ENGINE_COMPONENT(Com_ActivityBossSandMission);
ENGINE_COMPONENT(Com_SandTableIconItem);

namespace {

constexpr std::string_view kEventMapArt = "art/event_maps.bundle";

void PlaceOnMap(Node& node, Vec2 position) { node.SetLocalPosition({position.x, position.y, 0}); }

} // namespace

void Com_ActivityMapLine::Refresh(const MapRoad& road, bool reached) {
    Lay(road, 16);
    ShowSprite(Img_line, kEventMapArt, "road");
    ShowGray(Img_line, !reached);
}

// An element without a row in the table falls back to a picture from the shared art, so the road
// is drawn in any case.
void Com_ActivityMapLine::Refresh(const MapRoad& road, pb::AtkElement element) {
    Lay(road, 34);
    const auto* row = AtkElementCSVData::Instance().Lookup(element);
    row ? ShowSprite(Img_line, row->BundleAmLine, row->AmLine) : ShowSprite(Img_line, kEventMapArt, "road_stars");
}

// The node is put at the start and turned there, so its picture must begin at the pivot. A road of
// length 50 and angle 90 runs straight up.
void Com_ActivityMapLine::Lay(const MapRoad& road, float thickness) {
    Owner().SetSize({road.length, thickness});
    Owner().SetLocalRotation({0, 0, road.angle});
    PlaceOnMap(Owner(), road.start);
}

void Com_ActivitySandMissionTrial::Refresh(const TrialKind& kind, const TrialColumns& trial) {
    const bool open = kind.IsOpen(trial);
    PlaceOnMap(Owner(), trial.PosPosition());
    TxtO_name1->SetText(LocalizationManager::GetLocalString(kind.names.page));
    SkeG_Trial->Owner().SetActive(open);
    // A locked trial keeps its grey name on the map, but its figure is hidden and no animation is
    // started.
    if (open) SkeG_Trial->Play("animation", true);
    ShowGray(Owner(), !open);
}

void Com_ActivityBossSandMission::Refresh(const ActivityBossMissionCSVDataInfo& boss) {
    const auto& bosses = ActivityBossManger::Instance();
    Owner().SetName(fmt::format("Boss{}", boss.ID));
    PlaceOnMap(Owner(), boss.PosPosition());
    ShowBossFigure(SkeG_BossRole, boss);
    Txt_BossName->SetText(boss.Name);
    // A limit of 0 hides the count. The text is still set below, on the inactive node.
    Txt_ChanllengeCount->Owner().SetActive(boss.ChanlengeCount != 0);
    LocalizationManager::SetFormatTextDesc(Txt_ChanllengeCount, "ui_challenge_desc_to_max",
                                           bosses.StateOf(boss).ChallengeCount, boss.ChanlengeCount);
    ShowSprite(Img_BossNameBg, boss.missionBgbundle, boss.missionBgIcon);
    ShowSprite(Img_MissionType, boss.missionBundle, boss.missionIcon);
    ShowGray(Owner(), !bosses.IsReached(boss));
}

void ShowBossFigure(Ref<SkeletonGraphic> figure, const ActivityBossMissionCSVDataInfo& boss) {
    // The row may be missing. The figure then still idles, without the skin of a portrait.
    const auto* enemy = EnemyCSVData::Instance().getInfoByID(boss.BossId);
    LoadInto(figure, boss.BossBundle, boss.BossAsset, [figure, enemy] {
        // Enemies that share a skeleton differ by the skin that has the name of their portrait.
        figure->SetSkin("");
        if (enemy) figure->SetSkin(enemy->PortraitRes);
        figure->Play("idle", true);
    });
}

void Com_SandTableIconItem::FreshItemData(const ActivityModuleDataCSVDataInfo& part) {
    activity_ = ActivityCSVData::Instance().getInfoByID(part.ActivityID);
    // An entry whose activity has no row counts as the default type, so it shows no dot and
    // ignores taps.
    const int type = activity_ ? activity_->Type : pb::ACTIVITY_TYPE_DEFAULT;
    Owner().SetName(fmt::format("Activity{}", part.ActivityID));
    ShowSprite(Img_BtnIcon, part.activityIconbundle, part.activityIcon);
    Txt_BtnIcon->SetText(part.Desc);
    // The dot of a store comes from the shop as a whole, since that check takes no activity.
    Img_BtnRed->SetActive(type == pb::ACTIVITY_TASK
                              ? ActivityTaskManager::Instance().HasCompletedTask(part.ActivityID)
                              : type == pb::ACTIVITY_SHOP && ShopingMallManager::Instance().CheckRedDot());
}

void Com_SandTableIconItem::OnCreate() {
    // Bound once, at creation. The handler reads activity_ when tapped, so refilling the item
    // needs no new binding.
    Tap(Owner(), [this] { OnEnterActivityClick(); });
}

void Com_SandTableIconItem::OnEnterActivityClick() const {
    if (!activity_) return;
    const int id = activity_->ID;
    if (activity_->Type == pb::ACTIVITY_TASK)
        UIManagerEx::Instance().OpenUI<Page_ActivityTask_1>([id](auto& page) { page.InitData(id); });
    else if (activity_->Type == pb::ACTIVITY_SHOP)
        OpenActivityStore(id);
}

} // namespace game
