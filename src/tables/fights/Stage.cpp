/*
 * Registers the tables of fights and collects the weak elements of a stage by going from its teams
 * to their enemies.
 */
#include "tables/fights/Stage.h"

#include "tables/fights/Enemy.h"

namespace game {

static const bool kStageTables = RegisterTables<StageCSVData, SceneResCSVData, CardEffPointCSVData, AtkElementCSVData,
                                                DungeonTypeCSVData, AssistRobotCSVData>();

const std::vector<pb::AtkElement>& StageCSVDataInfo::BossWeakAtkElem() const {
    return weakElements_.Get([this] {
        std::vector<pb::AtkElement> elements;
        for (const int teamId : EnemyFormationInts()) {
            const auto* team = EnemyTeamCSVData::Instance().getInfoByID(teamId);
            if (!team) continue;
            for (const int enemyId : team->EnemyIdsInts()) {
                const auto* enemy = EnemyCSVData::Instance().getInfoByID(enemyId);
                // Teams can share enemies and enemies an element, so an element already held is
                // passed over: weaknesses 3, 1, 3 give 3, 1.
                if (enemy && std::ranges::count(elements, enemy->WeakElement()) == 0)
                    elements.push_back(enemy->WeakElement());
            }
        }
        return elements;
    });
}

} // namespace game
