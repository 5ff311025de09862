/*
 * Sends the player's card requests and routes what the server pushes or answers to CardManager, to
 * toasts and to the event bus. Values from before an upgrade are stored in kept_ when the request
 * goes out. The success handler then pairs them with the new state and posts both as one event.
 * This relies on the pushed levels reaching CardManager before the answer is handled. kept_ has a
 * single place for each old value, so it describes the latest request, while the callbacks for the
 * pools are collected in a list.
 */
#include "cards/model/CardRequestDispatcher.h"

#include "cards/model/CardManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "net/login/LoginDataDispatcher.h"
#include "tables/cards/CardLiking.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

// The inner lambda looks up the dispatcher only when the port is used, not when it is set. It
// passes no callback, so a request made this way leaves nothing waiting in kept_.
const AtStart kJoinCards([] {
    CardRequestDispatcher::Join(DispatcherOrder::Card);
    loginPorts::requestCardPools.Set([] { CardRequestDispatcher::Instance().ReqExtractCardInfo(); });
});

// Deals with refusals as well as success, because its texts are written out here and are not keys
// of a result table. Only success reaches CardManager.
void OnSkinSet(const pb::ResSetCardSkin& answer) {
    switch (answer.result()) {
        case pb::ResSetCardSkin::SUCCESS:
            return CardManager::Instance().ResSetCardSkin(answer);
        case pb::ResSetCardSkin::CARD_SKIN_CONF_NOT_EXSIT:
            return FixedToast("皮肤配置不存在");
        case pb::ResSetCardSkin::CARD_SKIN_NOT_EXSIT:
            return FixedToast("您未拥有该皮肤");
        case pb::ResSetCardSkin::CARD_NOT_EXSIT:
            return FixedToast("卡牌不存在");
    }
}

// Listeners must accept both forms of this event: with the reward, or without any argument when
// the answer holds none.
void OnCardsResolved(const pb::ResResolveCard& answer) {
    auto& bus = EventManager::Instance();
    if (answer.has_reward())
        bus.PostNotification(SharedEventMsg::RESOLVE_CARD_RESULT_RETURN, answer.reward());
    else
        bus.PostNotification(SharedEventMsg::RESOLVE_CARD_RESULT_RETURN);
}

// The message carries the whole count, which replaces the old one and is not added to it.
void OnRewardCountChanged(const pb::S2CNotifyExtractRewardCountChange& change) {
    CardManager::Instance().ExtractRewardCount.SetValue(change.extract_reward_count());
}

/// What the levels after `oldLv`, up to and with `nowLv`, give.
Resource LikingRewards(int cardId, int oldLv, int nowLv) {
    Resource rewards;
    for (const auto& level : CardLikingLevelExpCSVData::Instance().mDataInfoList()) {
        // The old level is excluded and the new one included: from level 2 to 4 the rows 3 and 4
        // count. With equal levels every row is skipped, and the result is empty.
        if (level.Level <= oldLv || level.Level > nowLv) continue;
        // Rewards are looked up by card and level together. A level without a row for this card
        // adds nothing.
        if (const auto* row =
                CardLikingLevelExpAttributeCSVData::Instance().getInfoByID(CompositeKey(cardId, level.Level)))
            rewards.Merge(row->Award());
    }
    return rewards;
}

} // namespace

// Starting from an empty kept_ drops the old values of earlier requests. Callbacks that still wait
// for the pools are discarded without being called.
void CardRequestDispatcher::Regist() {
    kept_ = {};
    RegistCollection();
    RegistUpgrades();
    RegistDraw();
}

