/*
 * Shows what the server told about another player: description, lent cards, progress and badges.
 * An opener registered at start copies the info out of FriendDataManager into the page through
 * Fresh, and Fill spreads that copy over the widgets. Whether the player is a friend or blocked is
 * not taken from the copy but asked of FriendDataManager, so SetBtnState can run again on its own
 * when an event comes. The buttons act through friend_actions.
 */
#include "social/friends/Page_PlayerInfo.h"

#include "common/model/Screens.h"
#include "common/widgets/Pictures.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/MiscUtil.h"
#include "roles/widgets/CardArt.h"
#include "social/friends/FriendActions.h"
#include "social/model/FriendDataManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "tables/missions/SandTable.h"
#include "tables/roles/Role.h"
#include "tables/system/Player.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_PlayerInfoCardItem);
ENGINE_COMPONENT(Page_PlayerInfo);

namespace {

const AtStart kSetOpenPlayerInfo([] {
    screens::openPlayerInfo.Set([] {
        // Does nothing while the model has no player info. The capture copies the info, so the
        // page does not depend on the model's object afterwards.
        if (const auto& card = FriendDataManager::Instance().PlayerInfo())
            UIManagerEx::Instance().OpenUI<Page_PlayerInfo>([card = *card](auto& page) { page.Fresh(card); });
    });
});

/// The skin that the server names, else the card's default one: never the one that our own player has chosen. Null for
/// a role.
const CardSkinCSVDataInfo* SkinOfForeignCard(int cardId, int skinId) {
    const auto* card = CardCSVData::Instance().Lookup(cardId);
    if (!card) return nullptr;
    const auto* skin = CardSkinCSVData::Instance().Lookup(skinId);
    return skin ? skin : CardSkinCSVData::Instance().Lookup(card->DefaultCardSkinId);
}

std::string StarsOutOfAll(int stars, pb::MissionDifficultyType difficulty) {
    // Counts three stars for each mission of the difficulty: 41 stars with 20 missions give
    // "41/60".
    return fmt::format("{}/{}", stars, 3 * SandTableMissionCSVData::Instance().GetMissionDataInfo(difficulty).size());
}

std::string NumberOfMission(int missionId) {
    // An id without a mission gives an empty text, so the label stays blank.
    const auto* mission = SandTableMissionCSVData::Instance().Lookup(missionId);
    return mission ? mission->MissionName : "";
}

void ShowShare(Slider& bar, Text& label, int owned, size_t all) {
    bar.SetValue(MiscUtil::Share(owned, all));
    label.SetText(fmt::format("{}/{}", owned, all));
}

} // namespace

void Com_PlayerInfoCardItem::FreshItem(const pb::MsgCardBriefStruct& card) {
    Txt_Level->SetText(fmt::format("Lv.{}", card.level()));
    CardArt::ShowFace(Img_card, SkinOfForeignCard(card.card_id(), card.skin_id()));
    // Dereferenced without a check, because ShowDescription drops cards that are missing from the
    // table before it hands the list to cards_. Rows from elsewhere would need the same filter.
    const auto& row = *CardCSVData::Instance().Lookup(card.card_id());
    CardArt::ShowFrame(Img_Quality, row);
    CardArt::ShowElement(Img_Atkelement, row);
}

void Page_PlayerInfo::OnCreate() {
    tabs_.Load();
    cards_.Bind(&Com_PlayerInfoCardItem::FreshItem);
    cards_.OnTap([this](const pb::MsgCardBriefStruct& card, int index) {
        // Shows the card at once; the selection made next is what lets a later Fill keep showing
        // it.
        SetAssistor(card.card_id(), card.skin_id());
        cards_.SelectAt(index);
    });
    Tap(Img_Close, [this] { Close(); });
    Tap(Tran_report, [] { Toast("UI_FUNC_NOT_OPEN"); });
    Tap(Tran_AddOrDeletePlayer, [this] { AddOrDelete(); });
    Tap(Tran_blacklistBtn, [this] { BlockOrUnblock(); });
}

void Page_PlayerInfo::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    auto& app = EventManagerEx::Instance();
    // Blocking and unblocking close the page when the event arrives, which is why BlockOrUnblock
    // does not close it itself.
    for (const auto event : {MgrToUI_AddBlackList, MgrToUI_DeleteBlackList})
        WhileOpen().Listen(app, event, [this] { Close(); });
    for (const auto event :
         {MgrToUI_FreshApplyList, MgrToUI_DeleteApplyIdFromPushList, MgrToUI_PushAddFriend, MgrToUI_PushDeleteFriend})
        WhileOpen().Listen(app, event, [this] { SetBtnState(); });
    tabs_.Select(0);
    // Drops a choice left from an earlier opening. Without a selected record, Fill falls back to
    // the assistor of the player in card_.
    cards_.Select({});
    cards_.ScrollTo(0);
}

