/*
 * Plays fights built from the loaded content tables and holds the numbers printed in their texts
 * against what the fights yield. Most tests assemble a team from card ids, begin a fight with it
 * and then play a skill or lay a buff. Those that read texts take a set of figures before and
 * after a change, then pick the promised number out of the text with regular expressions. What the
 * phrases do not cover gets its own test with exact expected amounts. The teams draw on one shared
 * owner, so whatever is added to that owner shows in each team made afterwards.
 */
#include <numeric>
#include <regex>

#include "battle/BattlePorts.h"
#include "battle/FightTest.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/buffs/BuffManager.h"
#include "battle/skills/DamageFormula.h"
#include "proto/talents.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/GrainPrint.h"
#include "tables/fights/Enemy.h"
#include "tables/items/Equip.h"
#include "tables/items/Suit.h"
#include "tables/maze/MazeContent.h"
#include "tables/roles/Talent.h"

namespace game {
namespace {

using enum BattleProperty;
using Unit = EntityTemplateEx;

/// What the sample game says in words, against what its fights do.
class PromisesTest : public FightTest {
protected:
    /// Who is compared has this on top of his own, so that shares can be told from amounts.
    static constexpr int kAttack = 100000, kDefence = 10000;

    // The guide hook answers HIT whenever it is asked, so that the exact amounts compared below do
    // not hang on a roll.
    PromisesTest() {
        ConnectTables();
        InstallContent();
        CsvDataManager::Instance().LoadAll();
        guideSkillRate.Set([] { return GuideSkillRate::HIT; });
    }
    // Left empty because the constructor has already loaded the tables.
    void LoadTables() override {}

    /// As the server makes it of new cards, with their skills at this level.
    server::Lineup TeamOf(const Ints& cards, int role = 1, int skillLevel = 1) {
        // Reads the attributes from owner_ at the time of the call, so a talent learned later does
        // not reach a team already made.
        server::Lineup team;
        team.role.set_uid(1);
        team.role.set_role_id(role);
        // Skill levels 1, 2 and 3 give 0, 5 and 10 here.
        team.role.set_liking_lv(5 * (skillLevel - 1));
        team.roleAttributes = server::AttributesOf(owner_, team.role);
        for (const int id : cards) {
            auto card = server::NewCard(id);
            // The card id doubles as its uid, so the ids in one team should differ.
            card.set_uid(id);
            for (auto& skill : *card.mutable_skills()) skill.set_skill_lv(skillLevel);
            // Places count from 1: the first card sees an empty list and gets place 1, which the
            // tests then look up with CardAt(1).
            team.Place({static_cast<int>(team.members.size()) + 1, card, server::AttributesOf(owner_, card)});
        }
        return team;
    }

    /// Begins a fight against two enemies whom nobody fells. They have these skills.
    void Fight(const server::Lineup& team, const Ints& enemySkills = {501}, const Ints& blessings = {}) {
        init_ = server::BattleInitOf(3001, team);
        for (auto& unit : *init_.mutable_defenr()->mutable_turn(0)->mutable_unit()) {
            auto& enemy = *unit.mutable_monster_fighter();
            // Both the maximum and the current health are overwritten, so the enemies start unhurt
            // and outlast all the blows of a test. Only properties already in the list are
            // changed; none is added.
            for (auto& property : *enemy.mutable_property())
                if (property.property() == pb::MaxHP || property.property() == pb::HP) property.set_value(1e7);
            // The enemy's own skills go first, so an empty enemySkills leaves him with none.
            // Blow() takes a unit's first skill, so figures must not be taken in such a fight.
            enemy.clear_skill();
            for (const int id : enemySkills) {
                enemy.add_skill()->set_skill_id(id);
                enemy.mutable_skill()->rbegin()->set_level(1);
            }
        }
        for (const int id : blessings) {
            init_.add_buffs()->set_buff_id(id);
            init_.mutable_buffs()->rbegin()->set_num(0);
        }
        Begin();
    }
    /// Lets a unit play a skill whose buffs all land.
    void PlayLucky(SkillDataEx& skill) {
        // The skill is played only once the fight has started and it is the player's turn, even if
        // it belongs to an enemy.
        StepUntil([] { return Board().FightStart && Board().CurCamp == eCamp::Player; });
        skill.CurEntity.ResetData(IncreaseNerfHit, 1);
        skill.effectUp = {0, 1};
        Play(skill);
    }

