#pragma once
#include "engine/ui/Image.h"
#include "guild/model/FortFightManager.h"
#include "guild/stations/Stations.h"
#include "tables/contests/GuildFight.h"
#include "ui/widgets/ChapterDrag.h"

namespace game {

/// A fort on the map. A tap asks the server for its stations.
class Com_MapFort final : public UIBase {
public:
    void InitCfg(const FortCSVDataInfo& row);
    /// Shows the output of the fort. It is null for a fort that the server does not list.
    void RefreshData(const pb::MsgFortInfo* fort);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Node> GO_Double{this, "GO_Double"}, GO_Three{this, "GO_Three"}, GO_Fengchan{this, "GO_Fengchan"};
};

/// The map of the fort fight, with the player's assistant at the fort that he is in.
class Page_FortMain final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;

    void RefreshRole();
    void RefreshRolePosition();
    void OnStationOpen(FortFightManager::FortPage answer);

    View<ChapterDrag> Tran_Map{this, "Tran_Map"};
    View<Node> Tran_missons{this, "Tran_Map/Tran_missons"}, Tran_role{this, "Tran_Map/Tran_role"};
    View<Node> GO_Rank{this, "GO_Rank"}, GO_FightInfo{this, "GO_FightInfo"};
    View<Node> Tran_Enlarge{this, "Tran_Enlarge"}, Tran_Narrow{this, "Tran_Narrow"};
    View<Slider> Sli_Map{this, "Sli_Map"};
    View<Text> Txt_RemainTime{this, "Txt_RemainTime"}, Txt_RefreshTime{this, "Txt_RefreshTime"};
    IdleFigure figure_{this, "Tran_Map/SkeG_animation"};
    MapPopups popups_{"Page_FightFortInfo", "Page_FortPlayerInfo"};
    /// The forts on the map by their ids.
    std::map<int, Ref<Com_MapFort>> markers_;
};

} // namespace game