// A push goes straight to the CardManager method that applies it. For answers, the number in each
// pair is the result code of that message, so the same number can mean different texts in
// different answers.
void CardRequestDispatcher::RegistCollection() {
    Push<pb::S2CNotifyCardInit>(&CardManager::S2CNotifyCardInit_init);
    Push<pb::S2CNotifyAddCard>(&CardManager::S2CNotifyAddCard_add);
    Push<pb::S2CNotifyDeleteCard>(&CardManager::S2CNotifyDeleteCard_delete);
    Push<pb::S2CNotifyCardBoxNumChange>(&CardManager::S2CNotifyCardBoxNumChange_handler);
    Push<pb::S2CNotifyAddCardLiking>(&CardManager::S2CNotifyAddCardLiking_handler);
    Push<pb::S2CNotifyAddCardSkin>(&CardManager::S2CNotifyAddCardSkin);
    Push<pb::S2CNotifyTempCardChange>(&CardManager::S2CNotifyTempCardChange_handler);
    AnyAnswer<pb::ResSetCardSkin>(OnSkinSet);
    Answer<pb::ResLockCard>(&CardManager::LockCard, {{1, "UI_Card_Not_Exsit"}});
    Answer<pb::ResResolveCard>(
        OnCardsResolved,
        {{1, "UI_Card_Not_Exsit"}, {2, "UI_Card_Conifg_Not_Exsit"}, {3, "PLEASE_SELECT_RESOLVE_CARD_LIST"}});
    Answer<pb::ResCardReset>(&CardManager::CardReset,
                             {{1, "UI_Card_Not_Exsit"}, {2, "DIAMOND_NOT_ENOUGH"}, {3, "BACKPACK_NOT_ENOUGH"}});
    // Neither this answer nor the next has a success handler. The cards and the number of waiting
    // copies are updated by the pushes registered above.
    Answer<pb::ResTakeOutTempCard>(
        {{1, "UI_Card_Not_Exsit"}, {2, "UI_Card_Conifg_Not_Exsit"}, {4, "CARD_BOX_NOT_EXSIT"}});
    Answer<pb::ResBatchTakeOutTempCard>({{1, "CARD_BOX_NOT_EXSIT"}});
}

// The pushes write the new levels into CardManager, and the On... handlers only report the change.
// The answers for a skill and for a batch of fetters go to CardManager directly, since its methods
// take their data from the answer itself.
void CardRequestDispatcher::RegistUpgrades() {
    Push<pb::S2CNotifyCardLvExpChange>(&CardManager::S2CNotifyCardLvExpChange_change);
    Push<pb::S2CNotifyCardBreak>(&CardManager::S2CNotifyCardBreak_change);
    Push<pb::S2CNotifyFettersLvChange>(&CardManager::S2CNotifyFettersLvChange_change);
    Push<pb::S2CNotifyCardLikingLvExpChange>(&CardManager::S2CNotifyCardLikingLvExpChange_change);
    Answer<pb::ResStrengthenCard>(&CardRequestDispatcher::OnStrengthened, {{1, "UI_Card_Not_Exsit"},
                                                                           {2, "UI_Consume_Card_Too_Long"},
                                                                           {3, "UI_Strenthen_Config_Not_Exsit"},
                                                                           {4, "UI_Please_Select_Card"},
                                                                           {5, "UI_Strenthen_Card_Type_Err"},
                                                                           {6, "UI_Card_Max_Level"},
                                                                           {7, "UI_Gold_Not_Enough"},
                                                                           {8, "UI_CARD_IS_LOCKED"},
                                                                           {9, "MATERIAL_CARD_CANNOT_STRENGTHEN"}});
    Answer<pb::ResBreakCard>(&CardRequestDispatcher::OnBroken, {{1, "UI_Card_Not_Exsit"},
                                                                {2, "UI_Card_Conifg_Not_Exsit"},
                                                                {3, "UI_CARD_NEED_BREAK"},
                                                                {4, "UI_Resource_Not_Enough"}});
    Answer<pb::ResStrengthenCardSkill>(&CardManager::SkillLevelUp, {{1, "UI_Card_Not_Exsit"},
                                                                    {2, "UI_Card_Skill_Not_Exsit"},
                                                                    {3, "UI_Card_Conifg_Not_Exsit"},
                                                                    {4, "UI_Card_Skill_Config_Not_Exsit"},
                                                                    {5, "UI_Card_Skill_Max_Level"},
                                                                    {6, "UI_Resource_Not_Enough"},
                                                                    {7, "MATERIAL_CARD_CANNOT_SKILL_UP"}});
    Answer<pb::ResLikingLevelUp>(&CardRequestDispatcher::OnLikingRaised, {{1, "UI_Card_Not_Exsit"},
                                                                          {2, "UI_Card_Liking_Conf_Not_Exsit"},
                                                                          {3, "UI_Card_Conifg_Not_Exsit"},
                                                                          {5, "UI_Card_Liking_Max_Level"},
                                                                          {6, "UI_Card_Liking_Resource_Not_Enough"},
                                                                          {7, "UI_MATERIAL_NOT_MATCH"},
                                                                          {8, "UI_Gold_Not_Enough"},
                                                                          {10, "MATERIAL_CARD_CANNOT_LIKING_UP"}});

    // Only the request for several cards is refused with the code 10.
    const ResultTexts fetterFailures{{1, "UI_Card_Not_Exsit"},      {2, "UI_Card_Conifg_Not_Exsit"},
                                     {3, "UI_Resource_Not_Enough"}, {4, "UI_MATERIAL_NOT_MATCH"},
                                     {5, "UI_Gold_Not_Enough"},     {6, "UI_Fetters_Level_Max"},
                                     {7, "UI_CARD_IS_LOCKED"},      {8, "MATERIAL_CARD_CANNOT_FETTERUP"},
                                     {10, "CARD_LIST_ERROR"}};
    Answer<pb::ResCardFettersLevelUp>(&CardRequestDispatcher::OnFetterRaised, fetterFailures);
    Answer<pb::ResBatchFetterUp>(&CardManager::BatchFetterUp, fetterFailures);
}

