/*
 * Runs the friends page, where two groups of tabs together pick one of four player lists.
 * ShownList turns the two selections into a list kind, and Refresh draws that list and the red
 * points from FriendDataManager and ChatDataManager. Requests go out through FriendDispatcher, and
 * changes come back as events that ListenToModels ties to Refresh or to a change of tab. OnCreate
 * has to bind rows and taps before BeginVisit selects a tab, because a selection leads through
 * OnTab to drawing.
 */
#include "social/friends/Page_FriendSystem.h"

#include "common/widgets/TopBar.h"
#include "framework/base/SharedEventMsg.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_FriendSystem);

namespace {

// Takes the getter of a flag as a pointer to member and returns the uids of the friends for whom
// it is true, in list order. With friends 7, 9 and 12 and the flag set on 7 and 12, the result is
// 7, 12; it is empty when nobody has the flag.
std::vector<std::int64_t> FriendsWith(bool (pb::MsgFriendInfo::*flag)() const) {
    std::vector<std::int64_t> uids;
    for (const auto& info : FriendDataManager::Instance().Friends())
        if ((info.*flag)()) uids.push_back(info.uid());
    return uids;
}

// The toast covers an empty friend list. Friends of whom none has the flag are dealt with earlier,
// since ShowGiftButtons then makes the button ignore taps.
void SendAllGifts() {
    if (FriendDataManager::Instance().Friends().empty()) return Toast("ui_no_friend");
    FriendDispatcher::Instance().SendFriendGift(FriendsWith(&pb::MsgFriendInfo::send));
}

void CollectAllGifts() {
    if (FriendDataManager::Instance().Friends().empty()) return Toast("ui_no_friend");
    FriendDispatcher::Instance().SendGetFriendGift(FriendsWith(&pb::MsgFriendInfo::recieved));
}

// Image and label take hits separately, so both are switched off along with the look; the tap
// handler itself stays bound.
void EnableGiftButton(Ref<Image> button, Ref<Text> label, bool enabled, ButtonLook look) {
    Com_DialogBtn::FreshButton(button, label, enabled ? look : kUnusedButton);
    button->SetTakesHits(enabled);
    label->SetTakesHits(enabled);
}

// Matches the whole name exactly or the uid as a number, so "1001" fits a player with the uid 1001
// as well as one who is called 1001.
bool NamesPlayer(const std::string& text, std::int64_t uid, const std::string& name) {
    return text == name || ParseNumber<std::int64_t>(text) == uid;
}

} // namespace

void Page_FriendSystem::OnCreate() {
    // The row callback runs after this lambda has returned, so it captures kind by value.
    const auto bind = [](PlayerList& list, FriendListKind kind) {
        list.Bind([kind](Com_FriendItem& row, const pb::MsgFriendInfo& info) { row.FreshItem(info, kind); });
    };
    bind(friends_, FriendListKind::Friends);
    bind(recommended_, FriendListKind::Recommended);
    bind(requests_, FriendListKind::Requests);
    bind(blocked_, FriendListKind::BlackList);
    tabs_.Load([this](int tab) { OnTab(tab); });
    addTabs_.Load([this](int) { OnAddFriendTab(); });
    // While its tab is open, another tap on it brings up the requests that have come since.
    const auto adding = tabs_.Group()->Item(AddFriend);
    adding->ReleaseClick(adding->Owner());
    // Goes through Select, so that OnTab picks the half to open afresh from the red point.
    adding->Tap(adding->Owner(), kPlain, [this] { tabs_.Select(AddFriend); });
    Tap(Img_SendAll, SendAllGifts);
    Tap(Img_GetAll, CollectAllGifts);
    Tap(Tran_freshSearch, [this] { FreshRecommendations(); });
    Tap(Tran_searchplayer, [this] { Search(); });
}

void Page_FriendSystem::BeginVisit() {
    Ipt_SearchPlayer->SetText("");
    tabs_.Select(FriendDataManager::Instance().AddFriendHasRP() ? AddFriend : Friend);
}

void Page_FriendSystem::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "ui_friendSystem_title", .specials = {pb::SPECIAL_FRIEND_POINTS}});
    ListenToModels();
}

void Page_FriendSystem::AskServer() {
    // Nothing is sent for a list that is out of view or while the model holds the request back.
    // The refresh button has a check of its own, CanFreshBtn, and passes true instead of false.
    if (ShownList() == FriendListKind::Recommended && FriendDataManager::Instance().CanFreshPushList())
        FriendDispatcher::Instance().SendFriendSearchPlayers(false);
}

void Page_FriendSystem::Fill() {
    const auto& player = PlayerDataManager::Instance();
    Txt_PlayerUid->SetText(LocalizationManager::GetFormatLocalString("ui_friend_myuid", player.PlayerId));
    assistant_.Show(player.AssistorId);
    Refresh(Scroll::Stay);
}