    static void Lay(int buff, Unit& caster, Unit& bearer) {
        // Goes straight to the manager without playing a skill, so no blow and no cost mix with
        // the effect of the buff.
        BuffManager::Instance().AddAndFire(*BuffDataEx::Make(&caster, buff, &bearer, 0));
    }
    // Looks through the list of the whole fight and does not tell who bears the buff. One left
    // from an earlier skill would count as well, so clear the buffs first.
    static bool HasLanded(int buff) {
        return std::ranges::count(BuffManager::Instance().bufflist, buff, &BuffDataEx::BuffId) > 0;
    }

    // --- Words -------------------------------------------------------------------------------------------------------

    /// What a unit is worth against another.
    struct Figures {
        // The blow given to the other, the blow received from him, then the unit's own state. A
        // stronger attack shows in dealt, a stronger defence as a smaller taken.
        double dealt, taken, health, shield, accuracy, evasion;
        bool operator==(const Figures&) const = default;
    };

    /// Has to come before figures are compared.
    static void Strengthen(Unit& one, Unit& other) {
        // The added amounts must dwarf the units' own, since Check() divides by kAttack and
        // kDefence alone. If +10% also applies to an attack of 500 that the unit had, dealt rises
        // by 10050 and reads as 10.05%, within the tolerance of 0.1.
        for (Unit* unit : {&one, &other}) {
            unit->WeakElemix = pb::NONE;
            unit->SetData(AP, kAttack);
            unit->SetData(DP, kDefence);
            unit->SetData(IncreaseNerfHit, 10000);
        }
    }
    static double Blow(Unit& attacker, Unit& defender) {
        return DamageFormula().GetDamage(*attacker.SkillList()[0], defender, true).TotalDamage().damage;
    }
    static Figures FiguresOf(Unit& unit, Unit& other) {
        // Cards share the health and shield of their team, which the board keeps; an enemy has his
        // own.
        const bool card = unit.IsCard();
        return {Blow(unit, other),
                Blow(other, unit),
                double(card ? Board().MaxHP : unit.MaxHp),
                double(card ? Board().CurShield : unit.CurShield),
                unit.GetData(Hit),
                unit.GetData(Ev)};
    }

    /// Compares each figure that the text names with what has changed. Returns how many there were.
    static int Check(const std::string& text, const Figures& before, const Figures& after) {
        // The lookahead keeps amounts apart from shares. In "attack +50%" it refuses "+50" because
        // of the percent sign, and the shorter "+5" because a digit follows. Accuracy and evasion
        // are held in hundredths of a percent, so "+5%" needs a rise of 500. For damage taken, a
        // fall from 1000 to 800 reads as 20% less.
        static const std::pair<std::regex, std::function<double(const Figures&, const Figures&)>> kPhrases[] = {
            {Phrase("attack ([+-]\\d+)(?![\\d%])"), [](auto& b, auto& a) { return a.dealt - b.dealt; }},
            {Phrase("attack ([+-]\\d+)%"), [](auto& b, auto& a) { return 100 * (a.dealt - b.dealt) / kAttack; }},
            {Phrase("defence ([+-]\\d+)(?![\\d%])"), [](auto& b, auto& a) { return b.taken - a.taken; }},
            {Phrase("defence ([+-]\\d+)%"), [](auto& b, auto& a) { return 100 * (b.taken - a.taken) / kDefence; }},
            {Phrase("health ([+-]\\d+)(?![\\d%])"), [](auto& b, auto& a) { return a.health - b.health; }},
            {Phrase("(\\d+)% more damage"), [](auto& b, auto& a) { return 100 * (a.dealt / b.dealt - 1); }},
            {Phrase("(\\d+)% less damage"), [](auto& b, auto& a) { return 100 * (1 - a.taken / b.taken); }},
            {Phrase("shield of (\\d+)%"), [](auto&, auto& a) { return 100 * a.shield / a.health; }},
            {Phrase("accuracy \\+(\\d+)%"), [](auto& b, auto& a) { return (a.accuracy - b.accuracy) / 100; }},
            {Phrase("evasion \\+(\\d+)%"), [](auto& b, auto& a) { return (a.evasion - b.evasion) / 100; }},
        };
        int found = 0;
        // Each phrase counts once at most, by its first match, while a text with two different
        // phrases counts as two.
        for (const auto& [phrase, measure] : kPhrases)
            if (std::smatch match; std::regex_search(text, match, phrase)) {
                EXPECT_NEAR(measure(before, after), std::stod(match[1]), 0.1) << text;
                ++found;
            }
        // Callers must test this number: a text that matches no phrase compares nothing and would
        // otherwise pass unnoticed.
        return found;
    }
    static std::regex Phrase(const char* text) { return std::regex(text, std::regex::icase); }

