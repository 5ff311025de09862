/*
 * Runs the page of one card: its figure, the tab bar with the tabs, and the way to neighbouring
 * cards. InitData sets the card and the first tab, OnOpenUI subscribes to events and starts the
 * tab, and Fill reads the card again and hands it to the header, the figure and the present tab.
 * Tabs are made when first shown and kept in tabs_ by type, with type_ naming the present one. Two
 * sets of timed steps can be ended early: switching_ for a change of tab and likingSequence_ for
 * the liking celebration.
 */
#include "card_detail/page/Page_CardInfo.h"

#include "card_detail/page/CardInfoTap.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "common/widgets/Placement.h"
#include "common/widgets/TopBar.h"
#include "dormitory/Open.h"
#include "engine/input/Touches.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/input/EventTriggerListener.h"
#include "net/RequestFailed.h"
#include "proto/cards.pb.h"
#include "tables/dormitory/Dialogue.h"
#include "ui/kit/FadeIn.h"

namespace game {

ENGINE_COMPONENT(Page_CardInfo);

namespace {

/// The seconds from a tap on the tab bar until the new tab appears, and until the old one is gone.
constexpr float kTabAppears = 0.17f, kTabIsGone = 0.5f;
/// In pixels.
constexpr float kShortestSwipe = 200;
/// The celebration of a liking level: its seconds, and how far the panel gives way.
constexpr float kLikingPause = 0.3f, kLikingSlide = 0.5f, kPanelGivesWay = 1400;
/// The tab on which no tap costs anything.
constexpr int kOverview = 0;

/// Whether the answer to a raise is lost. The card may be raised all the same, and another tap at the same place would
/// then pay for the next step. The tutorial goes on where it is.
bool MayPayAgain(const LostRequests& lost) {
    const bool raises = lost.contains(pb::ReqStrengthenCard::ID) || lost.contains(pb::ReqBreakCard::ID) ||
                        lost.contains(pb::ReqStrengthenCardSkill::ID);
    return raises && !tutorialRuns();
}

void TellTutorial() { EventManagerEx::Instance().PostNotification(SharedEventMsg::MsgWindowShow); }

} // namespace

void Page_CardInfo::InitData(std::int64_t cardUid, CardInfoTapType locate, std::optional<IGroup> group, bool inGroup) {
    cardUid_ = cardUid;
    group_ = std::move(group);
    inGroup_ = inGroup;
    // The values of the tab types count from 1 and the bar from 0, so 3 becomes index 2. The max
    // turns a value of 0 into the first tab.
    tabLocate_ = std::max(static_cast<int>(locate) - 1, 0);
}

void Page_CardInfo::OnCreate() {
    // The resting places are read once, before anything has moved. The celebration slides both
    // nodes away, and ResetLikingAnimationChange puts them back by these values.
    figureHome_ = Tran_LithographyGroupUIAni->AnchoredPosition();
    rightHome_ = Tran_right->AnchoredPosition();
    tabBar_->Load([this](int select) { OnToggleItemSelect(select); }, ToggleGroup::kNone);
    labels_.SetActionAniData(ECardAniData::Labels, {header_->Tran_CardFunc});
    header_->tipsHandler = [this](Ref<Node> widget, std::string content) { SetTips(widget, std::move(content)); };

    Tap(Tran_large, [this] {
        if (const auto* skin = card_->Config()->Info()) OpenSkinArt(skin->ID);
    });
    Tap(Tran_Switch, [this] {
        drawingStatus_ = drawingStatus_ == DrawingStatus::Role ? DrawingStatus::Lithography : DrawingStatus::Role;
        ShowDrawing();
    });
    Tap(figure_.Tran_Role, kPlain, [this] { figure_.PlayAny(); });
    Tap(Tran_Mask, kPlain, [this] { Tran_Tips->SetActive(false); });
    Tap(Img_Left, kPlain, [this] { Turn(-1); });
    Tap(Img_Right, kPlain, [this] { Turn(1); });
    Tap(Tran_LikingContine, kPlain, [this] {
        Tran_LikingContine->SetActive(false);
        // The action is taken out of the member before it is called. It can't run twice that way,
        // and it may itself start a celebration that stores a new one.
        if (const auto continued = std::exchange(likingContinued_, {})) continued();
    });
    BindSwipe();
}

void Page_CardInfo::BindSwipe() {
    const auto finger = EventTriggerListener::Get(Tran_LithographyGroupUIAni);
    finger->onBeginDrag.Set([this](const PointerEventPtr& event) { swipeStart_ = event->position.x; });
    finger->onEndDrag.Set([this](const PointerEventPtr& event) {
        // Another finger may hold a button, which goes on for the card of the page.
        if (Touches::Get().SeveralFingers()) return;
        const float way = event->position.x - swipeStart_;
        // A swipe to the right goes back and one to the left goes on: a way of 250 gives Turn(-1),
        // and one of exactly 200 does nothing. During the celebration the card must not change, as
        // the greeting and the continuation belong to it.
        if (!likingSeqPlaying_ && std::abs(way) > kShortestSwipe) Turn(way > 0 ? -1 : 1);
    });
}

void Page_CardInfo::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_Card_Page"});
    FillAfter({CardLockMsgResult, CARD_CHANGE_SKIN_UI, SWEEP_MISSION_RETURN, BackpackItemChangeUI, GRAIN_PRINT_INLAY,
               GRAIN_PRINT_UNINLAY, GRAIN_PRINT_LEVEL_EXP_CHANGE, GRAIN_PRINT_STAR_CHANGE});
    // The new level may come after the answer.
    WhileOpen().Listen(EventManagerEx::Instance(), MsgGuideCardLevel, [this] { Refill(); });
    // After a reset the page goes back to the tab in tabLocate_, which is the one it was opened on
    // or the one in use at the last turn to another card.
    WhileOpen(CARD_RESET_RETURN, [this] {
        Refill();
        tabBar_->SetSelect(tabLocate_);
    });
    WhileOpen(CARD_DELETE_RETURN, [this] {
        // The neighbours are read anew even if the card itself is gone, so that the next turn
        // doesn't lead to a deleted card.
        cards_ = Neighbours();
        // The card itself stays in sight when it is among those that are gone.
        if (CardManager::Instance().GetCard(cardUid_)) Refill();
    });
    WhileOpen(kAnswerLost, [this](const Event& lost) {
        if (MayPayAgain(lost.Data<LostRequests>())) tabBar_->SetSelect(kOverview);
    });
    // These may bring an upgrade within reach, or out of it.
    for (const auto event : {CARD_ADD_CHANGE_UI, RefreshPlayerProperty, GROUP_CHANGE_MSG, ReceiveSetGroup})
        WhileOpen(event, [this] { ShowTabBar(); });
    PlayEntrance();

