/*
 * Carries the traffic between the maze and the server. Regist ties incoming messages to their
 * handlers, mostly methods of MarzeManager, and gives most answers a list that pairs result codes
 * with text keys. The Send functions fill one request each, and what comes of it arrives later
 * through those handlers. Two things outlast a call: line_, which holds a walk until its answer
 * arrives, and the team that fought last, which is kept in the preferences for each maze.
 */
#include "maze/model/MarzeRequestDispatcher.h"

#include "common/model/ModelManager.h"
#include "framework/base/AtStart.h"
#include "framework/util/PlayerPreferences.h"
#include "maze/model/MarzeManager.h"

namespace game {
namespace {

// Nothing reads this constant. It exists for its constructor, which takes the lambda that joins
// the dispatcher under DispatcherOrder::Marze.
const AtStart kJoinMaze([] { MarzeRequestDispatcher::Join(DispatcherOrder::Marze); });

} // namespace

// The message type in the angle brackets picks the message, so a handler has to fit that type. The
// codes are local to their answer: 1 means GROUP_INDEX_ERROR for ResSetMarzeGroup but
// MARZE_NOT_OPEN for ResGiveupExploreMarze. A new code therefore belongs in the list of its own
// answer.
void MarzeRequestDispatcher::Regist() {
    Push<pb::S2CNotifyMarzeInit>(&MarzeManager::S2CNotifyMarzeInit_init_handler);
    Push<pb::S2CNotifyMarzeCountChange>(&MarzeManager::S2CNotifyMarzeCountChange_handler);
    Answer<pb::ResSetMarzeGroup>(&MarzeManager::RecevSetMarzeGroupResult, {{1, "GROUP_INDEX_ERROR"},
                                                                           {2, "CARD_NOT_EXSIT"},
                                                                           {3, "PLEASE_TRANSFER_CORRECT_GROUP_LEN"},
                                                                           {4, "EXPLOREING_CANNOUT_SET_GROUP"},
                                                                           {5, "ROLE_NOT_EXSIT"}});
    // No handler is given here, just the codes. The exploration itself reaches MarzeManager with
    // the push S2CNotifyStartExploreMarze, registered next.
    Answer<pb::ResStartExploreMarze>({{1, "EXPLORE_MARZE_COUNT_NOT_ENOUGH"},
                                      {2, "MARZE_NOT_OPEN"},
                                      {3, "MARZE_CONF_NOT_EXSIT"},
                                      {4, "MARZE_IS_START_BEFORE"},
                                      {5, "MARZE_GROUP_MUST_ON_ROLE"}});
    Push<pb::S2CNotifyStartExploreMarze>(&MarzeManager::S2CNotifyStartExploreMarze_handler);
    // A lambda stands here because MarzeManager needs the walked boxes besides the answer, and
    // those are held by the dispatcher. It captures `this` and reads line_ when the answer
    // arrives; a copy taken during Regist would hold no walk yet.
    AnyAnswer<pb::ResMarzeMoveToBox>(
        [this](const pb::ResMarzeMoveToBox& answer) {
            MarzeManager::Instance().RecevMarzeMoveToBoxResult(answer, line_);
        },
        {{1, "PARENT_BOX_NOT_OPEN"},
         {2, "BOX_MAP_NOT_CORRECT"},
         {3, "BOX_CONF_NOT_EXSIT"},
         {4, "BOX_LINE_ERROR"},
         {5, "CURRENT_BOX_NOT_COMPLETE"}});
    Push<pb::S2CNotifyMarzeMoraleChange>(&MarzeManager::S2CNotifyMarzeMoraleChange_handler);
    Push<pb::S2CNotifyMarzeInfoChange>(&MarzeManager::S2CNotifyMarzeInfoChange_handler);
    Push<pb::S2CNotifyMarzeRemoveBoxFunc>(&MarzeManager::S2CNotifyMarzeRemoveBoxFunc_handler);
    Answer<pb::ResGiveupExploreMarze>(&MarzeManager::RecevGiveupExploreMarzeResult, {{1, "MARZE_NOT_OPEN"}});
    Answer<pb::ResBalanceExploreMarze>(&MarzeManager::RecevBalanceExploreMarzeResult,
                                       {{1, "MARZE_NOT_OPEN"}, {2, "BAG_NOT_ENOUGH"}});
    Push<pb::S2CNotifyResetMarzeData>(&MarzeManager::S2CNotifyResetMarzeData_handler);
    Push<pb::S2CNotifyMarzeItemChange>(&MarzeManager::S2CNotifyMarzeItemChange_handler);
    Push<pb::S2CNotifyMarzeItemRemove>(&MarzeManager::S2CNotifyMarzeItemRemove_handler);
    Push<pb::S2CNotifyMarzeItemCreate>(&MarzeManager::S2CNotifyMarzeItemCreate_handler);
    // This push bypasses MarzeManager: its reward goes straight to the listeners of the event, and
    // nothing is stored here.
    Push<pb::S2CNotifyMarzeChestRewardView>([](const pb::S2CNotifyMarzeChestRewardView& push) {
        EventManager::Instance().PostNotification(SharedEventMsg::MARZE_CHEST_REWARD_VIEW, push.reward());
    });
    Answer<pb::ResMarzeTransferTo>(&MarzeManager::RecevMarzeTransferToResult, {{1, "MARZE_BOX_NOT_OPEN"},
                                                                               {2, "MARZE_FUNC_NOT_COMPLETE_ALL"},
                                                                               {3, "MARZE_BOT_HAS_NONE_PORTAL"},
                                                                               {4, "MARZE_BOX_NOT_EXSIT"},
                                                                               {5, "CANNOUT_JUMP_TO_SELF"}});
    Push<pb::S2CNotifyMarzeMyteryShop>(&MarzeManager::S2CNotifyMarzeMyteryShop_handler);
    Answer<pb::ResBuyMyteryGoods>(&MarzeManager::RecevBuyMyteryGoodsResult, {{1, "GOODS_NOT_EXSIT"},
                                                                             {2, "MONEY_NOT_ENOUGH"},
                                                                             {3, "GOODS_CONF_NOT_EXSIT"},
                                                                             {4, "GOODS_SELL_OUT"},
                                                                             {5, "MARZE_BOT_HAS_NONE_SHOP"}});
    Push<pb::S2CNotifyMarzeBuffAdd>(&MarzeManager::S2CNotifyMarzeBuffAdd_handler);
    Push<pb::S2CNotifyMarzeBuffChange>(&MarzeManager::S2CNotifyMarzeBuffChange_handler);
    Push<pb::S2CNotifyMarzeBuffRemove>(&MarzeManager::S2CNotifyMarzeBuffRemove_handler);
    Push<pb::S2CNotifyMarzeGroupAttrChange>(&MarzeManager::S2CNotifyMarzeGroupAttrChange_handler);
    Push<pb::S2CNotifyMarzeBuffSelectBuff>(&MarzeManager::S2CNotifyMarzeBuffSelectBuff_handler);
    Answer<pb::ResMarzeSelectBuff>(&MarzeManager::RecevSelectBuffResult);
    // The source of the fight is set on the answer and not in SendEnterMarzeMission, so a request
    // that is still under way leaves the former FightSource in place.
    Answer<pb::ResEnterMarzeMission>([] { ModelManager::Instance().FightSource = pb::MARZE_MAP_MODEL; },
                                     {{1, "GROUP_NOT_EXSIT"},
                                      {2, "BOX_HAVE_NONE_MISSION"},
                                      {3, "GROUP_CARD_CANNOT_BE_NONE"},
                                      {4, "GROUP_ROLE_NOT_EXSIT"},
                                      {5, "GROUP_CANNOUT_FIGHT"}});
    Push<pb::S2CNotifyMarzeCamp>(&MarzeManager::S2CNotifyMarzeCamp_handler);
    Answer<pb::ResMarzeCampDialogueFinish>(&MarzeManager::RecevCampDialogueFinishResult,
                                           {{1, "CURBOX_NOT_EXSIT_CAMP"},
                                            {2, "CARD_NOT_EXSIT_THE_DIALOGUE"},
                                            {3, "DIALOGUE_CONF_NOT_EXSIT"},
                                            {4, "BOX_CONF_NOT_EXSIT"},
                                            {5, "BOX_NOT_EXSIT"},
                                            {6, "REWARD_CONF_NOT_EXSIT"},
                                            {7, "COUNT_NOT_ENOUGH"}});
    Push<pb::S2CNotifyAddMarzeInfo>(&MarzeManager::S2CNotifyAddMarzeInfo_handler);
    // The answer is turned into an event instead of a call to MarzeManager, so whoever waits for
    // the use of an item has to listen for MARZE_ITEM_USE_RETURN.
    Answer<pb::ResUseMarzeItem>(Posts(SharedEventMsg::MARZE_ITEM_USE_RETURN),
                                {{1, "ITEM_NOT_ENOUGH"},
                                 {2, "ITEM_CONF_NOT_EXIST"},
                                 {3, "MORALE_IS_MAX"},
                                 {4, "TEAM_HP_MAX"},
                                 {5, "NO_TEAM_REVIVE"},
                                 {6, "ITEM_USE_ERROR"},
                                 {7, "TEAM_NOT_EXSIT"},
                                 {8, "TEAM_CANNOT_USE_HP"},
                                 {9, "BOX_NOT_EXSIT"},
                                 {10, "BOX_FUNC_NOT_MATCH"},
                                 {11, "BOX_CANNOUT_USE_MONSTER_REDUCE_REPEAT"},
                                 {12, "BOSS_MISSION_CANNOT_USE_MONSTER_REDUCE"},
                                 {13, "BOX_NOT_EXSIT_TRAP"}});
    Push<pb::S2CNotifyMarzeBoxUseMonsterReduce>(&MarzeManager::S2CNotifyMarzeBoxUseMonsterReduce_handler);
    Push<pb::S2CNotifyAddMarzeReward>(&MarzeManager::S2CNotifyAddMarzeReward_handler);
    Push<pb::S2CNotifyMarzeGroupInfoChange>(&MarzeManager::S2CNotifyMarzeGroupInfoChange_handler);
    Answer<pb::ResReviveMarzeGroup>(&MarzeManager::RecevReviveMarzeGroupResult,
                                    {{1, "NO_TEAM_REVIVE"},
                                     {2, "TEAM_NOT_EXSIT"},
                                     {3, "ui_marze_item_team_cannot_revive"},
                                     {4, "DIAMOND_NOT_ENOUGH"}});
    Answer<pb::ResUnlockDoorFunc>(&MarzeManager::RecevUnlockDoorFuncResult, {{1, "UI_CURBOX_NOT_EXSIT_DOOR"},
                                                                             {2, "UI_BOX_CONF_NOT_EXSIT"},
                                                                             {3, "UI_BOX_NOT_EXSIT"},
                                                                             {4, "UI_CANNOUT_UNLOCK_DOOR"}});
    Push<pb::S2CNotifyTotalChangeCount>(&MarzeManager::S2CNotifyTotalChangeCount_handler);
}

// The order of `cardUids` carries the positions: the ids are appended as they come, so leaving one
// out would shift the cards behind it to other positions.
void MarzeRequestDispatcher::SendSetMarzeGroup(int index, std::int64_t roleId,
                                               const std::vector<std::int64_t>& cardUids) {
    // The lambda captures the parameters by reference, here and in the other requests. That relies
    // on Send running it before it returns; a Send that kept it for later would read dead
    // variables.
    Send<pb::ReqSetMarzeGroup>([&](auto& m) {
        pb::MsgMarzeGroupInfo& group = *m.mutable_group();
        group.set_index(index);
        group.set_role_id(roleId);
        group.mutable_card_uids()->Add(cardUids.begin(), cardUids.end());
    });
}

void MarzeRequestDispatcher::SendStartExplore(int marzeId) {
    Send<pb::ReqStartExploreMarze>([&](auto& m) { m.set_marze_id(marzeId); });
}

void MarzeRequestDispatcher::SendMoveToBox(int boxId, const std::vector<int>& line) {
    // Stored before the request goes out, so that the handler of the answer finds this walk and
    // not the one before it. Each call replaces the former line.
    line_ = line;
    Send<pb::ReqMarzeMoveToBox>([&](auto& m) {
        m.set_box_id(boxId);
        m.mutable_box_line()->Add(line.begin(), line.end());
    });
}

void MarzeRequestDispatcher::SendGiveUpExploreMarze() { Send<pb::ReqGiveupExploreMarze>(); }

void MarzeRequestDispatcher::SendBalanceMarze(const MarzeCSVDataInfo& marzeConf) {
    // The request has no fields, so the row of the maze goes to MarzeManager alone. This has to
    // come before Send, so that the settlement is prepared by the time
    // RecevBalanceExploreMarzeResult is called.
    MarzeManager::Instance().PrepareSettlement(marzeConf);
    Send<pb::ReqBalanceExploreMarze>();
}

void MarzeRequestDispatcher::SendTransfer(int boxId) {
    Send<pb::ReqMarzeTransferTo>([&](auto& m) { m.set_box_id(boxId); });
}

// The ids are sent as they are listed: an id that appears twice is sent twice, and an empty list
// still makes a request.
void MarzeRequestDispatcher::SendBuyMysteryGoods(const std::vector<int>& goodsIds) {
    Send<pb::ReqBuyMyteryGoods>([&](auto& m) { m.mutable_goods_id()->Add(goodsIds.begin(), goodsIds.end()); });
}

void MarzeRequestDispatcher::SendSelectBuff(int buffId) {
    Send<pb::ReqMarzeSelectBuff>([&](auto& m) { m.set_buff_id(buffId); });
}

// The server gets just the index of the team. `marzeId` isn't part of the message and serves as
// the key of the preference.
void MarzeRequestDispatcher::SendEnterMarzeMission(int marzeId, const MarzeGroup& group) {
    Send<pb::ReqEnterMarzeMission>([&](auto& m) { m.set_index(group.Id); });
    // Written without waiting for the answer, so a refused fight is remembered too. The key is the
    // bare number, "3" for maze 3, and LastFightingTeam has to build it in the same way.
    MiscUtil::SetInt(std::to_string(marzeId), group.Id);
}

// The stored number is clamped to the valid indices, so the result can index an array of
// kMarzeTeams entries. With two teams a stored 5 gives 1, and a stored -1 gives 0.
int MarzeRequestDispatcher::LastFightingTeam(int marzeId) {
    return std::clamp(MiscUtil::GetInt(std::to_string(marzeId)), 0, kMarzeTeams - 1);
}

// `cardId` is the same kind of id as the keys of MarzeCamp::Dialogues, not the unique id of a card
// that SendSetMarzeGroup takes.
void MarzeRequestDispatcher::SendCampDialogue(int cardId, int dialogueId) {
    Send<pb::ReqMarzeCampDialogueFinish>([&](auto& m) {
        m.set_card_id(cardId);
        m.set_dialogue_id(dialogueId);
    });
}

// The three fields are set in every case. For an item that needs no team or no box, the value that
// the caller passed goes along all the same.
void MarzeRequestDispatcher::SendUseMarzeItem(int itemId, int index, int boxId) {
    Send<pb::ReqUseMarzeItem>([&](auto& m) {
        m.set_item_id(itemId);
        m.set_index(index);
        m.set_box_id(boxId);
    });
}

void MarzeRequestDispatcher::SendReviveMarzeGroup(int index) {
    Send<pb::ReqReviveMarzeGroup>([&](auto& m) { m.set_index(index); });
}

void MarzeRequestDispatcher::SendUnlockDoor(int boxId) {
    Send<pb::ReqUnlockDoorFunc>([&](auto& m) { m.set_box_id(boxId); });
}

} // namespace game
