/*
 * Lists what a fight has paid and plays it in, one icon after another. Refresh comes first: it
 * picks the lists by the source of the fight, hides the blocks that stay empty and leaves the
 * icons shrunk to nothing. Reveal then shows the panel and hands over to PopFrom, which pops one
 * icon, scrolls the row if that icon sticks out, and calls itself again through the scope until
 * the row is done. The mask takes the player's taps meanwhile, and its being active is also the
 * sign that PopFrom may still scroll.
 */
#include "battle_ui/result/Com_BalanceRewardPanel.h"

#include "battle/record/BattleCaches.h"
#include "battle/record/BattleResultManager.h"
#include "battle/server/BattleNetManager.h"
#include "battle_ui/result/ResultRules.h"
#include "common/Open.h"
#include "guild/model/GuildManager.h"
#include "missions/model/DungeonManager.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

// The pop time is also the gap between two icons, so one has grown by the time the next starts:
// eight icons take 0.8 seconds.
constexpr float kPopSeconds = 0.1f, kRewardIconSize = 144;
/// The panel has room for so many conditions.
constexpr int kMostConditions = 4;
constexpr Color kEnoughColor{65 / 255.f, 1, 126 / 255.f, 1};

/// Returns none when the player has fought elsewhere.
std::optional<ResourceItem> SoughtInLastFight() {
    const auto& sought = BattleNetManager::Instance().GetExtraItem;
    const auto& last = BattleGlobalCacheManager::Instance();
    if (!sought || last.DungeonType != pb::DUNGEON_SANDTABLE || last.MissionId != sought->missionId) return {};
    return sought->item;
}

} // namespace

void Com_BalanceReward::Refresh(const ResourceItem& item, bool named) {
    icon_->Refresh(item, {.size = kRewardIconSize, .name = named});
    // Just the body is shrunk: Overhang measures the icon's owner, which has to keep its width
    // before the pop.
    Tran_Body->SetLocalScale(0);
    Img_Light->SetAlpha(0);
}

void Com_BalanceReward::Pop(Scope& scope) {
    Img_Light->SetAlpha(1);
    scope.Own(FadeTo(Img_Light->Owner(), 0, 0.4f));
    scope.Own(ScaleTo(Tran_Body, 1, kPopSeconds).Ease(Ease::OutBack));
}
ENGINE_COMPONENT(Com_BalanceReward);

void Com_BalanceRewardPanel::OnCreate() {
    Tap(Tran_RewardPanelMask, kPlain, [this] { SkipScrolling(); });
    Tap(material_, kPlain, [this] { material_->ShowTip(); });
}

void Com_BalanceRewardPanel::Refresh(const pb::S2CNotifyBalance& balance, pb::ModelType source) {
    const bool guild = source == pb::GUILD_MODEL, worldBoss = source == pb::WORLD_BOSS_MODEL;
    const bool ordinary = !guild && !worldBoss;
    std::vector<BalanceFigure> figures;
    ResourceItems rewards;
    if (guild) {
        const auto* self = GuildManager::Instance().SelfGuildPlayerInfo();
        figures = GuildFigures(balance.guild(), self ? self->hurt() : 0, BattleResultManager::Instance().EnemyHurt());
    } else if (worldBoss) {
        figures = WorldBossFigures(balance.world_boss());
        rewards = Resource::Parse(balance.first_reward()).ToItem(true);
    } else {
        const auto mission = DungeonManager::LastFought().value_or(Imission{});
        rewards = resultRules::RewardRows(balance, mission.StarReward);
    }

    figures_.Show(figures, &Com_BalanceFigure::Refresh);
    // Guild and world boss fights pass 0 here, which also clears rows left from an earlier
    // Refresh. Of six conditions the first four are shown.
    conditions_.Show(ordinary ? std::min(balance.pass_condition_size(), kMostConditions) : 0,
                     [&](Com_StarConditionItem& row, int index) { row.Refresh(balance.pass_condition(index)); });
    bonuses_.Show(ordinary ? balance.addition_size() : 0,
                  [&](Com_BalanceExp& row, int index) { row.Refresh(balance.addition(index)); });
    rewards_.Show(
        rewards, [=](Com_BalanceReward& icon, const ResourceItem& item) { icon.Refresh(item, worldBoss); },
        [](const ResourceItem& item) { OpenItemTip(item); });
    RefreshSingleItem(ordinary ? SoughtInLastFight() : std::nullopt);

    figures_.Parent()->SetActive(!figures.empty());
    conditions_.Parent()->SetActive(conditions_.Count() > 0);
    bonuses_.Parent()->SetActive(bonuses_.Count() > 0);
    // An ordinary fight keeps the block even when it paid nothing. A guild fight leaves `rewards`
    // empty and so loses it.
    Tran_RewardBlock->SetActive(ordinary || !rewards.empty());
    Txt_NoReward->SetActive(rewards.empty());
}

void Com_BalanceRewardPanel::Reveal(Scope& scope, Action onComplete) {
    Active(true);
    for (int index = 0; index < conditions_.Count(); ++index)
        scope.Own(conditions_.At(index)->SlideIn(index < 2 ? 0 : 0.1f));
    Scr_Rewards->SetPosition({});
    // The mask is up for as long as the row scrolls by itself.
    Tran_RewardPanelMask->SetActive(rewards_.Count() > 0 && Overhang(rewards_.Count() - 1) > 0);
    // The conditions get 0.3 seconds before the first icon. `scope` is captured by reference, so
    // it has to outlive the timers that it holds.
    scope.After(conditions_.Count() > 0 ? 0.3f : 0, [=, this, &scope] { PopFrom(scope, 0, onComplete); });
}

void Com_BalanceRewardPanel::RefreshSingleItem(const std::optional<ResourceItem>& wanted) {
    Tran_SingleItem->SetActive(wanted.has_value());
    if (!wanted) return;
    const int owned = PlayerDataManager::Instance().GetResourceNum(wanted->Type, wanted->Id);
    material_->Refresh(*wanted, {.size = 80, .count = false});
    Txt_SingleCount->SetText(fmt::format("({}/{})", owned, wanted->Num));
    Txt_SingleCount->SetColor(owned >= wanted->Num ? kEnoughColor : kWhite);
}

void Com_BalanceRewardPanel::PopFrom(Scope& scope, int index, Action onComplete) {
    if (index >= rewards_.Count()) return onComplete();
    rewards_.At(index)->Pop(scope);
    // With icons 150 wide in a view of 600, the fourth gives 0 and nothing moves; the fifth gives
    // 150, so the row goes to -150. Once a tap has hidden the mask, the row stays where the player
    // puts it.
    if (const float overhang = Overhang(index); overhang > 0 && Tran_RewardPanelMask->ActiveSelf()) {
        contentMove_.Kill();
        contentMove_ = scope.Own(MoveAnchoredXTo(rewards_.Parent(), -overhang, kPopSeconds));
    }
    scope.After(kPopSeconds, [=, this, &scope] { PopFrom(scope, index + 1, onComplete); });
}

float Com_BalanceRewardPanel::Overhang(int index) const {
    // The icons have their gaps within their own width.
    return rewards_.At(index)->Owner().Width() * static_cast<float>(index + 1) - Scr_Rewards->Owner().Width();
}

void Com_BalanceRewardPanel::SkipScrolling() {
    // The running move has to stop first, or it would pull the row back from its end. The icons
    // yet to come still pop, since their timers go on.
    contentMove_.Kill();
    Scr_Rewards->SetPosition({1, 0});
    HideMask();
}
ENGINE_COMPONENT(Com_BalanceRewardPanel);

} // namespace game