// The answers to a draw and to the question for pools use AnyAnswer because their handlers have
// work to do on failure too: one posts that the draw has returned, the other releases the waiting
// callbacks.
void CardRequestDispatcher::RegistDraw() {
    Push<pb::S2CNotifyAddCardPool>(&CardManager::S2CNotifyAddCardPool_handler);
    Push<pb::S2CNotifyRemoveCardPool>(&CardManager::S2CNotifyRemoveCardPool_handler);
    Push<pb::S2CNotifyCardPoolChange>(&CardManager::S2CNotifyCardPoolChange_change);
    Push<pb::S2CNotifyCardPoolExechagePoint>(&CardManager::S2CNotifyCardPoolExechagePoint_handler);
    Push<pb::S2CNotifyExtractRewardCountChange>(OnRewardCountChanged);
    AnyAnswer<pb::ResExtractCard>(&CardRequestDispatcher::OnDrawn);
    AnyAnswer<pb::ResExtractCardInfo>(&CardRequestDispatcher::OnPoolsTold, {{1, "UI_Card_Not_Exsit"}});
    // Success only posts an event. The pool's exchange points come with their own push, registered
    // above.
    Answer<pb::ResExechangeCard>(Posts(SharedEventMsg::NOTICE_EXECHANGE_CARD_SUCC), ResultTexts::ByName());
}

// Only the property box is kept, because the answer itself brings the old and the new level.
void CardRequestDispatcher::ReqStrengthenCard(std::int64_t uid, const std::vector<std::int64_t>& materials,
                                              const CardProBox& oldProBox) {
    kept_.oldCardProBox = oldProBox;
    Send<pb::ReqStrengthenCard>([&](auto& m) {
        m.set_uid(uid);
        m.mutable_materials()->Add(materials.begin(), materials.end());
    });
}

// The caller gives the old break level, as the handler of the answer gets no message to read it
// from. The uid is kept for the same reason: OnBroken finds the card by it.
void CardRequestDispatcher::ReqBreakCard(std::int64_t uid, int oldBreakLv, const CardProBox& oldProBox) {
    kept_.oldCardProBox = oldProBox;
    kept_.oldBreakLv = oldBreakLv;
    kept_.cardUid = uid;
    Send<pb::ReqBreakCard>([&](auto& m) { m.set_uid(uid); });
}

void CardRequestDispatcher::ReqCardFettersLevelUp(std::int64_t uid, const std::vector<std::int64_t>& materials,
                                                  const CardProBox& oldProBox) {
    // The level must be read before sending, since the push overwrites it in the card. For an
    // unknown uid it is taken as 0, and the request still goes out.
    const auto card = CardManager::Instance().GetCard(uid);
    kept_.oldCardProBox = oldProBox;
    kept_.oldFetterLv = card ? card->FetterLv : 0;
    kept_.cardUid = uid;
    Send<pb::ReqCardFettersLevelUp>([&](auto& m) {
        m.set_uid(uid);
        m.mutable_card_ids()->Add(materials.begin(), materials.end());
    });
}

