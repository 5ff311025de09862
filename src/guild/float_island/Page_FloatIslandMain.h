#pragma once
#include "guild/float_island/Boats.h"
#include "guild/float_island/Com_MapFloatIsland.h"
#include "guild/model/FloatIslandManager.h"
#include "ui/kit/Strip.h"
#include "ui/widgets/ChapterDrag.h"

namespace game {

/// The map of the floating islands. While it is shown, the server pushes all that happens on them.
class Page_FloatIslandMain final : public UIBase {
private:
    static constexpr int MAP_OTHER_FLYBOAT_MAXNUM = 5;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;

    void BuildIslands();
    void ListenToMode();
    void ListenToMap();
    /// Centres the own island, redraws all islands and starts the own boat.
    void InitMap();
    void RefreshIsland(int fiId);
    void RefreshTimer();
    /// Leaves the page of the line-up alone, since that may be what covers the map.
    void TryCloseLinkPage() const;
    void OnFloatIslandClose();
    void OnFloatIslandPlayerEnter(FloatIslandManager::PlayerOnIsland who);
    void OnReborn();

    View<ChapterDrag> Tran_Map{this, "Tran_Map"};
    View<Node> Tran_Islands{this, "Tran_Map/Tran_Islands"};
    View<FloatIslandMapMyFlyBoat> Tran_MyFlyBoat{this, "Tran_Map/Tran_MyFlyBoat"};
    Strip<FloatIslandMapOtherFlyBoat> otherBoats_{this, "Tran_Map/Tran_OtherFlyBoats"};
    View<Node> GO_Rank{this, "GO_Rank"}, GO_Shop{this, "GO_Shop"}, GO_Achievement{this, "GO_Achievement"};
    View<Node> Img_AchievementRp{this, "Img_AchievementRp"}, GO_Tips{this, "GO_Tips"};
    View<Node> GO_NextTime{this, "GO_NextTime"}, GO_RemainTime{this, "GO_RemainTime"};
    View<Node> GO_RefreshTime{this, "GO_RefreshTime"};
    View<Text> Txt_Tips{this, "Txt_Tips"}, Txt_NextTime{this, "Txt_NextTime"};
    View<Text> Txt_RemainTime{this, "Txt_RemainTime"}, Txt_RefreshTime{this, "Txt_RefreshTime"};

    MapPopups popups_{"Page_FightFloatIslandInfo", "Page_FloatIslandPlayerInfo"};
    /// The islands on the map by their ids.
    std::map<int, Ref<Com_MapFloatIsland>> islands_;
    /// The birth island and the safety zones.
    std::vector<int> havens_;
    int bornId_ = 0;
    /// The island that another player has just left, from which his boat will start; 0 for none.
    int lastLeftFiId_ = 0;
};

} // namespace game
