/*
 * Sets up a small game world for tests of items, equipment and roles. The constructor fills the
 * tables before a test sends its first message, so the ids in server messages find their rows. A
 * test then joins texts from ItemText and sends them with Fill, along with the number of places in
 * the bag. The suit bonuses differ by powers of ten, so a sum tells which rows went into it. The
 * derived tests compute with these values, so changing a row moves their expected results.
 */
#pragma once
#include "cards/model/CollectionTest.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"
#include "tables/items/Suit.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {

/// Adds items, equipment and roles to the small tables.
///
/// The items 1 to 3 strengthen equipment by 1, 10 and 100; 4 can be used, 5 is a stamina stone, and 6 says that it is
/// equipment, which it can't be. The pieces 501 to 503 belong to no suit and are worn in part 1, the last one from the
/// liking level 2 on. 511 to 514 are of the first tier of a suit, 521 to 524 of its second; the last digit is their
/// part.
class BagTest : public CollectionTest {
protected:
    BagTest() {
        // RolesTest expects 150.0 % for a shown attribute, which is this 1.25 plus the 0.25 of
        // second attribute 2.
        Load<DiscreteCSVData>({{{"Key", "RDAC"}, {"Value", "1.25"}},
                               {{"Key", "DEFAULT_EQUIP_STRENGTHEN_CONSTANT"}, {"Value", "0.5"}},
                               {{"Key", "POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE"}, {"Value", "11"}}});
        // Item 6 can't be equipment because LoadEquipment adds no piece with its ID.
        Load<ItemCSVData>({{{"ID", "6"}, {"ItemType", "1"}},
                           {{"ID", "1"},
                            {"ItemType", "3"},
                            {"Quality", "1"},
                            {"Effect", "1"},
                            {"StackNum", "99"},
                            {"Sale", "true"},
                            {"SaleReward", "1,2,5"}},
                           {{"ID", "2"}, {"ItemType", "3"}, {"Quality", "2"}, {"Effect", "10"}},
                           {{"ID", "3"}, {"ItemType", "3"}, {"Quality", "3"}, {"Effect", "100"}},
                           {{"ID", "4"}, {"ItemType", "7"}, {"Quality", "1"}, {"CanUse", "true"}},
                           {{"ID", "5"}, {"ItemType", "11"}, {"CanUse", "true"}}});
        LoadEquipment();
        Load<RoleCSVData>({{{"ID", "31"}, {"NerfResist", "100"}}, {{"ID", "32"}}});
        // Exp is the total of liking points, not the step from the level before: 80 + 20 points
        // reach level 2, and 80 + 200 pass the 250 of level 3.
        Load<RoleLevelAttributeCSVData>(
            {{{"ID", "31"}, {"Level", "1"}, {"MaxHP", "400"}, {"AP", "120"}, {"DP", "8"}, {"Skill", "11,1"}},
             {{"ID", "31"}, {"Level", "2"}, {"Exp", "100"}},
             {{"ID", "31"}, {"Level", "3"}, {"Exp", "250"}},
             {{"ID", "32"}, {"Level", "1"}}});
    }

    /// An `info` of a message.
    static std::string ItemText(int uid, int defId, int num = 1, const std::string& more = "") {
        // `more` goes inside the info, where a piece has its equip part, and the trailing space
        // lets several texts be joined.
        return fmt::format("info {{ uid: {} def_id: {} num: {} {} }} ", uid, defId, num, more);
    }
    void Fill(const std::string& items, int boxNum = 10) {
        server_.Send<pb::S2CNotifyItemInit>(fmt::format("box_num: {} {}", boxNum, items));
    }

private:
    static void LoadEquipment() {
        // At level 12 the second attributes that unlock at 5 and 10 count and the one at 15
        // doesn't. Level rises from 501 to 503 while Quality falls from 2 to 1, which tells a
        // comparison by Level from one by Quality.
        std::vector<TestRow> pieces{
            {{"ID", "501"},
             {"EquipPart", "1"},
             {"Quality", "2"},
             {"Level", "70"},
             {"Sale", "true"},
             {"SecondAttributes", "1;2;3"},
             {"SecondUnlockLv", "5;10;15"}},
            {{"ID", "502"}, {"EquipPart", "1"}, {"Quality", "1"}, {"Level", "71"}, {"LimitRoleId", "32"}},
            {{"ID", "503"}, {"EquipPart", "1"}, {"Quality", "1"}, {"Level", "72"}, {"WearLevel", "2"}}};
        std::vector<TestRow> levels{{{"EquipId", "501"}, {"MainAttribute", "AP,20"}},
                                    {{"EquipId", "501"},
                                     {"Level", "12"},
                                     {"MainAttribute", "AP,60"},
                                     {"GetExp", "200"},
                                     {"SaleReward", "1,2,1000"}},
                                    {{"EquipId", "502"}, {"MainAttribute", "AP,30"}},
                                    {{"EquipId", "503"}, {"MainAttribute", "AP,40"}}};
        // Suit and part make the id: suit 2 and part 4 give 524. The level rows carry no
        // attributes, so these pieces add nothing but their suit bonus.
        for (const char* suit : {"1", "2"}) {
            for (const char* part : {"1", "2", "3", "4"}) {
                const auto id = fmt::format("5{}{}", suit, part);
                pieces.push_back({{"ID", id}, {"EquipPart", part}, {"SuitId", suit}});
                levels.push_back({{"EquipId", id}});
            }
        }
        LoadRows(EquipCSVData::Instance(), pieces);
        LoadRows(EquipLevelAttributeCSVData::Instance(), levels);
        // Percentages are in ten-thousandths, so 2500 is 25 %. The 999 DP would stand out if the
        // locked third attribute were counted.
        Load<EquipSecondAttributeCSVData>({{{"ID", "1"}, {"Attribute", "HPP,2500;APP,5000"}},
                                           {{"ID", "2"}, {"Attribute", "IncreaseRestraintInjury,2500"}},
                                           {{"ID", "3"}, {"Attribute", "DP,999"}}});
        // The same EffectType with two levels makes these suits two tiers of one effect.
        Load<SuitCSVData>({{{"ID", "1"}, {"EffectType", "1"}, {"EffectTypeLevel", "1"}},
                           {{"ID", "2"}, {"EffectType", "1"}, {"EffectTypeLevel", "2"}}});
        // The digits of a sum name the active rows: 110 is the four-piece bonus of the first tier
        // and the two-piece bonus of the second.
        Load<SuitAttributeCSVData>({{{"ID", "1"}, {"ActiveItem", "2"}, {"Attribute", "DP,1"}},
                                    {{"ID", "1"}, {"ActiveItem", "4"}, {"Attribute", "DP,10"}},
                                    {{"ID", "2"}, {"ActiveItem", "2"}, {"Attribute", "DP,100"}},
                                    {{"ID", "2"}, {"ActiveItem", "4"}, {"Attribute", "DP,1000"}}});
    }
};

} // namespace game
