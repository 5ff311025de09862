#pragma once
#include "common/widgets/RewardStrip.h"
#include "maze/entrance/MazeTeams.h"
#include "maze/map/MapWidgets.h"

namespace game {

/// The overview of the running exploration: the whole map, the progress and what was gathered. A tap on a portal offers
/// a jump.
class Page_MarzeMiniMap final : public UIBase {
public:
    /// The marker goes where this one goes, on another small map.
    void Follow(Ref<Node> marker) { followed_ = marker; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnFrame() override;

    SmallMazeMap map_{MazeMapView::Kind::Overview};
    Ref<Node> followed_;
    RewardStrip rewards_{this, "Tran_RewardList"};
    View<Node> Tran_Map{this, "Tran_Map"}, Tran_Close{this, "Tran_Close"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_MarzeName{this, "Txt_MarzeName"}, Txt_MarzeType{this, "Txt_MarzeType"},
        Txt_Progress{this, "Txt_Progress"}, Txt_Desc{this, "Txt_Desc"};
};

/// Lets the player leave the maze for now, end the exploration with its rewards, or give it up.
class Page_MarzeMapPause final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    View<Node> Tran_leave{this, "Tran_leave"}, Tran_End{this, "Tran_End"}, Tran_giveup{this, "Tran_giveup"},
        Tran_continious{this, "Tran_continious"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_MarzeType{this, "Txt_MarzeType"}, Txt_Progress{this, "Txt_Progress"};
};

/// Revives a fallen team, for free or for diamonds.
class Page_MarzeTeamRevive final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void onSelect(const MarzeGroup& team);
    void onEnsure();

    Strip<Com_TeamHp> teams_{this, "Tran_Teams"};
    View<Node> Tran_CloseBtn{this, "Tran_CloseBtn"}, Tran_Ensure{this, "Tran_Ensure"}, Tran_Free{this, "Tran_Free"};
    View<Text> Txt_Diamond{this, "Txt_Diamond"};
    std::optional<int> chosenTeam_;
};

/// Shows what a chest held.
class Page_MarzeBoxReward final : public UIBase {
public:
    void InitData(const Resource& reward) { items_.Show(reward.ToEquipSplitItem()); }

private:
    void OnCreate() override;
    void OnOpenUI() override;

    RewardStrip items_{this, "Tran_ItemList", {.size = 150}};
    View<Node> Tran_Mask{this, "Tran_Mask"}, Tran_Panel{this, "Tran_Panel"}, Tran_CloseBtn{this, "Tran_CloseBtn"},
        Tran_Ensure{this, "Tran_Ensure"};
};

} // namespace game
