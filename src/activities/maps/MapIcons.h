#pragma once
#include "activities/maps/MapRules.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/activities/Activities.h"
#include "ui/pages/UIBase.h"

/// What lies on an event map beside its missions. The map binds the taps.
namespace game {

class TrialKind;

/// The road from a mission or a trial back to the mission before it.
class Com_ActivityMapLine final : public UIBase {
public:
    /// A thin road, which is grey until it is `reached`.
    void Refresh(const MapRoad& road, bool reached);
    /// A broad road with the picture of an element.
    void Refresh(const MapRoad& road, pb::AtkElement element);

private:
    void Lay(const MapRoad& road, float thickness);

    View<Image> Img_line{this, "Img_line"};
};

/// The marker of a trial of either kind.
class Com_ActivitySandMissionTrial final : public UIBase {
public:
    void Refresh(const TrialKind& kind, const TrialColumns& trial);

private:
    View<SkeletonGraphic> SkeG_Trial{this, "SkeG_Trial"};
    View<Text> TxtO_name1{this, "TxtO_name1"};
};

/// The marker of a boss. Its node is named "Boss" and the id of the row.
class Com_ActivityBossSandMission final : public UIBase {
public:
    void Refresh(const ActivityBossMissionCSVDataInfo& boss);

private:
    View<SkeletonGraphic> SkeG_BossRole{this, "SkeG_BossRole"};
    View<Text> Txt_BossName{this, "Txt_BossName"}, Txt_ChanllengeCount{this, "Txt_ChanllengeCount"};
    View<Image> Img_BossNameBg{this, "Img_BossNameBg"}, Img_MissionType{this, "Img_MissionType"};
};

/// Shows the idling figure of a boss.
void ShowBossFigure(Ref<SkeletonGraphic> figure, const ActivityBossMissionCSVDataInfo& boss);

/// The entry to the tasks or the store of an event.
class Com_SandTableIconItem final : public UIBase {
public:
    void FreshItemData(const ActivityModuleDataCSVDataInfo& part);

private:
    void OnCreate() override;

    void OnEnterActivityClick() const;

    View<Image> Img_BtnIcon{this, "Img_BtnIcon"};
    View<Text> Txt_BtnIcon{this, "Txt_BtnIcon"};
    View<Node> Img_BtnRed{this, "Img_BtnRed"};
    const ActivityCSVDataInfo* activity_ = nullptr;
};

} // namespace game
