/*
 * Finds the way for a walk and shortens it to what the teams can do in one go. FindMazePath reads
 * only the graph: it spreads out from the start, notes parents for the boxes it meets, and follows
 * them back from the end. CutAtFirstStop works on the state of the map instead and knows nothing
 * of the graph.
 */
#include "maze/model/MazeRules.h"

#include <unordered_map>

namespace game {

namespace {

/// What the path search knows of a box. The parents are indices into the graph.
struct PathVisit {
    bool queued = false, expanded = false;
    size_t firstParent = 0, lastParent = 0;
};

bool StopsTheTeams(const MarzeBoxInfo& box) {
    if (!box.AllFuncComplete()) return true;
    // AllFuncComplete passes over portals and mystery shops, so they are asked for here. They stop
    // the teams until the box is explored.
    return !box.Explored &&
           (box.ContainFuncType(pb::MARZE_FUNC_PORTAL) || box.ContainFuncType(pb::MARZE_FUNC_MYSTERY_SHOP));
}

} // namespace

std::vector<int> FindMazePath(const MarzeMapBoxCSVData::Graph& graph, int start, int end) {
    std::unordered_map<int, size_t> indexOf(graph.size());
    for (size_t index = 0; index < graph.size(); ++index) indexOf.try_emplace(graph[index].ChequerID, index);
    // Checked before operator[] is used below, which would insert an unknown id with index 0.
    if (!indexOf.contains(start) || !indexOf.contains(end)) return {};
    const size_t from = indexOf[start], to = indexOf[end];

    std::vector<PathVisit> visits(graph.size());
    std::vector<size_t> queue{from};
    visits[from].queued = true;
    for (size_t head = 0; head < queue.size() && queue[head] != to; ++head) {
        const size_t box = queue[head];
        // Set before the neighbours are visited. A box takes no new parent once it is expanded, so
        // its parents were expanded earlier than itself, and the way back can't run in circles.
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
        // If 1 leads to 2 and 3, and both lead to 4, then 4 has the first parent 2 and the last
        // parent 3. The path has one entry, so the last is taken: 1, 3, 4. The next step takes a
        // first parent.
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
    // The stop itself stays in the path: 1, 3, 4 with a stop at 3 becomes 1, 3. The starting box
    // counts as well.
    if (stop != path.end()) path.erase(stop + 1, path.end());
    return path;
}

} // namespace game
