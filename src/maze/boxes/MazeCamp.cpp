/*
 * Runs the talks at a camp of the maze. Page_MarzeDialogue lists the cards of the teams and the
 * questions that the camp offers for the chosen card. Tran_Ensure plays the story of the chosen
 * question, and the request goes out from the story's callback. The answer arrives as
 * MARZE_CAMP_DIALOGUE_FINISH_REWARD, which opens the reward page and fills the dialogue again, so
 * that the count and the questions follow. SelectCard and SelectQuestion keep question_ in step
 * with questions_.
 */
#include "maze/boxes/MazeCamp.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "missions/model/LoadStoryData.h"
#include "net/login/LoginDataManager.h"
#include "roles/widgets/CardArt.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

namespace {

/// The table ids of the cards of both teams, each once.
std::vector<int> CardsAtTheCamp() {
    // Different uids can lead to the same table id. The ids keep the order of their first
    // appearance: cards with the table ids 5, 7 and 5 give 5, 7. A uid that CardManager doesn't
    // know is skipped.
    std::vector<int> ids;
    for (const MarzeGroup& team : MarzeManager::Instance().Groups)
        for (const auto uid : team.CardUids())
            if (const auto card = CardManager::Instance().GetCard(uid); card && !std::ranges::count(ids, card->DefId))
                ids.push_back(card->DefId);
    return ids;
}

} // namespace

ENGINE_COMPONENT(Com_MarzeDialogCard);
ENGINE_COMPONENT(Com_MarzeDialogTheme);
ENGINE_COMPONENT(Page_MarzeDialogue);
ENGINE_COMPONENT(Com_MarzeLikingUpReward);
ENGINE_COMPONENT(Page_MarzeDialogueReward);

void Com_MarzeDialogCard::Refresh(int cardId, bool selected) {
    if (const auto* card = CardCSVData::Instance().getInfoByID(cardId)) CardArt::ShowFrame(Img_Bg, *card);
    CardArt::ShowFace(Img_Card, AnimationUtil::GetSkinInfo(cardId));
    Img_Select->SetActive(selected);

    const int level = CardManager::Instance().GetCardLiking(cardId).LikingLv;
    const auto levels = CardLikingLevelExpCSVData::Instance().mDataInfoList();
    // The heart is full at the level of the table's last row, so level 3 of 10 fills 0.3 of it.
    // The check for an empty list keeps back() from being called on it.
    Img_heart->SetFill(MiscUtil::Share(level, levels.empty() ? 0 : levels.back().Level));
    Txt_heart->SetText(std::to_string(level));
}

void Com_MarzeDialogTheme::Refresh(const MarzeCampCardDialogueCSVDataInfo& question, bool selected) {
    ShowSprite(Img_Bg, kMazeAtlas, selected ? "11_ui_dhdk2" : "11_ui_dhdk1");
    Txt_Question->SetText(question.Question);
    Txt_Question->SetColor(MiscUtil::ParseHexToColor(selected ? "7585d6" : "cecbff"));
}

void Page_MarzeDialogue::OnCreate() {
    cards_.Bind([this](Com_MarzeDialogCard& tile, int id, int index) { tile.Refresh(id, cards_.IsSelected(index)); });
    cards_.OnTap([this](int cardId) { SelectCard(cardId); }, {});
    Tap(Tran_Ensure, [this] { Talk(); });
    // Also when the camp was removed before the last talk is answered.
    WhileAlive(SharedEventMsg::MARZE_CAMP_DIALOGUE_FINISH_REWARD, [](const Event& event) {
        const auto talk = event.Data<pb::ResMarzeCampDialogueFinish>();
        UIManagerEx::Instance().OpenUI<Page_MarzeDialogueReward>([talk](auto& page) { page.InitData(talk); });
    });
}

