/*
 * Shows one player in a friend list and sends the requests of the row's buttons. FreshItem stores
 * the player's data and shows the buttons of the given list. The tap handlers are bound once in
 * OnCreate and read the stored data at the time of the tap, so a row can be filled again for
 * another player without binding anew.
 */
#include "social/friends/Com_FriendItem.h"

#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "social/friends/FriendActions.h"
#include "social/friends/Page_PerSonalChatSystem.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"

namespace game {

ENGINE_COMPONENT(Com_FriendItem);

void Com_FriendItem::FreshItem(const pb::MsgFriendInfo& info, FriendListKind list) {
    info_ = info;
    head_.Show(info.head_portriat(), info.head_frame());
    friend_actions::ShowSex(Img_Gender, info.sex());
    Txt_friendlv->SetText(fmt::format("Lv.{}", info.level()));
    Txt_friendName->SetText(info.nick_name());
    // A time above 0 is taken as the moment the player was last seen, and otherwise the text is
    // hidden. The minus sign below turns the time until that moment into the time since.
    const bool isAway = info.online_time() > 0;
    Txt_LastLoginTime->Owner().SetActive(isAway);
    if (isAway) Txt_LastLoginTime->SetText(MiscUtil::TimeToString(-MiscUtil::TimeUntil(info.online_time())));

    Tran_Friend->SetActive(list == FriendListKind::Friends);
    Tran_CheckFriend->SetActive(list == FriendListKind::Requests);
    Tran_addfriendbtn->SetActive(list == FriendListKind::Recommended);
    Tran_blacklistbtn->SetActive(list == FriendListKind::BlackList);
    Txt_addfriendbtn->SetText(friend_actions::AddLabel(info.uid()));
    ShowGiftAndChat();
}

void Com_FriendItem::OnCreate() {
    Tap(Tran_head, [this] { FriendDispatcher::Instance().SendFriendBriefInfo(info_.uid()); });
    Tap(Tran_Catbg, [this] { OpenChat(); });
    Tap(Tran_SendOrGetBg, [this] { SendOrCollectGift(); });
    Tap(Tran_checkReject, [this] { FriendDispatcher::Instance().SendRefuseAddFriend(info_.uid()); });
    Tap(Tran_checkaccept, [this] { FriendDispatcher::Instance().SendAgreeAddFriend(info_.uid()); });
    Tap(Tran_addfriendbtn, [this] { friend_actions::Add(info_.uid()); });
    Tap(Tran_blacklistbtn, [this] { friend_actions::Unblock(info_.uid()); });
}

void Com_FriendItem::ShowGiftAndChat() {
    const auto& friends = FriendDataManager::Instance();
    // Sending takes precedence: if a gift can be both sent and collected, only the send picture
    // shows. The red point appears for either.
    const bool sends = friends.CanSendGift(info_), hasGift = sends || friends.CanCollectGift(info_);
    Img_Send->SetActive(sends);
    Img_Get->SetActive(hasGift && !sends);
    Img_getRP->SetActive(hasGift);
    Img_Lw->SetColor(hasGift ? Color{1, 1, 1, 1} : colors::kInactive.WithAlpha(0.5f));
    Img_catRP->SetActive(ChatDataManager::Instance().HasNewMsgByUId(info_.uid()));
}

void Com_FriendItem::OpenChat() const {
    // The lambda holds its own copy of the data, so it does not depend on what this row shows
    // later.
    UIManagerEx::Instance().OpenUI<Page_PerSonalChatSystem>([info = info_](auto& page) {
        page.SetPartner(info.uid(), {info.nick_name(), info.level(), info.head_portriat(), info.head_frame()});
    });
}

void Com_FriendItem::SendOrCollectGift() const {
    const auto& friends = FriendDataManager::Instance();
    // Collects if the send field is false, or if a gift can be collected but none can be sent. In
    // all other cases the tap sends a gift.
    const bool collects = !info_.send() || (!friends.CanSendGift(info_) && friends.CanCollectGift(info_));
    auto& dispatcher = FriendDispatcher::Instance();
    collects ? dispatcher.SendGetFriendGift({info_.uid()}) : dispatcher.SendFriendGift({info_.uid()});
}

} // namespace game
