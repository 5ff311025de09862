#pragma once
#include "guild/fight/FightRows.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// Chooses the crew of a fort among the members who have signed up, and sends it as a whole.
class GuildAllocationEditor : public UIBase {
protected:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    /// Begins with the present crew of the fort, which Fill shows.
    void Edit(int missionId);
    virtual bool MayEdit() const { return true; }

    View<Node> GO_Allocation{this, "GO_Allocation"};

private:
    bool IsChosen(std::int64_t playerId) const { return std::ranges::count(chosen_, playerId) > 0; }
    bool IsAtOtherFort(std::int64_t playerId) const;
    void Toggle(std::int64_t playerId, Com_SignUpUnitItem& row);
    void OnAllocationClick();

    RowList<Com_SignUpUnitItem, std::int64_t> people_{this, "List_People", {.cell = {748, 148}, .perLine = 2}};
    View<Node> GO_Cancel{this, "GO_Cancel"};
    View<Text> Txt_AllocationPeople{this, "Txt_AllocationPeople"};
    int missionId_ = 0;
    std::vector<std::int64_t> chosen_;
};

/// The editor with a tab for each fort. Every member may look at it; the officers edit during the dispatch phase.
class Page_GuildAllocationNew final : public GuildAllocationEditor {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    bool MayEdit() const override;

    Tabs forts_{this, "TogGr_Opreate"};
};

/// The editor for one fort. The server decides who may use it.
class Page_GuildFortAllocation final : public GuildAllocationEditor {
public:
    void Refresh(int missionId) { fort_ = missionId; }

private:
    void OnOpenUI() override;

    int fort_ = 0;
};

} // namespace game
