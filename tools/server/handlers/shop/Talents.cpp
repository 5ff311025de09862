#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "tables/roles/Talent.h"

namespace server {
namespace {

void StartTalents(Player& player) {
    for (const auto& row : Rows<TalentTypeCSVData>())
        player.Get<pb::S2CNotifyTalentInit>().add_info()->set_type(static_cast<pb::TalentType>(row.TalentType));
}

void LearnFirstTalents(Player& player) {
    for (auto& tree : *player.Get<pb::S2CNotifyTalentInit>().mutable_info())
        for (const auto& row : Rows<TalentCSVData>())
            if (row.TalentType == tree.type() && row.PreTalent == 0) tree.add_id(row.ID);
}

const Feature kTalents([](Rules& rules) {
    rules.Newcomer(StartTalents);
    rules.Veteran(LearnFirstTalents);
});

} // namespace
} // namespace server
