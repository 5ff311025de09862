/*
 * Turns the star thresholds of an area into steps and draws each step twice, as a chest and as a
 * reward. Show builds the list once for both strips, so a chest and its reward always agree. A tap
 * on either ends in SendReciveReward, which hands the threshold to `claim`. A claim changes
 * nothing on display here, so the owner has to call Show again with the new set.
 */
#include "missions/widgets/Com_AreaStars.h"

#include "common/Open.h"
#include "common/model/Guards.h"

namespace game {

ENGINE_COMPONENT(AreaRewardBox);
ENGINE_COMPONENT(AreaStarReward);
ENGINE_COMPONENT(Com_AreaStars);

std::vector<StarStep> StarStepsOf(const AreaColumns& area, int stars, const std::set<int>& claimed) {
    std::vector<StarStep> steps;
    int before = 0;
    for (size_t i = 0; i < std::min(area.StarInts().size(), area.StarRewardList().size()); ++i) {
        const int threshold = area.StarInts()[i];
        const bool reached = stars >= threshold;
        // The division is reached only when `stars` lies between the two thresholds, so the
        // divisor is above 0. With thresholds 10, 20 and 30 and 14 stars, the bars fill to 1, 0.4
        // and 0.
        const float progress = reached           ? 1
                               : stars <= before ? 0
                                                 : static_cast<float>(stars - before) / (threshold - before);
        steps.push_back({threshold, area.StarRewardList()[i], reached, claimed.contains(threshold), progress});
        before = threshold;
    }
    return steps;
}

void AreaRewardBox::Refresh(const StarStep& step) {
    // Exactly one of the three pictures shows, and a claimed step counts as claimed even if
    // `reached` is false.
    Closed->SetActive(!step.reached && !step.claimed);
    Full->SetActive(step.CanClaim());
    Recive->SetActive(step.claimed);
    Val->SetText(std::to_string(step.threshold));
    Img_Progress->SetFill(step.progress);
}

void AreaStarReward::Refresh(const StarStep& step) {
    item->Refresh(step.reward, {.size = 112});
    complete->SetActive(step.claimed);
    receive->SetActive(step.claimed);
    RedPoint->SetActive(step.CanClaim());
}

void Com_AreaStars::Show(const AreaColumns& area, int stars, const std::set<int>& claimed) {
    const auto steps = StarStepsOf(area, stars, claimed);
    // `chestsExplain` is read at the tap, so it may change after Show.
    boxes_.Show(steps, &AreaRewardBox::Refresh, [this](const StarStep& step) { SendReciveReward(step, chestsExplain); },
                {});
    rewards_.Show(steps, &AreaStarReward::Refresh, [this](const StarStep& step) { SendReciveReward(step, true); }, {});
    for (int i = 0; i < boxes_.Count(); ++i) boxes_.At(i)->Owner().SetName(fmt::format("AreaRewardBox{}", i + 1));
    for (int i = 0; i < rewards_.Count(); ++i) rewards_.At(i)->Owner().SetName(fmt::format("AreaStarReward{}", i + 1));
    Txt_StarCount->SetText(std::to_string(stars));
    Img_redpoint->SetActive(std::ranges::any_of(steps, &StarStep::CanClaim));
}

void Com_AreaStars::OnCreate() {
    Tap(GO_Star, kPlain, [this] { Toggle(); });
    Tap(Tran_AreaCloseArea, kPlain, [this] { Toggle(); });
}

void Com_AreaStars::Toggle() {
    const bool open = !Tran_Unfolded->Active();
    Tran_Unfolded->SetActive(open);
    Tran_AreaCloseArea->SetActive(open);
}

void Com_AreaStars::SendReciveReward(const StarStep& step, bool explain) const {
    if (explain && !step.CanClaim()) return OpenItemTip(step.reward);
    // Whether there are enough stars is for the server to say.
    using namespace Guards;
    const auto reward = Resource().Add(step.reward.Type, step.reward.Id, step.reward.Num);
    // The tests stop at the first that fails, so a claimed step is not also checked for room.
    if (Need(!step.claimed, "SAND_TABLE_AREA_STAR_REWARED") && RoomFor(reward) && claim) claim(step.threshold);
}

} // namespace game
