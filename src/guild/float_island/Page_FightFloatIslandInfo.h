#pragma once
#include "guild/stations/StationCard.h"
#include "guild/stations/StationsPage.h"
#include "proto/float_island.pb.h"
#include "ui/kit/Strip.h"

namespace game {

/// A station on an island, with the health and the protection of its player.
class Com_FloatIslandPosition final : public StationCard {
public:
    /// Shows who holds the island. Without a station its seat is empty; with `filter` a station of the own guild counts
    /// as empty, too.
    void Refresh(int fiId, const std::optional<pb::MsgFIStation>& station, bool filter);
    void RefreshTimer();

private:
    void OnClickRole() override;

    View<Node> Img_Self{this, "Img_Self"}, GO_Protect{this, "GO_Protect"}, GO_Power{this, "GO_Power"};
    View<Text> Txt_Protect{this, "Txt_Protect"}, Txt_Power{this, "Txt_Power"}, Txt_HpPercent{this, "Txt_HpPercent"};
    std::optional<pb::MsgFIStation> station_;
    int fiId_ = 0;
};

/// The stations of the island at which the own boat has arrived.
class Page_FightFloatIslandInfo final : public StationsPage {
public:
    void OnInit(int fiId);

private:
    using Seats = std::vector<std::optional<pb::MsgFIStation>>;

    void OnCreate() override;
    void OnOpenUI() override;
    void PageChanged(int page) override;
    void OnClickRefresh() override { Fill(); }
    void OnClickEnter() override;
    void Fill() override;

    void Listen();
    bool IsOrdinary() const;
    void RefreshOrdinary();
    /// The birth island and the safety zone have one seat, which is the player's.
    void RefreshHaven();
    void ShowSeats(const Seats& seats, bool filter);
    void TurnToOwnStation();
    void OnQueryPlayerInfo(const pb::MsgFIView& view);

    Strip<Com_FloatIslandPosition> positions_{this, "Tran_Positions"};
    int fiId_ = 0;
};

} // namespace game
