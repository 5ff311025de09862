/*
 * Gives the card tests a common ground: small tables, texts for messages, and ways to observe
 * events and toasts. The constructor fills the tables, then a test builds its collection by
 * sending the texts of CardText through Own, just as a log-in would. What follows is read back
 * through the managers, through Hear, which has to be called before the event it is to catch, or
 * through ExpectToasts.
 */
#pragma once
#include "ModelTest.h"
#include "cards/model/CardManager.h"
#include "framework/base/SharedEventMsg.h"
#include "proto/cards.pb.h"
#include "proto/items.pb.h"
#include "roles/model/BackpackManager.h"
#include "tables/TableTest.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/cards/GrainPrint.h"
#include "tables/fights/Skill.h"
#include "tables/system/Localization.h"
#include "tables/system/Property.h"

namespace game {

using Uids = std::vector<std::int64_t>;

/// Tables small enough to work figures out by hand.
///
/// Card 1 is blue and of fire, card 2 golden and of water; 3 is an experience card and 4 a fetter card. At level L both
/// normal cards have 1000 L MaxHP, 600 L AP and 50 L DP, each of which is worth 100 L power. Card 2 is the partner of
/// card 1.
class CollectionTest : public ModelTest {
protected:
    // The tables are filled before the constructor of a derived fixture and the body of a test
    // run, so both can load further rows on top.
    CollectionTest() {
        LoadCards();
        LoadGrowth();
        LoadFetters();
        LoadGrainPrints();
    }

    static CardManager& Cards() { return CardManager::Instance(); }
    static BackpackManager& Bag() { return BackpackManager::Instance(); }
    // The pointer shares the card with the manager, so a test that keeps it sees later changes of
    // that card.
    static CardPtr CardOf(std::int64_t uid) { return Cards().GetCard(uid); }

    /// A `card` of a message. Unless `more` says otherwise, it has one skill, which leaves its power as it is.
    static std::string CardText(int uid, int defId, int level = 1, const std::string& more = "") {
        // The word is searched for anywhere in `more`, so a test that names skills gets only its
        // own. The text ends with a space so that several can be joined with +.
        const bool skilled = more.find("skills") != std::string::npos;
        return fmt::format("card {{ uid: {} def_id: {} level: {} {} {} }} ", uid, defId, level, more,
                           skilled ? "" : "skills { skill_id: 11 skill_lv: 2 }");
    }
    // This is the whole log-in message, so each call replaces the collection instead of adding to
    // it. Other fields of the message, such as liking, temp_backs or structs, can be given in the
    // same text.
    void Own(const std::string& cards) { server_.Send<pb::S2CNotifyCardInit>("box_num: 10 " + cards); }

    /// An empty slot counts as 0.
    static Uids UidsOf(const auto& records) {
        Uids uids;
        for (const auto& record : records) uids.push_back(record ? record->Uid : 0);
        return uids;
    }

    /// The payloads of the event from now on; with no type, its name for each time.
    template <class Payload = std::string_view>
    const std::vector<Payload>& Hear(std::string_view event) {
        // The handler shares the vector, which keeps the returned reference valid for as long as
        // the handler is registered. The address of the vector also serves as the key of the
        // registration, so two listeners to one event do not collide. A Payload has to be the type
        // that the sender put into the event.
        const auto heard = std::make_shared<std::vector<Payload>>();
        EventManager::Instance().RegisterEventMsg(event, heard.get(), [heard](const Event& e) {
            if constexpr (std::is_same_v<Payload, std::string_view>)
                heard->push_back(e.Name());
            else
                heard->push_back(e.Data<Payload>());
        });
        return *heard;
    }

