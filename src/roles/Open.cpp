#include "roles/Open.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "common/Open.h"
#include "roles/bag/Page_ItemSell.h"
#include "roles/team/Page_Group.h"
#include "roles/team/Page_GroupInfo.h"
#include "roles/team/Page_RoleSelect.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

void OpenLineUpSummary(std::int64_t roleUid, const std::vector<std::int64_t>& cardUids) {
    UIManagerEx::Instance().OpenUI<Page_GroupInfo>(
        [=](auto& page) { page.Fresh(LineUpSummary::Of(roleUid, cardUids)); });
}

} // namespace

void FightEntry::Open() const {
    UIManagerEx::Instance().OpenUI<Page_Group>([entry = *this](auto& page) { page.InitData(entry); });
}

AssistChoice ChosenAssist() {
    const auto page = UIManagerEx::Instance().GetUI<Page_Group>();
    if (!page || !page->Assist()) return {};
    return {page->Assist()->Index, page->Assist()->Position};
}

void OpenRoleSelect(std::function<void(const Role&)> chosen) {
    UIManagerEx::Instance().OpenUI<Page_RoleSelect>([chosen = std::move(chosen)](auto& page) { page.Refresh(chosen); });
}

void OpenGroupInfo(const IGroup& lineUp) {
    std::vector<std::int64_t> cardUids;
    for (const auto& [position, uid] : lineUp.cardIds) cardUids.push_back(uid);
    OpenLineUpSummary(lineUp.RoleId, cardUids);
}

void OpenSinglePvpGroupInfo() {
    const auto& arena = SinglePvpManager::Instance();
    std::vector<std::int64_t> cardUids;
    for (const auto& lane : arena.GroupLines) cardUids.insert(cardUids.end(), lane.begin(), lane.end());
    OpenLineUpSummary(arena.RoleId, cardUids);
}

void OpenRoleInfo() { NotBuiltYet("Page_RoleInfo"); }

void OpenBackpack() { NotBuiltYet("Page_Backpack"); }

void OpenCardTicket(std::int64_t /*itemUid*/) { NotBuiltYet("Page_CardSelectTicketUse"); }

void OpenResourceTicket(std::int64_t /*itemUid*/, int /*count*/) { NotBuiltYet("Page_ResourceSelectTicketUse"); }

void ConfirmSale(std::string title, std::string text, std::function<void()> sure) {
    UIManagerEx::Instance().OpenUI<Page_ItemSell>([=](auto& page) { page.Open(sure, text, title); });
}

} // namespace game
