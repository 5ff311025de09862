/*
 * Opens the shared tips and popups, so that features need not know the page classes. Most
 * functions hand UIManagerEx a callback that fills the page once it exists. As that may happen
 * after the function has returned, the callbacks hold copies or handles and no references to
 * arguments. Model code that must not include pages reaches a few of these popups through the
 * hooks in `screens`, which are set here.
 */
#include "common/Open.h"

#include "cards/model/Card.h"
#include "common/model/Screens.h"
#include "common/popups/Page_Execution.h"
#include "common/popups/Page_GoldBuy.h"
#include "common/popups/Page_LikingUp.h"
#include "common/popups/Page_PhsicalBuy.h"
#include "common/popups/Page_Sort.h"
#include "common/popups/Page_TaskReward.h"
#include "common/tips/Page_EnemyAndCardTips.h"
#include "common/tips/Page_Help.h"
#include "common/tips/Page_ItemTips.h"
#include "common/tips/Page_PropertyRestraintTips.h"
#include "common/tips/Page_RewardTips.h"
#include "common/tips/Page_SkillTip.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/assets/TextAsset.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/base/AtStart.h"
#include "roles/model/BackpackManager.h"
#include "tables/fights/Skill.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

void OpenTip(const ItemTip& tip) {
    UIManagerEx::Instance().OpenUI<Page_ItemTips>([tip](auto& page) { page.SetPos(tip); });
}

// When the table has no row for this skill at this level, no page opens. The callback shares
// ownership of the card, which keeps the copy alive until the page has been filled.
void OpenSkill(std::shared_ptr<const Card> card, int skillId, int level, bool isCard) {
    if (const auto* conf = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, level)))
        UIManagerEx::Instance().OpenUI<Page_SkillTip>([=](auto& page) { page.Fresh(card.get(), *conf, isCard); });
}

// Without these hooks, code such as CommonRewardManager, which includes Screens.h and no page,
// could not open its windows. The reward hook passes neither a `closed` action nor a delay.
const AtStart kConnectPopups([] {
    screens::openReward.Set([](const ResourceItems& items) { OpenReward(items); });
    screens::openRewardTips.Set([] { UIManagerEx::Instance().TryOpenUI<Page_RewardTips>(); });
    screens::openPhysicalBuy.Set(OpenPhysicalBuy);
});

} // namespace

void OpenItemTip(const ResourceItem& item) {
    // What brings its own picture has no row that could explain it.
    if (!item.IsUseCutomAsset) OpenTip({.entry = item});
}

void OpenItemTipWithSources(const ResourceItem& item) { OpenTip({.entry = item, .withSources = true}); }

void OpenItemSources(const ResourceItem& needed, bool sweeps) {
    OpenTip({.entry = needed, .sourcesFirst = true, .sweeps = sweeps});
}

// The uid may belong to an item that is no longer in the bag; then nothing opens.
void OpenBagItemTip(std::int64_t itemUid) {
    if (const auto item = BackpackManager::Instance().GetItem(itemUid)) OpenTip({.item = item});
}

void OpenCardTip(int cardId, Ref<Node> icon) {
    UIManagerEx::Instance().OpenUI<Page_EnemyAndCardTips>([=](auto& page) { page.OpenCardTips(cardId, icon); });
}

void OpenEnemyTip(int enemyId, Ref<Node> icon) {
    UIManagerEx::Instance().OpenUI<Page_EnemyAndCardTips>([=](auto& page) { page.OpenEnemyTips(enemyId, icon); });
}

void OpenElementChart(Ref<Node> button) {
    UIManagerEx::Instance().OpenUI<Page_PropertyRestraintTips>([=](auto& page) { page.SetPos(button); });
}

// The tip shows the card as it was at the time of the call, and later changes to it do not reach
// the copy.
void OpenCardSkillTip(const Card* card, int skillId, int level) {
    // A copy, because the page may open later than this call.
    OpenSkill(card ? std::make_shared<const Card>(*card) : nullptr, skillId, level, true);
}

void OpenSkillTip(int skillId, int level) { OpenSkill(nullptr, skillId, level, false); }

// With nothing waiting, the page stays closed. The list is only looked at here; showing its
// entries is left to DoItemTips.
void ResumeRewardTips() {
    if (DormitoryManager::Instance().mTipsItem.empty()) return;
    UIManagerEx::Instance().OpenUI<Page_RewardTips>([](auto& page) { page.DoItemTips(); });
}

void OpenHelp(std::string_view page) {
    // The name is copied into a string, because the text behind the view may be gone when the page
    // opens.
    UIManagerEx::Instance().OpenUI<Page_Help>([name = std::string(page)](auto& help) { help.Refresh(name); });
}

bool HasHelp(std::string_view page) { return !Page_Help::BundleOf(page).empty(); }

std::string HelpTextOf(std::string_view page) {
    const std::string bundle = Page_Help::BundleOf(page);
    // A page without a bundle skips the load. A failed load ends in the same empty text, so
    // callers cannot tell the two apart.
    const auto asset = bundle.empty() ? nullptr : AssetLoadManager::LoadAsset<TextAsset>(bundle, page);
    return asset ? asset->Bytes() : std::string();
}

void OpenReward(ResourceItems items, std::function<void()> closed, float delay) {
    Page_TaskReward::Show(std::move(items), std::move(closed), delay);
}

void OpenLikingUp(int unitId, int oldLevel, int nowLevel, std::function<void()> closed, std::function<void()> later,
                  float delay) {
    // Both actions are copied into the callback and from there into the page, so they must not
    // refer to locals of the caller.
    UIManagerEx::Instance().OpenUI<Page_LikingUp>([=](Page_LikingUp& page) {
        page.InitData(unitId, oldLevel, nowLevel);
        page.OnCloseAction = closed;
        page.OnDelayCloseAction = later;
        page.DelayTime = delay;
    });
}

void OpenSortPanel(SortButton& button) {
    // Capturing the parameter by plain copy would copy the button itself, and the page would then
    // work on that copy. The Ref leads to the button that was tapped.
    UIManagerEx::Instance().OpenUI<Page_Sort>([button = Ref(&button)](auto& page) { page.Refresh(button); });
}

void OpenGoldBuy() { UIManagerEx::Instance().OpenUI<Page_GoldBuy>(); }

void OpenPhysicalBuy() { UIManagerEx::Instance().OpenUI<Page_PhsicalBuy>(); }

void OpenExecutionBuy() { UIManagerEx::Instance().OpenUI<Page_Execution>(); }

} // namespace game