void CardRequestDispatcher::ReqLikingLevelUp(int cardId, const std::vector<pb::MsgLessItemInfo>& gifts,
                                             const CardProBox& oldProBox) {
    // This is a copy, so it keeps the level and experience from before the push. A card that the
    // player has never had starts from level 0.
    const CardLiking liking = CardManager::Instance().GetCardLiking(cardId);
    kept_.oldCardProBox = oldProBox;
    kept_.oldLikingLv = liking.LikingLv;
    kept_.oldLikingExp = liking.LikingExp;
    kept_.cardId = cardId;
    Send<pb::ReqLikingLevelUp>([&](auto& m) {
        m.set_card_id(cardId);
        m.mutable_item()->Add(gifts.begin(), gifts.end());
    });
}

// Nothing is kept here, because CardManager::SkillLevelUp works from the answer alone.
void CardRequestDispatcher::ReqStrengthenCardSkill(std::int64_t uid, int skillId) {
    Send<pb::ReqStrengthenCardSkill>([&](auto& m) {
        m.set_uid(uid);
        m.set_skill_id(skillId);
    });
}

// Unlike the request for a single card, this one keeps no old level and names no materials.
// CardManager::BatchFetterUp reads the outcome from the answer.
void CardRequestDispatcher::SendBatchFetter(const std::vector<std::int64_t>& uids) {
    Send<pb::ReqBatchFetterUp>([&](auto& m) { m.mutable_uid()->Add(uids.begin(), uids.end()); });
}

void CardRequestDispatcher::ReqLockCard(std::int64_t uid) {
    Send<pb::ReqLockCard>([&](auto& m) { m.set_uid(uid); });
}

void CardRequestDispatcher::ReqResolveCard(const std::vector<std::int64_t>& uids) {
    Send<pb::ReqResolveCard>([&](auto& m) { m.mutable_card_ids()->Add(uids.begin(), uids.end()); });
}

void CardRequestDispatcher::SendCardReset(std::int64_t uid) {
    Send<pb::ReqCardReset>([&](auto& m) { m.set_uid(uid); });
}

// The request names the skin alone and no card.
void CardRequestDispatcher::SendSetCardSkin(int cardSkinId) {
    Send<pb::ReqSetCardSkin>([&](auto& m) { m.set_card_skin_id(cardSkinId); });
}

void CardRequestDispatcher::ReqExtractCard(pb::ExtractType type, const SummonCSVDataInfo& summonConf) {
    // The address is kept, not a copy, and is later handed on with the result of the draw. The row
    // must therefore outlive the answer; pass one from the table, not a temporary.
    kept_.summonConf = &summonConf;
    Send<pb::ReqExtractCard>([&](auto& m) {
        m.set_pool_id(summonConf.ID);
        m.set_type(type);
    });
}

// Each call sends its own request, but the callbacks share one list, so the first answer to arrive
// runs all that wait by then. An empty function is not stored, since calling it would throw.
void CardRequestDispatcher::ReqExtractCardInfo(std::function<void(bool success)> successAction) {
    if (successAction) kept_.poolCallbacks.push_back(std::move(successAction));
    Send<pb::ReqExtractCardInfo>();
}

void CardRequestDispatcher::SendExechangeCard(int poolId, int cardId) {
    Send<pb::ReqExechangeCard>([&](auto& m) {
        m.set_pool_id(poolId);
        m.set_card_id(cardId);
    });
}

// Waiting copies are known by the id of their card and a number, so this takes a card id where
// most requests here take a uid.
void CardRequestDispatcher::ReqTakeOutTempCard(int cardId) {
    Send<pb::ReqTakeOutTempCard>([&](auto& m) { m.set_card_id(cardId); });
}

void CardRequestDispatcher::ReqBatchTakeOutTempCard() { Send<pb::ReqBatchTakeOutTempCard>(); }

// The server pushes the new levels before it answers.

void CardRequestDispatcher::OnStrengthened(const pb::ResStrengthenCard& answer) {
    // Both levels come from the answer, so no card is looked up, and the event is posted even if
    // CardManager lacks the card.
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_STRENGTHEN_SUCCESS,
                                              CardUpgrade{answer.old_lv(), answer.now_lv(), kept_.oldCardProBox});
}

