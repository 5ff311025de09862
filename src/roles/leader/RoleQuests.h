#pragma once
#include "roles/model/Role.h"
#include "shop/widgets/TaskRow.h"
#include "tables/roles/Role.h"
#include "ui/kit/RowList.h"

namespace game {

/// The base of the rows of a role's quests and liking tasks, which have a name and a count but no reward.
class RoleTaskRow : public TaskRow {
protected:
    void ShowTask(std::string name, std::string text, int progress, int target, State state);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Progress{this, "Txt_Progress"};
};

/// One step on the way to a role. Its buttons are bound by itself.
class Com_RoleQuest final : public RoleTaskRow {
public:
    void Refresh(const RoleQuestCSVDataInfo* conf);

private:
    void OnCreate() override;

    View<Node> Txt_Locked{this, "Txt_Locked"};
    const RoleQuestCSVDataInfo* conf_ = nullptr;
};

/// The quests of a role without the opening one: by their Sort, and those that are finished last.
std::vector<const RoleQuestCSVDataInfo*> SortedRoleQuests(int roleId);

/// All quests of a role that the player lacks, and the button that takes the role when they are finished.
class Com_RoleQuestList final : public UIBase {
public:
    void Refresh(int roleId);

private:
    void OnCreate() override;
    bool IsFinished() const;

    Strip<Com_RoleQuest> quests_{this, "Tran_Quests"};
    View<Node> Tran_Tangle{this, "Tran_Tangle"};
    int roleId_ = 0;
};

} // namespace game
