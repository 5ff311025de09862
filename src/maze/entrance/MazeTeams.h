#pragma once
#include "maze/MazeKit.h"
#include "roles/widgets/Com_GroupRole.h"
#include "roles/widgets/LeaderTile.h"
#include "ui/kit/Strip.h"

namespace game {

/// What the two tiles of a team share: its name, the number of its cards and its power.
class MazeTeamTile : public UIBase {
protected:
    /// A team that is `down` has a dark ground and no power.
    void ShowTeam(const MarzeGroup& team, bool selected, bool down);

private:
    View<Image> Img_bg{this, "Img_bg"}, Img_line{this, "Img_line"}, Img_Power{this, "Img_Power"};
    View<Text> Txt_GroupName{this, "Txt_GroupName"}, Txt_CardNum{this, "Txt_CardNum"}, Txt_Power{this, "Txt_Power"};
};

/// The tab of a team.
class Com_MarzeGroup final : public MazeTeamTile {
public:
    /// Shows a team. With `checkFight` a team without health is masked.
    void Refresh(const MarzeGroup& team, bool selected, bool checkFight);

private:
    View<Node> GO_mask{this, "GO_mask"};
};

/// The row of a team with its health, where one is chosen for an item or a revival.
class Com_TeamHp final : public MazeTeamTile {
public:
    /// `item` is the one that is about to be used, or null.
    void Refresh(const MarzeGroup& team, bool selected, const MarzeItemCSVDataInfo* item = nullptr);

private:
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Text> Txt_Progress{this, "Txt_Progress"}, Txt_Desc{this, "Txt_Desc"};
};

/// The tabs of both teams, the leader and the positions of the selected one, and the morale. It is a member of the team
/// page and of the fight page, whose layouts have the piece "MazeLineUp".
class MazeLineUp {
public:
    struct Setup {
        /// See Com_MarzeGroup::Refresh.
        bool checkFight = false;
        /// Called after the player has selected a tab.
        Action selected;
        /// Called for each position after it was filled. May be empty.
        std::function<void(Com_GroupRole& position)> filled{};
    };

    explicit MazeLineUp(UIBase* page) : page_(*page) {}

    /// Called once, in OnCreate of the page.
    void Init(Setup setup);
    /// Selects a team by its index and shows it.
    void Select(int index);
    void Refresh();
    const MarzeGroup& Team() const { return MarzeManager::Instance().Groups.at(index_); }
    /// Returns the tile of the leader, so that the page can bind a tap to it.
    Ref<LeaderTile> Leader() const { return leader_; }

private:
    void ShowLeaderAndCards();
    void ShowMorale();

    UIBase& page_;
    Strip<Com_MarzeGroup> tabs_{&page_, "Tran_Teams"};
    Strip<Com_GroupRole> positions_{&page_, "Tran_Group"};
    View<LeaderTile> leader_{&page_, "Leader"};
    View<Node> Img_InfoBg{&page_, "Img_InfoBg"};
    View<Text> Txt_Morale{&page_, "Txt_Morale"};
    Setup setup_;
    int index_ = 0;
};

} // namespace game
