#pragma once
#include "cards/model/Card.h"
#include "cards/model/Liking.h"
#include "proto/cards.pb.h"
#include "tables/cards/Summon.h"

/// The payloads of the events of the cards. All are posted on the bus of the scene, except MsgGuideCardLevel.
///
///     CARD_STRENGTHEN_SUCCESS              CardUpgrade, with levels
///     Card_BREAK_UP_RETURN_SUCCESS         CardUpgrade, with break levels
///     CARD_FETTER_UP_RESULT_SUCCESS        CardUpgrade, with fetter levels
///     CARD_LIKING_LEVEL_UP_SUCCESS_RETURN  CardLikingUpgrade
///     CardLikingChangeUI                   LikingChangeData; CardChangeUI comes just before it
///     CARD_SKILL_LEVEL_UP_SUCCESS_RESULT   CardSkill, at its new level
///     CardLockMsgResult                    CardPtr
///     CARD_RESET_RETURN                    std::int64_t, the uid
///     CARD_DELETE_RETURN                   std::vector<std::int64_t>, the uids
///     RESOLVE_CARD_RESULT_RETURN           pb::MsgReward; no payload when the answer has none
///     EXTRACT_CARD_RETURN_SUCCESS          CardDrawResult; EXTRACT_CARD_RETURN comes before it, and for a refusal too
///     MsgGuideCardLevel                    pb::S2CNotifyCardLvExpChange
///
/// These have no payload: CARD_ADD_CHANGE_UI, CARD_BOX_NUM_CHANGE, TEMP_CARD_CHANGE, CARD_CHANGE_SKIN_UI,
/// CARD_BATCH_FETTER_UP_RETURN, GRAIN_PRINT_INLAY, GRAIN_PRINT_UNINLAY, NOTICE_CARD_POOL_CHANGE (a pool has opened or
/// closed), REFRESH_CARD_POOL_CHANGE (the counters that were asked for have come), NOTICE_EXECHANGE_CARD_SUCC.
namespace game {

struct CardUpgrade {
    int oldLv = 0, nowLv = 0;
    /// What the sender of the request gave as the attributes before.
    CardProBox oldCardProBox;
};

struct CardLikingUpgrade : CardUpgrade {
    /// The rewards of all levels that were passed.
    Resource reward;
    int oldLikingExp = 0;
};

struct CardDrawResult {
    /// Holds the drawn cards, says which of them are new, and may have a reward.
    pb::ResExtractCard answer;
    /// The pool; never null.
    const SummonCSVDataInfo* summonConf = nullptr;
};

} // namespace game
