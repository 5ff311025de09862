#include "common/Open.h"

#include "engine/base/Log.h"
#include "ui/kit/Toast.h"

namespace game {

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

void OpenHelp(std::string_view /*page*/) { NotBuiltYet("Page_Help"); }

void OpenReward(ResourceItems /*items*/, std::function<void()> /*closed*/, float /*delay*/) {
    NotBuiltYet("Page_TaskReward");
}

void OpenGoldBuy() { NotBuiltYet("Page_GoldBuy"); }

void OpenPhysicalBuy() { NotBuiltYet("Page_PhsicalBuy"); }

void OpenExecutionBuy() { NotBuiltYet("Page_Execution"); }

void OpenSkinArt(int /*skinId*/) { NotBuiltYet("Page_Lithography"); }

void OpenRoleArt(int /*roleId*/) { NotBuiltYet("Page_Lithography"); }

} // namespace game
