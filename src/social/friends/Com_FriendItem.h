/*
 * Declares a list row that keeps a copy of one player's data and serves four kinds of list with a
 * single layout. The kind decides which group of buttons is visible, and the buttons act on the
 * stored copy.
 */
#pragma once
#include "engine/ui/Text.h"
#include "proto/friends.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"
#include "ui/pages/UIBase.h"

namespace game {

// Chooses the one group of buttons that FreshItem leaves visible.
enum class FriendListKind { Friends, Recommended, Requests, BlackList };

/// A player in one of the lists of the friend page, with the buttons of that list.
class Com_FriendItem final : public UIBase {
public:
    // Must be called before the buttons are of use, since they take the player's id from the data
    // stored here.
    void FreshItem(const pb::MsgFriendInfo& info, FriendListKind list);

private:
    void OnCreate() override;
    void ShowGiftAndChat();
    void OpenChat() const;
    void SendOrCollectGift() const;

    PlayerHead head_{this, "Img_headIcon", "Img_headBg"};
    View<Node> Tran_head{this, "Tran_head"};
    View<Image> Img_Gender{this, "Img_Gender"};
    View<Text> Txt_friendlv{this, "Txt_friendlv"}, Txt_friendName{this, "Txt_friendName"};
    View<Text> Txt_LastLoginTime{this, "Txt_LastLoginTime"};

    View<Node> Tran_Friend{this, "Tran_Friend"}, Tran_Catbg{this, "Tran_Catbg"}, Img_catRP{this, "Img_catRP"};
    View<Node> Tran_SendOrGetBg{this, "Tran_SendOrGetBg"}, Img_getRP{this, "Img_getRP"};
    View<Image> Img_Lw{this, "Img_Lw"};
    View<Node> Img_Send{this, "Img_Send"}, Img_Get{this, "Img_Get"};
    View<Node> Tran_CheckFriend{this, "Tran_CheckFriend"};
    View<Node> Tran_checkReject{this, "Tran_checkReject"}, Tran_checkaccept{this, "Tran_checkaccept"};
    View<Node> Tran_addfriendbtn{this, "Tran_addfriendbtn"}, Tran_blacklistbtn{this, "Tran_blacklistbtn"};
    View<Text> Txt_addfriendbtn{this, "Txt_addfriendbtn"};

    // The player shown last. It is replaced as a whole by each FreshItem.
    pb::MsgFriendInfo info_;
};

} // namespace game
