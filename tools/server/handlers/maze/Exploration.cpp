/*
 * Reads and changes the state of a running maze exploration, which lives inside the player's
 * log-in message. The lookups refuse with the caller's code when the map, box or team state is
 * missing, while the changes write to the map and push what they wrote. FinishFunc drives the
 * progress: taking a function off a box makes CountMazeProgress recount, and enough completed
 * boxes unlock the mazes that follow. The changes reach the map without a check, so a caller goes
 * through MazeMap or has_map() first.
 */
#include "server/handlers/maze/Exploration.h"

namespace server {

namespace {

// mutable_map() creates the map when it is absent, and has_map() would then report an exploration
// that was not started. Call this only once a map is known to exist.
pb::MsgMarzeMapInfo& RunningMap(Player& player) { return *Mazes(player).mutable_map(); }

void UnlockMazesAfter(Player& player, const MarzeCSVDataInfo& maze) {
    auto* held = Mazes(player).mutable_marzes();
    for (const auto& next : Rows<MarzeCSVData>()) {
        // A maze already held is skipped, so passing the threshold again with a further box adds
        // nothing twice.
        if (next.PreId != maze.ID || Find(held, &pb::MsgMarzeInfo::marze_id, next.ID)) continue;
        held->Add()->set_marze_id(next.ID);
        *player.PushAfter<pb::S2CNotifyAddMarzeInfo>().mutable_marze_info() = *held->rbegin();
    }
}

} // namespace

pb::MsgMarzeMapInfo& MazeMap(Player& player, int code) {
    Require(Mazes(player).has_map(), code);
    return RunningMap(player);
}

pb::MsgMarzeBoxInfo& MazeBox(Player& player, int boxId, int code) {
    return Need(Find(MazeMap(player, code).mutable_boxes(), &pb::MsgMarzeBoxInfo::box_id, boxId), code);
}

pb::MsgMarzeBoxInfo& CurrentMazeBox(Player& player, int code) {
    return MazeBox(player, MazeMap(player, code).cur_box_id(), code);
}

pb::MsgMarzeGroupInfo* FindMazeTeam(Player& player, int index) {
    return Find(Mazes(player).mutable_group(), &pb::MsgMarzeGroupInfo::index, index);
}

pb::MsgMarzeGroupAttributeInfo& MazeTeamState(Player& player, int index, int code) {
    return Need(Find(MazeMap(player, code).mutable_group_attrs(), &pb::MsgMarzeGroupAttributeInfo::index, index), code);
}

List<pb::MsgMarzeCampLikingReward>* PendingMazeLiking(Player& player) {
    return player.Kept<pb::ResBalanceExploreMarze>("maze.liking").mutable_liking_reward();
}

const MarzeBoxFuncitionCSVDataInfo* FuncOf(const pb::MsgMarzeBoxInfo& box, pb::MarzeBoxFuncType type) {
    for (const int id : box.func_id())
        if (const auto& func = Row<MarzeBoxFuncitionCSVData>(id); func.Type == type) return &func;
    return nullptr;
}

bool IsComplete(const pb::MsgMarzeBoxInfo& box) {
    // all_of holds for an empty list, so a box without functions is complete as well.
    return std::ranges::all_of(box.func_id(), [](int id) {
        const int type = Row<MarzeBoxFuncitionCSVData>(id).Type;
        return type == pb::MARZE_FUNC_PORTAL || type == pb::MARZE_FUNC_MYSTERY_SHOP;
    });
}

bool DoorIsOpen(Player& player, const pb::MsgMarzeBoxInfo& box) {
    const auto* door = FuncOf(box, pb::MARZE_FUNC_DOOR);
    return !door || std::ranges::all_of(door->GetDoorEventBoxs(), [&](int id) {
        const auto* opener = Find(RunningMap(player).mutable_boxes(), &pb::MsgMarzeBoxInfo::box_id, id);
        // An opener that is not on the map cannot hold the door shut. One that is there must be
        // explored too, since an untouched box without functions already counts as complete.
        return !opener || (opener->explored() && IsComplete(*opener));
    });
}

void FinishFunc(Player& player, pb::MsgMarzeBoxInfo& box, const MarzeBoxFuncitionCSVDataInfo& func) {
    auto& left = *box.mutable_func_id();
    left.erase(std::remove(left.begin(), left.end(), func.ID), left.end());
    auto& push = player.PushAfter<pb::S2CNotifyMarzeRemoveBoxFunc>();
    push.set_box_id(box.box_id());
    push.add_func_id(func.ID);
    CountMazeProgress(player);
}

void CountMazeProgress(Player& player) {
    const auto& maze = Row<MarzeCSVData>(Mazes(player).explore_marze_id());
    const auto& boxes = RunningMap(player).boxes();
    const auto isCleared = [](const auto& box) { return box.explored() && IsComplete(box); };
    // The box on which the teams start does not count.
    const int completed = static_cast<int>(std::ranges::count_if(boxes, isCleared)) - 1;

    auto& info = *Find(Mazes(player).mutable_marzes(), &pb::MsgMarzeInfo::marze_id, maze.ID);
    // An unchanged count ends here, before the unlock test, so a recount repeats no push.
    if (completed == info.current_complete_box_count()) return;
    info.set_current_complete_box_count(completed);
    *player.PushAfter<pb::S2CNotifyMarzeInfoChange>().mutable_marze_info() = info;
    // ExplorePercent is in parts of 10000, and the start box is left out on both sides. With 21
    // boxes and 8000, 16 completed boxes give 160000 against 8000 * 20 = 160000, which is enough.
    if (completed * 10000 >= maze.ExplorePercent * (boxes.size() - 1)) UnlockMazesAfter(player, maze);
}

void AddMorale(Player& player, int change) {
    auto& map = RunningMap(player);
    map.set_morale(std::min(map.morale() + change, Setting("MARZE_SINGLE_GROUP_MAX_MORALE")));
    player.Push<pb::S2CNotifyMarzeMoraleChange>().set_morale(map.morale());
}

void SetTeamHealth(Player& player, pb::MsgMarzeGroupAttributeInfo& team, std::int64_t health) {
    team.set_hp(static_cast<int>(std::clamp<std::int64_t>(health, 0, kFullTeamHealth)));
    *player.Push<pb::S2CNotifyMarzeGroupAttrChange>().mutable_group() = team;
}

void AddMazeBuff(Player& player, int buffId) {
    auto* buffs = RunningMap(player).mutable_buff();
    const int turns = Row<MarzeBuffCSVData>(buffId).Count;
    if (auto* active = Find(buffs, &pb::MsgMarzeBuff::buff_id, buffId)) {
        // Getting an active buff again prolongs it: 2 turns left and a Count of 3 make 5.
        active->set_turn(active->turn() + turns);
        *player.Push<pb::S2CNotifyMarzeBuffChange>().add_buff() = *active;
        return;
    }
    auto& buff = *buffs->Add();
    buff.set_buff_id(buffId);
    buff.set_turn(turns);
    *player.Push<pb::S2CNotifyMarzeBuffAdd>().mutable_buff() = buff;
}

void Gather(Player& player, const std::optional<Resource>& reward) {
    Resource kept = reward.value_or(Resource()), items;
    // The exchange empties the maze items in kept, so they are granted now and not added to the
    // pending reward a second time.
    items.marzeItems = std::exchange(kept.marzeItems, {});
    Grant(player, items);
    auto& all = *RunningMap(player).mutable_reward();
    all = ToMessage(ToResource(all).Merge(kept));
    *player.Push<pb::S2CNotifyAddMarzeReward>().mutable_reward() = ToMessage(kept);
}

} // namespace server
