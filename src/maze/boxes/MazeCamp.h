#pragma once
#include "common/widgets/Com_Lithography.h"
#include "maze/MazeKit.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Strip.h"

namespace game {

/// The tile of a card at a camp, with its liking.
class Com_MarzeDialogCard final : public LoopListItem {
public:
    /// `cardId` is the table id of the card.
    void Refresh(int cardId, bool selected);

private:
    View<Image> Img_Bg{this, "Img_Bg"}, Img_Card{this, "Img_Card"}, Img_heart{this, "Img_heart"};
    View<Text> Txt_heart{this, "Txt_heart"};
    View<Node> Img_Select{this, "Img_Select"};
};

/// A question that a card can be asked.
class Com_MarzeDialogTheme final : public UIBase {
public:
    void Refresh(const MarzeCampCardDialogueCSVDataInfo& question, bool selected);

private:
    View<Image> Img_Bg{this, "Img_Bg"};
    View<Text> Txt_Question{this, "Txt_Question"};
};

/// The camp, where the player talks with the cards of his teams. The page has no way out, so it closes by itself when
/// the server has removed the camp, or when nobody there has a question.
class Page_MarzeDialogue final : public UIBase {
public:
    void InitData(int boxId) { boxId_ = boxId; }

private:
    using Question = const MarzeCampCardDialogueCSVDataInfo*;

    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    /// Returns null once the camp is gone.
    const MarzeCamp* Camp() const;
    std::vector<Question> QuestionsOf(int cardId) const;
    void SelectCard(int cardId);
    void SelectQuestion(Question question);
    void Talk();

    RowList<Com_MarzeDialogCard, int> cards_{this, "List_Cards", {.cell = {219.5f, 243.1f}, .horizontal = true}};
    Strip<Com_MarzeDialogTheme> themes_{this, "Tran_dialoglist"};
    Com_Lithography::Handle art_{this};
    View<Node> Tran_Role{this, "Tran_Role"}, Tran_Ensure{this, "Tran_Ensure"};
    View<Text> Txt_DialogCount{this, "Txt_DialogCount"};
    int boxId_ = 0;
    std::vector<Question> questions_;
    Question question_ = nullptr;
};

/// The liking that one card has gained.
class Com_MarzeLikingUpReward final : public UIBase {
public:
    void Refresh(const pb::MsgMarzeCampLikingReward& gain);

private:
    View<Com_MarzeDialogCard> card_{this, "Tran_Card"};
    View<Text> Txt_Liking{this, "Txt_Liking"};
};

/// Shows what one talk has given.
class Page_MarzeDialogueReward final : public UIBase {
public:
    void InitData(const pb::ResMarzeCampDialogueFinish& talk);

private:
    void OnCreate() override;
    void OnOpenUI() override;

    Strip<Com_MarzeLikingUpReward> cards_{this, "Tran_CardList"};
    View<Text> Txt_Morale{this, "Txt_Morale"};
    View<Node> Shade{this, "Shade"}, Tran_CloseBtn{this, "Tran_CloseBtn"};
};

} // namespace game