    server::Player owner_;
};

TEST_F(PromisesTest, EachBuffOfEachSkillLands) {
    // Collects the skills of all enemies without repeats, so that a single enemy can be given the
    // lot.
    Ints enemySkills;
    for (const auto& enemy : EnemyCSVData::Instance().mDataInfoList())
        for (const int id : enemy.SkillInts())
            if (!server::Holds(enemySkills, id)) enemySkills.push_back(id);

    const auto& kinds = CardCSVData::Instance().GetNomalCard();
    // Runs on across the levels, so successive teams get roles 1, 2, 3, 1 and so on.
    int role = 0;
    for (int level = 1; level <= 3; ++level)
        for (size_t first = 0; first < kinds.size(); first += 5) {
            Ints cards;
            // The last team may be smaller: twelve cards make teams of five, five and two.
            for (size_t i = first; i < std::min(first + 5, kinds.size()); ++i) cards.push_back(kinds[i]->TmplID);
            Fight(TeamOf(cards, 1 + role++ % 3, level), enemySkills);
            Unit& enemy = EnemyAt(1);
            // SetData adds to the value, so this takes away 70% and leaves 3 of 10 million.
            enemy.SetData(HP, -0.7f * enemy.GetData(MaxHP)); // some only land on the wounded
            Board().MaxHP = Board().CurTotalHP = Board().CurShowHP = 100'000'000;

            // Passive buffs should be there from the start, so they are looked for before the loop
            // below clears the buffs.
            for (const auto* skill : Battle().RoleData->PassiveSkills())
                for (const auto* card : Battle().CardData)
                    EXPECT_TRUE(card->CheckContainBuff(skill->SkillData.Buffs().at(0))) << skill->SkillData.RowKey();
            std::vector<Unit*> units(Battle().CardData.begin(), Battle().CardData.end());
            units.insert(units.end(), {Battle().RoleData, &enemy});
            for (Unit* unit : units)
                for (auto* skill : unit->SkillList())
                    if (!skill->SkillData.Buffs().empty()) {
                        // Without this, a buff laid by the skill before could make HasLanded()
                        // true for a skill that lays nothing.
                        BuffManager::Instance().RecoverAllBuff();
                        PlayLucky(*skill);
                        for (const int buff : skill->SkillData.Buffs())
                            EXPECT_TRUE(HasLanded(buff)) << unit->ToString() << ": " << skill->SkillData.RowKey();
                    }
        }
}

TEST_F(PromisesTest, EachSkillHasTheFiguresOfItsText) {
    // True only if the phrase is there and its number is off; a text without the phrase passes.
    // The table holds shares as fractions, so a MultiDmg of 1.5 has to read as 150%.
    const auto wrong = [](const SkillCSVDataInfo& row, const char* phrase, double figure) {
        // Needs a name of its own, because the match keeps iterators into this string.
        const std::string text = row.HurtDesc.Text() + ". " + row.Desc.Text();
        std::smatch match;
        return std::regex_search(text, match, Phrase(phrase)) && std::abs(std::stod(match[1]) - figure) > 0.01;
    };
    for (const auto& row : SkillCSVData::Instance().mDataInfoList())
        EXPECT_FALSE(wrong(row, "damage ([\\d.]+)%", 100 * row.MultiDmg) ||
                     wrong(row, "deals ([\\d.]+)%", 100 * row.MultiDmg) ||
                     wrong(row, "healing ([\\d.]+)%", 100 * row.SkillP) || wrong(row, "cooldown (\\d+)", row.CD))
            << row.RowKey();
}

TEST_F(PromisesTest, WhatABuffSaysHappens) {
    // The tests below show what these do.
    const std::set<int> others{105, 106, 107, 109, 201, 203, 205, 304};
    for (const auto& row : BuffCSVData::Instance().mDataInfoList()) {
        if (others.contains(row.ID)) continue;
        // A new fight for each row, so that the buffs do not add up.
        Fight(TeamOf({1001}));
        Unit &card = CardAt(1), &enemy = EnemyAt(1);
        // Helpful buffs go on the card and harmful ones on the enemy, and the figures are always
        // taken from the bearer's side.
        Unit &bearer = row.IsBuff ? card : enemy, &other = row.IsBuff ? enemy : card;
        Strengthen(card, enemy);
        const auto before = FiguresOf(bearer, other);
        Lay(row.ID, card, bearer);
        // Exactly one figure is expected: 0 would mean wording that Check() does not know.
        EXPECT_EQ(Check(row.Desc, before, FiguresOf(bearer, other)), 1) << row.Desc;
    }
}

TEST_F(PromisesTest, TalentsSuitsAndBlessingsKeepTheirWord) {
    const auto figures = [this](const server::Lineup& team, const Ints& blessings = {}) {
        Fight(team, {501}, blessings);
        Strengthen(CardAt(1), EnemyAt(1));
        return FiguresOf(CardAt(1), EnemyAt(1));
    };
    const auto withLeaders = [&](const ProBox& gift) {
        auto team = TeamOf({1001});
        team.roleAttributes.Merge(gift);
        return figures(team);
    };
    // Taken before any talent is learned, as the owner is changed below.
    const auto before = figures(TeamOf({1001}));

    auto& learned = *owner_.Get<pb::S2CNotifyTalentInit>().add_info();
    for (const auto& row : TalentCSVData::Instance().mDataInfoList()) {
        learned.add_id(row.ID);
        EXPECT_EQ(Check(row.Desc.Text(), before, figures(TeamOf({1001}))), 1) << row.Desc.Text();
        // Forgets the talent again, so that the next one is measured alone.
        learned.clear_id();
    }
    // A suit may promise several figures at once, so one or more will do here.
    for (const auto& row : SuitAttributeCSVData::Instance().mDataInfoList())
        EXPECT_GE(Check(row.Desc.Text(), before, withLeaders(*row.Attribute)), 1) << row.Desc.Text();
    for (const auto& row : EquipSecondAttributeCSVData::Instance().mDataInfoList()) {
        ProBox gift;
        for (const auto& [property, value] : *row.Attribute) gift.Add(property, value);
        // The text is not read here; it is enough that any of the six figures moves.
        EXPECT_NE(withLeaders(gift), before) << row.Desc;
    }
    // An effect of 0 has no buff to try and is skipped.
    for (const auto& row : MarzeBuffCSVData::Instance().mDataInfoList())
        if (const int effect = ParseNumber<int>(row.Effect).value(); effect != 0) {
            EXPECT_EQ(Check(row.Name.Text(), before, figures(TeamOf({1001}), {effect})), 1) << row.Name.Text();
        }
}

TEST_F(PromisesTest, WhatLastsActsInEachTurn) {
    using Changes = std::vector<int>;
    // Takes a function, not a number, because health has to be read afresh around each turn. The
    // result holds the change of each of four turns, negative for a loss.
    const auto watch = [this](const auto& health) {
        Changes changes;
        for (int turn = 0; turn < 4; ++turn) {
            const int before = health();
            EndTurn();
            changes.push_back(health() - before);
        }
        return changes;
    };
    // Enemies without skills, so that nothing but the lasting effect should move the health.
    Fight(TeamOf({1007}), {});
    PlayLucky(*CardAt(1).GetSkill(true));
    const int sting = Cut(CardAt(1).GetData(AP) * 0.25f);
    // Watching begins after the skill has been played, so its own blow is not counted. The closing
    // 0 shows that the effect ends after three turns.
    EXPECT_EQ(watch([] { return EnemyAt(1).curShowHp; }), (Changes{-sting, -sting, -sting, 0})) << "nettles";

    Fight(TeamOf({1014}), {});
    // At full health there would be nothing to regain. With a maximum of 1000, each of the three
    // turns should then give back 40.
    Board().CurTotalHP = Board().CurShowHP = Board().MaxHP / 2;
    PlayLucky(*CardAt(1).GetSkill(false));
    const int gain = Cut(static_cast<float>(Board().MaxHP) * 0.04f);
    EXPECT_EQ(watch([] { return Board().CurShowHP; }), (Changes{gain, gain, gain, 0})) << "mending";

    Fight(TeamOf({1001}));
    Board().MaxHP = Board().CurTotalHP = Board().CurShowHP = 100000;
    // One try need not daze, so it is repeated until it does. This would never end against an
    // enemy who can't be dazed.
    for (auto* enemy : Battle().EnemyData)
        while (!enemy->IsStun) Lay(203, CardAt(1), *enemy);
    const auto hurt = watch([] { return Board().CurShowHP; });
    // The enemies do have a skill in this fight: they should do nothing in the first turn and hurt
    // the team again in the second.
    EXPECT_EQ(hurt[0], 0) << "dazed";
    EXPECT_LT(hurt[1], 0);
}

TEST_F(PromisesTest, WhatHasNoFigureHappensToo) {
    const auto lost = [this](SkillDataEx& skill) {
        const int before = EnemyAt(1).curShowHp;
        // Plays are compared with one another, so a combo from an earlier one must not carry over.
        Board().ComboCnt = 0;
        PlayLucky(skill);
        return before - EnemyAt(1).curShowHp;
    };
    Fight(TeamOf({1008, 1004, 1001}, 2));
    CardDataEx &kestrel = CardAt(1), &wisp = CardAt(2);
    Unit& enemy = EnemyAt(1);
    const double blow = Blow(kestrel, enemy);
    EXPECT_EQ(lost(*kestrel.FindSkill(10010081)), 2 * blow) << "strikes once more";

    auto& finish = *kestrel.FindSkill(20010082);
    const int points = Board().CurAp;
    const int plain = lost(finish);
    // With 5 points and a cost of 3, for example, 3 have to be left: 5 - 3 + 1.
    EXPECT_EQ(Board().CurAp, points - finish.CurAP + 1) << "gives back an action point";
    enemy.SetData(HP, -0.7f * enemy.GetData(MaxHP));
    // The tolerance of 1 leaves room for rounding to whole health points: after a plain 1000,
    // anything from 1299 to 1301 will do.
    EXPECT_NEAR(lost(finish), 1.3 * plain, 1) << "more below a third of its health";

    Lay(204, enemy, wisp);
    Lay(204, enemy, kestrel);
    // Counts both cards together, since it does not matter which of them is relieved.
    const auto harms = [&] { return wisp.DeBuffLis.size() + kestrel.DeBuffLis.size(); };
    const auto before = harms();
    PlayLucky(*wisp.FindSkill(20010042));
    EXPECT_EQ(harms(), before - 1) << "removes one harmful effect";

    PlayLucky(*Battle().RoleData->ActiveSkill);
    EXPECT_EQ(Board().CurShield, Cut(static_cast<float>(Board().MaxHP) * 0.12f)) << "shields the team";

    Fight(TeamOf({1001}), {501, 514});
    // A single failure could be chance, so it is tried twenty times.
    for (int time = 0; time < 20; ++time) Lay(203, CardAt(1), EnemyAt(1));
    EXPECT_FALSE(EnemyAt(1).IsStun) << "can't be dazed";
}

TEST_F(PromisesTest, ABondLevelRaisesTheSkillsThatItNames) {
    // Healing and damage come from different formulas, but either gives one number to compare
    // between bond levels.
    const auto worth = [](SkillDataEx& skill) {
        Unit& enemy = EnemyAt(1);
        return skill.SkillData.CalcuProcess == kHeals
                   ? DamageFormula::GetHeal(skill, skill.CurEntity)[0].damage
                   : DamageFormula().GetDamage(skill, enemy, true).TotalDamage().damage;
    };
    for (const auto& row : CardFettersUpCSVData::Instance().mDataInfoList()) {
        std::vector<Ints> worths;
        // Fights once without the bond and once at the level of the row; worths[0] and worths[1]
        // keep the results in that order.
        for (const int level : {0, row.Level}) {
            auto team = TeamOf({row.CardId});
            team.members[0].card.set_fetters_lv(level);
            Fight(team);
            worths.emplace_back();
            for (auto* skill : CardAt(1).SkillOrderList()) worths.back().push_back(worth(*skill));
        }
        const bool all = row.Des.Text().ends_with("Stronger skills");
        EXPECT_TRUE(all || row.Des.Text().ends_with("Stronger first skill"));
        // If only the first skill is named, entries 0, 2, 4 must rise and 1, 3, 5 must not. Both
        // lists need the same skills in the same order for this.
        for (size_t i = 0; i < worths[0].size(); ++i)
            EXPECT_EQ(worths[1][i] > worths[0][i], all || i % 2 == 0) << row.RowKey() << ", skill " << i;
    }
}

TEST_F(PromisesTest, EachLevelBringsMoreThanTheOneBefore) {
    const auto sum = [](const ProBox& box) { return std::reduce(box.Pros().begin(), box.Pros().end()); };
    std::map<std::pair<int, int>, float> before;
    for (const auto& row : GrainPrintLevelExpCSVData::Instance().mDataInfoList()) {
        // Each pair of quality and position has its own last sum, which starts at 0, so even the
        // first level has to bring something. Sums of 5, 8, 8 would fail at the third. This relies
        // on the rows of a pair standing in rising order of level.
        float& last = before[{row.Quality, row.Position}];
        // Position 0 is exempt from the comparison.
        EXPECT_TRUE(row.Position == 0 || sum(row.GetPro()) > last) << row.ID;
        last = sum(row.GetPro());
    }
}

} // namespace
} // namespace game
