/*
 * Keeps the dormitory, guild and activity buildings of the city scene in step with what is
 * unlocked and what waits for the player. Init finds their nodes by a naming scheme, then ties the
 * red points and the lock updates to `watched_`. The checks here gather facts from the managers,
 * while the rules for a red point are separate functions that see only those facts.
 */
#include "player/city/CityBuildings.h"

#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/widgets/RedPointManger.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/objects/Util.h"
#include "guild/model/GuildManager.h"
#include "missions/model/EventMissionManager.h"
#include "net/login/LoginDataDispatcher.h"
#include "player/city/CityRedPoints.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/PrivateLetterManager.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

bool IsOpen(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }

// Gathers the current state afresh on each call and judges nothing; DormitoryIsRed decides.
DormitoryFacts CurrentDormitoryFacts() {
    const auto& dormitory = DormitoryManager::Instance();
    DormitoryFacts facts{.executionPoints = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_EXECUTION),
                         .unreadLetter = PrivateLetterManager::Instance().UnReadLetter(),
                         .restRoomOpen = IsOpen(pb::DORMITORY_REST_ROOM),
                         .eventMission = EventMissionManager::Instance().EventRed(EventMissionType::DORMITORY),
                         .canPick = dormitory.CheckCanPick()};
    for (const auto& task : dormitory.TaskList()) facts.taskStatuses.push_back(task.Status);
    for (const auto& experience : dormitory.GetExps()) {
        const auto* row = ExperienceCSVData::Instance().Lookup(experience.ExpId);
        // True when the player holds a card of the character this experience belongs to. An id
        // without a table row counts as not owned.
        const bool owned = row && !CardManager::Instance().GetCardByDefId(row->NPCID).empty();
        facts.experiences.push_back({experience.Complete, owned});
    }
    return facts;
}

// The lock is tested first, so a closed dormitory never shows a red point and its facts aren't
// even gathered.
bool DormitoryWaits() { return IsOpen(pb::DORMITORY_MODEL) && DormitoryIsRed(CurrentDormitoryFacts()); }

bool GuildWaits() {
    const auto& guild = GuildManager::Instance();
    const auto* self = guild.SelfGuildPlayerInfo();
    return GuildIsRed({.hasApplications = !guild.GuildApplys().empty(),
                       .access = self ? self->access() : 0,
                       .canApplyDonate = guild.CanApplyDonate()});
}

// Passes a missing node on as a null component, so that lookups can be chained without a test at
// each step.
template <class T>
Ref<T> On(const Ref<Node>& node) {
    return node ? node->Get<T>() : Ref<T>();
}

} // namespace

void CityBuildings::Init() {
    // Loaded once and kept, since Init may run again for the same scene.
    if (!plain_) plain_ = AssetLoadManager::LoadAsset<Material>("material/sprites-default.bundle", "Sprites-Default");
    if (!grey_) grey_ = AssetLoadManager::LoadAsset<Material>("material/gray.bundle", "Gray");
    using LocalizationManager::GetLocalString;
    dormitory_ = Find("dormitory", GetLocalString("UI_CITY_DORMITORY"));
    guild_ = Find("guild", GetLocalString("UI_CITY_GUILD"));
    activity_ = Find("activity", GetLocalString("UI_CITY_FAIR"));
    watched_.End(); // the scene may be used again
    WatchRedPoint(watched_, dormitory_.redPoint, DormitoryWaits);
    WatchRedPoint(watched_, guild_.redPoint, GuildWaits);
    // Both events lead to a full refresh that reads the current state, so the handler needs
    // nothing from the event.
    for (const auto event : {SharedEventMsg::MODEL_OPEN, kReconnected})
        watched_.Listen(event, [this] { RefreshLocks(); });
    RefreshLocks();
}

void CityBuildings::RefreshRedPoints() {
    // The activity building is left out because Init watches no red point for it.
    for (const auto& building : {dormitory_, guild_}) RedPointManger::Instance().InitUI(building.redPoint);
}

void CityBuildings::RefreshLocks() {
    ShowLock(dormitory_, pb::DORMITORY_MODEL);
    ShowLock(guild_, pb::GUILD_MODEL);
    // Any one of the three features opens this building. It goes past ShowLock, which handles a
    // single feature, so only its material changes.
    ShowOpen(activity_,
             IsOpen(pb::ACTIVITY_SANDTABLE) || IsOpen(pb::ACTIVITY_SANDTABLE_2) || IsOpen(pb::ACTIVITY_SANDTABLE_3));
}

CityBuildings::Building CityBuildings::Find(const std::string& name, std::string caption) const {
    // For "guild" this is Scene/Animation/guild/guildimg, and the parts sought from there are
    // "guildname", "guildlock" and "guild_red". Renaming a node in the scene breaks the match
    // without an error here.
    const auto picture = Owner().Find("Scene/Animation/" + name + "/" + name + "img");
    // A scene without this building yields null parts; ShowOpen then skips the material and
    // ShowLock the text.
    if (!picture) return {};
    if (const auto sign = On<SceneText>(picture->FindBelow(name + "name"))) sign->SetText(std::move(caption));
    return {On<SpriteRenderer>(picture), On<SceneText>(picture->Find(name + "lock")), picture->Find(name + "_red")};
}

void CityBuildings::ShowLock(const Building& building, pb::ModelType feature) {
    const bool open = IsOpen(feature);
    ShowOpen(building, open);
    Util::SetActive(building.lock, !open);
    // The text is set only while the building is locked; once open, the sign is hidden.
    if (building.lock && !open) building.lock->SetText(ModelManager::OpenTxt(feature));
}

void CityBuildings::ShowOpen(const Building& building, bool open) {
    if (building.picture) building.picture->SetMaterial(open ? plain_ : grey_);
}

} // namespace game
