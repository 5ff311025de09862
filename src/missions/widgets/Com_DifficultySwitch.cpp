/*
 * Switches between normal and hard missions. A tap only reports the choice through `onSwitch`; the
 * selection moves when the owner answers with Show, which also sets the `shown_` that later taps
 * are compared with.
 */
#include "missions/widgets/Com_DifficultySwitch.h"

#include "missions/model/SandTableManager.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_DifficultySwitch);

void Com_DifficultySwitch::Show(pb::MissionDifficultyType difficulty) {
    const bool hardIsOpen = SandTableManager::Instance().UnlockHardModel(pb::MISSION_DIFF_DIFFICULT);
    shown_ = difficulty;
    Tran_Lock->SetActive(!hardIsOpen);
    // The lock and this caption exclude each other, since both follow from the same unlock test.
    Txt_NotSelect_Hard->SetActive(hardIsOpen);
    Tran_Select_Nor->SetActive(difficulty == pb::MISSION_DIFF_NORMAL);
    Tran_Select_Hard->SetActive(difficulty == pb::MISSION_DIFF_DIFFICULT);
}

void Com_DifficultySwitch::ShowRedPoints() {
    const auto& map = SandTableManager::Instance();
    Img_RedDot_Nor->SetActive(!map.DiffStarFinish(pb::MISSION_DIFF_NORMAL).empty());
    Img_RedDot_Hard->SetActive(!map.DiffStarFinish(pb::MISSION_DIFF_DIFFICULT).empty());
}

void Com_DifficultySwitch::OnCreate() {
    Tap(Tran_NormalModel, kPlain, [this] { Choose(pb::MISSION_DIFF_NORMAL); });
    Tap(Tran_HardModel, kPlain, [this] { Choose(pb::MISSION_DIFF_DIFFICULT); });
}

// A tap on the shown difficulty does nothing, and a locked hard one gives a toast. `onSwitch` must
// be set before a switch can happen.
void Com_DifficultySwitch::Choose(pb::MissionDifficultyType difficulty) const {
    if (difficulty == shown_) return;
    if (SandTableManager::Instance().UnlockHardModel(difficulty))
        onSwitch(difficulty);
    else if (difficulty == pb::MISSION_DIFF_DIFFICULT)
        Toast("UI_TIPS_HARD_UNLOCK");
}

} // namespace game
