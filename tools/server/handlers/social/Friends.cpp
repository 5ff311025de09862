#include "proto/friends.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"

namespace server {
namespace {

/// Five friends, of whom every other has sent a gift, two who ask to be, and one who is blocked.
void MakeFriends(Player& player) {
    auto& lists = player.Get<pb::S2CNotifyFriendInit>();
    const auto& people = MadeUpPeople();
    for (const size_t index : {0, 1, 2, 5, 6}) {
        auto& entry = Describe(people.at(index), lists.add_friends());
        entry.set_recieved(index % 2 == 0);
        entry.set_send(true);
    }
    for (const size_t index : {7, 8}) Describe(people.at(index), lists.add_checks());
    Describe(people.back(), lists.add_blacks());
}

const Feature kFriends([](Rules& rules) {
    rules.Newcomer([](Player& player) { player.Get<pb::S2CNotifyFriendInit>(); });
    rules.Veteran(MakeFriends);
});

} // namespace
} // namespace server
