/*
 * Sends the player from the hub to the books and to the stories. The taps are wired once at
 * creation, while the title and the red points are set up at each opening. The red points are
 * watched in the scope of the open page, so they stop being followed when it closes.
 */
#include "card_detail/handbook/Page_HandBookMain.h"

#include "card_detail/handbook/Page_HandBookEquip.h"
#include "card_detail/handbook/Page_HandBookPartner.h"
#include "card_detail/handbook/Page_HandBookSpecies.h"
#include "card_detail/handbook/Page_HandBookTravel.h"
#include "card_detail/model/HandBookManager.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "missions/Open.h"
#include "missions/model/StoryManager.h"

namespace game {

ENGINE_COMPONENT(Page_HandBookMain);

void Page_HandBookMain::OnCreate() {
    const TapStyle gently{.scalsize = 0.96f};
    // Gives the five entries the same soft tap. It borrows the style by reference, so it must not
    // be kept beyond OnCreate.
    const auto leadsTo = [&](const View<Node>& book, Action open) { Tap(book, gently, std::move(open)); };
    leadsTo(Tran_Equip, [] { UIManagerEx::Instance().OpenUI<Page_HandBookEquip>(); });
    leadsTo(Tran_Partner, [] { UIManagerEx::Instance().OpenUI<Page_HandBookPartner>(); });
    leadsTo(Tran_Species, [] { UIManagerEx::Instance().OpenUI<Page_HandBookSpecies>(); });
    leadsTo(Tran_Travel, [] { UIManagerEx::Instance().OpenUI<Page_HandBookTravel>(); });
    leadsTo(Tran_Memory, [] { OpenStories(); });
}

void Page_HandBookMain::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_HANDBOOK_MAIN"});
    // Each red point gets a question instead of a fixed answer, so the state can be asked again
    // while the page is open.
    WatchRedPoint(WhileOpen(), Img_MemoryRed, [] { return StoryManager::Instance().HaveUnlockStorys(); });
    WatchRedPoint(WhileOpen(), Img_EquipRed, [] { return HandBookManager::Instance().HasEquipComplete(); });
}

} // namespace game
