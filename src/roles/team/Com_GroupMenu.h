#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "roles/team/Com_Group.h"
#include "ui/kit/Strip.h"

namespace game {

/// The menu of the team page in which the player chooses a team, or renames one. A tap beside it hides it.
class Com_GroupMenu final : public UIBase {
public:
    /// Set by the team page. Called with the id of another team than the one that is shown.
    std::function<void(int teamId)> chosen;

    void Show(int shownTeamId);
    /// Closes the menu and ends the renaming.
    void Hide();

private:
    void OnCreate() override;
    void SetEditMode(bool editMode);
    void ShowEntries();
    void OnEntryTapped(const GroupPtr& team);

    Strip<Com_Group> entries_{this, "Rect_GroupContent"};
    View<Node> GO_Shade{this, "GO_Shade"}, Rect_GroupArea{this, "Rect_GroupArea"};
    View<ScrollView> Scr_Groups{this, "Scr_Groups"};
    View<Image> Img_FixName{this, "Img_FixName"}, Img_FixNameIcon{this, "Img_FixNameIcon"};
    View<Text> Txt_FixName{this, "Txt_FixName"};

    int shownTeamId_ = 0;
    bool editMode_ = false;
};

} // namespace game
