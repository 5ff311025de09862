#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "social/model/PrivateLetterManager.h"
#include "ui/kit/Strip.h"

namespace game {

/// The text of a letter as it is shown, with the player's name in it. Blanks that indent it or stand in Chinese text
/// become twice as wide; those that follow a Latin word stay, so that lines can break there.
std::string LetterText(std::string_view content, std::string_view playerName);

/// The text of one letter. A long one scrolls.
class Com_LetterSheet final : public UIBase {
public:
    void Write(std::string text);

    View<ScrollView> Scro_Desc{this, "Scro_Desc"};

private:
    View<Text> Txt_Desc{this, "Txt_Desc"};
};

/// The dot that stands for one letter of the series.
class Com_LetterDot final : public UIBase {
public:
    void Light(bool isOn) { on->SetActive(isOn); }

private:
    View<Node> on{this, "on"};
};

/// One of the replies that the player can give.
class ReplyItem final : public UIBase {
public:
    void FreshUI(const std::string& text, bool isSelected);

private:
    View<Text> Txt_Checked_Desc{this, "Txt_Checked_Desc"};
    View<Node> Img_Selected{this, "Img_Selected"};
};

/// The reading view of the letter page: the letters of a series as sheets that are swiped sideways, with the replies
/// and the reward of the one in front.
class Com_LetterReader final : public UIBase {
public:
    /// Shows the newest letter of the series. While its only letter is not due yet, the view stays as it is.
    void SetItemGrid(const PrivateLetterData& series);
    /// Shows whether the reward of the letter in front was claimed.
    void SetRewardItem();
    /// Shows no letter, and ends a swipe.
    void Clear();

    /// Called when the player swipes or chooses a reply. Set by the page.
    Action touched;
    /// Asked before a reply or a claim. Set by the page.
    std::function<bool()> mayAct;

private:
    void OnCreate() override;
    const PrivateLetterCSVDataInfo& Letter() const { return *letters_.at(page_); }
    void ShowLetter();
    void ShowDots();
    void ShowOptions();

    void Reply();
    void Claim();
    void MarkRead() const;

    void ListenToSwipes(Com_LetterSheet& sheet);
    void Swipe(Vec2 way);
    /// Returns the place of the strip of sheets at which the current sheet is in front.
    float StripPosition() const { return -static_cast<float>(page_) * Tran_GridRoot->Width(); }

    Strip<Com_LetterSheet> sheets_{this, "Tran_GridDesc"};
    Strip<Com_LetterDot> dots_{this, "Tran_Botton_PointParent"};
    Strip<ReplyItem> options_{this, "Tran_Bottom"};
    View<Node> Tran_Letter{this, "Tran_Letter"}, Tran_GridRoot{this, "Tran_GridRoot"};
    View<Text> Txt_SenderName{this, "Txt_SenderName"}, Txt_RecipientName{this, "Txt_RecipientName"};
    View<Node> Img_Readbg{this, "Img_Readbg"}, Tran_SureBtn1{this, "Tran_SureBtn1"};
    View<Node> Tran_Replybg{this, "Tran_Replybg"};
    View<Text> Txt_Checked_Desc1{this, "Txt_Checked_Desc1"};
    View<Image> GO_Awardbg{this, "GO_Awardbg"};

    int seriesId_ = 0;
    /// The letters of the series. The last one may not be due yet, and then has no sheet.
    std::vector<const PrivateLetterCSVDataInfo*> letters_;
    int page_ = 0;
    /// The id of the letter to which the chosen reply leads; 0 for none.
    int chosenReply_ = 0;
    double dragStartTime_ = 0;
    bool canDrag_ = true;
    Scope swipe_;
};

} // namespace game
