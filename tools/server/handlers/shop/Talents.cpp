/*
 * Keeps one record of learned talents for each talent type. StartTalents makes the records, and
 * the other functions only look them up, so it has to run first. Learning pays talent currency for
 * each id and resetting gives it back; both then call UpdateRolePowers, since the set of talents
 * has changed.
 */
#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "tables/roles/Talent.h"
#include "tables/system/Discrete.h"

namespace server {
namespace {

void StartTalents(Player& player) {
    for (const auto& row : Rows<TalentTypeCSVData>())
        player.Get<pb::S2CNotifyTalentInit>().add_info()->set_type(static_cast<pb::TalentType>(row.TalentType));
}

// Adds the talents without a predecessor to each tree, with no level check and no payment.
void LearnFirstTalents(Player& player) {
    for (auto& tree : *player.Get<pb::S2CNotifyTalentInit>().mutable_info())
        for (const auto& row : Rows<TalentCSVData>())
            if (row.TalentType == tree.type() && row.PreTalent == 0) tree.add_id(row.ID);
}

pb::MsgTalentInfo* FindChain(Player& player, pb::TalentType type) {
    return Find(player.Get<pb::S2CNotifyTalentInit>().mutable_info(), &pb::MsgTalentInfo::type, type);
}

void LearnTalents(Player& player, const pb::ReqActiveTalent& request, pb::ResActiveTalent& response) {
    auto& chain = Need(FindChain(player, request.type()), response.TALENT_TYPE_NOT_MATCH);
    Require(request.id_size() > 0, response.TALENT_NEED_SELECT);
    for (const int id : request.id()) {
        const auto& row = Row<TalentCSVData>(id, response.TALENT_CONFIG_NOT_EXSIT);
        Require(row.TalentType == chain.type(), response.TALENT_TYPE_NOT_MATCH);
        // The chain grows during the loop, so one request may hold a talent and its successor if
        // the predecessor comes first: 1 then 2 passes, while 2 then 1 needs 1 to be known
        // already.
        Require(Level(player) >= row.UnlockLevel && (row.PreTalent == 0 || Holds(chain.id(), row.PreTalent)),
                response.TALENT_NOT_UNLOCK);
        // This also catches an id named twice in the same request.
        Require(AddOnce(chain.mutable_id(), id), response.TALENT_IS_ACTIVED);
        Pay(player, Currency(pb::SPECIAL_TALENT, row.Talent), response.TALENT_NOT_ENOUGH);
    }
    UpdateRolePowers(player);
    response.set_type(chain.type());
    *response.mutable_id() = chain.id();
}

void ResetTalents(Player& player, const pb::ReqResetTalent& request, pb::ResResetTalent& response) {
    response.set_type(request.type());
    auto* chain = FindChain(player, request.type());
    // With nothing learned there is nothing to give back, so no fee is taken.
    if (!chain || chain->id().empty()) return;
    Pay(player, MiscUtil::ParseResource(Row<DiscreteCSVData>("DEFAULT_TALENT_RESET_CONSUME").Value),
        response.TALENT_RESET_CONSUME_NOT_ENOUGH);
    int points = 0;
    // The sum has to be made before the ids are cleared. Talents that cost 1, 2 and 3 give back 6.
    for (const int id : chain->id()) points += Row<TalentCSVData>(id).Talent;
    Grant(player, Currency(pb::SPECIAL_TALENT, points));
    chain->clear_id();
    UpdateRolePowers(player);
}

const Feature kTalents([](Rules& rules) {
    rules.Newcomer(StartTalents);
    rules.Veteran(LearnFirstTalents);
    rules.Answer(LearnTalents);
    rules.Answer(ResetTalents);
});

} // namespace
} // namespace server
