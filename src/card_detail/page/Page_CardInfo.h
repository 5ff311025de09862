#pragma once
#include <map>

#include "card_detail/page/CardFigure.h"
#include "card_detail/page/CardTabs.h"
#include "card_detail/page/Com_CardInfoHeader.h"
#include "roles/model/Group.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

/// The page about one card that the player owns. It is only the frame: the card's figure and header on the left, the
/// tab bar on the right, and the turning from card to card. The content of each tab is a CardTab.
class Page_CardInfo final : public UIBase {
public:
    /// If there is a line-up, the arrows lead through its cards (`inGroup`) or through those that are offered for it.
    void InitData(std::int64_t cardUid, CardInfoTapType locate, std::optional<IGroup> group = {}, bool inGroup = false);

    /// Shows all of the card anew, with the present tab.
    void refresh() { Fill(); }
    /// The figure on the left.
    CardFigure& Figure() { return figure_; }
    /// Shows a text in the figure's speech bubble, until the player turns to another tab.
    void showSkinPhrase(std::string content);
    /// The kind of the tab that is shown.
    int GetGuideConditionValue() override { return static_cast<int>(type_); }

    /// Celebrates a new liking level: the figure steps to the middle and greets the player, while the rest of the page
    /// gives way. `continued` runs at the player's next tap, and the page stays like that until Rewind.
    void PlayLikingUp(Action continued);
    /// Brings the page back, and then runs `done`.
    void Rewind(Action done = {});
    /// True from PlayLikingUp until the page is back.
    bool IsLikingUpPlaying() const { return likingSeqPlaying_; }

private:
    enum class DrawingStatus { Lithography, Role };

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;
    void BindSwipe();
    void PlayEntrance();
    /// Each tab with its lock and its red point.
    void ShowTabBar();

    void ShowFigure();
    void ShowDrawing();
    void SetTips(Ref<Node> widget, std::string content);

    void OnToggleItemSelect(int select);
    void ShowTab(int index);
    /// Returns null before the first tab has appeared.
    Ref<CardTab> PresentTab() const;
    void CloseTabs();

    CardList Neighbours() const;
    /// Goes to the next card with 1, and to the one before with -1.
    void Turn(int step);

    void ResetLikingAnimationChange();

    View<Com_CardInfoHeader> header_{this, "Header"};
    CardFigure figure_{this};
    View<Node> Tran_LeftUIAni{this, "Tran_LeftUIAni"}, Tran_LithographyGroupUIAni{this, "Tran_LithographyGroupUIAni"};
    View<Node> Tran_Switch{this, "Tran_Switch"}, Tran_large{this, "Tran_large"};
    View<Node> Img_Left{this, "Img_Left"}, Img_Right{this, "Img_Right"};
    View<Node> Tran_right{this, "Tran_right"}, Tran_Tabs{this, "Tran_Tabs"};
    View<ToggleGroup> tabBar_{this, "Tran_tapsUIAni"};
    View<Node> Tran_Phrase{this, "Tran_Phrase"}, Tran_Tips{this, "Tran_Tips"}, Img_Tips{this, "Img_Tips"};
    View<Text> Txt_phrase{this, "Txt_phrase"}, Txt_Tips{this, "Txt_Tips"};
    View<Node> Tran_Mask{this, "Tran_Mask"};
    View<Node> Tran_CardLikingMask{this, "Tran_CardLikingMask"}, Tran_LikingContine{this, "Tran_LikingContine"};

    std::int64_t cardUid_ = 0;
    /// The widget that the tip explains.
    Ref<Node> explained_;
    /// Fill looks it up. One that is gone stays in sight.
    CardPtr card_;
    std::optional<IGroup> group_;
    bool inGroup_ = false;
    /// The cards that the arrows lead through.
    CardList cards_;
    DrawingStatus drawingStatus_ = DrawingStatus::Lithography;
    /// In pixels.
    float swipeStart_ = 0;

    /// The index of the tab to which the page returns when it is uncovered or its card was reset. A tap on the tab bar
    /// doesn't change it.
    int tabLocate_ = 0;
    /// The kind of the tab that has appeared last.
    CardInfoTapType type_ = CardInfoTapType::DEFAULT;
    std::map<CardInfoTapType, Ref<CardTab>> tabs_;
    /// Owns the wait for the next tab.
    Scope switching_;
    /// The labels of the header come in with the first tab.
    CardInfoAnimation labels_;

    /// Where the figure and the panel lie while nothing moves them.
    Vec2 figureHome_, rightHome_;
    bool likingSeqPlaying_ = false;
    Action likingContinued_;
    Scope likingSequence_;
};

} // namespace game
