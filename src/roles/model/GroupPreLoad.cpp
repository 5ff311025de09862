/*
 * Works out which asset bundles the cards in the player's teams use, and marks them as kept. At
 * start-up it hands Check and FreshGroupCardInfo to two ports, through which other code can call
 * them. FreshGroupCardInfo collects a new set by way of GroupManager and CardManager, stores it
 * and compares it with the last one; Check only looks in the stored set.
 */
#include "roles/model/GroupPreLoad.h"

#include <set>

#include "battle/BattlePreload.h"
#include "cards/model/CardManager.h"
#include "framework/assets/AssetBundleLoadManager.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "framework/base/AtStart.h"
#include "net/login/LoginDataDispatcher.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"

namespace game::GroupPreLoad {
namespace {

const AtStart kKeepTeamBundles([] {
    teamNeedsBundle.Set(Check);
    loginPorts::cacheTeamCards.Set(FreshGroupCardInfo);
});

using Bundles = std::set<std::string, std::less<>>;

/// It outlives a log-out, so that the next player's collection lets go of these.
struct Kept {
    Bundles bundles;
};

void AddBundle(Bundles& bundles, const std::string& bundle) {
    if (!StringUtil::IsEmpty(bundle)) bundles.insert(bundle);
}

void PreLoadSkill(Bundles& bundles, int skillId) {
    for (const auto* point : PlayedEffectPoints(EffectsOfSkill(skillId, 1))) {
        AddBundle(bundles, point->Bundle);
        AddBundle(bundles, point->CameraBoneBundle);
    }
}

void PreLoadCard(Bundles& bundles, const CardCSVDataInfo& card) {
    if (const auto* skin = card.Info()) {
        // The two model bundles are added only when both ids are given.
        if (!StringUtil::IsEmpty(skin->BundleModelID) && !StringUtil::IsEmpty(skin->ModelID)) {
            AddBundle(bundles, skin->BundleModelID);
            AddBundle(bundles, skin->BundleModel);
        }
        if (const auto* sounds = BattleCardSoundCSVData::Instance().Lookup(skin->ModelID))
            AddBundle(bundles, sounds->bundleName);
        AddBundle(bundles, skin->BundleExtractLith);
    }
    for (const int skillId : card.SkillIds()) {
        // Each skill is collected twice, under its own id and under the id that is kBoostedOffset
        // higher.
        PreLoadSkill(bundles, skillId);
        PreLoadSkill(bundles, skillId + kBoostedOffset);
    }
}

Bundles BundlesOfTeams() {
    Bundles bundles;
    std::set<int> cardsInGroup;
    for (const auto& [id, group] : GroupManager::Instance().Groups()) {
        for (const auto& [position, uid] : group->cardIds) {
            const auto card = CardManager::Instance().GetCard(uid);
            // Cards count by DefId, so two copies of one card take one of the 12 places and are
            // collected once.
            if (card && cardsInGroup.insert(card->DefId).second) PreLoadCard(bundles, *card->Config());
            if (cardsInGroup.size() == MAX_CARD_COUNT) return bundles;
        }
    }
    return bundles;
}

} // namespace

void FreshGroupCardInfo() {
    Bundles& kept = Singleton<Kept>::Instance().bundles;
    // The new set is stored before the old one is walked. With {a, b} before and {b, c} now, a is
    // let go, then b and c are marked and listed.
    for (const auto& bundle : std::exchange(kept, BundlesOfTeams()))
        if (!kept.contains(bundle)) AssetBundleLoadManager::ChangeBundleState(bundle, false);
    for (const auto& bundle : kept) {
        AssetBundleLoadManager::ChangeBundleState(bundle, true);
        AssetPreLoadUtil::AddPreLoad(bundle);
    }
}

bool Check(std::string_view bundle) { return Singleton<Kept>::Instance().bundles.contains(bundle); }

} // namespace game::GroupPreLoad
