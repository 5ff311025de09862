/*
 * Builds a borrowed card from the server's offer and works out its attributes and power from the
 * lender's figures. From copies the offer into the fields, Sources hands partners and skins to the
 * shared attribute code, and the overrides of Pro and TeamSkillPower make the base class use them.
 */
#include "cards/model/AssistCard.h"

#include "framework/util/Bounded.h"
#include "proto/assist.pb.h"
#include "tables/fights/Stage.h"

namespace game {

std::shared_ptr<AssistCard> AssistCard::From(const pb::MsgAssisFightBriefInfo& offer) {
    const auto* row = CardCSVData::Instance().getInfoByID(offer.card_id());
    if (!row) return nullptr;
    const auto card = std::make_shared<AssistCard>();
    card->DefId = offer.card_id();
    card->CardType = static_cast<pb::CardType>(row->CardType);
    card->Level = Bounded(offer.level());
    card->FetterLv = Bounded(offer.fetter_lv());
    card->BreakLv = Bounded(offer.break_lv());
    card->nickName = offer.nick_name();
    card->Index = offer.index();
    card->robotId = offer.robot();
    // A skin id of 0 in the offer means that none is chosen, so the default of the card's row is
    // worn.
    card->CardSkinId = offer.cur_skin_id() != 0 ? offer.cur_skin_id() : row->DefaultCardSkinId;
    card->SkinList.assign(offer.card_skin_id().begin(), offer.card_skin_id().end());
    card->cardUid = offer.card_uid();
    card->likinglv = Bounded(offer.liking_lv());
    card->playerid = offer.player_id();
    for (const auto& skill : offer.skill()) card->cardSkills.push_back({skill.skill_id(), Bounded(skill.skill_lv())});
    for (const auto& print : offer.gps())
        card->gps.push_back({print.def_id(), Bounded(print.level()), Bounded(print.star())});
    // DefId stays 0 here; PartnersOf finds it through the card's DefId and the position.
    for (const auto& partner : offer.fetter_cards())
        card->cardfetterInfo.push_back({partner.position(), Bounded(partner.level()), Bounded(partner.fetter_lv())});
    return card;
}

CardProBox AssistCard::Pro() const { return ProBoxCalc(*this, Level, likinglv, Sources()); }

int AssistCard::Power() const {
    // GetPower calls the Pro of this class but counts the skills at their offered levels, unlike
    // PowerCalc.
    if (robotId == 0) return GetPower();
    const auto* robot = AssistRobotCSVData::Instance().getInfoByID(robotId);
    return robot ? robot->Power : 0;
}

int AssistCard::TeamSkillPower() const {
    std::vector<CardSkill> skills;
    if (const auto* row = Config())
        for (const int skillId : row->SkillIds()) skills.push_back({skillId, 1});
    return SkillPower(skills);
}

} // namespace game