    // The tab that was shown last is there at once; only the first one always plays in.
    const bool stays = tabLocate_ != 0 && tabLocate_ == tabBar_->Select() && type_ == CardTabs()[tabLocate_].Type;
    // Resetting the type makes the loop below hide the tabs kept under other types, and lets the
    // selected one come in as if no tab were there before.
    if (!stays) type_ = CardInfoTapType::DEFAULT;
    for (const auto& [type, tab] : tabs_) {
        // The page may have been closed in the middle of a change of tab, which leaves a tab half
        // animated and with its clicks turned off.
        tab->AniData.KillAllAni();
        tab->SetEnableClick(true);
        tab->Active(type == type_);
    }
    if (!stays) tabBar_->Fresh(tabLocate_);
    GameAudioMgr::Instance().Play("ui_sound_music_partner_bg", 0.15f, true, soundType::BG);
}

void Page_CardInfo::Fill() {
    // A card that the manager no longer has stays as it was last known, as long as its uid is the
    // one wanted. The page closes only if there is no card to show for cardUid_.
    if (const auto card = CardManager::Instance().GetCard(cardUid_)) card_ = card;
    if (!card_ || card_->Uid != cardUid_) return Close();
    // The neighbours have to be known before ShowFigure, which shows the arrows only if there is
    // more than one card.
    cards_ = Neighbours();
    header_->Refresh(card_);
    ShowFigure();
    PlaceBeside(*Img_Tips, explained_);
    ShowTabBar();
    // While no tab is present, as on the first fill, this is left to ShowTab, which fills the tab
    // when it appears.
    if (const auto tab = PresentTab()) {
        tab->Show(*this, card_);
        TellTutorial();
    }
}

