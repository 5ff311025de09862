#pragma once
#include "engine/ui/InputField.h"
#include "social/friends/Com_FriendItem.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UnitPicture.h"

namespace game {

/// The friends with their daily gifts, the search for new ones, the incoming requests, and the black list.
class Page_FriendSystem final : public UIBase {
private:
    enum FriendSystemType { Friend, AddFriend, BlackList };
    /// The two halves of the tab AddFriend: recommendations with the search, and requests.
    enum AddFriendType { AddFriendTag, PlayerCheckTag };
    using PlayerList = RowList<Com_FriendItem, pb::MsgFriendInfo>;
    static constexpr RowShape kRows{.cell = {1750, 200}};

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    /// Asks for recommendations, when their list is shown and may be asked for.
    void AskServer() override;
    void Fill() override;
    void ListenToModels();
    void OnTab(int tab);
    void OnAddFriendTab();
    void OnNewRequest();
    FriendListKind ShownList() const;
    /// Shows the list of the current tab and the red points.
    void Refresh(Scroll scroll);
    void ShowGiftButtons();

    void FreshRecommendations();
    void Search();

    Tabs tabs_{this, "Tran_Tabs", {"Tran_Friend", "Tran_AddFriend", "Tran_BlackList"}};
    Tabs addTabs_{this, "Tran_AddTabs", {"Tran_Addfriend1", "Tran_CheckFriendList"}};
    PlayerList friends_{this, "Tran_FriendList", kRows}, recommended_{this, "Tran_AddFriendList", kRows};
    PlayerList requests_{this, "Tran_CheckFriendList", kRows}, blocked_{this, "Tran_BlockedList", kRows};
    UnitPicture assistant_{this, "SkeG_Role", "Tran_Card"};
    View<Node> Img_friendRP{this, "Tran_friendTag/Img_friendRP"};
    View<Node> Img_AddfriendRP{this, "Tran_AddfriendTag/Img_AddfriendRP"};
    View<Text> Txt_FriendNum{this, "Txt_FriendNum"}, Txt_PlayerUid{this, "Txt_PlayerUid"};
    View<Image> Img_SendAll{this, "Img_SendAll"}, Img_GetAll{this, "Img_GetAll"};
    View<Text> Txt_SendAll{this, "Txt_SendAll"}, Txt_GetAll{this, "Txt_GetAll"};
    View<InputField> Ipt_SearchPlayer{this, "Ipt_SearchPlayer"};
    View<Node> Tran_searchplayer{this, "Tran_searchplayer"}, Tran_freshSearch{this, "Tran_freshSearch"};
};

} // namespace game
