/*
 * Edits the crew of a fort on a local copy and sends the whole crew at once. Edit loads the copy,
 * Fill prunes and draws it, Toggle changes it, and OnAllocationClick sends it if it differs from
 * the model. One page puts tabs for the forts on top of this, the other is bound to a single fort
 * that must be set through Refresh before it opens.
 */
#include "guild/fight/AllocationPages.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/fight/FightStanding.h"
#include "guild/fight/PhaseViews.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "tables/system/Discrete.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

int FortOf(std::int64_t playerId) { return GuildManager::Instance().GetMissionIdByAllocPeopleId(playerId); }

} // namespace

ENGINE_COMPONENT(Page_GuildAllocationNew);
ENGINE_COMPONENT(Page_GuildFortAllocation);

void GuildAllocationEditor::OnCreate() {
    people_.Bind([this](Com_SignUpUnitItem& row, std::int64_t id) {
        // Also one who was taken out of this crew, until that has been sent.
        const bool taken = !IsChosen(id) && FortOf(id) != guildFight::kNoFort;
        row.Refresh(id, false, taken);
        row.Toggle(IsChosen(id));
    });
    people_.OnTap([this](std::int64_t id, int index) { Toggle(id, *people_.RowAt(index)); });
    Tap(GO_Allocation, [this] { OnAllocationClick(); });
    Tap(GO_Cancel, [this] { Close(); });
}

void GuildAllocationEditor::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_REAMOVE_PLAYER, SharedEventMsg::GUILD_DISMISS});
}

void GuildAllocationEditor::Edit(int missionId) {
    missionId_ = missionId;
    chosen_ = GuildManager::Instance().GetFortAllocationInfoByMissionId(missionId);
}

void GuildAllocationEditor::Fill() {
    if (!GuildManager::Instance().GuildInfo()) return Close();
    const bool hasFort = missionId_ != guildFight::kNoFort;
    auto people = hasFort ? guildFight::SignUps() : std::vector<std::int64_t>();
    // Drops those who are no longer signed up or have meanwhile been sent to another fort. Without
    // a fort the list of people is empty, so the choice empties too.
    std::erase_if(chosen_, [&](std::int64_t id) { return !std::ranges::count(people, id) || IsAtOtherFort(id); });
    Txt_AllocationPeople->SetText(guildFight::CrewText(chosen_.size()));
    // This is only the look of the button; OnAllocationClick tests MayEdit for itself.
    ShowGray(GO_Allocation, !MayEdit());

    // The members keep their places from fort to fort, as long as they are the same ones.
    if (std::ranges::is_permutation(people, people_.Records()))
        people = people_.Records();
    else
        std::ranges::stable_partition(people, [this](std::int64_t id) { return !IsAtOtherFort(id); });
    people_.Show(std::move(people));
}

bool GuildAllocationEditor::IsAtOtherFort(std::int64_t playerId) const {
    const int fort = FortOf(playerId);
    return fort != guildFight::kNoFort && fort != missionId_;
}

void GuildAllocationEditor::Toggle(std::int64_t playerId, Com_SignUpUnitItem& row) {
    if (!MayEdit()) return;
    if (row.Alloced()) {
        const int fort = FortOf(playerId);
        // The row's mark dates from its last filling, so the model may no longer have a fort for
        // this member.
        if (fort == guildFight::kNoFort) return log::Error("沒有在找到对应的要塞ID");
        return Toast("GUILD_FIGHT_PEOPLE_ALLOC_FORT", guildFight::FortName(fort));
    }
    const int most = *DiscreteCSVData::Instance().GUILD_FIGHT_DISPATCH_NUM_MAX;
    if (std::ssize(chosen_) >= most) return Toast("GUILD_FIGHT_FORT_MAX_ALLOC_PEOPLE_TIPS", most);
    // One line for both directions: erase returns 0 when he wasn't chosen, and then he is added.
    if (std::erase(chosen_, playerId) == 0) chosen_.push_back(playerId);
    Txt_AllocationPeople->SetText(guildFight::CrewText(chosen_.size()));
    row.Toggle(IsChosen(playerId)); // it isn't filled again, so that he can be chosen back at once
}

void GuildAllocationEditor::OnAllocationClick() {
    if (!MayEdit()) return;
    // The order within a crew doesn't count. An unchanged crew closes the page without a request.
    if (std::ranges::is_permutation(chosen_, GuildManager::Instance().GetFortAllocationInfoByMissionId(missionId_)))
        return Close();
    GuildRequestDispatcher::Instance().ReqSetDispatch(missionId_, chosen_);
}

void Page_GuildAllocationNew::OnCreate() {
    GuildAllocationEditor::OnCreate();
    forts_.Load([this](int index) {
        // Edit only loads the crew, so Fill must follow to show it. Choices not sent for the
        // previous fort are lost here.
        Edit(guildFight::FortAt(index));
        Fill();
    });
}

void Page_GuildAllocationNew::OnOpenUI() {
    GuildAllocationEditor::OnOpenUI();
    NameFortTabs(*forts_.Group());
    forts_.Begin(0);
    Edit(guildFight::FortAt(0));
}

bool Page_GuildAllocationNew::MayEdit() const { return guildFight::MayDispatch(); }

void Page_GuildFortAllocation::OnOpenUI() {
    GuildAllocationEditor::OnOpenUI();
    Edit(fort_);
    // Sending doesn't close the editor; this page waits for the event of success.
    WhileOpen(SharedEventMsg::GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC, [this] { Close(); });
}

} // namespace game
