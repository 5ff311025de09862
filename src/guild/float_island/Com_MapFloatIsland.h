#pragma once
#include "guild/stations/Stations.h"
#include "proto/float_island.pb.h"
#include "tables/contests/FloatIsland.h"

namespace game {

/// An island on the map, with its score and one of the players on it. A tap sends the own boat there.
class Com_MapFloatIsland final : public UIBase {
public:
    void InitCfg(const FloatIslandCSVDataInfo& row, float scale);
    void RefreshData();
    /// Updates only the health of the player who is shown.
    void RefreshTimer();

private:
    void OnClickIcon();
    void SetGaryed(bool grayed);
    /// The player himself if he stands here, else the first one.
    std::optional<pb::MsgFIStation> StationToShow() const;
    std::string InfoText() const;

    View<Node> Img_Born{this, "Img_Born"}, Img_Island{this, "Img_Island"};
    View<Node> GO_PoisonousFog{this, "GO_PoisonousFog"}, GO_SafetyZone{this, "GO_SafetyZone"};
    View<Node> GO_Double{this, "GO_Double"}, GO_Three{this, "GO_Three"};
    View<Node> GO_Player{this, "GO_Player"}, Img_Self{this, "Img_Self"}, GO_Info{this, "GO_Info"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Blood{this, "Txt_Blood"}, Txt_Info{this, "Txt_Info"};
    IdleFigure figure_{this, "SkeG_Player"};
    std::optional<pb::MsgFIStation> station_;
    int fiId_ = 0, level_ = 0, score_ = 0;
    bool grayed_ = false;
};

} // namespace game
