#include "maze/boxes/MazeCamp.h"

#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "maze/model/MazeRules.h"
#include "missions/model/LoadStoryData.h"
#include "roles/widgets/CardArt.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

namespace {

/// The table ids of the cards of both teams, each once.
std::vector<int> CardsAtTheCamp() {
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
    Img_heart->SetFill(Share(level, levels.empty() ? 0 : levels.back().Level));
    Txt_heart->SetText(std::to_string(level));
}

void Com_MarzeDialogTheme::Refresh(const MarzeCampCardDialogueCSVDataInfo& question, bool selected) {
    ShowSprite(Img_Bg, kMazeAtlas, selected ? "11_ui_dhdk2" : "11_ui_dhdk1");
    Txt_Question->SetText(question.Question);
    Txt_Question->SetColor(MiscUtil::ParseHexToColor(selected ? "7585d6" : "cecbff"));
}

void Page_MarzeDialogue::OnCreate() {
    cards_.Bind([this](Com_MarzeDialogCard& tile, int id, int index) { tile.Refresh(id, cards_.IsSelected(index)); });
    cards_.OnTap([this](int cardId) { SelectCard(cardId); });
    Tap(Tran_Ensure, [this] { Talk(); });
}

void Page_MarzeDialogue::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_CAMP_DIALOGUE_FINISH_REWARD, [this](const Event& event) {
        const auto talk = event.Data<pb::ResMarzeCampDialogueFinish>();
        UIManagerEx::Instance().OpenUI<Page_MarzeDialogueReward>([talk](auto& page) { page.InitData(talk); });
        Refresh();
    });
    WhileOpen(SharedEventMsg::DEL_MARZE_BOX_FUNCIDS, [this](const Event& removed) {
        if (removed.Data<MarzeRemovedFuncs>().boxId == boxId_) Close();
    });
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
    WhileOpen(kMazeMapReplaced, [this] { Camp() ? Refresh() : Close(); });

    // The page has no way out, so it must not stay without a camp.
    if (!Camp()) return Close();
    Refresh();
    SelectCard(cards_.Records().empty() ? 0 : cards_.Records().front());
}

const MarzeCamp* Page_MarzeDialogue::Camp() const {
    const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId_);
    return box && box->Camp ? &*box->Camp : nullptr;
}

void Page_MarzeDialogue::Refresh() {
    LocalizationManager::SetFormatTextDesc(Txt_DialogCount, "ui_marze_count_left", Camp() ? Camp()->LeftCount : 0);
    cards_.Show(CardsAtTheCamp(), std::identity());
}

void Page_MarzeDialogue::SelectCard(int cardId) {
    cards_.Select(cardId);
    questions_.clear();
    if (const auto* offered = Camp() ? Camp()->Dialogues.Find(cardId) : nullptr)
        for (const int id : *offered)
            if (const Question row = MarzeCampCardDialogueCSVData::Instance().getInfoByID(id))
                questions_.push_back(row);
    SelectQuestion(questions_.empty() ? nullptr : questions_.front());
    if (const auto* card = CardCSVData::Instance().Lookup(cardId)) art_.Fresh(Tran_Role, *card, {});
}

void Page_MarzeDialogue::SelectQuestion(Question question) {
    question_ = question;
    themes_.Show(
        questions_, [this](Com_MarzeDialogTheme& entry, Question row) { entry.Refresh(*row, row == question_); },
        [this](Question row) { SelectQuestion(row); });
}

void Page_MarzeDialogue::Talk() {
    if (!question_) return;
    const auto send = [asked = question_](bool) { MarzeRequestDispatcher::SendCampDialogue(asked->CardId, asked->ID); };
    LoadStoryData::Instance().PlayStory(question_->DramaId, WhileOpen().Guard(send), {.IsCard = question_->CardId});
}

void Com_MarzeLikingUpReward::Refresh(const pb::MsgMarzeCampLikingReward& gain) {
    card_->Refresh(gain.card_id(), false);
    Txt_Liking->SetText(fmt::format("+{}", gain.liking_val()));
}

void Page_MarzeDialogueReward::InitData(const pb::ResMarzeCampDialogueFinish& talk) {
    Txt_Morale->SetText(fmt::format("+{}", talk.morale()));
    cards_.Show(talk.reward_size(),
                [&](Com_MarzeLikingUpReward& line, int index) { line.Refresh(talk.reward(index)); });
}

void Page_MarzeDialogueReward::OnCreate() {
    Tap(Tran_CloseBtn, [this] { Close(); });
}

void Page_MarzeDialogueReward::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MARZE_BALACE_REWARD, [this] { Close(); });
}

} // namespace game
