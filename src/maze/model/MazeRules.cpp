#include "maze/model/MazeRules.h"

#include <unordered_map>

#include "roles/model/Group.h"

namespace game {

namespace {

/// What the path search knows of a box. The parents are indices into the graph.
struct PathVisit {
    bool queued = false, expanded = false;
    size_t firstParent = 0, lastParent = 0;
};

bool StopsTheTeams(const MarzeBoxInfo& box) {
    if (!box.AllFuncComplete()) return true;
    return !box.Explored &&
           (box.ContainFuncType(pb::MARZE_FUNC_PORTAL) || box.ContainFuncType(pb::MARZE_FUNC_MYSTERY_SHOP));
}

} // namespace

float Share(double part, double whole) { return whole > 0 ? static_cast<float>(part / whole) : 0; }

float ExploredShare(const MarzeCSVDataInfo& maze, int completedBoxes) {
    const auto boxes = std::ssize(MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(maze.MapId));
    return Share(completedBoxes, static_cast<double>(boxes - 1));
}

std::vector<int> FindMazePath(const MarzeMapBoxCSVData::Graph& graph, int start, int end) {
    std::unordered_map<int, size_t> indexOf(graph.size());
    for (size_t index = 0; index < graph.size(); ++index) indexOf.try_emplace(graph[index].ChequerID, index);
    if (!indexOf.contains(start) || !indexOf.contains(end)) return {};
    const size_t from = indexOf[start], to = indexOf[end];

    std::vector<PathVisit> visits(graph.size());
    std::vector<size_t> queue{from};
    visits[from].queued = true;
    for (size_t head = 0; head < queue.size() && queue[head] != to; ++head) {
        const size_t box = queue[head];
        visits[box].expanded = true;
        for (const int id : graph[box].ChildChequerIds) {
            const auto found = indexOf.find(id);
            if (found == indexOf.end() || visits[found->second].expanded) continue;
            PathVisit& neighbour = visits[found->second];
            neighbour.lastParent = box;
            if (std::exchange(neighbour.queued, true)) continue;
            neighbour.firstParent = box;
            queue.push_back(found->second);
        }
    }
    if (!visits[to].queued) return {};

    std::vector<int> path{end};
    for (size_t box = to; box != from;) {
        box = path.size() % 2 == 1 ? visits[box].lastParent : visits[box].firstParent;
        path.push_back(graph[box].ChequerID);
    }
    std::ranges::reverse(path);
    return path;
}

std::vector<int> CutAtFirstStop(const MarzeMap& map, std::vector<int> path) {
    const auto stop = std::ranges::find_if(path, [&](int id) {
        const MarzeBoxInfo* box = map.Boxs.Find(id);
        return box && StopsTheTeams(*box);
    });
    if (stop != path.end()) path.erase(stop + 1, path.end());
    return path;
}

bool IsInReach(const MarzeMap& map, const MarzeBoxInfo& box) {
    if (box.Explored) return true;
    const auto* row = MarzeMapBoxCSVData::Instance().Lookup(box.BoxId);
    return row && std::ranges::any_of(row->PreIds(), [&](int id) {
        const MarzeBoxInfo* neighbour = map.Boxs.Find(id);
        return neighbour && neighbour->Explored && neighbour->AllFuncComplete();
    });
}

int MoralePenalty(const std::vector<MoraleBand>& bands, int morale) {
    const std::int64_t depth = std::abs(std::int64_t{morale});
    for (const MoraleBand& band : bands) {
        if (morale >= band.threshold) break;
        if (band.nextThreshold == MoraleBand::kNoEnd || (depth > band.threshold && depth <= band.nextThreshold))
            return band.value;
    }
    return 0;
}

int StartingMorale(int cards) {
    const auto& constants = DiscreteCSVData::Instance();
    const int bonus = *constants.MARZE_SINGLE_CARD_MORALE * std::max(cards - IGroup::kPositions, 0);
    return std::min(*constants.MARZE_INIT_MORALE + bonus, *constants.MARZE_SINGLE_GROUP_MAX_MORALE);
}

int ReviveCost(const Ints& costs, int revivals) {
    return costs.empty() ? 0 : costs[std::clamp(revivals, 0, static_cast<int>(costs.size()) - 1)];
}

} // namespace game