    /// The toasts since the last call are the texts of these keys.
    void ExpectToasts(const Strings& keys) {
        Strings texts;
        for (const auto& key : keys) {
            texts.push_back(LocalizationManager::GetFormatLocalString(key));
            // A key without a text comes back with a leading #. Without this check, two missing
            // texts would count as equal and the comparison would prove nothing.
            EXPECT_FALSE(texts.back().starts_with('#')) << key << " has no text";
        }
        // Taking the toasts also empties the list, so each one is checked once. With no keys, the
        // call states that nothing was shown.
        EXPECT_EQ(std::exchange(shown_.toasts, {}), texts);
    }

private:
    static void LoadCards() {
        Load<PropertyCSVData>({{{"Property", "MaxHP"}, {"Value", "1"}, {"UnitVal", "10"}},
                               {{"Property", "AP"}, {"Value", "1"}, {"UnitVal", "1"}},
                               {{"Property", "DP"}, {"Value", "2"}, {"UnitVal", "1"}},
                               {{"Property", "Hit"}, {"Value", "100"}, {"UnitVal", "1"}},
                               {{"Property", "NerfResist"}, {"Value", "100"}}});
        // The order in Skill matters, because the groups of SkillEffects in the fetter tables are
        // matched to it by position. Both normal cards name room 7 in RoomLike, and their default
        // skins are 10 and 20.
        Load<CardCSVData>({{{"TmplID", "1"},
                            {"CardType", "1"},
                            {"Rank", "3"},
                            {"AtkElemix", "Fire"},
                            {"Skill", "11;12"},
                            {"NerfResist", "500"},
                            {"DefaultCardSkinId", "10"},
                            {"RoomLike", "7"}},
                           {{"TmplID", "2"},
                            {"CardType", "1"},
                            {"Rank", "5"},
                            {"AtkElemix", "Water"},
                            {"Skill", "11"},
                            {"DefaultCardSkinId", "20"},
                            {"RoomLike", "7"}},
                           {{"TmplID", "3"}, {"CardType", "2"}, {"Rank", "1"}},
                           {{"TmplID", "4"}, {"CardType", "3"}, {"Rank", "5"}}});
        // Skin 11 is the one that has to be won; it belongs to card 1 as well and brings
        // attributes of its own.
        Load<CardSkinCSVData>({{{"ID", "10"}, {"CardId", "1"}, {"BundleExtractLith", "one.bundle"}},
                               {{"ID", "11"}, {"CardId", "1"}, {"Attribute", "AP,6;Hit,900"}},
                               {{"ID", "20"}, {"CardId", "2"}, {"BundleExtractLith", "two.bundle"}}});
        // Power is counted in ten-thousandths: level 2 of skill 11 has 10000, a factor of 1, which
        // is why CardText uses it as the default.
        Load<SkillCSVData>({{{"ID", "11"}, {"Level", "1"}, {"Power", "5000"}},
                            {{"ID", "11"}, {"Level", "2"}, {"Power", "10000"}},
                            {{"ID", "12"}, {"Level", "1"}, {"Power", "5000"}}});
    }

    static void LoadGrowth() {
        std::vector<TestRow> attributes, experience;
        for (int level = 1; level <= 5; ++level) {
            // Each figure is the step times the level, so a card of level 3 has 3000 MaxHP, 1800
            // AP and 150 DP.
            const auto times = [level](int step) { return std::to_string(step * level); };
            for (const char* id : {"1", "2"})
                attributes.push_back(
                    {{"ID", id}, {"Level", times(1)}, {"MaxHP", times(1000)}, {"AP", times(600)}, {"DP", times(50)}});
            // These are totals counted from level 1, not steps: 0, 100, 200, 300 and 400. Only the
            // column of rank 3 is filled, the rank of card 1.
            experience.push_back({{"Level", times(1)}, {"Rank3", std::to_string(100 * (level - 1))}});
        }
        LoadRows(CardLevelAttributeCSVData::Instance(), attributes);
        LoadRows(CardLevelExpCSVData::Instance(), experience);
        // MaxLevel is the cap that holds until the break of its row is done: 2 before the first
        // and 4 before the second. Once both are done, only the end of the level table at 5 limits
        // the card.
        Load<CardBreakCSVData>(
            {{{"ID", "1"},
              {"Element", "2"},
              {"Rank", "3"},
              {"BreakLevel", "1"},
              {"MaxLevel", "2"},
              {"Gold", "100"},
              {"MaxHP", "200"},
              {"AP", "30"},
              {"DP", "10"}},
             {{"ID", "2"}, {"Element", "2"}, {"Rank", "3"}, {"BreakLevel", "2"}, {"MaxLevel", "4"}}});
        // Exp is a total here too, so level 2 is reached at 30 and not at 10 + 30.
        Load<CardLikingLevelExpCSVData>(
            {{{"Level", "0"}}, {{"Level", "1"}, {"Exp", "10"}}, {{"Level", "2"}, {"Exp", "30"}}});
        // The attributes of a level replace those of the level below, but the awards are given for
        // each level passed.
        Load<CardLikingLevelExpAttributeCSVData>(
            {{{"ID", "1"}, {"Level", "1"}, {"MaxHP", "100"}, {"AP", "10"}, {"DP", "1"}, {"Awards", "1,3,5"}},
             {{"ID", "1"}, {"Level", "2"}, {"MaxHP", "300"}, {"Awards", "1,3,7"}}});
    }

