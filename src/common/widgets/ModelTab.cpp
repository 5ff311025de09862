/*
 * Makes a toggle of a group stand for a difficulty, and puts a check of the lock between the tap
 * and the selection. Load binds the tap to TrySelect, which calls the base's OnClick only if
 * SandTableManager reports the difficulty as unlocked.
 */
#include "common/widgets/ModelTab.h"

#include "missions/model/SandTableManager.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(ModelTab);

void ModelTab::Load(Ref<ToggleGroup> group, int index, Ref<IToggleGroupItem> /*handler*/) {
    ToggleGroupItem::Load(group, index, {});
    Tap(Owner(), kPlain, [this] { TrySelect(); });
    const auto name =
        LocalizationManager::GetLocalString(index == 0 ? "UI_DIFFICULTY_TAB_NORMAL" : "UI_DIFFICULTY_TAB_HARD");
    label_->SetText(name);
    labelOn_->SetText(name);
}

void ModelTab::OnStateChange(bool flag) { selectView_->SetActive(flag); }

void ModelTab::OnPageOpen() {
    ToggleGroupItem::OnPageOpen();
    // This sets the picture only. TrySelect doesn't read it but asks the manager again at each
    // tap.
    lock_->SetActive(GetModleType() == pb::MISSION_DIFF_DIFFICULT && !IsUnlocked());
}

pb::MissionDifficultyType ModelTab::GetModleType() const {
    return Index() == 0 ? pb::MISSION_DIFF_NORMAL : pb::MISSION_DIFF_DIFFICULT;
}

bool ModelTab::IsUnlocked() const { return SandTableManager::Instance().UnlockHardModel(GetModleType()); }

void ModelTab::TrySelect() {
    // The message speaks of the hard mode, so a locked normal tab ignores the tap silently.
    if (IsUnlocked())
        OnClick();
    else if (GetModleType() == pb::MISSION_DIFF_DIFFICULT)
        Toast("UI_TIPS_HARD_UNLOCK");
}

} // namespace game
