/*
 * Lists the owned teams and turns a tap into a choice, the renaming popup or the way to the shop,
 * depending on the entry and the edit mode. A change of the mode or of the shown team goes through
 * ShowEntries, which fills the list and fits the menu's height to it. The menu reports a choice by
 * its id through chosen, which has to be set before a team is tapped.
 */
#include "roles/team/Com_GroupMenu.h"

#include "roles/model/GroupManager.h"
#include "roles/team/Page_EditGroupName.h"
#include "shop/Open.h"
#include "tables/shop/Mall.h"
#include "tables/system/Localization.h"
#include "tables/system/Player.h"
#include "ui/kit/LoadInto.h"

namespace game {
namespace {

constexpr float kMenuWidth = 250, kMenuEntryHeight = 95, kRenameButtonHeight = 75;
constexpr int kMenuEntriesInSight = 6;
constexpr Color kRenamingColor{79 / 255.f, 141 / 255.f, 170 / 255.f, 1};
constexpr Color kNotRenamingColor{90 / 255.f, 91 / 255.f, 170 / 255.f, 160 / 255.f};

/// The player's teams in the order of the table, and then a null if he can get more.
std::vector<GroupPtr> MenuEntries() {
    // If the table has rows 1, 2 and 3 and the player owns 1 and 3, the result is team 1, team 3,
    // null. One null stands for all the missing teams.
    std::vector<GroupPtr> entries;
    bool canGetMore = false;
    for (const auto& row : GroupCSVData::Instance().mDataInfoList()) {
        if (auto team = GroupManager::Instance().GetGroup(row.ID))
            entries.push_back(std::move(team));
        else
            canGetMore = true;
    }
    if (canGetMore) entries.push_back(nullptr);
    return entries;
}

} // namespace

ENGINE_COMPONENT(Com_GroupMenu);

void Com_GroupMenu::Show(int shownTeamId) {
    shownTeamId_ = shownTeamId;
    Active(true);
    // Each opening starts outside edit mode, whatever the mode was before. This call also fills
    // the entries, so the id has to be stored first.
    SetEditMode(false);
}

void Com_GroupMenu::Hide() { Active(false); }

void Com_GroupMenu::OnCreate() {
    Tap(GO_Shade, kPlain, [this] { Hide(); });
    Tap(Img_FixName, kPlain, [this] { SetEditMode(!editMode_); });
}

void Com_GroupMenu::SetEditMode(bool editMode) {
    editMode_ = editMode;
    using LocalizationManager::GetLocalString;
    Txt_FixName->SetText(editMode ? GetLocalString("UI_GROUP_EXIT_EDIT_NAME")
                                  : GetLocalString("UI_GROUP_ENTER_EDIT_NAME"));
    Txt_FixName->SetColor(editMode ? kRenamingColor : kNotRenamingColor);
    LoadInto(Img_FixName, "atlas/03_formation.bundle", editMode ? "03_bg_xgmc02" : "03_bg_xgmc01");
    LoadInto(Img_FixNameIcon, "atlas/03_formation.bundle", editMode ? "03_pic_xgmc02" : "03_pic_xgmc01");
    ShowEntries();
}

void Com_GroupMenu::ShowEntries() {
    const auto fill = [this](Com_Group& entry, const GroupPtr& team) {
        using enum GroupItemState;
        // In edit mode even the shown team gets EDIT, so no entry is marked as selected.
        entry.Init(team, editMode_ ? EDIT : team && team->Id == shownTeamId_ ? SELECT : UNSELECT);
    };
    entries_.Show(MenuEntries(), fill, [this](const GroupPtr& team) { OnEntryTapped(team); });

    // Three entries give a height of 3 * 95 + 75 = 360. From six on it stays at 645, and a seventh
    // turns the scrolling on.
    const int inSight = std::min(entries_.Count(), kMenuEntriesInSight);
    Rect_GroupArea->SetSizeDelta({kMenuWidth, inSight * kMenuEntryHeight + kRenameButtonHeight});
    Scr_Groups->SetEnabled(entries_.Count() > kMenuEntriesInSight);
}

void Com_GroupMenu::OnEntryTapped(const GroupPtr& team) {
    if (!team) {
        Hide();
        OpenMall(ShopingMallTabType::PROP);
    } else if (editMode_) {
        UIManagerEx::Instance().OpenUI<Page_EditGroupName>([team](auto& page) { page.Fresh(*team); });
    } else if (team->Id != shownTeamId_) {
        shownTeamId_ = team->Id;
        ShowEntries();
        // The menu stays open after a choice.
        chosen(team->Id);
    }
}

} // namespace game
