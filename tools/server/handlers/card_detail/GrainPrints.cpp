/*
 * Puts grain prints into the holes of cards and takes them out, raises their level and star by
 * using up other prints, and locks them. Handlers reach a print through NeedPrint, whose result
 * refers straight into the bag, so a write to its state is kept. A print in a card is noted twice,
 * as the print's card id and as a box of the card, and Inlay and Unload must change both together.
 * Level and star depend on each other: the star sets the cap of the level, and the next star asks
 * for a level at that cap.
 */
#include "proto/grain_prints.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/GrainPrint.h"
#include "tables/system/Discrete.h"

namespace server {
namespace {

/// A grain print in the bag, with the row of its kind.
struct OwnedPrint {
    // A reference into the bag: even a const OwnedPrint can change the print, and it must not be
    // used once the item is taken away.
    pb::MsgGrainPrintInfo& state;
    const GrainPrintCSVDataInfo& kind;

    // Stars count from 1, so a print of star 2 reads the second entry.
    int LevelCap() const { return (*DiscreteCSVData::Instance().GRAIN_PRINT_LV_STAR_RELATION).at(state.star() - 1); }
    // Null when the table has no further level for this quality and position, which callers use as
    // the sign of the highest level.
    const GrainPrintLevelExpCSVDataInfo* NextLevel() const {
        return GrainPrintLevelExpCSVData::Instance().GetGrainPrintLvExpConf(kind.Quality, kind.Position,
                                                                            state.level() + 1);
    }
};

// The same code answers for an item that isn't in the bag and for one that is no grain print.
OwnedPrint NeedPrint(Player& player, std::int64_t uid, int code) {
    auto& item = Need(FindItem(player, uid), code);
    const auto& kind = Row<GrainPrintCSVData>(item.def_id(), code);
    return {*item.mutable_grainprint(), kind};
}

/// Takes the materials of a request out of the bag. `fits` sees each of them first.
void UseUpPrints(Player& player, const auto& request, const auto& response, const auto& fits) {
    // Each print is taken before the next is looked up, so one named twice fails the second time.
    // Locked prints, prints in a card and the print being raised are refused before `fits` is
    // asked, which lets `fits` add up experience as it goes.
    for (const std::int64_t uid : request.materials()) {
        const OwnedPrint material = NeedPrint(player, uid, response.GRAIN_PRINT_NOT_EXSIT);
        Require(!material.state.bind(), response.GRAIN_PRINT_IS_LOCKED);
        Require(material.state.card_id() == 0, response.GRAIN_PRINT_IS_INLAY);
        Require(uid != request.item_uid() && fits(material), response.MATERIAL_NOT_MATCH);
        TakeItems(player, uid, 1, response.MATERIAL_NOT_ENOUGH);
    }
}

// Positions count from 1 and box indexes from 0: position 3 is the box with index 2. A card has
// boxes just for its filled holes, so null means an empty hole.
pb::MsgGrainPrintBox* FilledHole(pb::MsgCardInfo& card, int position) {
    return position < 1 ? nullptr : Find(card.mutable_boxs(), &pb::MsgGrainPrintBox::index, position - 1);
}

void Inlay(Player& player, const pb::ReqInalyGrainPrint& request, pb::ResInalyGrainPrint& response) {
    auto& card = Need(FindCard(player, request.card_uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    const auto [print, kind] = NeedPrint(player, request.item_uid(), response.GRAIN_PRINT_NOT_EXSIT);
    // A print without an element fits a card of any element.
    const bool elementFits = kind.ele() == pb::NONE || kind.ele() == Row<CardCSVData>(card.def_id()).AtkElement();
    Require(kind.GPType == pb::GP_NORMAL && kind.Position == request.position() && elementFits,
            response.GRAIN_PRINT_NOT_MATCH);
    Require(!FilledHole(card, kind.Position), response.POSITION_IS_INLAY);

    // A print still in another card moves over: its old box goes, so that two cards don't hold it
    // at once.
    if (auto* previous = FindCard(player, print.card_id()))
        Erase(previous->mutable_boxs(), &pb::MsgGrainPrintBox::item_id, request.item_uid());
    auto& hole = *card.add_boxs();
    hole.set_index(kind.Position - 1);
    hole.set_item_id(request.item_uid());
    print.set_card_id(card.uid());
    response.set_card_uid(card.uid());
    response.set_item_uid(request.item_uid());
    response.set_position(kind.Position);
}

void Unload(Player& player, const pb::ReqUnloadGrainPrint& request, pb::ResUnloadGrainPrint& response) {
    auto& card = Need(FindCard(player, request.card_uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    // The id is copied, as the box it comes from is erased below.
    const std::int64_t uid = Need(FilledHole(card, request.position()), response.HAVE_NONE_GRAIN_PRINT).item_id();
    NeedPrint(player, uid, response.HAVE_NONE_GRAIN_PRINT).state.set_card_id(0);
    Erase(card.mutable_boxs(), &pb::MsgGrainPrintBox::item_id, uid);
    response.set_card_uid(card.uid());
    response.set_position(request.position());
}

void RaisePrintLevel(Player& player, const pb::ReqLevelUpGrainPrint& request, pb::ResLevelUpGrainPrint& response) {
    const OwnedPrint print = NeedPrint(player, request.item_uid(), response.GRAIN_PRINT_NOT_EXSIT);
    auto& state = print.state;
    // Two limits: the end of the level table, and the lower cap that a further star lifts.
    Require(print.NextLevel(), response.GRAIN_PRINT_LV_MAX);
    Require(state.level() < print.LevelCap(), response.GRAIN_PRINT_LV_LIMIT);
    int added = 0;
    UseUpPrints(player, request, response, [&added](const OwnedPrint& fodder) {
        added += fodder.kind.AddExp;
        return fodder.kind.GPType != pb::GP_STAR && fodder.kind.AddExp > 0;
    });
    Require(added > 0, response.MATERIAL_NOT_ENOUGH);
    // The gold follows the experience of the materials, including what is lost at the cap.
    Pay(player, Gold(added * Cut(*DiscreteCSVData::Instance().GRAIN_PRINT_LEVEL_UP_PARAM)), response.GOLD_NOT_ENOUGH);

    // Experience beyond the cap is lost.
    int exp = state.exp() + added;
    // Thresholds are totals, so nothing is subtracted on the way up. With 100 for level 2 and 250
    // for level 3, a print of level 1 with 80 + 200 = 280 reaches level 3 and keeps 280. If 3 is
    // the cap, it is set back to 250, which is below the next threshold and ends the loop.
    for (const auto* next = print.NextLevel(); next && exp >= next->Exp; next = print.NextLevel()) {
        state.set_level(next->Level);
        if (state.level() == print.LevelCap()) exp = next->Exp;
    }
    state.set_exp(exp);
    auto& push = player.Push<pb::S2CNotifyGPLevelExpChange>();
    push.set_item_uid(request.item_uid());
    push.set_level(state.level());
    push.set_exp(exp);
}

void RaisePrintStar(Player& player, const pb::ReqStarUpGrainPrint& request, pb::ResStarUpGrainPrint& response) {
    const OwnedPrint print = NeedPrint(player, request.item_uid(), response.GRAIN_PRINT_NOT_EXSIT);
    Require(print.state.star() < print.kind.MaxStar, response.GRAIN_PRINT_STAR_MAX);
    Require(print.state.level() == print.LevelCap(), response.GRAIN_PRINT_NOT_STAR_MATCH);
    const auto& cost = Row<GrainPrintStarLevelCSVData>(print.state.star(), response.GRAIN_PRINT_STAR_MAX);
    Require(request.materials_size() == cost.Num, response.MATERIAL_NOT_ENOUGH);
    // A print of the star type fits whatever its star and level; a normal one must match the row's
    // star and level exactly.
    UseUpPrints(player, request, response, [&cost](const OwnedPrint& material) {
        return material.kind.GPType == pb::GP_STAR ||
               (material.kind.GPType == pb::GP_NORMAL && material.state.star() == cost.MStarLv &&
                material.state.level() == cost.MLv);
    });
    Pay(player, Gold(cost.Gold), response.GOLD_NOT_ENOUGH);

    // Level and experience stay; the higher star lifts the cap, so RaisePrintLevel can go on.
    print.state.set_star(print.state.star() + 1);
    auto& push = player.Push<pb::S2CNotifyGPStarChange>();
    push.set_item_uid(request.item_uid());
    push.set_star(print.state.star());
}

void LockPrint(Player& player, const pb::ReqGrainPrintBind& request, pb::ResGrainPrintBind& response) {
    NeedPrint(player, request.item_uid(), response.GRAIN_PRINT_NOT_EXSIT).state.set_bind(request.bind());
    response.set_item_uid(request.item_uid());
    response.set_bind(request.bind());
}

const Feature kGrainPrints([](Rules& rules) {
    rules.Answer(Inlay);
    rules.Answer(Unload);
    rules.Answer(RaisePrintLevel);
    rules.Answer(RaisePrintStar);
    rules.Answer(LockPrint);
});

} // namespace
} // namespace server
