/*
 * Keeps the player's teams as the server reports them, and answers whether a team may fight and
 * how strong it is. The line-ups in server messages go through AddGroup or SetGroup, which fill a
 * known Group object instead of replacing it, so whoever holds its GroupPtr sees the change. Both
 * fight checks rest on FirstObstacle, so the silent one and the one with messages can't disagree.
 * Team power is worked out anew at each call from RoleManager and CardManager, and isn't stored
 * here.
 */
#include "roles/model/GroupManager.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/model/Screens.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/PlayerPreferences.h"
#include "player/model/PlayerDataManager.h"
#include "proto/groups.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/RoleManager.h"
#include "tables/system/Player.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {
namespace {

void OfferStamina() {
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(GetLocalString("UI_VIT_BUY"), GetLocalString("UI_VIT_NOT_ENOUGH"),
                      {{"UI_CANCLE"}, {"UI_COMMON_GO_TO", [](auto) { screens::openPhysicalBuy(); }, true}});
}

// Replaces the whole line-up, so a position that the message leaves out becomes empty. An entry
// outside 1 to 6, such as 7, is logged and skipped, and the others still count.
void SetLineUp(Group& group, const pb::MsgGroupInfo& info) {
    group.RoleId = info.role_id();
    group.cardIds.clear();
    for (const auto& entry : info.card_id()) {
        if (entry.index() >= 1 && entry.index() <= IGroup::kPositions)
            group.cardIds[entry.index()] = entry.card_id();
        else
            log::Error("Team {} has no position {}", group.Id, entry.index());
    }
}

} // namespace

GroupPtr GroupManager::GetGroup(int groupId) const {
    const auto* group = groups_.Find(groupId);
    return group ? *group : nullptr;
}

bool GroupManager::InTeam(std::int64_t cardUid) const {
    // The uid 0 is in no team, since PositionOf returns 0 for it even where a position holds 0.
    return std::ranges::any_of(groups_,
                               [cardUid](const auto& entry) { return entry.second->PositionOf(cardUid) != 0; });
}

bool GroupManager::CheckEnterBattle(int groupId, const std::optional<Resource>& cost) const {
    switch (FirstObstacle(groupId, cost)) {
        case Obstacle::None:
            return true;
        case Obstacle::NoLeader:
            Toast("ROLE_NOT_SET");
            break;
        case Obstacle::NoCards:
            Toast("UI_GROUP_CARD_CANNOT_NONE");
            break;
        case Obstacle::Cost:
            OfferStamina();
            break;
        case Obstacle::CardBoxFull:
            Toast("CARD_BOX_NOT_EXSIT");
            break;
        case Obstacle::BagFull:
            Toast("UI_BAG_NOT_ENOUGH");
            break;
    }
    return false;
}

bool GroupManager::CheckEnterBattleNoTips(int groupId, const std::optional<Resource>& cost) const {
    return FirstObstacle(groupId, cost) == Obstacle::None;
}

int GroupManager::TeamPower(const IGroup& group) {
    double sum = 0;
    RoleProBox leader;
    ProBox percentPro;
    // Without a leader both boxes stay as they were made, and the leader adds no power.
    if (const auto role = RoleManager::Instance().GetRole(group.RoleId)) {
        leader = Role::FightPro(*role, percentPro);
        sum = role->Power;
    }
    // Uids for which CardManager has no card add nothing.
    for (const auto& [position, uid] : group.cardIds)
        if (const auto card = CardManager::Instance().GetCard(uid)) sum += CardPowerUnder(*card, leader, percentPro);
    return Cut(sum);
}

int GroupManager::CardPowerUnder(const Card& card, const RoleProBox& leader, const ProBox& percentPro) {
    // Works on a box of its own. The order matters: the percentages are applied once the box also
    // holds the leader's values.
    CardProBox box = card.Pro();
    box.Merge(leader);
    box.ApplyPercents(percentPro);
    return Card::PowerCalc(card, box);
}

int GroupManager::GetMaxTeamPower() const {
    int highest = 0;
    for (const auto& [id, group] : groups_) highest = std::max(highest, TeamPower(*group));
    return highest;
}

