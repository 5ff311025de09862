#pragma once
#include <map>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/pay_extract.pb.h"
#include "tables/Protocol.h"

namespace game {

struct PayExtractCSVDataInfo;

/// The paid draws: the player draws several times for free, chooses one draw and buys its cards. The state of an offer
/// is kept as the server sent it, and each event below has that pb::MsgExtractPayInfo as its payload.
class ActivityExtractPayManager final : public DataModel<ActivityExtractPayManager> {
public:
    const pb::MsgExtractPayInfo* GetMsgExtractPayInfoById(int offerId) const;
    /// Returns the cards of the draw with this number, counted from 1; empty when there is no such draw.
    static std::vector<int> GetCardIdByEPInfoAndIndex(const pb::MsgExtractPayInfo& offer, int index);
    /// Returns the cards of the chosen draw, or of the last one while none is chosen; empty when there is no such draw.
    static std::vector<int> CardsToShow(const pb::MsgExtractPayInfo& offer);
    /// Buys the chosen draw through the mall.
    static void SendBuy(const PayExtractCSVDataInfo& offer);

    // Called by the dispatcher.
    /// Replaces all offers. Posts no event.
    void SetOffers(const pb::S2CNotifyExtractPayInit& push);
    /// Posts Activity_ResExtractPay.
    void AddDraw(const pb::ResPayExtract& answer);
    /// Posts Activity_ExtractPayInfoChange for each offer.
    void UpdateOffers(const pb::S2CNotifyExtractPayChange& push);
    /// Posts Activity_ResSetExtractPayIndex.
    void ChooseDraw(const pb::ResSetExtractPayIndex& answer);

private:
    std::map<int, pb::MsgExtractPayInfo> offers_;
};

} // namespace game
