#pragma once
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollView.h"
#include "maze/boxes/MazeBuffs.h"
#include "maze/map/MapWidgets.h"

namespace game {

/// The map of the running exploration. It decides what a tap on a box means. A walk is shown first, and reported to the
/// server when it has ended.
class Page_MarzeMap final : public UIBase {
private:
    /// The boxes of a walk, from the current one to its end.
    using Path = std::vector<int>;

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;
    void ListenToTheMaze();
    /// Asks whether to end the exploration, once after the last box was completed, when nothing lies over the map.
    void AskIfCompleted();

    // --- What it shows -----------------------------------------------------------------------------------------------
    void initMap(const MarzeCSVDataInfo& maze);
    void refreshBoxList();
    void JumpToCurrentBox();
    /// `spent` is what the running walk has cost so far.
    void refreshMorale(int spent = 0);
    void refreshTeam();
    void refreshBuffs();
    void release();

    // --- Taps and walks ----------------------------------------------------------------------------------------------
    void onMove(int boxId);
    void SetOutFor(const MarzeMap& map, int boxId);
    void moveTo(const Path& path);
    bool IsWalking() const { return !way_.empty(); }
    void WalkOn(size_t next, int spent);
    void moveEnd();
    void AskAboutTrap();
    /// Ends a walk where it is, without telling the server.
    void StopWalk();
    void openMarzeFunc();

    // --- Aiming an item at a box -------------------------------------------------------------------------------------
    void onItemUse(const MarzeItemCSVDataInfo& item);
    bool IsTarget(const MarzeBoxInfo& box) const;
    /// Ends the aiming, and sends the move that has waited for it.
    void onCancle();
    void SendHeldMove();

    View<RawImage> Raw_Map{this, "Raw_Map"};
    View<ScrollView> scroll_{this, "Scro_Map"};
    View<Text> Txt_Morale{this, "Txt_Morale"}, Txt_AttrDown{this, "Txt_AttrDown"};
    View<Text> Txt_Team1{this, "Txt_Team1"}, Txt_Progress1{this, "Txt_Progress1"};
    View<Text> Txt_Team2{this, "Txt_Team2"}, Txt_Progress2{this, "Txt_Progress2"};
    View<Slider> Sli_Team1{this, "Sli_Team1"}, Sli_Team2{this, "Sli_Team2"};
    View<Node> Tran_MiniMap{this, "Tran_MiniMap"}, Img_AttrDown{this, "Img_AttrDown"}, Tran_Bg{this, "Tran_Bg"},
        Tran_Btn{this, "Tran_Btn"}, Tran_Cancle{this, "Tran_Cancle"}, Tran_Revive{this, "Tran_Revive"};
    Strip<Com_MarzeBuff> buffs_{this, "Tran_Buffs"};

    MazeMapView bigMap_{MazeMapView::Kind::Big};
    SmallMazeMap cornerMap_{MazeMapView::Kind::Corner};
    std::map<int, Ref<Com_MarzeBoxFunc>> funcs_;
    Ref<Com_MarzeRole> role_;

    /// The way of a walk, from its start until its move is sent.
    Path way_;
    Scope walk_;
    /// The walk is over, and its move waits: on a trap, until the player has decided whether to destroy that.
    bool waits_ = false;
    /// The item that is being aimed, or null.
    const MarzeItemCSVDataInfo* selectItemConf_ = nullptr;
};

} // namespace game