void Page_CardInfo::ShowTabBar() {
    for (const auto& item : FindChild<CardInfoTap>()) item->Refresh(*card_);
}

void Page_CardInfo::OnCloseUI() {
    UIBase::OnCloseUI();
    // A tab that is still waiting to appear must not do so on a closed page. The celebration is
    // dropped as well, and its continuation is cleared without being called.
    switching_.End();
    labels_.KillAllAni();
    CloseTabs();
    ResetLikingAnimationChange();
    Tran_Tips->SetActive(false);
    PlayMusicOfPlace();
}

void Page_CardInfo::PlayEntrance() {
    for (const AnyNode node : {AnyNode(Tran_LeftUIAni), AnyNode(Tran_LithographyGroupUIAni), AnyNode(tabBar_)})
        FadeIn(WhileOpen(), *node, 0.3f);
}

// --- The figure ------------------------------------------------------------------------------------------------------

void Page_CardInfo::ShowFigure() {
    // Without a skin in the configuration the art and the model are left as they are.
    if (const auto* skin = card_->Config()->Info()) {
        figure_.ShowArt(*skin, {.raycast = true});
        figure_.ShowModel(*skin);
    }
    ShowDrawing();
    Img_Left->SetActive(cards_.size() > 1);
    Img_Right->SetActive(cards_.size() > 1);
}

void Page_CardInfo::ShowDrawing() {
    figure_.Tran_Lithography->SetActive(drawingStatus_ == DrawingStatus::Lithography);
    figure_.Tran_Role->SetActive(drawingStatus_ == DrawingStatus::Role);
}

void Page_CardInfo::SetTips(Ref<Node> widget, std::string content) {
    Txt_Tips->SetText(std::move(content));
    Tran_Tips->SetActive(true);
    // The widget is remembered so that Fill can place the tip beside it again after the header has
    // been refreshed.
    explained_ = widget;
    PlaceBeside(*Img_Tips, explained_);
}

void Page_CardInfo::showSkinPhrase(std::string content) {
    Txt_phrase->SetText(std::move(content));
    Tran_Phrase->SetActive(true);
}

// --- The tabs --------------------------------------------------------------------------------------------------------

void Page_CardInfo::OnToggleItemSelect(int select) {
    if (const auto leaving = PresentTab()) {
        Tran_Phrase->SetActive(false);
        leaving->OnLeave();
        leaving->SetEnableClick(false);
        leaving->AniData.Play(false);
        // The old tab fades out while the new one is already coming in: after a tap at 0 s the new
        // one appears at 0.17 s and the old one is turned off at 0.5 s. Turning to another card
        // selects the same tab again; by then it is the present one, so the comparison keeps it
        // active.
        WhileOpen().After(kTabIsGone, [this, leaving] { leaving->Active(leaving == PresentTab()); });
    }
    // Ends a change that is still waiting, so of several quick taps only the last one brings up
    // its tab.
    switching_.End();
    switching_.After(kTabAppears, [this, select] { ShowTab(select); });
}

void Page_CardInfo::ShowTab(int index) {
    const CardTapAction& wanted = CardTabs()[index];
    type_ = wanted.Type;
    // A tab is made at its first use and reused after that. If none can be made, type_ has changed
    // already, so PresentTab() returns null and nothing more is shown.
    if (!tabs_.contains(type_))
        if (const auto made = wanted.make(Tran_Tabs)) tabs_[type_] = made;
    const auto tab = PresentTab();
    if (!tab) return;
    tab->Active(true);
    tab->SetEnableClick(true);
    tab->Show(*this, card_);
    tab->AniData.Play(true);
    if (type_ == CardInfoTapType::CardInfo) labels_.Play(true);
    TellTutorial();
}

Ref<CardTab> Page_CardInfo::PresentTab() const {
    const auto found = tabs_.find(type_);
    return found == tabs_.end() ? nullptr : found->second;
}

void Page_CardInfo::CloseTabs() {
    // The tabs stay in tabs_ and can be shown again. Only open ones are closed, so calling this
    // twice does no harm.
    for (const auto& [type, tab] : tabs_)
        if (tab && tab->IsOpen()) tab->OnCloseUI();
}

// --- From card to card -----------------------------------------------------------------------------------------------