void Page_MarzeDialogue::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::DEL_MARZE_BOX_FUNCIDS, [this](const Event& removed) {
        if (removed.Data<MarzeRemovedFuncs>().boxId == boxId_) Close();
    });
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
    FillAfter({SharedEventMsg::MARZE_CAMP_DIALOGUE_FINISH_REWARD});
    // Without a selection, Fill starts at the first card that has a question.
    cards_.Select({});
}

void Page_MarzeDialogue::Fill() {
    if (!Camp()) return Close();
    const auto cards = CardsAtTheCamp();
    const auto talkative = std::ranges::find_if(cards, [this](int id) { return !QuestionsOf(id).empty(); });
    if (talkative == cards.end()) {
        Toast("marze_camp_nobody_talks");
        return Close();
    }
    LocalizationManager::SetFormatTextDesc(Txt_DialogCount, "ui_marze_count_left", Camp()->LeftCount);
    cards_.Show(cards, std::identity());
    // After a talk the same card stays chosen, even if its questions have run out. Then questions_
    // is empty and Talk does nothing.
    SelectCard(static_cast<int>(cards_.Selected().value_or(*talkative)));
}

const MarzeCamp* Page_MarzeDialogue::Camp() const {
    const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId_);
    return box && box->Camp ? &*box->Camp : nullptr;
}

std::vector<Page_MarzeDialogue::Question> Page_MarzeDialogue::QuestionsOf(int cardId) const {
    // The list stays empty when the camp is gone or offers this card nothing. An id without a row
    // is left out, so no entry is null.
    std::vector<Question> questions;
    if (const auto* offered = Camp() ? Camp()->Dialogues.Find(cardId) : nullptr)
        for (const int id : *offered)
            if (const Question row = MarzeCampCardDialogueCSVData::Instance().getInfoByID(id)) questions.push_back(row);
    return questions;
}

void Page_MarzeDialogue::SelectCard(int cardId) {
    cards_.Select(cardId);
    questions_ = QuestionsOf(cardId);
    // The chosen question survives if the new list still holds it, compared by address. Otherwise
    // the first one is taken, or null if the list is empty.
    const bool stays = std::ranges::count(questions_, question_) > 0;
    SelectQuestion(stays ? question_ : questions_.empty() ? nullptr : questions_.front());
    if (const auto* card = CardCSVData::Instance().Lookup(cardId)) art_.Fresh(Tran_Role, *card, {});
}

void Page_MarzeDialogue::SelectQuestion(Question question) {
    // Set before Show, whose painter compares each row with question_.
    question_ = question;
    themes_.Show(
        questions_, [this](Com_MarzeDialogTheme& entry, Question row) { entry.Refresh(*row, row == question_); },
        [this](Question row) { SelectQuestion(row); });
}

void Page_MarzeDialogue::Talk() {
    if (!question_) return;
    // `asked` keeps the question as it was at the tap, since question_ can change before the story
    // ends. The story's bool is ignored, so the request doesn't depend on it.
    const auto send = [asked = question_](bool) {
        LoginDataManager::Instance().WhenLetIn(
            [asked] { MarzeRequestDispatcher::SendCampDialogue(asked->CardId, asked->ID); });
    };
    LoadStoryData::Instance().PlayStory(question_->DramaId, WhileOpen().Guard(send), {.IsCard = question_->CardId});
}

void Com_MarzeLikingUpReward::Refresh(const pb::MsgMarzeCampLikingReward& gain) {
    // The tile only shows the card here, so it is never marked as selected.
    card_->Refresh(gain.card_id(), false);
    Txt_Liking->SetText(fmt::format("+{}", gain.liking_val()));
}

void Page_MarzeDialogueReward::InitData(const pb::ResMarzeCampDialogueFinish& talk) {
    Txt_Morale->SetText(fmt::format("+{}", talk.morale()));
    cards_.Show(talk.reward_size(),
                [&](Com_MarzeLikingUpReward& line, int index) { line.Refresh(talk.reward(index)); });
}

void Page_MarzeDialogueReward::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Tran_CloseBtn, [this] { Close(); });
}

void Page_MarzeDialogueReward::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
}

} // namespace game