    static void LoadFetters() {
        // Position 1 of card 1 is held by card 2. Its attributes depend on the level of that
        // partner: 40 AP from level 2 on and 80 from level 4 on, before any percentage.
        Load<CardFettersCSVData>({{{"CardId", "1"}, {"Position", "1"}, {"FettersCardId", "2"}}});
        Load<CardFettersAttributeCSVData>({{{"Position", "0"}, {"Level", "2"}, {"Attribute", "MaxHP,80"}},
                                           {{"Position", "1"}, {"Level", "2"}, {"Attribute", "AP,40"}},
                                           {{"Position", "1"}, {"Level", "4"}, {"Attribute", "AP,80"}}});
        // The step to fetter level 1 uses up one card, and card 1 pays 20 gold for it, the second
        // figure of GoldConsume.
        Load<CardFettersLevelCSVData>(
            {{{"Level", "0"}},
             {{"Level", "1"}, {"AttributePercent", "0.25"}, {"CardConsumeNum", "1"}, {"GoldConsume", "10;20"}},
             {{"Level", "2"}, {"AttributePercent", "1"}}});
        // The percentage is added to the whole: a partner of quality 5 at fetter level 0 turns 40
        // AP into 40 * 1.25 = 50.
        Load<CardFettersQualityAdditionCSVData>({{{"Quality", "3"}, {"FettersLevel", "1"}, {"AllPercent", "0.25"}},
                                                 {{"Quality", "5"}, {"FettersLevel", "0"}, {"AllPercent", "0.25"}}});
        // APP and HPP are in ten-thousandths, so 2500 raises 600 AP to 750. In SkillEffects a bar
        // separates the skills of the card, and each pair holds what is added to the effect and to
        // the trigger rate.
        Load<CardFettersUpCSVData>({{{"CardId", "1"},
                                     {"Level", "1"},
                                     {"Attr", "APP,2500;HPP,5000"},
                                     {"SkillEffects", "0,0;0,0|0.1,550;0.25,1000"}}});
    }

    static void LoadGrainPrints() {
        // Position counts from 1 and the slots of a card from 0, so 901 goes into slot 2 and 902
        // into the last one, slot 5. The other two have no position and only bring experience.
        Load<GrainPrintCSVData>(
            {{{"ID", "901"},
              {"GPType", "3"},
              {"Quality", "2"},
              {"Position", "3"},
              {"Sale", "true"},
              {"SecondAttributes", "DP,4;Hit,100"},
              {"AddExp", "5"}},
             {{"ID", "902"}, {"GPType", "3"}, {"Quality", "3"}, {"Position", "6"}, {"AtkElement", "Water"}},
             {{"ID", "903"}, {"GPType", "1"}, {"AddExp", "50"}},
             {{"ID", "904"}, {"GPType", "2"}, {"AddExp", "50"}}});
        // This row and the one below are matched to print 901 by quality 2 and position 3, not by
        // its ID.
        Load<GrainPrintLevelExpCSVData>(
            {{{"ID", "1"}, {"Quality", "2"}, {"Position", "3"}, {"Level", "1"}, {"Attributes", "DP,8"}}});
        Load<GrainPrintStarLevelAttrCSVData>(
            {{{"ID", "1"}, {"Quality", "2"}, {"Position", "3"}, {"Level", "2"}, {"Attribute", "Hit,150;APP,5000"}}});
    }
};

} // namespace game
