/*
 * Opens the pages for teams, roles and the bag through UIManagerEx, mostly with a callback that
 * hands the new page its data. These callbacks capture by value, so they don't depend on the
 * caller's variables. ChosenAssist goes the other way and reads a choice back from the team page.
 */
#include "roles/Open.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "roles/bag/Page_Backpack.h"
#include "roles/bag/Page_ItemSell.h"
#include "roles/bag/TicketPages.h"
#include "roles/leader/Page_RoleConclude.h"
#include "roles/leader/Page_RoleInfo.h"
#include "roles/leader/RoleTips.h"
#include "roles/team/Page_Group.h"
#include "roles/team/Page_GroupInfo.h"
#include "roles/team/Page_RoleSelect.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

void OpenLineUpSummary(std::int64_t roleUid, const std::vector<std::int64_t>& cardUids) {
    UIManagerEx::Instance().OpenUI<Page_GroupInfo>([=](auto& page) { page.Fresh(roleUid, cardUids); });
}

} // namespace

void FightEntry::Open() const {
    // Copies the whole entry, because Open is often called on a temporary that is gone after the
    // statement.
    UIManagerEx::Instance().OpenUI<Page_Group>([entry = *this](auto& page) { page.InitData(entry); });
}

AssistChoice ChosenAssist() {
    const auto page = UIManagerEx::Instance().GetUI<Page_Group>();
    // Without the page or a borrowed card, the defaults of -1 go back.
    if (!page || !page->Assist()) return {};
    return {page->Assist()->Index, page->Assist()->Position};
}

void OpenRoleSelect(std::function<void(const Role&)> chosen) {
    UIManagerEx::Instance().OpenUI<Page_RoleSelect>([chosen = std::move(chosen)](auto& page) { page.Refresh(chosen); });
}

void OpenGroupInfo(const IGroup& lineUp) {
    std::vector<std::int64_t> cardUids;
    // Only the card ids are passed on; their positions are dropped.
    for (const auto& [position, uid] : lineUp.cardIds) cardUids.push_back(uid);
    OpenLineUpSummary(lineUp.RoleId, cardUids);
}

void OpenSinglePvpGroupInfo() {
    const auto& arena = SinglePvpManager::Instance();
    std::vector<std::int64_t> cardUids;
    // Joins the lanes in order: {1, 2}, {3} and {4} become 1, 2, 3, 4, and the bounds between them
    // are lost.
    for (const auto& lane : arena.GroupLines) cardUids.insert(cardUids.end(), lane.begin(), lane.end());
    OpenLineUpSummary(arena.RoleId, cardUids);
}

void OpenRoleInfo(int roleId) {
    UIManagerEx::Instance().OpenUI<Page_RoleInfo>([=](auto& page) {
        // For 0 the page gets no InitData and keeps the role that it has.
        if (roleId != 0) page.InitData(roleId);
    });
}

void OpenRoleSkillTip(int skillId, int level) {
    UIManagerEx::Instance().OpenUI<Page_RoleSkillTip>([=](auto& page) { page.Fresh(skillId, level); });
}

void OpenRoleConclude(std::int64_t roleUid) {
    UIManagerEx::Instance().OpenUI<Page_RoleConclude>([=](auto& page) { page.InitData(roleUid); });
}

void OpenBackpack() { UIManagerEx::Instance().OpenUI<Page_Backpack>(); }

void OpenCardTicket(std::int64_t itemUid) {
    UIManagerEx::Instance().OpenUI<Page_CardSelectTicketUse>([=](auto& page) { page.InitData(itemUid); });
}

void OpenResourceTicket(std::int64_t itemUid, int count) {
    UIManagerEx::Instance().OpenUI<Page_ResourceSelectTicketUse>([=](auto& page) { page.InitData(itemUid, count); });
}

void ConfirmSale(std::string title, std::string text, std::function<void()> sure) {
    // The page takes the text before the title, the reverse of this function. Both are strings, so
    // the compiler wouldn't notice a swap.
    UIManagerEx::Instance().OpenUI<Page_ItemSell>([=](auto& page) { page.Open(sure, text, title); });
}

} // namespace game
