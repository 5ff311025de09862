/*
 * Fills a task row and lets the state choose which button or mark is visible.
 */
#include "shop/widgets/TaskRow.h"

namespace game {

void TaskRow::Show(std::string text, int progress, int target, const ResourceItems& rewards, State state) {
    Txt_Task->SetText(std::move(text));
    Sli_Progress->SetValue(MiscUtil::Share(progress, target));
    // The rewards take their size from the parent's height, set before they are shown.
    rewards_.Look().size = rewards_.Parent()->Height();
    rewards_.Show(rewards);
    Btn_Go->SetActive(state == State::Doing);
    Btn_Claim->SetActive(state == State::Complete);
    Tran_Claimed->SetActive(state == State::Claimed);
}

} // namespace game
