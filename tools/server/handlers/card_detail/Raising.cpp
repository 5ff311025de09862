// Raising a card by its level, its break-throughs and its skills; its lock and its skin.
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/Skill.h"

namespace server {
namespace {

/// Uses the card up, with the gold that this costs, and returns its experience.
int FeedCard(Player& player, std::int64_t uid) {
    using Answer = pb::ResStrengthenCard;
    // Kind and level are read before the card is removed; `worth` belongs to the table and
    // outlives it.
    const auto& fodder = Need(FindCard(player, uid), Answer::STRENTHEN_CARD_NOT_EXSIT);
    Require(!fodder.locked(), Answer::CARD_IS_LOCKED);
    Require(Row<CardCSVData>(fodder.def_id()).CardType != pb::CARD_TYPE_FETTERS, Answer::STRENTHEN_CARD_TYPE_ERR);
    // The row is found by kind and level together, so gold and experience depend on how far the
    // fodder was raised.
    const auto& worth = Row<CardLevelAttributeCSVData>(CompositeKey(fodder.def_id(), fodder.level()),
                                                       Answer::STRENTHEN_CONFIG_NOT_EXSIT);
    Pay(player, Gold(worth.Money), Answer::STRENTHEN_CARD_GOLD_NOT_ENOUGH);
    RemoveCard(player, uid);
    return worth.Exp;
}

// Feeds cards to another and then turns the experience into levels. The sum is cut at what the
// highest level needs: if that is 1000, a card with 900 that is fed 300 ends at 1000.
void StrengthenCard(Player& player, const pb::ReqStrengthenCard& request, pb::ResStrengthenCard& response) {
    auto& card = Need(FindCard(player, request.uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    const int highest = Rows<CardLevelExpCSVData>().back().Level;
    Require(Row<CardCSVData>(card.def_id()).CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_STRENGTHEN);
    // The highest level is the end for good, while the cap below it can be lifted by BreakCard,
    // hence two answers.
    Require(card.level() < highest, response.STRENTHEN_CARD_MAX_LEVEL);
    Require(card.level() < LevelCap(card), response.CARD_NEED_BREAK);
    Require(!request.materials().empty(), response.STRENTHEN_CONSUME_CARD_EMPTY);
    // Otherwise the card would be used up while it is being raised.
    Require(!Holds(request.materials(), request.uid()), response.STRENTHEN_CARD_TYPE_ERR);

    // Unlike the experience of a fight, what is fed beyond a cap is stored until the break-through.
    for (const auto uid : request.materials())
        card.set_exp(std::min(card.exp() + FeedCard(player, uid), ExpForLevel(card, highest)));
    response.set_old_lv(card.level());
    // The experience is already in the card, so 0 is added: the call just works out the level,
    // which is why the old level is noted before it.
    AddCardExp(player, card, 0);
    response.set_now_lv(card.level());
    Report(player, pb::STRENGTHEN_CARD_COUNT);
}

void BreakCard(Player& player, const pb::ReqBreakCard& request, pb::ResBreakCard& response) {
    auto& card = Need(FindCard(player, request.uid()), response.CARD_NOT_EXSIT);
    const auto& kind = Row<CardCSVData>(card.def_id(), response.CARD_CONF_NOT_EXSIT);
    const auto& steps = CardBreakCSVData::Instance().OfElementAndRank(kind.AtkElement(), kind.Rank);
    // Looks for the step after the present one; none left means that the card is fully broken
    // through.
    const auto next = std::ranges::find(steps, card.break_lv() + 1, &CardBreakCSVDataInfo::BreakLevel);
    Require(next != steps.end(), response.CARD_MAX_BREAK_LEVEL);
    // Here MaxLevel is the level at which the step opens: with 30, a card of level 29 is still
    // refused.
    Require(card.level() >= (*next)->MaxLevel, response.CARD_NOT_NEED_BREAK);
    // Gold and materials are merged into one price, so they are paid together or refused together.
    Pay(player, Gold((*next)->Gold).Merge((*next)->Consumes()), response.RESOURCE_NOT_ENOUGH);

    card.set_break_lv(card.break_lv() + 1);
    auto& push = player.Push<pb::S2CNotifyCardBreak>();
    push.set_uid(card.uid());
    push.set_break_lv(card.break_lv());
    // The cap has just risen, so experience stored beyond the old one can become levels at once.
    AddCardExp(player, card, 0);
}

void RaiseCardSkill(Player& player, const pb::ReqStrengthenCardSkill& request, pb::ResStrengthenCardSkill& response) {
    auto& card = Need(FindCard(player, request.uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    auto& skill = Need(Find(card.mutable_skills(), &pb::MsgCardSkill::skill_id, request.skill_id()),
                       response.STRENTHEN_CARD_SKILL_NOT_EXSIT);
    // The row of the present level holds the price of leaving it, and the next row is asked for
    // just to show that there is a next level. From level 3 to 4, row 3 is paid and row 4 must
    // exist.
    const auto& level = Row<SkillLvCSVData>(CompositeKey(skill.skill_id(), skill.skill_lv()),
                                            response.STRENTHEN_CARD_SKILL_CONFIG_NOT_EXSIT);
    Require(FindRow<SkillLvCSVData>(CompositeKey(skill.skill_id(), skill.skill_lv() + 1)) != nullptr,
            response.STRENTHEN_CARD_SKILL_MAX_LEVEL);
    Pay(player, level.Consumes(), response.STRENTHEN_CARD_RESOURCE_NOT_ENOUGH);
    skill.set_skill_lv(skill.skill_lv() + 1);
    response.set_uid(card.uid());
    *response.mutable_card() = skill;
    Report(player, pb::CARD_SKILL_LEVEL_UP_COUNT);
}

// The request doesn't say which state is wanted: it flips the lock, and the answer tells the
// result. A locked card is refused as material by FeedCard and by RaiseFetterLevel.
void ToggleCardLock(Player& player, const pb::ReqLockCard& request, pb::ResLockCard& response) {
    auto& card = Need(FindCard(player, request.uid()), response.STRENTHEN_CARD_NOT_EXSIT);
    card.set_locked(!card.locked());
    response.set_uid(card.uid());
    response.set_locked(card.locked());
}

void WearSkin(Player& player, const pb::ReqSetCardSkin& request, pb::ResSetCardSkin& response) {
    const auto& skin = Row<CardSkinCSVData>(request.card_skin_id(), response.CARD_SKIN_CONF_NOT_EXSIT);
    Require(Holds(CardBox(player).card_skins(), skin.ID), response.CARD_SKIN_NOT_EXSIT);
    // The skin is kept with the liking, so it is worn by the kind of card and not by a single
    // copy.
    Need(FindLiking(player, skin.CardId), response.CARD_NOT_EXSIT).set_card_skin_id(skin.ID);
    response.set_card_skin_id(skin.ID);
}

const Feature kCardRaising([](Rules& rules) {
    rules.Answer(StrengthenCard);
    rules.Answer(BreakCard);
    rules.Answer(RaiseCardSkill);
    rules.Answer(ToggleCardLock);
    rules.Answer(WearSkin);
});

} // namespace
} // namespace server
