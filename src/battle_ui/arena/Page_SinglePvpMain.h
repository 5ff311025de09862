#pragma once
#include "battle_ui/arena/ArenaRows.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The arena: the player's standing, and tabs with his opponents, the rankings and his past fights.
class Page_SinglePvpMain final : public UIBase {
private:
    enum Tab { kRivals, kRanks, kRecords };
    static constexpr RowShape kRow{.cell = {1534, 145}};

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override { tabs_.Begin(kRivals); }
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    void ShowStanding();
    /// Shows what the model holds for the selected tab, and asks for a new list when that is missing or old.
    void ShowTab();
    void ShowList(Scroll scroll);
    pb::BCRankType RankType() const { return static_cast<pb::BCRankType>(pb::BCR_LOCAL + rankTabs_.Selected()); }

    Tabs tabs_{this, "UITGP_BigMenu", {"Tran_RivalList", "Tran_RankToggleParent", "Tran_RecordlList"}};
    Tabs rankTabs_{this, "UITGP_RankToggle"};
    RowList<Com_PvpRivalItem, pb::MsgBCPlayer> rivals_{this, "List_RivalItem", kRow};
    RowList<Com_PvpRankItem, pb::MsgBCPlayer> ranks_{this, "List_RankItem", kRow};
    RowList<Com_PvpRecordItem, pb::MsgBCPlayer> records_{this, "List_RecordItem", kRow};
    View<Image> Img_Dan{this, "Img_Dan"};
    View<Text> Txt_Season{this, "Txt_Season"}, Txt_Dan{this, "Txt_Dan"}, Txt_Score{this, "Txt_Score"};
    View<Text> Txt_Rank{this, "Txt_Rank"}, Txt_TeamPower{this, "Txt_TeamPower"}, Txt_Challenge{this, "Txt_Challenge"};
    View<Node> GO_Team{this, "GO_Team"}, GO_Buy{this, "GO_Buy"}, GO_Help{this, "GO_Help"};
};

} // namespace game
