#include "common/Open.h"

#include "common/model/Screens.h"
#include "common/popups/Page_Sort.h"
#include "common/popups/Page_TaskReward.h"
#include "common/tips/Page_Help.h"
#include "engine/base/Log.h"
#include "framework/base/AtStart.h"
#include "ui/kit/Toast.h"

namespace game {

namespace {

const AtStart kConnectRewardPages([] {
    screens::openReward.Set([](const ResourceItems& items) { OpenReward(items); });
});

} // namespace

void NotBuiltYet(std::string_view page) {
    log::Info("{} is not built yet", page);
    Toast("UI_FUNC_NOT_OPEN");
}

void JumpTo(pb::ModelType /*feature*/, std::vector<int> /*param*/) { NotBuiltYet("Page_Jump"); }

void JumpToFightSource() { NotBuiltYet("Page_Jump"); }

void SpecialJump() {}

void OpenItemTip(const ResourceItem& /*item*/) { NotBuiltYet("Page_ItemTips"); }

void OpenItemSources(const ResourceItem& /*needed*/) { NotBuiltYet("Page_ItemTips"); }

void OpenBagItemTip(std::int64_t /*itemUid*/) { NotBuiltYet("Page_ItemTips"); }

void OpenCardTip(int /*cardId*/, Ref<Node> /*icon*/) { NotBuiltYet("Page_EnemyAndCardTips"); }

void OpenEnemyTip(int /*enemyId*/, Ref<Node> /*icon*/) { NotBuiltYet("Page_EnemyAndCardTips"); }

void OpenElementChart(Ref<Node> /*button*/) { NotBuiltYet("Page_PropertyRestraintTips"); }

void OpenCardSkillTip(const Card* /*card*/, int /*skillId*/, int /*level*/) { NotBuiltYet("Page_SkillTip"); }

void OpenSkillTip(int /*skillId*/, int /*level*/) { NotBuiltYet("Page_SkillTip"); }

void OpenHelp(std::string_view page) {
    UIManagerEx::Instance().OpenUI<Page_Help>([name = std::string(page)](auto& help) { help.Refresh(name); });
}

bool HasHelp(std::string_view page) { return !Page_Help::BundleOf(page).empty(); }

void OpenReward(ResourceItems items, std::function<void()> closed, float delay) {
    Page_TaskReward::Show(std::move(items), std::move(closed), delay);
}

void OpenSortPanel(SortButton& button) {
    UIManagerEx::Instance().OpenUI<Page_Sort>([button = Ref(&button)](auto& page) { page.Refresh(button); });
}

void OpenGoldBuy() { NotBuiltYet("Page_GoldBuy"); }

void OpenPhysicalBuy() { NotBuiltYet("Page_PhsicalBuy"); }

void OpenExecutionBuy() { NotBuiltYet("Page_Execution"); }

void OpenSkinArt(int /*skinId*/) { NotBuiltYet("Page_Lithography"); }

void OpenRoleArt(int /*roleId*/) { NotBuiltYet("Page_Lithography"); }

} // namespace game
