#pragma once
#include "cards/model/Liking.h"
#include "dormitory/Open.h"
#include "dormitory/courtyard/UnitHeads.h"
#include "dormitory/dates/Com_dormitoryDate.h"
#include "dormitory/room/Com_DormitoryRoleListDefend.h"
#include "dormitory/room/Com_DormitoryRoleListExp.h"
#include "dormitory/room/Com_DormitoryRoleListGift.h"
#include "dormitory/room/Com_RoleLikingPanel.h"
#include "dormitory/room/UnitVoice.h"
#include "ui/kit/SlidePanel.h"

namespace game {

/// A room with one of the units that are in it: its liking, a menu, and tabs for gifts, experiences and dates. An empty
/// room offers the cards that can be stationed there.
///
/// Page_DormitoryRole.cpp has the frame, the tabs and the liking; RoomActions.cpp has stationing, asking, chatting and
/// the way into a date.
class Page_DormitoryRole final : public UIBase {
public:
    /// How long a panel slides.
    static constexpr float kSlideSeconds = 1;

    /// Opens a room with a unit, who greets the player. Without one it is the unit that is stationed there.
    static void Show(int roomId, std::optional<int> unitId = {}, DormitoryRoleTabType tab = DormitoryRoleTabType::None);

    int RoomId() const { return roomId_; }
    /// Slides a tab in, whatever locks it.
    void OpenTab(DormitoryRoleTabType tab);
    /// Shows a change of liking, with the popups of a new level, and then runs `done`. Does nothing without a unit.
    void LinkingLvUp(const LikingChangeData& change, Action done = {});

private:
    using Tab = DormitoryRoleTabType;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;
    void Listen();

    void SwitchUnit(int unitId);
    /// Shows the unit, or the empty room, with all panels out of the way. Fill fills what stands around it.
    void ShowUnit();
    void ShowFigure(int unitId);
    void RefreshLiking();
    void RefreshAsk();
    void RefreshLocks();
    void FreshTask();
    void Say(DialogType type);
    /// Waits for the next idle line. The wait begins when the present line begins to be typed.
    void RestartIdleLine(float secondsBeforeTyping = 0);

    void OnMenu(Tab tab);
    bool MayGiveGifts() const;
    pb::ModelType GiftFeature() const;
    void CloseTab();
    SlidePanel& PanelOf(Tab tab);

    void OnLikingChange(const LikingChangeData& change);
    void ShowLevelUp();
    void ShowControls(bool shown);

    void OpenCardList();
    void PreviewCard(int cardId);
    /// Lets a card that may move in speak, in a bubble beside the list.
    void SayAsCandidate(DialogType type, int cardId);
    void ConfirmCard();
    void CloseCardList(Action closed = {});
    void OnCardStationed();
    void Ask();
    void OnAsked(int taskId);
    void Chat();
    void OfferDate();
    void BeginDate();
    bool ShowsStationedUnit() const;

    static constexpr Slide kToTheRight{{1.1f, 0}, kSlideSeconds, Ease::OutQuad};

    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Node> Tran_Top{this, "Tran_Top"}, Tran_HeadList{this, "Tran_HeadList"}, Tran_Menu{this, "Tran_Menu"},
        Tran_Click{this, "Tran_Click"}, Tran_Mask{this, "Tran_Mask"}, Tran_LikingUpMove{this, "Tran_LikingUpMove"};
    View<Node> GO_bg1{this, "GO_bg1"}, GO_bg2{this, "GO_bg2"}, GO_bg3{this, "GO_bg3"}, GO_bg4{this, "GO_bg4"},
        GO_bg5{this, "GO_bg5"}, GO_bg6{this, "GO_bg6"};
    View<Text> Txt_lock1{this, "Txt_lock1"}, Txt_lock2{this, "Txt_lock2"}, Txt_lock3{this, "Txt_lock3"},
        Txt_lock4{this, "Txt_lock4"}, Txt_lock5{this, "Txt_lock5"};
    View<Text> Txt_Xunwen{this, "Txt_Xunwen"}, Txt_phraseContent{this, "Txt_phraseContent"};
    View<Node> GO_JW_new{this, "GO_JW_new"}, GO_Gift_Rp{this, "GO_Gift_Rp"}, GO_GiftDijie{this, "GO_GiftDijie"};
    View<Node> GO_GiftSoushuo{this, "GO_GiftSoushuo"}, GO_ExperienceSoushuo{this, "GO_ExperienceSoushuo"},
        GO_dormitoryDateClose{this, "GO_dormitoryDateClose"}, Img_EnterDate{this, "Img_EnterDate"};
    View<Text> Txt_Execution{this, "Txt_Execution"};
    View<Node> GO_defend{this, "GO_defend"}, GO_defendBtns{this, "GO_defendBtns"},
        GO_DefendClose{this, "GO_DefendClose"}, Tran_Cancle{this, "Tran_Cancle"},
        Tran_EnsureDefend{this, "Tran_EnsureDefend"};
    View<Com_Building_Head> taskHead_{this, "GO_Task_Head"};
    View<Com_DormitoryPhrase> defendPhrase_{this, "Tran_DefendPhrase"};
    View<Com_RoleLikingPanel> liking_{this, "Tran_Liking"};
    View<Com_DormitoryRoleListGift> gifts_{this, "Gifts"};
    View<Com_DormitoryRoleListExp> experiences_{this, "Experiences"};
    View<Com_DormitoryRoleListDefend> cards_{this, "Cards"};
    View<Com_dormitoryDate> places_{this, "Places"};
    RowList<Com_BuildRoleHead, unitState> units_{this, "Tran_HeadList", {.cell = {260, 200}}};
    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
    UnitVoice voice_{this, unit_, "Tran_Phrase", "Txt_phrase"};

    SlidePanel giftPanel_{this, "Tran_giftitembg", kToTheRight}, experiencePanel_{this, "Tran_expitembg", kToTheRight},
        datePanel_{this, "Tran_dormitorydate", kToTheRight}, cardPanel_{this, "Tran_DefendCardList", kToTheRight};
    /// These three make way for a panel.
    SlidePanel menuSlide_{this, "Tran_Menu", {{0, -1}, kSlideSeconds, Ease::OutQuad}},
        likingSlide_{this, "Tran_Liking", {{0, 1}, kSlideSeconds, Ease::OutQuad}},
        figureSlide_{this, "Tran_Lithography", {{-0.2f, 0}, kSlideSeconds, Ease::OutQuad}};

    int roomId_ = 0;
    /// 0 in an empty room.
    int unitId_ = 0;
    /// The tab that is in, and the one that comes in when the page opens.
    Tab tab_ = Tab::None, firstTab_ = Tab::None;
    bool greets_ = false;
    Scope idle_;

    /// A new liking level that waits for the player's tap.
    struct LevelUp {
        int unitId = 0, oldLv = 0, nowLv = 0;
        Tab tab = Tab::None;
        Action done{};
        bool ready = false;
    };
    std::optional<LevelUp> levelUp_;
    /// Whom the player has asked out, and where to.
    struct Invitation {
        int unitId = 0;
        const DormitoryDateBgResCSVDataInfo* place = nullptr;
    } invitation_;
};

} // namespace game
