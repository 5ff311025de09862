// Walking through a maze, and all that its boxes hold except fights.
#include "server/handlers/maze/Exploration.h"
#include "tables/shop/Shops.h"

namespace server {

namespace {

// TalkAtCamp counts this down and finishes the camp at zero.
constexpr int kTalksAtACamp = 2;

/// The table ids of the cards of both teams.
std::set<int> CardsInTheMaze(Player& player) {
    // A set, because the same kind of card may stand in both teams and should count once.
    // Positions whose uid leads to no card are passed over.
    std::set<int> kinds;
    for (const auto& team : Mazes(player).group())
        for (const auto uid : team.card_uids())
            if (const auto* card = FindCard(player, uid)) kinds.insert(card->def_id());
    return kinds;
}

void OpenMazeChest(Player& player, int chestId) {
    const auto& chest = Row<MarzeChestCSVData>(chestId);
    // A RandomDrop that is not a number is rolled as drop 0. The fixed part is merged in, so the
    // client sees one reward for the chest.
    const auto reward = RollDrop(player, ParseNumber<int>(chest.RandomDrop).value_or(0))
                            .Merge(MiscUtil::ParseResource(chest.FixedDrop));
    Gather(player, reward);
    *player.PushAfter<pb::S2CNotifyMarzeChestRewardView>().mutable_reward() = ToMessage(reward);
    Report(player, pb::OPEN_MARZE_CHEAST_COUNT_HISTORY);
}

// The offer is stored in the box, where ChooseMazeBuff checks the choice against it. The function
// stays unfinished until then.
void OfferBuffs(Player& player, pb::MsgMarzeBoxInfo& box, const Ints& buffIds) {
    box.mutable_buff_id()->Add(buffIds.begin(), buffIds.end());
    auto& push = player.Push<pb::S2CNotifyMarzeBuffSelectBuff>();
    push.set_box_id(box.box_id());
    *push.mutable_buff_id() = box.buff_id();
}

// Each of the goods starts with a purchase count of 0, which BuyFromTrader raises. Neither of them
// finishes the function.
void OfferGoods(Player& player, pb::MsgMarzeBoxInfo& box, const Ints& goodsIds) {
    for (const int id : goodsIds) box.add_goods()->set_goods_id(id);
    auto& push = player.Push<pb::S2CNotifyMarzeMyteryShop>();
    push.set_box_id(box.box_id());
    *push.mutable_goods() = box.goods();
}

void PitchCamp(Player& player, pb::MsgMarzeBoxInfo& box) {
    auto& camp = *box.mutable_camp();
    camp.set_count(kTalksAtACamp);
    // One offer for each kind of card, with all dialogues that the table has for it. A card
    // without dialogues still gets an entry: it cannot be chosen to talk, but it gains liking as a
    // listener.
    for (const int cardId : CardsInTheMaze(player)) {
        auto& offer = *camp.add_dialogues();
        offer.set_card_id(cardId);
        for (const auto& row : Rows<MarzeCampCardDialogueCSVData>())
            if (row.CardId == cardId) offer.add_dialogue_id(row.ID);
    }
    auto& push = player.Push<pb::S2CNotifyMarzeCamp>();
    push.set_box_id(box.box_id());
    *push.mutable_camp() = camp;
}

/// What happens when the teams first stand on a box.
void Discover(Player& player, pb::MsgMarzeBoxInfo& box) {
    // WalkToBox skips explored boxes, so setting this is what keeps chests and traps from working
    // a second time.
    box.set_explored(true);
    // Loops over a copy of the ids, so that it is not disturbed if FinishFunc changes the box.
    for (const int id : Ints(box.func_id().begin(), box.func_id().end())) {
        const auto& func = Row<MarzeBoxFuncitionCSVData>(id);
        switch (func.Type) {
            case pb::MARZE_FUNC_CHEST:
                for (const int chest : *func.Params) OpenMazeChest(player, chest);
                FinishFunc(player, box, func);
                break;
            case pb::MARZE_FUNC_TRAP:
                // The table holds the loss as a positive number: 5 takes 5 morale away. The trap
                // then goes on into the next case, which applies its buffs and finishes it.
                AddMorale(player, -func.Morale);
                Report(player, pb::TRIGGER_MARZE_TRAP_COUNT_HISTORY);
                [[fallthrough]];
            case pb::MARZE_FUNC_BUFF:
                for (const int buff : *func.Params) AddMazeBuff(player, buff);
                FinishFunc(player, box, func);
                break;
            case pb::MARZE_FUNC_SELECT_BUFF:
                OfferBuffs(player, box, *func.Params);
                break;
            case pb::MARZE_FUNC_CAMP:
                // Without anybody to talk to, a camp would hold the teams for ever.
                CardsInTheMaze(player).empty() ? FinishFunc(player, box, func) : PitchCamp(player, box);
                break;
            case pb::MARZE_FUNC_MYSTERY_SHOP:
                OfferGoods(player, box, *func.Params);
                break;
            // Other functions do nothing on arrival. A door, for instance, waits for
            // UnlockMazeDoor.
            default:
                break;
        }
    }
}

void WalkToBox(Player& player, const pb::ReqMarzeMoveToBox& request, pb::ResMarzeMoveToBox& response) {
    auto& map = MazeMap(player, response.BOX_MAP_NOT_CORRECT);
    const auto& line = request.box_line();
    // The route includes the box where the teams stand: from 3 to 7 by way of 4 it is 3, 4, 7. The
    // size is tested first, since an empty route has no first element to read.
    Require(line.size() > 1 && line[0] == map.cur_box_id() && *line.rbegin() == request.box_id(),
            response.BOX_LINE_ERROR);
    // Every step is checked against the position that the step before has set. In the route 3, 4,
    // 7 the second pass looks for 7 among the PreIds of box 4.
    for (int step = 1; step < line.size(); ++step) {
        const auto& row = Row<MarzeMapBoxCSVData>(line[step], response.BOX_CONF_NOT_EXSIT);
        auto& box = MazeBox(player, row.ID, response.BOX_MAP_NOT_CORRECT);
        // Has to be asked again at each step: discovering the last box may have left a choice or a
        // camp open, and the route must not run on past it.
        Require(IsComplete(CurrentMazeBox(player, response.BOX_MAP_NOT_CORRECT)), response.CURRENT_BOX_NOT_COMPLETE);
        Require(Holds(Row<MarzeMapBoxCSVData>(map.cur_box_id()).PreIds(), row.ID), response.BOX_LINE_ERROR);
        Require(DoorIsOpen(player, box), response.PARENT_BOX_NOT_OPEN);
        map.set_cur_box_id(row.ID);
        // Charged on each entry, even to a box that is already explored.
        AddMorale(player, -row.Morale);
        if (!box.explored()) Discover(player, box);
    }
    CountMazeProgress(player);
    response.set_box_id(map.cur_box_id());
}

void JumpToPortal(Player& player, const pb::ReqMarzeTransferTo& request, pb::ResMarzeTransferTo& response) {
    const auto& box = MazeBox(player, request.box_id(), response.MARZE_BOX_NOT_EXSIT);
    const auto& current = CurrentMazeBox(player, response.MARZE_BOX_NOT_EXSIT);
    // Compares addresses, so both look-ups have to return the box in the stored map and not a
    // copy.
    Require(&box != &current, response.CANNOUT_JUMP_TO_SELF);
    Require(box.explored(), response.MARZE_BOX_NOT_OPEN);
    Require(FuncOf(box, pb::MARZE_FUNC_PORTAL), response.MARZE_BOT_HAS_NONE_PORTAL);
    // The target needs the portal; the box being left only has to be complete. The target was
    // explored before, so nothing is discovered on arrival.
    Require(IsComplete(current), response.MARZE_FUNC_NOT_COMPLETE_ALL);
    Mazes(player).mutable_map()->set_cur_box_id(box.box_id());
    AddMorale(player, -Setting("MARZE_PORTAL_JUMP_CONSUME"));
    response.set_box_id(box.box_id());
}

void UnlockMazeDoor(Player& player, const pb::ReqUnlockDoorFunc& request, pb::ResUnlockDoorFunc& response) {
    // The box comes from the request, so a door can be unlocked without standing on it. Buffs,
    // goods and camps need the teams on the box.
    auto& box = MazeBox(player, request.box_id(), response.BOX_NOT_EXSIT);
    const auto& door = Need(FuncOf(box, pb::MARZE_FUNC_DOOR), response.CURBOX_NOT_EXSIT_DOOR);
    Require(box.explored() && DoorIsOpen(player, box), response.CANNOUT_UNLOCK_DOOR);
    FinishFunc(player, box, door);
}

void ChooseMazeBuff(Player& player, const pb::ReqMarzeSelectBuff& request, pb::ResMarzeSelectBuff& response) {
    auto& box = CurrentMazeBox(player, response.BOX_NOT_EXSIT);
    const auto& choice = Need(FuncOf(box, pb::MARZE_FUNC_SELECT_BUFF), response.BOX_HAVE_NONE_SELECT_BUFF);
    Require(Holds(box.buff_id(), request.buff_id()), response.BUFF_CONF_NOT_EXSIT);
    // Emptying the offer also stops a repeated request, which then fails the test above.
    box.clear_buff_id();
    AddMazeBuff(player, request.buff_id());
    FinishFunc(player, box, choice);
    response.set_box_id(box.box_id());
    response.set_buff_id(request.buff_id());
}

void BuyFromTrader(Player& player, const pb::ReqBuyMyteryGoods& request, pb::ResBuyMyteryGoods& response) {
    auto& box = CurrentMazeBox(player, response.MARZE_BOT_HAS_NONE_SHOP);
    Require(FuncOf(box, pb::MARZE_FUNC_MYSTERY_SHOP), response.MARZE_BOT_HAS_NONE_SHOP);
    // Each id buys one piece. The same id twice buys two, and the limit is tested for each.
    for (const int id : request.goods_id()) {
        const auto& row = Row<MarzeShopGoodsCSVData>(id, response.GOODS_CONF_NOT_EXSIT);
        auto& goods = Need(Find(box.mutable_goods(), &pb::MsgMysteryShopGoods::goods_id, id), response.GOODS_NOT_EXSIT);
        // A limit of 0 or less still allows one purchase. With a limit of 3, the counts 0, 1 and 2
        // pass.
        Require(goods.buy_count() < std::max(row.LimitBuy, 1), response.GOODS_SELL_OUT);
        Pay(player, row.Consumes(), response.MONEY_NOT_ENOUGH);
        Grant(player, row.Resources());
        goods.set_buy_count(goods.buy_count() + 1);
        *response.add_goods() = goods;
        Report(player, pb::BUY_MARZE_SHOP_COUNT_HISTORY);
    }
    response.set_box_id(box.box_id());
}

void ChatWithTrader(Player& player, const pb::C2SNotifyMysteryTraderCount&) {
    constexpr int kLikingOfAChat = 10;
    const int liking = Amount(player, pb::SPECIAL_MYSTERY_TRADER_LIKING) + kLikingOfAChat;
    int level = 1;
    // The last row reached wins, so the rows must be in rising order of Exp. With 0, 50 and 120, a
    // liking of 60 gives the level of the second row. If no row is reached, the level is 1.
    for (const auto& row : Rows<MysteryTraderLevelExpCSVData>())
        if (row.Exp <= liking) level = row.Level;
    Profile(player).set_mystery_trader(level);

    // This push goes first, because the client works out the gain from the amount that it had.
    auto& push = player.Push<pb::S2CNotifyMysteryTraderLikingChange>();
    push.set_liking_lv(level);
    push.set_liking_val(liking);
    SetAmount(player, pb::SPECIAL_MYSTERY_TRADER_LIKING, liking);
}

/// The last row of MarzeCamp that the liking of this card reaches, or the first.
const MarzeCampCSVDataInfo& CampRowFor(Player& player, int cardId) {
    const auto rows = Rows<MarzeCampCSVData>();
    const auto* liking = FindLiking(player, cardId);
    // A card without a liking entry keeps this first row, so the table must not be empty.
    const auto* reached = &rows.front();
    for (const auto& row : rows)
        if (liking && row.TeamLikingLv <= liking->liking_lv()) reached = &row;
    return *reached;
}

// Adds up by card, so several talks leave one entry for each. A new entry starts from 0 points. It
// serves both the response and the pending gains.
void NoteLiking(List<pb::MsgMarzeCampLikingReward>* gains, int cardId, int points) {
    auto* gain = Find(gains, &pb::MsgMarzeCampLikingReward::card_id, cardId);
    if (!gain) gain = gains->Add();
    gain->set_card_id(cardId);
    gain->set_liking_val(gain->liking_val() + points);
}

void TalkAtCamp(Player& player, const pb::ReqMarzeCampDialogueFinish& request,
                pb::ResMarzeCampDialogueFinish& response) {
    auto& box = CurrentMazeBox(player, response.BOX_NOT_EXSIT);
    const auto& func = Need(FuncOf(box, pb::MARZE_FUNC_CAMP), response.CURBOX_NOT_EXSIT_CAMP);
    auto& camp = *box.mutable_camp();
    const auto* offer = Find(camp.mutable_dialogues(), &pb::MsgMarzeCampDialogue::card_id, request.card_id());
    Require(offer && Holds(offer->dialogue_id(), request.dialogue_id()), response.CARD_NOT_EXSIT_THE_DIALOGUE);

    const auto& gives = CampRowFor(player, request.card_id());
    for (const auto& listener : camp.dialogues()) {
        // The offer points into the same list as the loop, so equal addresses mean the card that
        // talks. With values of 10 and 4, it gains 10 and each of the others 4.
        const int points = &listener == offer ? gives.LikingVal : gives.OtherLikingVal;
        NoteLiking(response.mutable_reward(), listener.card_id(), points);
        // Cards do not receive these points yet: SettleExploration pays them out, and giving up
        // loses them.
        NoteLiking(PendingMazeLiking(player), listener.card_id(), points);
    }
    AddMorale(player, gives.Morale);
    Report(player, pb::COMPLETE_MARZE_DIALOGUE_COUNT_HISTORY);
    camp.set_count(camp.count() - 1);
    response.set_morale(gives.Morale);
    // Read before the camp is cleared below, because the reference is of no use afterwards.
    response.set_count(camp.count());
    response.set_box_id(box.box_id());
    response.set_card_id(request.card_id());
    // The first talk leaves 1 and returns here. The second leaves 0, clears the camp and finishes
    // the function.
    if (camp.count() > 0) return;
    box.clear_camp();
    FinishFunc(player, box, func);
}

const Feature kMazeBoxes([](Rules& rules) {
    rules.Answer(WalkToBox);
    rules.Answer(JumpToPortal);
    rules.Answer(UnlockMazeDoor);
    rules.Answer(ChooseMazeBuff);
    rules.Answer(BuyFromTrader);
    rules.Hear(ChatWithTrader);
    rules.Answer(TalkAtCamp);
});

} // namespace

} // namespace server
