#pragma once
#include "guild/model/FortFightManager.h"
#include "guild/stations/StationCard.h"
#include "guild/stations/StationsPage.h"
#include "ui/kit/Strip.h"

namespace game {

/// A station in a fort. A tap on another player asks the server for his line-up.
class Com_FortPosition final : public StationCard {
public:
    /// Shows the station, or an empty one when `hasPlayer` is false.
    void Refresh(const pb::MsgStation& station, int fortId, bool hasPlayer);

private:
    void OnClickRole() override;

    pb::MsgStation station_;
    int fortId_ = 0;
};

/// The stations of one fort. The server sends them a page at a time.
class Page_FightFortInfo final : public StationsPage {
public:
    void OnInit(FortFightManager::FortPage shown);

private:
    void OnOpenUI() override;
    void OnCloseUI() override;
    void AskServer() override;
    void Fill() override;
    void PageChanged(int page) override;
    void OnClickRefresh() override;
    void OnClickEnter() override;

    void RefreshOutput();
    void OnStations(FortFightManager::FortPage answer);
    void OnQueryPlayerInfo(const pb::MsgFortChangeView& view);

    View<Node> Txt_OccupyDesc{this, "Txt_OccupyDesc"};
    Strip<Com_FortPosition> positions_{this, "Tran_Positions"};
    int fortId_ = 0;
};

} // namespace game
