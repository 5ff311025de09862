/*
 * Records which guides of the tutorial a player has completed, and has the tutorial finished for
 * veterans.
 */
#include "proto/guide.pb.h"
#include "server/Handler.h"

namespace server {
namespace {

void CompleteGuides(Player& player, const pb::ReqCompleteGuide& request, pb::ResCompleteGuide& response) {
    // A guide that is reported again is not stored twice.
    for (const int id : request.guide()) AddOnce(player.Get<pb::S2CNotifyPlayerGuideInit>().mutable_guides(), id);
    *response.mutable_guide() = request.guide();
}

const Feature kTutorial([](Rules& rules) {
    rules.Newcomer([](Player& player) { player.Get<pb::S2CNotifyPlayerGuideInit>(); });
    rules.Veteran(FinishTutorial);
    rules.Answer(CompleteGuides);
});

} // namespace
} // namespace server
