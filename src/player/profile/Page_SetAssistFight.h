#pragma once
#include "roles/widgets/Com_CardShelf.h"
#include "roles/widgets/Com_GroupRole.h"
#include "ui/kit/Strip.h"

namespace game {

/// The page on which the player chooses the six cards that others can borrow. Edits are sent only when he saves them,
/// and are dropped when the page is closed.
class Page_SetAssistFight final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowSlots();
    void Edit(int position, std::int64_t cardUid);
    void Save();

    View<Com_CardShelf> shelf_{this, "Shelf"};
    Strip<Com_GroupRole> slotViews_{this, "Tran_Group"};
    View<Node> GO_Save{this, "GO_Save"};

    IGroup slots_;
    bool edited_ = false;
};

} // namespace game