CardList Page_CardInfo::Neighbours() const {
    // Without a group the neighbours are all normal cards. With one they are the cards offered for
    // it, or just its members in the order of cardIds, where members that no longer exist are left
    // out.
    auto& manager = CardManager::Instance();
    if (!group_) return manager.GetNormalCards();
    if (!inGroup_) return manager.GroupCards("Page_Group", *group_);
    CardList members;
    for (const auto& [position, uid] : group_->cardIds)
        if (const auto card = manager.GetCard(uid)) members.push_back(card);
    return members;
}

void Page_CardInfo::Turn(int step) {
    if (cards_.empty()) return;
    const auto found = std::ranges::find(cards_, cardUid_, &Card::Uid);
    const auto index = found == cards_.end() ? 0 : found - cards_.begin();
    // Adding the size keeps the index from going negative, so the cards form a ring. Of 5 cards, a
    // step of -1 from index 0 gives 4 % 5 = 4, and a step of 1 from index 4 gives 10 % 5 = 0. A
    // card that isn't in the list counts as index 0.
    cardUid_ = cards_[(index + step + std::ssize(cards_)) % std::ssize(cards_)]->Uid;

    CloseTabs();
    // The new card is loaded before its tab is selected again, since ShowTab passes card_ on.
    Fill();
    tabLocate_ = tabBar_->Select();
    OnToggleItemSelect(tabLocate_);
}

// --- A new liking level ----------------------------------------------------------------------------------------------

void Page_CardInfo::PlayLikingUp(Action continued) {
    // The reset comes first because it also clears the continuation, which would otherwise be lost
    // right after it was stored. The greeting follows 0.8 s later: 0.3 s of pause and 0.5 s in
    // which the figure and the panel slide together.
    ResetLikingAnimationChange();
    likingSeqPlaying_ = true;
    likingContinued_ = std::move(continued);
    Tran_CardLikingMask->SetActive(true);
    Tran_LeftUIAni->SetActive(false);
    const auto greet = [this] {
        // The way to continue appears even if no phrase is found; without it the player couldn't
        // leave the celebration.
        Tran_LikingContine->SetActive(true);
        const auto& phrases = DialogueCSVData::Instance();
        if (const auto* phrase = phrases.randPhrase(DialogType::SAY_HELLO, pb::UNIT_TYPE_CARD, card_->DefId))
            showSkinPhrase(phrase->Dialogue);
    };
    likingSequence_.Own(
        Sequence()
            .Interval(kLikingPause)
            .Append(MoveAnchoredXTo(Tran_LithographyGroupUIAni, 0, kLikingSlide).Ease(Ease::InSine))
            .Join(MoveAnchoredXTo(Tran_right, rightHome_.x + kPanelGivesWay, kLikingSlide).Ease(Ease::InSine))
            .OnComplete(greet));
}

void Page_CardInfo::Rewind(Action done) {
    likingSequence_.End();
    Tran_Phrase->SetActive(false);
    Tran_LikingContine->SetActive(false);
    likingSequence_.Own(MoveAnchoredTo(Tran_LithographyGroupUIAni, figureHome_, kLikingSlide).Ease(Ease::OutSine));
    likingSequence_.Own(MoveAnchoredTo(Tran_right, rightHome_, kLikingSlide).Ease(Ease::OutSine));
    // The slides back take 0.5 s and the timer 0.8 s, so the reset finds both nodes at rest. Until
    // then likingSeqPlaying_ remains set and swipes stay blocked.
    likingSequence_.After(kLikingSlide + kLikingPause, [this, done] {
        const Action then = done; // the next line ends this handler, and what it holds
        ResetLikingAnimationChange();
        if (then) then();
    });
}

// Puts everything back at once, without animation, wherever the celebration was. It runs before a
// celebration, after its rewind and on closing, so it has to work when nothing is playing too.
void Page_CardInfo::ResetLikingAnimationChange() {
    likingSequence_.End();
    likingSeqPlaying_ = false;
    likingContinued_ = {};
    Tran_Phrase->SetActive(false);
    Tran_CardLikingMask->SetActive(false);
    Tran_LikingContine->SetActive(false);
    Tran_LeftUIAni->SetActive(true);
    Tran_LithographyGroupUIAni->SetAnchoredPosition(figureHome_);
    Tran_right->SetAnchoredPosition(rightHome_);
}

} // namespace game
