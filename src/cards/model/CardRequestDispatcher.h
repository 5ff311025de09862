#pragma once
#include "cards/model/CardEvents.h"
#include "net/Dispatcher.h"

namespace game {

/// The requests of the cards and of the card draw. It checks nothing before it sends. A refusal is shown as a toast; a
/// success is posted as CardEvents.h tells.
class CardRequestDispatcher final : public Dispatcher<CardRequestDispatcher> {
public:
    void Regist() override;

    // `oldProBox` comes back in the event, for the popup that shows what has changed. Materials are uids of cards.
    void ReqStrengthenCard(std::int64_t uid, const std::vector<std::int64_t>& materials, const CardProBox& oldProBox);
    void ReqBreakCard(std::int64_t uid, int oldBreakLv, const CardProBox& oldProBox);
    void ReqCardFettersLevelUp(std::int64_t uid, const std::vector<std::int64_t>& materials,
                               const CardProBox& oldProBox);
    void ReqLikingLevelUp(int cardId, const std::vector<pb::MsgLessItemInfo>& gifts, const CardProBox& oldProBox);

    void ReqStrengthenCardSkill(std::int64_t uid, int skillId);
    /// Raises the fetter levels of these cards with copies that the server chooses.
    void SendBatchFetter(const std::vector<std::int64_t>& uids);
    /// Locks the card, or unlocks it when it is locked.
    void ReqLockCard(std::int64_t uid);
    void ReqResolveCard(const std::vector<std::int64_t>& uids);
    void SendCardReset(std::int64_t uid);
    void SendSetCardSkin(int cardSkinId);

    /// Pages call CardManager::ExtractCard, which looks at the price first.
    void ReqExtractCard(pb::ExtractType type, const SummonCSVDataInfo& summonConf);
    /// Asks for the counters of all pools. The callback is told once whether they came; a page passes it through
    /// Scope::Guard.
    void ReqExtractCardInfo(std::function<void(bool success)> successAction = {});
    /// Buys a card with the exchange points of a pool.
    void SendExechangeCard(int poolId, int cardId);
    /// Takes one of the cards that wait outside the box into it, or all of them.
    void ReqTakeOutTempCard(int cardId);
    void ReqBatchTakeOutTempCard();

private:
    void RegistCollection();
    void RegistUpgrades();
    void RegistDraw();

    void OnStrengthened(const pb::ResStrengthenCard& answer);
    void OnBroken();
    void OnFetterRaised();
    void OnLikingRaised();
    void OnDrawn(const pb::ResExtractCard& answer);
    void OnPoolsTold(const pb::ResExtractCardInfo& answer);

    /// What the answers need to know of the last request of their kind.
    struct Kept {
        CardProBox oldCardProBox;
        std::int64_t cardUid = 0;
        int oldBreakLv = 0, oldFetterLv = 0;
        int cardId = 0, oldLikingLv = 0, oldLikingExp = 0;
        const SummonCSVDataInfo* summonConf = nullptr;
        std::vector<std::function<void(bool)>> poolCallbacks;
    };
    Kept kept_;
};

} // namespace game
