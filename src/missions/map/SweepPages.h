#pragma once
#include "common/widgets/Com_Item.h"
#include "missions/map/Sweeping.h"

namespace game {

/// Lets the player choose how many runs to sweep and whether to use stamina stones, and shows what that costs.
class Com_SweepCount final : public UIBase {
public:
    /// Called after the player has switched the stones on or off. It may be empty.
    Action onStonesToggled;

    /// Begins with one run and no stones.
    void Begin(const ImssionConf& mission);
    /// Chooses as many of these runs as the player can pay.
    void SetCount(int wanted);
    /// Plans the chosen runs again, after the means have changed. The choice outlasts a moment without means, such as
    /// the log-in after a lost connection.
    void Refresh() { Plan(chosen_); }
    /// Sweeps the chosen runs, or tells the player why not.
    void Sweep(const SweepData& sweep) const;

private:
    void OnCreate() override;
    void Plan(int wanted);

    View<Node> Img_ReduceOne{this, "Img_ReduceOne"}, Img_AddOne{this, "Img_AddOne"}, Img_ToMax{this, "Img_ToMax"};
    View<Node> Tran_UseStone{this, "Tran_UseStone"}, Img_SelectUseStone{this, "Img_SelectUseStone"};
    View<Text> Txt_Count{this, "Txt_Count"}, Txt_Physical{this, "Txt_Physical"}, Txt_Stone{this, "Txt_Stone"};

    ImssionConf mission_;
    SweepPlan plan_;
    int chosen_ = 1;
    bool useStone_ = false;
};

/// Sweeps one mission as often as the player chooses.
class Page_SweepMission final : public UIBase {
public:
    void Init(const ImssionConf& conf) { conf_ = conf; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override { count_->Refresh(); }

    View<Com_SweepCount> count_{this, "Count"};
    View<Node> Img_Close{this, "Img_Close"}, Img_StartSweep{this, "Img_StartSweep"};
    ImssionConf conf_;
};

/// Sweeps a mission until the player has enough of an item. It proposes a run for each one that he lacks.
class Page_SweepBatch final : public UIBase {
public:
    /// The sweep has to have a target.
    void InitData(const SweepData& sweep) { sweep_ = sweep; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    const ResourceItem& Target() const { return *sweep_.SweepTarget; }
    /// Chooses as many runs as the player still needs.
    void Propose() { count_->SetCount(StillNeeded(Target())); }

    View<Com_SweepCount> count_{this, "Count"};
    View<Com_Item> GO_Item{this, "GO_Item"};
    View<Text> Txt_ItemName{this, "Txt_ItemName"}, Txt_Have{this, "Txt_Have"};
    View<Node> GO_Bg{this, "GO_Bg"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Sure{this, "Tran_Sure"};
    SweepData sweep_;
};

} // namespace game
