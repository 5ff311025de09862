// RunOperation of PlayerGuideUtil: what a step of the tutorial does.
#include "battle/BattleDataBorad.h"
#include "battle_ui/Open.h"
#include "battle_ui/model/FightPreferences.h"
#include "common/model/PlayerGuideManager.h"
#include "common/tutorial/Page_Caption.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/AtStart.h"
#include "framework/util/PlayerPreferences.h"
#include "missions/model/LoadStoryData.h"
#include "net/login/LoginDataDispatcher.h"
#include "ui/pages/UIManagerEx.h"

namespace game::PlayerGuideUtil {
namespace {

// The first number of an operation in the table. The values count on from 1, so an entry put in
// the middle would change the meaning of all rows that use a later one.
enum class Operation {
    Pause = 1,
    StopSkill,
    SkillRate,
    Boost,
    HideOverlay,
    StopTouch,
    DormitoryTouch,
    StopSceneTouch,
    FightPreferences,
    ExtraAp,
    LendCard,
    OpeningMovie,
    TryAgain,
    Story,
    KeepToolsOpen,
    TaskTab,
    NotifyCity,
};

// Sets a function that runs the operations of the step that CheckGuideToFight finds, and returns
// whether there was one.
const AtStart kBeginWithTheTutorial([] {
    loginPorts::beginTutorialFight.Set([] {
        const auto* first = PlayerGuideManager::Instance().CheckGuideToFight();
        if (first) RunOperation(first->PreOperations());
        return first != nullptr;
    });
});

void ShowOverlay(bool shown) {
    EventManager::Instance().PostNotification(shown ? SharedEventMsg::MsgGuideShow : SharedEventMsg::MsgGuideHide);
}

void ResetFightPreferences(int which) {
    // {9, 0} resets both, {9, 1} only the speed and {9, 2} only the operation. Other values change
    // nothing.
    enum { kBoth, kSpeed, kManual };
    if (which == kBoth || which == kSpeed) MiscUtil::SetFloat(FightPreferences::kSpeed, 1);
    if (which == kBoth || which == kManual)
        MiscUtil::SetInt(FightPreferences::kOperation, static_cast<int>(eBattleOperation::Manual));
}

void PlayOpeningMovie() {
    GameAudioMgr::Instance().PlaySceneMusic(eGameSceneType::Login);
    UIManagerEx::Instance().OpenUI<Page_Caption>([](Page_Caption& page) { page.Play("Video/Enter.mp4"); });
}

void PlayGuideStory(int storyId) {
    // The tutorial page clears itself on this message and looks for its step again when the
    // callback shows the overlay, whether the story was skipped or not.
    ShowOverlay(false);
    LoadStoryData::Instance().PlayStory(storyId, [](bool /*skipped*/) { ShowOverlay(true); });
}

// The second number is the value, and 0 where it is left out. A switch is on only at exactly 1, so
// {1, 1} pauses, while {1}, {1, 0} and {1, 2} all end the pause.
void RunOne(const Ints& operation) {
    auto& guide = PlayerGuideManager::Instance();
    const int value = operation.size() > 1 ? operation[1] : 0;
    const bool on = value == 1;
    // A number outside the enum matches no case and does nothing.
    switch (static_cast<Operation>(operation[0])) {
        case Operation::Pause:
            // The tutorial page listens to this value and holds the battle clock by it.
            return guide.Pause.SetValue(on);
        case Operation::StopSkill:
            guide.StopSkill = on;
            return;
        case Operation::SkillRate:
            guide.GuideSkillRate = static_cast<GuideSkillRate>(value);
            return;
        case Operation::Boost:
            guide.GuideBoost = value;
            return;
        case Operation::HideOverlay:
            return ShowOverlay(!on);
        case Operation::StopTouch:
            guide.StopTouch = on;
            return;
        case Operation::DormitoryTouch:
            guide.DormitoryTouch = on;
            return;
        case Operation::StopSceneTouch:
            // Stored the other way round: {8, 1} turns SceneTouch off.
            guide.SceneTouch = !on;
            return;
        case Operation::FightPreferences:
            return ResetFightPreferences(value);
        case Operation::ExtraAp:
            Board().ExtrApRecover = std::max(value, 0);
            return;
        case Operation::LendCard:
            return AddConstructCard(value);
        case Operation::OpeningMovie:
            return PlayOpeningMovie();
        case Operation::TryAgain:
            guide.OpenTryAgain = on;
            return;
        case Operation::Story:
            return PlayGuideStory(value);
        case Operation::KeepToolsOpen:
            guide.OpenToolFlag = on;
            return;
        case Operation::TaskTab:
            // A number that is no task type becomes the type with value 0.
            guide.TaskType = pb::TaskType_IsValid(value) ? static_cast<pb::TaskType>(value) : pb::TaskType{};
            return;
        case Operation::NotifyCity:
            // Needs three numbers, the last two above 0. The listeners get the whole operation,
            // with the leading 17 still in front.
            if (operation.size() > 2 && value > 0 && operation[2] > 0)
                EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgGuideNotify, operation);
            return;
    }
}

} // namespace

// Runs them in the order of the table. Empty ones are passed over here, because RunOne reads the
// first number without a check.
void RunOperation(const std::vector<Ints>& operations) {
    for (const Ints& operation : operations)
        if (!operation.empty()) RunOne(operation);
}

} // namespace game::PlayerGuideUtil
