/*
 * Builds the map of an exploration from the server's record and works out which boxes can be
 * entered. A box is cleared when it is explored and none of its functions blocks the way, and a
 * cleared box opens its neighbours. The constructor finds the open boxes for the whole map, and
 * OpenNeighbours later adds to them in `canPassBoxs` as boxes are cleared.
 */
#include "maze/model/MarzeMap.h"

#include "tables/maze/Maze.h"

namespace game {
namespace {

const MarzeBoxFuncitionCSVDataInfo* BoxFuncRow(int funcId) {
    return MarzeBoxFuncitionCSVData::Instance().Lookup(funcId);
}

// Read in both directions: IsInReach looks from a box to those that open it, OpenNeighbours from a
// cleared box to those it opens. Both agree only if two neighbours list each other.
Ints NeighboursOf(int boxId) {
    const auto* row = MarzeMapBoxCSVData::Instance().getInfoByID(boxId);
    return row ? row->PreIds() : Ints();
}

bool IsCleared(const MarzeBoxInfo& box) { return box.Explored && box.AllFuncComplete(); }

MarzeBoxInfo BoxFrom(const pb::MsgMarzeBoxInfo& record) {
    MarzeBoxInfo box;
    box.BoxId = record.box_id();
    box.FuncIds.assign(record.func_id().begin(), record.func_id().end());
    box.Explored = record.explored();
    box.SelectBuffIds.assign(record.buff_id().begin(), record.buff_id().end());
    for (const auto& goods : record.goods())
        box.MysteryGoods.push_back({goods.goods_id(), std::max(goods.buy_count(), 0)});
    if (record.has_camp()) box.Camp = MarzeCamp::From(record.camp());
    box.MonsterReduce = record.monster_reduce();
    return box;
}

} // namespace

bool CheckMarzeTeamIndex(int index) {
    const bool valid = index >= 0 && index < kMarzeTeams;
    if (!valid) log::Error("There is no maze team {}", index);
    return valid;
}

// A limit below 1 counts as 1, so with a LimitBuy of 0 a single purchase sells the goods out.
// Goods without a row can't be bought at all.
bool MysteryGoods::SaleOut() const {
    const auto* row = MarzeShopGoodsCSVData::Instance().getInfoByID(GoodsId);
    return !row || BuyCount >= std::max(row->LimitBuy, 1);
}

MarzeCamp MarzeCamp::From(const pb::MsgMarzeCamp& record) {
    MarzeCamp camp;
    camp.LeftCount = record.count();
    for (const auto& offer : record.dialogues())
        camp.Dialogues[offer.card_id()].assign(offer.dialogue_id().begin(), offer.dialogue_id().end());
    return camp;
}

const MarzeBoxFuncitionCSVDataInfo* MarzeBoxInfo::FindFunc(pb::MarzeBoxFuncType type) const {
    for (const int id : FuncIds)
        if (const auto* func = BoxFuncRow(id); func && func->Type == type) return func;
    return nullptr;
}

// Portals and shops stay usable and don't block the way, nor does an id without a row. A box
// without functions is complete.
bool MarzeBoxInfo::AllFuncComplete() const {
    return std::ranges::all_of(FuncIds, [](int id) {
        const auto* func = BoxFuncRow(id);
        return !func || func->Type == pb::MARZE_FUNC_PORTAL || func->Type == pb::MARZE_FUNC_MYSTERY_SHOP;
    });
}

// A portal is returned only when it is the sole function. Beside others it is passed over, so two
// portals give null.
const MarzeBoxFuncitionCSVDataInfo* MarzeBoxInfo::GetBoxFunc() const {
    if (FuncIds.size() == 1) return BoxFuncRow(FuncIds.front());
    for (const int id : FuncIds)
        if (const auto* func = BoxFuncRow(id); func && func->Type != pb::MARZE_FUNC_PORTAL) return func;
    return nullptr;
}

MarzeMap::MarzeMap(const pb::MsgMarzeMapInfo& record)
    : CurBoxId(record.cur_box_id()), Morale(record.morale()), ReviveCount(record.revive_count()) {
    for (const auto& box : record.boxes()) Boxs[box.box_id()] = BoxFrom(box);
    Reward.Merge(record.reward());
    for (const auto& attributes : record.group_attrs()) SetGroupAttribute(attributes);
    for (const auto& buff : record.buff()) Buffs.push_back({buff.buff_id(), buff.turn()});

    // Needs a loop of its own after all boxes are stored, since IsInReach looks up neighbours that
    // may come later in the record.
    for (const auto& [id, box] : Boxs)
        if (IsInReach(box)) canPassBoxs.insert(id);
}

bool MarzeMap::IsInReach(const MarzeBoxInfo& box) const {
    return box.Explored || std::ranges::any_of(NeighboursOf(box.BoxId), [this](int id) {
               const MarzeBoxInfo* neighbour = Boxs.Find(id);
               return neighbour && IsCleared(*neighbour);
           });
}

// True without a door. An opener that this map lacks doesn't keep the door shut.
bool MarzeMap::DoorEventComplete(const MarzeBoxInfo& box) const {
    const auto* door = box.FindFunc(pb::MARZE_FUNC_DOOR);
    return !door || std::ranges::all_of(door->GetDoorEventBoxs(), [this](int id) {
        const MarzeBoxInfo* opener = Boxs.Find(id);
        return !opener || IsCleared(*opener);
    });
}

std::vector<int> MarzeMap::OpenNeighbours(const MarzeBoxInfo& box) {
    std::vector<int> opened;
    if (!box.AllFuncComplete()) return opened;
    // The insertion succeeds only for a box that wasn't open yet, so a second call for the same
    // box returns nothing.
    for (const int id : NeighboursOf(box.BoxId))
        if (Boxs.Contains(id) && canPassBoxs.insert(id).second) opened.push_back(id);
    return opened;
}

void MarzeMap::SetGroupAttribute(const pb::MsgMarzeGroupAttributeInfo& record) {
    if (CheckMarzeTeamIndex(record.index())) groupAttrs[record.index()] = {record.hp(), record.ap()};
}

} // namespace game