void GroupManager::SetLocalGroup(pb::DungeonType type, int groupId, int subType) {
    MiscUtil::SetInt(GetPrefsKey(type, subType), groupId);
}

int GroupManager::GetLocalGroup(pb::DungeonType type, int subType) const {
    const int groupId = MiscUtil::GetInt(GetPrefsKey(type, subType), -1);
    return groups_.Contains(groupId) ? groupId : -1;
}

std::string GroupManager::GetPrefsKey(pb::DungeonType type, int subType) {
    // Made from the name of the enum value, so renaming one in the proto would lose the team
    // remembered under it.
    return MiscUtil::BuildKey("_", pb::EnumName(type), subType);
}

void GroupManager::S2CNotifyGroupInit_init(const pb::S2CNotifyGroupInit& init) {
    // The teams that stay keep their objects, which a page may be showing across a reconnect.
    for (const auto& [id, group] : groups_)
        if (std::ranges::count(init.group(), id, &pb::MsgGroupInfo::group_id) == 0) groups_.Remove(id);
    defaultGroupId_ = init.default_group_id();
    // AddGroup, not SetGroup, because it also takes the name from the message for teams that were
    // kept.
    for (const auto& info : init.group()) AddGroup(info);
}

void GroupManager::S2CNotifyOpenGroup_init(const pb::S2CNotifyOpenGroup& opened) { AddGroup(opened.group()); }

void GroupManager::S2CNotifyGroupChange_change(const pb::S2CNotifyGroupChange& change) {
    // Every team in the message is updated before the one event, so its listeners find the whole
    // change in place.
    for (const auto& info : change.group()) SetGroup(info);
    EventManager::Instance().PostNotification(SharedEventMsg::GROUP_CHANGE_MSG);
}

void GroupManager::RecevSetGroupResult(const pb::ResSetGroup& answer) {
    SetGroup(answer.group());
    // AddGroup ignores a team without a row in the table, so the event goes out only for a team
    // that can be looked up.
    if (const int groupId = answer.group().group_id(); groups_.Contains(groupId))
        EventManager::Instance().PostNotification(SharedEventMsg::ReceiveSetGroup, groupId);
}

void GroupManager::OnResEditGroupName(const pb::ResEditGroupName& answer) {
    if (answer.result() != pb::ResEditGroupName::SUCCESS)
        return prompts::toast(pb::EnumName(static_cast<pb::ResEditGroupName::Result>(answer.result())));
    const auto group = GetGroup(answer.group_id());
    if (!group) return log::Error("The server has named the team {}, which is not open", answer.group_id());
    group->GroupName.SetValue(answer.name());
}

GroupManager::Obstacle GroupManager::FirstObstacle(int groupId, const std::optional<Resource>& cost) const {
    const auto group = GetGroup(groupId);
    // An unknown team counts as one without a leader. This must come first, as the next check uses
    // the team.
    if (!group || group->RoleId == 0) return Obstacle::NoLeader;
    if (!group->HasCards()) return Obstacle::NoCards;
    if (cost && !PlayerDataManager::Instance().CheckEnough(cost)) return Obstacle::Cost;
    if (CardManager::Instance().IsFull()) return Obstacle::CardBoxFull;
    if (BackpackManager::Instance().IsFull()) return Obstacle::BagFull;
    return Obstacle::None;
}

void GroupManager::AddGroup(const pb::MsgGroupInfo& info) {
    if (!GroupCSVData::Instance().getInfoByID(info.group_id())) return;
    GroupPtr& group = groups_[info.group_id()];
    // The index makes an empty slot for a new id, which is filled here; a known team keeps its
    // object.
    if (!group) group = std::make_shared<Group>();
    // Set before SetLineUp, whose error names the team by its Id.
    group->Id = info.group_id();
    SetLineUp(*group, info);
    group->GroupName.SetValue(info.group_name());
}

void GroupManager::SetGroup(const pb::MsgGroupInfo& info) {
    // These messages don't carry the name of a team that is known.
    if (const auto group = GetGroup(info.group_id()))
        SetLineUp(*group, info);
    else
        AddGroup(info);
}

} // namespace game