void Page_FriendSystem::ListenToModels() {
    using namespace SharedEventMsg;
    auto& app = EventManagerEx::Instance();
    // The handlers take copies of this lambda, since the local one is gone by the time an event
    // comes.
    const auto redraw = [this] { Refresh(Scroll::Stay); };
    for (const auto event :
         {MgrToUI_FreshApplyList, MgrToUI_DeleteApplyIdFromPushList, MgrToUI_SendGiftToFriend, MgrToUI_GotGiftToFriend,
          MgrToUI_PushAddFriend, MgrToUI_PushDeleteFriend, MgrToUI_PushFriendSendGift, MgrToUI_PushFreshFriendList})
        WhileOpen().Listen(app, event, redraw);
    for (const auto event : {MgrToUI_AgreeApplyAddFriend, MgrToUI_RefuseApplyAddFriend})
        WhileOpen().Listen(app, event, [redraw] {
            redraw();
            // The next person slides under the finger, and a tap too many would answer him as well.
            UIManagerEx::Instance().OpenUI("Page_RewardShade");
        });
    for (const auto event : {MgrToUI_FreshFriendUI, UI_FriendRedPointRefresh}) WhileOpen(event, redraw);
    WhileOpen(MgrToUI_AddChatContent, [this] { tabs_.Select(Friend); });
    WhileOpen(MgrToUI_CheckListChange, [this] { OnNewRequest(); });

    const auto restart = [this](FriendListKind list) {
        // Jumps to the start only when the event's own list is in view, which is checked when the
        // event comes and not at registration. With the friends open, MgrToUI_AddBlackList
        // compares Friends with BlackList and leaves the scroll position alone.
        return [this, list] { Refresh(ShownList() == list ? Scroll::ToStart : Scroll::Stay); };
    };
    for (const auto event : {MgrToUI_PushFriend, MgrToUI_FreshSearchUI})
        WhileOpen().Listen(app, event, restart(FriendListKind::Recommended));
    for (const auto event : {MgrToUI_AddBlackList, MgrToUI_DeleteBlackList})
        WhileOpen().Listen(app, event, restart(FriendListKind::BlackList));
}

void Page_FriendSystem::OnTab(int tab) {
    if (tab != AddFriend) return Refresh(Scroll::ToStart);
    // The red point is read before the selection, because OnAddFriendTab marks the requests as
    // seen.
    addTabs_.Select(FriendDataManager::Instance().AddFriendHasRP() ? PlayerCheckTag : AddFriendTag);
}

void Page_FriendSystem::OnAddFriendTab() {
    FriendDataManager::Instance().MarkRequestsSeen();
    // Marked before Refresh, which reads the red points again.
    AskServer();
    Refresh(Scroll::ToStart);
}

void Page_FriendSystem::OnNewRequest() {
    // Someone looking at recommendations is taken to the requests. In the other lists the page
    // stays where it is and redraws, which also updates the red point.
    ShownList() == FriendListKind::Recommended ? addTabs_.Select(PlayerCheckTag) : Refresh(Scroll::Stay);
}

FriendListKind Page_FriendSystem::ShownList() const {
    if (tabs_.Selected() == Friend) return FriendListKind::Friends;
    if (tabs_.Selected() == BlackList) return FriendListKind::BlackList;
    // addTabs_ may still hold a selection while another main tab is open, so it counts only after
    // the two checks above.
    return addTabs_.Selected() == PlayerCheckTag ? FriendListKind::Requests : FriendListKind::Recommended;
}

void Page_FriendSystem::Refresh(Scroll scroll) {
    const auto& model = FriendDataManager::Instance();
    Img_AddfriendRP->SetActive(model.AddFriendHasRP());
    Img_friendRP->SetActive(model.FriendHasRP() || ChatDataManager::Instance().HasNewMsg());
    // Lists out of view are not redrawn here; they catch up when their tab is selected. A new list
    // kind needs a case of its own, or its rows would not be drawn.
    switch (ShownList()) {
        case FriendListKind::Friends:
            Txt_FriendNum->SetText(
                LocalizationManager::GetFormatLocalString("ui_friend_TotalCount", std::ssize(model.Friends()),
                                                          *DiscreteCSVData::Instance().DEFAULT_FRIEND_MAX_SIZE));
            ShowGiftButtons();
            return friends_.Show(model.Friends(), scroll);
        case FriendListKind::Recommended:
            return recommended_.Show(model.Recommended(), scroll);
        case FriendListKind::Requests:
            return requests_.Show(model.Requests(), scroll);
        case FriendListKind::BlackList:
            return blocked_.Show(model.BlackList(), scroll);
    }
}

void Page_FriendSystem::ShowGiftButtons() {
    EnableGiftButton(Img_SendAll, Txt_SendAll, !FriendsWith(&pb::MsgFriendInfo::send).empty(), kConfirmButton);
    EnableGiftButton(Img_GetAll, Txt_GetAll, !FriendsWith(&pb::MsgFriendInfo::recieved).empty(), kPlainButton);
}

void Page_FriendSystem::FreshRecommendations() {
    const auto& model = FriendDataManager::Instance();
    // Rounded up, so that a remaining 0.2 is announced as 1 and not as 0.
    if (!model.CanFreshBtn()) return Toast("ui_fresh_cd_time", static_cast<int>(std::ceil(model.FreshTime())));
    FriendDispatcher::Instance().SendFriendSearchPlayers(true);
}

void Page_FriendSystem::Search() {
    auto& model = FriendDataManager::Instance();
    const std::string& text = Ipt_SearchPlayer->GetText();
    if (text.empty()) {
        // Cleared before Refresh, so that the empty list is what gets drawn.
        model.ClearRecommended();
        Refresh(Scroll::ToStart);
        return Toast("ui_input_nickNameOruid");
    }
    const auto& player = PlayerDataManager::Instance();
    if (NamesPlayer(text, player.PlayerId, player.PlayerName)) return Toast("ui_forbidden_search_Self");

    const auto& last = model.SearchResult();
    // The server is asked unless the last result already fits the text by name or uid. There may
    // be no last result, hence that test comes first.
    if (!last || !NamesPlayer(text, last->uid(), last->nick_name()))
        return FriendDispatcher::Instance().SendFriendSelectPlayer(text);
    model.ResetPushPlayerInfo(*last);
    Refresh(Scroll::ToStart);
}

} // namespace game
