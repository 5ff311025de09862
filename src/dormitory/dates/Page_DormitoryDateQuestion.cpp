/*
 * Runs a quiz on a date in turns. Deal shows a few answers, Choose plays the story of the picked
 * one, and Judge turns the running counts into a reaction whose callback deals again, ends the
 * date or opens the interaction page. The counts of choices and errors live in DormitoryManager,
 * so they do not belong to this page.
 */
#include "dormitory/dates/Page_DormitoryDateQuestion.h"

#include "dormitory/courtyard/RoomEntry.h"
#include "dormitory/dates/Page_DormitoryInteraction.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/model/DormitoryRules.h"
#include "dormitory/room/UnitVoice.h"
#include "framework/util/Chance.h"
#include "ui/figures/StaticCardController.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_QuestionItem);
ENGINE_COMPONENT(Page_DormitoryDateQuestion);

void Page_DormitoryDateQuestion::OnOpenUI() {
    DatePage::OnOpenUI();
    Txt_Talk->SetText(LocalizationManager::GetLocalString("ui_DateQuestion_start"));
    Deal();
}

void Page_DormitoryDateQuestion::Deal() {
    constexpr int kAnswersInATurn = 3;
    const int level = DormitoryManager::GetUnitLiking(date_.unitId).level;
    std::vector<Answer> dealt;
    // Draws from a local list that is cut to the unit's liking level first, so an answer taken
    // from it cannot come up twice in the turn.
    const auto draw = [&](bool right, int count) {
        auto stock = DormitoryDateQuestionCSVData::Instance().GetCurStateList(date_.unitId, right);
        std::erase_if(stock, [level](Answer answer) { return !FitsLiking(*answer, level); });
        for (; count > 0; --count) {
            if (stock.empty()) {
                log::Error("配置有问题 当前正确答案或者错误答案数量为0");
                // The loop goes on, so each answer that is lacking is logged and the turn shows
                // fewer than three.
                continue;
            }
            const Answer answer = MiscUtil::TakeAtRandom(stock);
            // The + 1 counts the place behind the last answer: with two dealt there are three
            // places. Without the random place, the right answers would always stand first.
            dealt.insert(dealt.begin() + MiscUtil::RandInt(static_cast<int>(dealt.size()) + 1), answer);
        }
    };
    // No story means no right answers. A cell of 5 is cut to 3, which leaves 0 wrong ones to draw.
    const int rightOnes = std::clamp(date_.story ? date_.story->RightQuestNum : 0, 0, kAnswersInATurn);
    draw(true, rightOnes);
    draw(false, kAnswersInATurn - rightOnes);
    answers_.Parent()->SetActive(true);
    answers_.Show(dealt, &Com_QuestionItem::SetItemInfo, [this](const Answer& answer) { Choose(answer); }, {});
    // With nothing to pick, Choose would never run and the date could not go on, so it ends after
    // a short wait.
    if (dealt.empty()) WhileOpen().After(1, [this] { EndDate(); });
}

void Page_DormitoryDateQuestion::Choose(Answer answer) {
    answers_.Parent()->SetActive(false);
    // Counted before the story plays, so Judge already sees this choice in the total.
    ++DormitoryManager::Instance().CurSelectNum;
    PlayRoomStory(answer->StoryId, date_.unitId, 0, {}, WhileOpen().Guard([this, answer] { Judge(answer->Right); }));
}

void Page_DormitoryDateQuestion::Judge(bool right) {
    using LocalizationManager::GetLocalString;
    auto& dormitory = DormitoryManager::Instance();
    if (!right) ++dormitory.SelectErrorNum;
    // The order of the tests matters. A wrong first answer gives counts 1 and 1 and deals again;
    // the second answer then ends the date even if it is right. The next test is therefore reached
    // at three choices only without an error.
    if (dormitory.CurSelectNum >= 2 && dormitory.SelectErrorNum >= 1)
        React("Interact_Answer_Error_End", GetLocalString("Interact_Answer_Error_End_desc"), [this] { EndDate(); });
    else if (dormitory.CurSelectNum >= 3)
        React("Interact_Answer_Right_End", GetLocalString("Interact_Answer_Right_End_desc"),
              [this] { GoOnToInteraction(); });
    else if (right)
        React("Interact_Answer_Right", GetLocalString("Interact_Answer_Right_desc"), [this] { Deal(); });
    else
        React("Interact_Answer_Error", GetLocalString("Interact_Answer_Error_desc"), [this] { Deal(); });
}

void Page_DormitoryDateQuestion::React(std::string_view reaction, const std::string& line, Action then) {
    const std::string animation = DormitoryConstant(reaction);
    Txt_Talk->SetText(line);
    if (unit_.Figure()) return unit_.Act(animation, std::move(then));
    // A still picture cannot act, so it changes its expression. The wait below runs even without a
    // picture, so the callback is not lost.
    if (const auto art = AnimationUtil::GetAssetInfo(date_.unitId, 0); art && unit_.Still())
        unit_.Still()->SetExpression(art->BundleExtractLith, art->ExtractLith, animation);
    WhileOpen().After(1, std::move(then));
}

void Page_DormitoryDateQuestion::GoOnToInteraction() {
    // The date is copied into the callback, because this page closes right after.
    UIManagerEx::Instance().OpenUI<Page_DormitoryInteraction>([date = date_](auto& page) { page.SetDate(date); });
    Close();
}

} // namespace game
