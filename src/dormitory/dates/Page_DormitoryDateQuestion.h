#pragma once
#include "dormitory/dates/DatePage.h"
#include "ui/kit/Strip.h"

namespace game {

/// Something that the player may say.
class Com_QuestionItem final : public UIBase {
public:
    void SetItemInfo(const DormitoryDateQuestionCSVDataInfo* answer) {
        Txt_QuestTxt1->SetText(answer->questiontitle.Text());
    }

private:
    View<Text> Txt_QuestTxt1{this, "Txt_QuestTxt1"};
};

/// The date on which the player chooses what to say. Three right answers lead on to Page_DormitoryInteraction. A wrong
/// one ends the date, though never before the second answer.
class Page_DormitoryDateQuestion final : public DatePage {
private:
    using Answer = const DormitoryDateQuestionCSVDataInfo*;

    void OnOpenUI() override;
    void Deal();
    void Choose(Answer answer);
    void Judge(bool right);
    /// `reaction` is the key of the constant that names the animation.
    void React(std::string_view reaction, const std::string& line, Action then);
    void GoOnToInteraction();

    View<Text> Txt_Talk{this, "Txt_Talk"};
    Strip<Com_QuestionItem> answers_{this, "Tran_QuestItem"};
};

} // namespace game
