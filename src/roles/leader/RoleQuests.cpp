/*
 * Lists the quests that lead to a role and sends the player's claims. The quest with PreId 0 opens
 * the list: it stands first while it is pending and is left out afterwards. Taps only send
 * requests through FightRoleDispatcher; the rows change when a later Refresh reads the new state
 * from RoleManager.
 */
#include "roles/leader/RoleQuests.h"

#include "common/Open.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_RoleQuest);
ENGINE_COMPONENT(Com_RoleQuestList);

namespace {

/// That of the opening quest follows from the state of the whole list.
TaskRow::State StateOfQuest(const RoleQuestCSVDataInfo& conf) {
    using enum TaskRow::State;
    if (conf.PreId == 0) {
        const auto* list = RoleManager::Instance().GetRoleQuestList(conf.RoleId);
        if (!list) return Unknown;
        // A locked list means that its opening quest is still being done, and one that waits for
        // unlocking that the quest can be claimed. Any other status comes after the claim.
        if (list->Status == pb::ROLE_QUEST_LIST_LOCKED) return Doing;
        return list->Status == pb::ROLE_QUEST_LIST_WAIT_LOCKED ? Complete : Claimed;
    }
    const auto* quest = RoleManager::Instance().GetRoleQuest(conf.RoleId, conf.ID);
    // A quest without a record counts as not yet reached, and Com_RoleQuest marks it as locked.
    if (!quest) return Unknown;
    if (quest->Status == pb::ROLE_QUEST_DOING) return Doing;
    return quest->Status == pb::ROLE_QUEST_COMPLETE ? Complete : Claimed;
}

/// Returns null once the list is unlocked.
const RoleQuestCSVDataInfo* PendingOpeningQuest(int roleId) {
    const auto* opening =
        RoleQuestCSVData::Instance().Find([roleId](const auto& row) { return row.RoleId == roleId && row.PreId == 0; });
    if (!opening) return nullptr;
    const auto state = StateOfQuest(*opening);
    // Unknown also gives null, so a role without a quest list gets no opening row.
    return state == TaskRow::State::Doing || state == TaskRow::State::Complete ? opening : nullptr;
}

} // namespace

void RoleTaskRow::ShowTask(std::string name, std::string text, int progress, int target, State state) {
    Show(std::move(text), progress, target, {}, state);
    Txt_Name->SetText(std::move(name));
    Txt_Progress->SetText(fmt::format("{}/{}", progress, target));
}

void Com_RoleQuest::Refresh(const RoleQuestCSVDataInfo* conf) {
    // The taps are bound once in OnCreate and read conf_ when they happen, so a row that is filled
    // again acts for its new quest.
    conf_ = conf;
    const auto* quest = RoleManager::Instance().GetRoleQuest(conf->RoleId, conf->ID);
    const State state = StateOfQuest(*conf);
    ShowTask(conf->Name, conf->Desc, quest ? quest->Progress : 0, conf->ConditionParams->target, state);
    Txt_Locked->SetActive(state == State::Unknown);
}

void Com_RoleQuest::OnCreate() {
    Tap(Btn_Go, [this] { GoToSource(conf_->JumpTo); });
    Tap(Btn_Claim, [this] {
        auto& dispatcher = FightRoleDispatcher::Instance();
        // The opening quest is claimed by unlocking the whole list, which goes by the role's id;
        // the others go by their own id.
        if (conf_->PreId == 0)
            dispatcher.SendReqUnlockRoleQuestList(conf_->RoleId);
        else
            dispatcher.SendReqEnsureRoleQuest(conf_->ID);
    });
}

std::vector<const RoleQuestCSVDataInfo*> SortedRoleQuests(int roleId) {
    std::vector<const RoleQuestCSVDataInfo*> rows;
    for (const auto& row : RoleQuestCSVData::Instance().mDataInfoList())
        if (row.RoleId == roleId && row.PreId != 0) rows.push_back(&row);
    // False sorts before true, so claimed quests go last, and Sort decides within each group. If
    // Sort 1 is claimed and 2 and 3 are not, the order is 2, 3, 1. Equal keys keep the order of
    // the table.
    std::ranges::stable_sort(
        rows, {}, [](const auto* row) { return std::pair(StateOfQuest(*row) == TaskRow::State::Claimed, row->Sort); });
    return rows;
}

void Com_RoleQuestList::Refresh(int roleId) {
    roleId_ = roleId;
    auto rows = SortedRoleQuests(roleId);
    if (const auto* opening = PendingOpeningQuest(roleId)) rows.insert(rows.begin(), opening);
    quests_.Show(rows, &Com_RoleQuest::Refresh);
    // Puts the strip back to its start, so a newly chosen role does not open scrolled.
    quests_.Parent()->SetAnchoredPosition({});
    ShowGray(Tran_Tangle, !IsFinished());
}

void Com_RoleQuestList::OnCreate() {
    Tap(Tran_Tangle, [this] {
        // The button is only greyed while quests remain, and a tap then explains why instead of
        // sending the request.
        if (!IsFinished()) return Toast("UI_ROLE_QUEST_HINT");
        FightRoleDispatcher::Instance().SendReqConcludeRoleQuest(roleId_);
    });
}

bool Com_RoleQuestList::IsFinished() const {
    const auto* list = RoleManager::Instance().GetRoleQuestList(roleId_);
    return list && list->Status == pb::ROLE_QUEST_LIST_FINISH;
}

} // namespace game
