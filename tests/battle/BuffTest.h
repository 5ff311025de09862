#pragma once
#include "battle/FightTest.h"
#include "battle/buffs/BuffManager.h"
#include "battle/stage/BattleView.h"

namespace game {

/// A fight in which the test lays buffs itself.
class BuffTest : public FightTest {
protected:
    using Unit = EntityTemplateEx;

    static BuffManager& Buffs() { return BuffManager::Instance(); }

    /// One that runs out after two rounds, stacks three times and is taken back, unless the cells say otherwise.
    void Timed(int id, const std::string& kind, const std::string& subKind, const std::string& influence,
               TestRow row = {}) {
        row.merge(TestRow{{"Attribute", kind},
                          {"buffdescType", subKind},
                          {"Influence", influence},
                          {"Duration", "2"},
                          {"Recover", "true"},
                          {"StackNumber", "3"},
                          {"isInfluenceCompute", "true"}});
        Buff(id, std::move(row));
    }

    /// Two cards, and a common enemy, an elite one and a boss.
    void BeginWithAll() {
        Card();
        Card();
        for (const char* type : {"1", "2", "3"}) Enemy({}, {{}}, {{"Type", type}});
        Begin();
        TakeLog();
    }

    /// It doesn't act yet. Null when it hasn't landed.
    static BuffPtr Land(int id, Unit& caster, Unit& bearer) {
        return Buffs().AddBuff(*BuffDataEx::Make(&caster, id, &bearer, 0));
    }
    static BuffPtr Lay(int id, Unit& caster, Unit& bearer) {
        const BuffPtr buff = Land(id, caster, bearer);
        Buffs().Fire(buff);
        return buff;
    }

    /// Only what the start of a round does to buffs.
    static void RoundOf(eCamp side) {
        Board().CurCamp = side;
        Buffs().StartRound();
    }

    static Ints IdsOf(const BuffList& buffs) {
        Ints ids;
        for (const BuffPtr& buff : buffs) ids.push_back(buff->BuffId);
        return ids;
    }

    /// How often the event is posted from now on.
    const int& Count(std::string_view name) {
        int& count = counts_[name];
        EventManager::Instance().RegisterEventMsg(name, &count, [&count](const Event&) { ++count; });
        return count;
    }

private:
    std::map<std::string_view, int> counts_;
};

} // namespace game
