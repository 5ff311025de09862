/*
 * Opens features of the game as soon as the player meets their conditions. The open ones are kept
 * in the player's S2CNotifyModelInit message, which is compared with the table at the start and
 * after each observed deed.
 */
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "tables/system/Features.h"

namespace server {
namespace {

bool Unlocked(const Player& player, const ModelConditionCSVDataInfo& lock) {
    // Types and parameters are read in pairs up to the shorter list. A row without conditions
    // counts as unlocked.
    for (size_t i = 0; i < std::min(lock.ConditionTypes().size(), lock.Param().size()); ++i)
        if (!Condition(lock.ConditionTypes()[i], lock.Param()[i]).Met(player)) return false;
    return true;
}

void OpenEarnedFeatures(Player& player) {
    auto& open = player.Get<pb::S2CNotifyModelInit>();
    pb::S2CNotifyModelOpen opened;
    for (const auto& lock : Rows<ModelConditionCSVData>()) {
        if (Holds(open.model_id(), lock.ModelId) || !Unlocked(player, lock)) continue;
        open.add_model_id(lock.ModelId);
        opened.add_model_id(lock.ModelId);
    }
    // Features that open together go out in one push, and without a new one nothing is sent.
    if (opened.model_id_size() > 0) player.Push<pb::S2CNotifyModelOpen>() = opened;
}

const Feature kLocks([](Rules& rules) {
    rules.Newcomer(OpenEarnedFeatures);
    rules.Observe([](Player& player, const Deed&) { OpenEarnedFeatures(player); });
});

} // namespace
} // namespace server