void Page_PlayerInfo::Fill() {
    ShowDescription();
    ShowExperience();
    ShowBadges();
    SetBtnState();
    const auto chosen = cards_.SelectedRecord();
    chosen ? SetAssistor(chosen->card_id(), chosen->skin_id()) : SetAssistor(card_.assistor_id(), card_.skin_id());
}

void Page_PlayerInfo::ShowDescription() {
    head_.Show(card_.head_portriat(), card_.head_frame());
    friend_actions::ShowSex(Img_Gray, card_.sex());
    Txt_friendlv->SetText(std::to_string(card_.level()));
    Txt_friendName->SetText(card_.nick_name());
    Txt_PlayerUID->SetText(fmt::format("UID: {}", card_.uid()));
    Txt_guildName->SetText(card_.guild().empty() ? LocalizationManager::GetLocalString("UI_COMMON_NONE")
                                                 : card_.guild());
    Txt_PlayerSign->SetText(card_.sign());

    // The filter works on a list of its own, so card_ keeps the cards that are not in the table.
    auto cards = MiscUtil::AsList(card_.cards());
    std::erase_if(cards, [](const auto& card) { return !CardCSVData::Instance().getInfoByID(card.card_id()); });
    cards_.Show(std::move(cards));
}

void Page_PlayerInfo::ShowExperience() {
    Txt_normaltotalNum->SetText(StarsOutOfAll(card_.normal_star(), pb::MISSION_DIFF_NORMAL));
    Txt_difficulttotalNum->SetText(StarsOutOfAll(card_.difficulty_star(), pb::MISSION_DIFF_DIFFICULT));
    Txt_curnormalfill->SetText(NumberOfMission(card_.normal_progress()));
    Txt_curdifficultfill->SetText(NumberOfMission(card_.difficulty_progress()));
    ShowShare(*Sli_RoleSlider, *Txt_rolecollectNum, card_.role_num(), RoleCSVData::Instance().RowCount());
    // The total for cards is the size of GetNomalCard, not the row count as for roles.
    ShowShare(*Sli_CardSlider, *Txt_cardcollectNum, card_.card_num(), CardCSVData::Instance().GetNomalCard().size());
}

void Page_PlayerInfo::ShowBadges() {
    Txt_NoMedal->SetActive(card_.badge().empty());
    int index = 0;
    // Walks the image slots of the layout, so badges beyond the last slot are not shown. With two
    // badges and four slots, index goes from 0 to 2 and the last two slots are hidden. A badge id
    // missing from the table hides its slot, and the next slot goes on with the next badge.
    for (const auto& image : Tran_Playermedallist->GetBelow<Image>()) {
        const auto* badge =
            index < card_.badge_size() ? BadgeCSVData::Instance().getInfoByID(card_.badge(index++)) : nullptr;
        badge ? ShowSprite(image, badge->IconBundle, badge->Icon) : image->Owner().SetActive(false);
    }
}

void Page_PlayerInfo::SetBtnState() {
    using LocalizationManager::GetLocalString;
    const auto& model = FriendDataManager::Instance();
    const auto uid = card_.uid();
    Txt_blacklistBtn->SetText(GetLocalString(model.IsBlackListed(uid) ? "ui_outTo_blackList" : "ui_enterTo_blackList"));
    Txt_AddOrDeletePlayer->SetText(model.IsFriend(uid) ? GetLocalString("ui_delete_friend")
                                                       : friend_actions::AddLabel(uid));
}

void Page_PlayerInfo::SetAssistor(int unitId, int skinId) {
    const auto* skin = SkinOfForeignCard(unitId, skinId);
    // A unit id of 0 means that there is nobody to show. Skin 0 is passed when no skin was found,
    // as for a role.
    unitId == 0 ? assistant_.Clear() : assistant_.Show(unitId, skin ? skin->ID : 0);
}

// Adding leaves the page open, where the events listened to in OnOpenUI renew the label; deleting
// closes it right away.
void Page_PlayerInfo::AddOrDelete() {
    if (!FriendDataManager::Instance().IsFriend(card_.uid())) return friend_actions::Add(card_.uid());
    friend_actions::Delete(card_.uid());
    Close();
}

void Page_PlayerInfo::BlockOrUnblock() {
    const auto uid = card_.uid();
    FriendDataManager::Instance().IsBlackListed(uid) ? friend_actions::Unblock(uid) : friend_actions::Block(uid);
}

} // namespace game