// The level read here is the one already pushed. With an old break level of 1 and a push that sets
// 2, the event tells of a step from 1 to 2.
void CardRequestDispatcher::OnBroken() {
    const auto card = CardManager::Instance().Named(kept_.cardUid);
    // Named has logged the unknown uid by now. Without the card there is no new level to report,
    // so no event is posted.
    if (!card) return;
    EventManager::Instance().PostNotification(SharedEventMsg::Card_BREAK_UP_RETURN_SUCCESS,
                                              CardUpgrade{kept_.oldBreakLv, card->BreakLv, kept_.oldCardProBox});
}

// Works as OnBroken does and shares its kept uid, but pairs the fetter levels.
void CardRequestDispatcher::OnFetterRaised() {
    const auto card = CardManager::Instance().Named(kept_.cardUid);
    if (!card) return;
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_FETTER_UP_RESULT_SUCCESS,
                                              CardUpgrade{kept_.oldFetterLv, card->FetterLv, kept_.oldCardProBox});
}

void CardRequestDispatcher::OnLikingRaised() {
    const auto& cards = CardManager::Instance();
    // Points that don't complete a level leave this equal to the old level. The event is then
    // still posted, with empty rewards and the old experience, so that the gain can be shown.
    const int nowLv = cards.GetCardLiking(kept_.cardId).LikingLv;
    const CardLikingUpgrade upgrade{{kept_.oldLikingLv, nowLv, kept_.oldCardProBox},
                                    LikingRewards(kept_.cardId, kept_.oldLikingLv, nowLv),
                                    kept_.oldLikingExp};
    EventManager::Instance().PostNotification(SharedEventMsg::CARD_LIKING_LEVEL_UP_SUCCESS_RETURN, upgrade);
}

void CardRequestDispatcher::OnDrawn(const pb::ResExtractCard& answer) {
    // This comes before the result is checked, so listeners hear that the draw has returned even
    // when it was refused. Success is told by a second event below.
    EventManager::Instance().PostNotification(SharedEventMsg::EXTRACT_CARD_RETURN);
    if (answer.result() != pb::ResExtractCard::SUCCESS) {
        const ResultTexts failures{
            {1, "UI_ACTIVITY_NOT_OPEN"},     {2, "CARD_POOL_CONF_NOT_EXSIT"}, {3, "EXTRACT_CARD_COUNT_NOT_ENOUGH"},
            {4, "LIMIT_CARD_POOL_NOT_OPEN"}, {5, "UI_Resource_Not_Enough"},   {6, "DIAMOND_NOT_ENOUGH"},
            {7, "CARD_POOL_NOT_OPEN"},       {8, "CARD_BOX_NOT_EXSIT"}};
        return failures.Toast(answer);
    }
    // The pool is updated before the success event, so listeners find its new counts. A pool that
    // is not held is not added here.
    CardManager::Instance().UpdateCardPool(answer.pool());
    // The row is null until a draw has been requested after the last Regist. The pool keeps its
    // update, but the event can't be posted without the row.
    if (!kept_.summonConf) return log::Error("The server answers a draw that was not asked for");
    EventManager::Instance().PostNotification(SharedEventMsg::EXTRACT_CARD_RETURN_SUCCESS,
                                              CardDrawResult{answer, kept_.summonConf});
}

void CardRequestDispatcher::OnPoolsTold(const pb::ResExtractCardInfo& answer) {
    // The list is emptied before any callback runs. One that asks for the pools again is stored in
    // the fresh list and waits for the next answer, and the loop below is not disturbed.
    const auto callbacks = std::exchange(kept_.poolCallbacks, {});
    const bool success = answer.result() == pb::ResExtractCardInfo::SUCCESS;
    if (success) {
        // The pools are stored first, then the event is posted, and the callbacks come last, so
        // listeners and callbacks both find the new pools.
        for (const auto& pool : answer.pools()) CardManager::Instance().AddCardPool(pool);
        EventManager::Instance().PostNotification(SharedEventMsg::REFRESH_CARD_POOL_CHANGE);
    }
    // Callbacks run after a failure too, with false, so that nobody is left waiting.
    for (const auto& callback : callbacks) callback(success);
}

} // namespace game
