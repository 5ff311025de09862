/*
 * Registers the maze tables and derives from their rows the mazes of each layer, the ids of one
 * type of maze and a graph of boxes for each map.
 */
#include "tables/maze/Maze.h"

#include "engine/base/Log.h"

namespace game {

static const bool kMazeTables =
    RegisterTables<MarzeCSVData, MarzeMissionCSVData, MarzeMapCSVData, MarzeMapBoxCSVData>();

const OrderedMap<int, MarzeCSVData::Rows>& MarzeCSVData::LayerId2CsvInfoDic() const {
    return layers_.Get([this] {
        OrderedMap<int, Rows> layers;
        for (const auto& maze : mDataInfoList()) layers[maze.Layer].push_back(&maze);
        return layers;
    });
}

MarzeCSVData::Rows MarzeCSVData::GetMarzeInfosByLayerId(int layerId) const {
    const Rows* mazes = LayerId2CsvInfoDic().Find(layerId);
    return mazes ? *mazes : Rows();
}

std::set<int> MarzeCSVData::GetOnceMarzeIds() const {
    std::set<int> ids;
    for (const auto* maze : ofType_(pb::MARZE_TYPE_ONE)) ids.insert(maze->ID);
    return ids;
}

const MarzeMapBoxCSVData::Graph& MarzeMapBoxCSVData::GetCurMapInfos(int mapId) const {
    // The method returns a reference, so an unknown map needs an empty graph that outlives the
    // call.
    static const Graph kNone;
    const auto& graphs = graphs_.Get([this] {
        // Only an empty cell is made for each map here, however many boxes name it. Its graph is
        // built when that map is first asked for.
        std::map<int, Lazy<Graph>> unbuilt;
        for (const auto& box : mDataInfoList()) unbuilt.try_emplace(box.MapId);
        return unbuilt;
    });
    const auto found = graphs.find(mapId);
    if (found == graphs.end()) return kNone;

    return found->second.Get([&] {
        Graph graph;
        for (const auto* box : GetCurMapDataInfo(mapId)) {
            // A box without neighbours is logged but still joins the graph, with an empty list.
            if (box->PreIds().empty()) log::Error("配置有问题，相邻格子不应该位空");
            graph.push_back({box->ID, box->PreIds()});
        }
        return graph;
    });
}

} // namespace game
