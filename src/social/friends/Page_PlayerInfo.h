/*
 * Declares the page about another player and the row for one of his cards. The page keeps the
 * player's data in card_, which Fresh has to set before Fill reads it, and its widget members are
 * tied by name to nodes of the layout.
 */
#pragma once
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "proto/friends.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/UnitPicture.h"
#include "ui/lists/ListViewSelectors.h"

namespace game {

/// One of the cards that another player lends.
class Com_PlayerInfoCardItem final : public UIBase, public IListViewSelector {
public:
    void FreshItem(const pb::MsgCardBriefStruct& card);
    // Switches the mark and nothing else; which card is chosen is kept by cards_, where Fill reads
    // it back through SelectedRecord.
    void SelectItem(bool isSelect) override { Img_select->SetActive(isSelect); }

private:
    View<Image> Img_card{this, "Img_card"}, Img_Quality{this, "Img_Quality"}, Img_Atkelement{this, "Img_Atkelement"};
    View<Text> Txt_Level{this, "Txt_Level"};
    View<Node> Img_select{this, "Img_select"};
};

/// The card of another player, with the buttons that make him a friend or block him. It opens when the server answers
/// FriendDispatcher::SendFriendBriefInfo.
class Page_PlayerInfo final : public UIBase {
public:
    /// Called by the opener.
    void Fresh(pb::MsgPlayerBriefInfo card) { card_ = std::move(card); }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowDescription();
    void ShowExperience();
    void ShowBadges();
    void SetBtnState();
    // A unitId of 0 clears the picture. For a card, a skinId that is not in the table falls back
    // to the default skin.
    void SetAssistor(int unitId, int skinId);
    void AddOrDelete();
    void BlockOrUnblock();

    Tabs tabs_{this, "Tran_Tabs", {"Tran_PlayerDes", "Tran_Experience"}};
    UnitPicture assistant_{this, "SkeG_showCard", "Img_showCard", AnimationUtil::kWithScenery};
    PlayerHead head_{this, "Img_headIcon", "Img_headBg"};
    // Two cards stand in a line, so five cards take three lines.
    RowList<Com_PlayerInfoCardItem, pb::MsgCardBriefStruct> cards_{
        this, "Tran_CardList", {.cell = {190, 230}, .perLine = 2}};
    View<Image> Img_Gray{this, "Img_Gray"};
    View<Text> Txt_friendlv{this, "Txt_friendlv"}, Txt_friendName{this, "Txt_friendName"};
    View<Text> Txt_PlayerUID{this, "Txt_PlayerUID"}, Txt_guildName{this, "Txt_guildName"};
    View<Text> Txt_PlayerSign{this, "Txt_PlayerSign"};

    View<Text> Txt_normaltotalNum{this, "Txt_normaltotalNum"}, Txt_difficulttotalNum{this, "Txt_difficulttotalNum"};
    View<Text> Txt_curnormalfill{this, "Txt_curnormalfill"}, Txt_curdifficultfill{this, "Txt_curdifficultfill"};
    View<Text> Txt_rolecollectNum{this, "Txt_rolecollectNum"}, Txt_cardcollectNum{this, "Txt_cardcollectNum"};
    View<Slider> Sli_RoleSlider{this, "Sli_RoleSlider"}, Sli_CardSlider{this, "Sli_CardSlider"};
    // The number of images below Tran_Playermedallist limits how many badges can appear.
    View<Node> Tran_Playermedallist{this, "Tran_Playermedallist"}, Txt_NoMedal{this, "Txt_NoMedal"};

    View<Node> Img_Close{this, "Img_Close"}, Tran_report{this, "Tran_report"};
    View<Node> Tran_blacklistBtn{this, "Tran_blacklistBtn"}, Tran_AddOrDeletePlayer{this, "Tran_AddOrDeletePlayer"};
    View<Text> Txt_blacklistBtn{this, "Txt_blacklistBtn"}, Txt_AddOrDeletePlayer{this, "Txt_AddOrDeletePlayer"};

    // The page's own copy, empty until Fresh is called. Later changes in the model do not reach
    // it, so friendship and blocking are looked up by its uid instead.
    pb::MsgPlayerBriefInfo card_;
};

} // namespace game
