#pragma once
#include "guild/stations/StationRivalPage.h"
#include "proto/float_island.pb.h"
#include "ui/effects/SpriteFrame.h"

/// A challenge on an island. The server decides it at once, and there is no replay.
namespace game {

/// The line-up of a player on an island.
class Page_FloatIslandPlayerInfo final : public StationRivalPage {
public:
    void Init(const pb::MsgFIView& view, const pb::MsgFIStation& station, int fiId);

private:
    void OnOpenUI() override;
    void Fill() override;
    void OnClickEnsure() override;

    View<Text> Txt_Score{this, "Txt_Score"};
    pb::MsgFIView view_;
    pb::MsgFIStation station_;
    int fiId_ = 0;
};

/// Plays the animation of a victory and closes.
class Page_FloatIslandFightWin final : public UIBase {
private:
    void OnOpenUI() override;

    View<SpriteFrame> Frame_WinEnter{this, "Frame_WinEnter"};
};

/// Counts down to the rebirth after a defeat. The model's IsReborning is true as long as it is open.
class Page_FloatIslandFightLose final : public UIBase {
private:
    void OnOpenUI() override;
    void OnCloseUI() override;
    void RefreshTimer();

    View<Text> Txt_Reborn{this, "Txt_Reborn"};
    int countDown_ = 0;
};

} // namespace game
