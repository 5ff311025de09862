/*
 * Animates a gain of experience: a level, a pair of figures and a bar that run from the stand
 * before the fight to the present one. The two rows take the old stand from the battle cache and
 * the new one from the live managers, and StandIn adds the bounds of the level from its table.
 * ExpGain::Play sets the widgets to the old stand, lets the gains float, and after a delay starts
 * RunBar and the level counter side by side. The caller's scope owns the tweens and timers, so it
 * has to outlive them.
 */
#include "battle_ui/result/ExpGain.h"

#include "battle/record/BattleCaches.h"
#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "engine/motion/TweenValue.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

/// The gains float up first, and then the bar runs.
constexpr float kBarStartsAt = 0.9f, kBarSeconds = 0.8f;

/// Reads a stand from a table of levels. `begins` gives the total at which the level of a row begins.
template <class Table>
LevelStand StandIn(int level, int totalExp, auto begins) {
    // The level begins at the total itself unless a row is found, so a level missing from the
    // table shows 0 gathered instead of the whole total.
    LevelStand stand{level, totalExp, totalExp, {}};
    if (const auto* row = Table::Instance().Lookup(level)) stand.levelBegins = std::invoke(begins, *row);
    if (const auto* next = Table::Instance().Lookup(level + 1)) stand.nextBegins = std::invoke(begins, *next);
    return stand;
}

/// Lets the gain rise from the place of its parent and fade. Nothing is shown for no gain.
void FloatGain(Scope& scope, Ref<Text> label, int gain) {
    label->SetAlpha(0);
    label->Owner().SetAnchoredPosition({});
    Util::SetActive(label, gain > 0);
    if (gain <= 0) return;
    label->SetText(std::to_string(gain));
    scope.Own(Sequence()
                  .Insert(0.2f, FadeTo(Ref<Graphic>(label), 1, 0.2f).Ease(Ease::InQuad))
                  .Insert(0.2f, MoveAnchoredYTo(label->Owner(), 24, 0.7f).Ease(Ease::InQuad))
                  .Insert(kBarStartsAt, FadeTo(Ref<Graphic>(label), 0, 0.3f).Ease(Ease::InQuart)));
}

Tween CountUp(Ref<Text> label, int from, int to) {
    return TweenValue(label, from, to, kBarSeconds,
                      [label](double value) { label->SetText(std::to_string(static_cast<int>(value))); });
}

} // namespace

float LevelStand::Fraction() const {
    // A level from 100 to 300 with a total of 150 gives 50 of 200, so 0.25. The clamp keeps a
    // total beyond the level, such as 320, at 1.
    return nextBegins ? std::clamp(MiscUtil::Share(Gathered(), Span()), 0.f, 1.f) : 1;
}

ExpGain::ExpGain(UIBase* owner, std::string levelPrefix)
    : levelPrefix_(std::move(levelPrefix)),
      Txt_Lv(owner, "Txt_Lv"),
      Txt_Curr(owner, "Txt_Curr"),
      Txt_Total(owner, "Txt_Total"),
      Txt_Max(owner, "Txt_Max"),
      Txt_AddLv(owner, "Txt_AddLv"),
      Txt_AddExp(owner, "Txt_AddExp"),
      Tran_Exp(owner, "Tran_Exp"),
      Sli_Exp(owner, "Sli_Exp") {}

void ExpGain::Play(Scope& scope, const LevelStand& before, const LevelStand& now, bool capped, Action leveledUp) {
    // A capped card whose level has not risen starts full. If it rose to its cap in this fight,
    // the bar starts at the old fraction and is seen filling.
    const bool full = !before.nextBegins || (capped && now.level == before.level);
    ShowLevel(before.level);
    Txt_Curr->SetText(std::to_string(before.Gathered()));
    Txt_Total->SetText(std::to_string(before.Span()));
    Sli_Exp->SetValue(full ? 1 : before.Fraction());
    Txt_Max->SetAlpha(full ? 1 : 0);
    Tran_Exp->SetAlpha(full ? 0 : 1);

    FloatGain(scope, Txt_AddLv, now.level - before.level);
    FloatGain(scope, Txt_AddExp, now.totalExp - before.totalExp);
    // Without a gain the widgets keep the old stand, and `leveledUp` is not called.
    if (now.totalExp <= before.totalExp) return;
    // The stands are captured by value, since the callers pass temporaries that are gone when the
    // delay ends.
    scope.After(kBarStartsAt, [=, this, &scope] {
        RunBar(scope, before, now, capped);
        if (now.level <= before.level) return;
        const auto show = [this](double level) { ShowLevel(static_cast<int>(level)); };
        scope.Own(TweenValue(Ref<Text>(Txt_Lv), before.level, now.level, kBarSeconds, show).OnComplete(leveledUp));
    });
}

void ExpGain::ShowLevel(int level) { Txt_Lv->SetText(levelPrefix_ + std::to_string(level)); }

void ExpGain::RunBar(Scope& scope, const LevelStand& before, const LevelStand& now, bool capped) {
    const Ref<Slider> bar = Sli_Exp;
    if (capped || !now.nextBegins) {
        scope.Own(FadeTo(Ref<FadeGroup>(Tran_Exp), 0, kBarSeconds).Ease(Ease::OutQuint));
        scope.Own(FadeTo(Txt_Max->Owner(), 1, kBarSeconds).Ease(Ease::InQuad));
        scope.Own(SlideTo(bar, 1, kBarSeconds));
        return;
    }
    // The figures go straight from old to new, say from 50/200 to 20/400, without passing through
    // the levels between.
    scope.Own(CountUp(Txt_Curr, before.Gathered(), now.Gathered()));
    scope.Own(CountUp(Txt_Total, before.Span(), now.Span()));

    // Several levels share the time, and the run to the new stand counts as one of them.
    const int levels = std::max(0, now.level - before.level);
    // Three levels gained make two fills and the final run, 0.27 seconds each and 0.8 together.
    // With no level gained there is no fill, and the lower bound of 1 below keeps the division
    // valid.
    const int fills = levels <= 1 ? levels : levels - 1;
    const float seconds = kBarSeconds / static_cast<float>(std::max(1, levels));
    const auto slide = [bar](double value) { bar->SetValue(static_cast<float>(value)); };
    const auto run = Sequence();
    float from = before.Fraction();
    // The exchange lets the first fill start at the old fraction and later ones at 0. Without a
    // fill, `from` still holds the old fraction for the last run.
    for (int fill = 0; fill < fills; ++fill) run.Append(TweenValue(bar, std::exchange(from, 0.f), 1.f, seconds, slide));
    scope.Own(run.Append(TweenValue(bar, from, now.Fraction(), seconds, slide)));
}

void Com_BalancePlayer::Play(Scope& scope) {
    const auto& player = PlayerDataManager::Instance();
    const auto& before = BattleCacheManager::Instance().GetPlayer();
    const auto stand = [](int level, int exp) {
        return StandIn<PlayerLevelExpCSVData>(level, exp, &PlayerLevelExpCSVDataInfo::Exp);
    };
    // The new level is taken now but LastLevel when the count ends, so a LastLevel that has caught
    // up in the meantime keeps the page closed.
    const auto announce = [level = player.Level] {
        const int lastLevel = PlayerDataManager::Instance().LastLevel;
        if (lastLevel < level) screens::openLevelUp(lastLevel, level);
    };
    Txt_Name->SetText(player.PlayerName);
    gain_.Play(scope, stand(before.oldLv, before.oldExp), stand(player.Level, player.GetSpecail(pb::SPECIAL_EXP)),
               false, announce);
}
ENGINE_COMPONENT(Com_BalancePlayer);

bool Com_BalanceCard::CanShow(std::int64_t cardUid) {
    const auto card = CardManager::Instance().GetCard(cardUid);
    return card && card->Config() && BattleCacheManager::Instance().GetCards(cardUid);
}

void Com_BalanceCard::Play(Scope& scope, std::int64_t cardUid) {
    if (!CanShow(cardUid)) return;
    const auto card = CardManager::Instance().GetCard(cardUid);
    const auto& before = *BattleCacheManager::Instance().GetCards(cardUid);

    Txt_Name->SetText(card->Config()->Name);
    if (const auto* skin = AnimationUtil::GetSkinInfo(card->DefId))
        LoadInto(SkeG_Card, skin->BundleModel, skin->Model, [this, skin] {
            SkeG_Card->SetSkin(skin->PortraitRes);
            SkeG_Card->Play(SkeG_Card->HasAnimation("happy") ? "happy" : "idle");
            SkeG_Card->Queue("idle", true);
        });

    // The totals in the table depend on the card's rank, so the rank goes along into the lookup of
    // both stands.
    const auto stand = [rank = card->Config()->Rank](int level, int exp) {
        return StandIn<CardLevelExpCSVData>(level, exp, [rank](auto& row) { return CardManager::needExp(row, rank); });
    };
    gain_.Play(scope, stand(before.oldLv, before.oldExp), stand(card->Level, card->Exp), CardManager::needBreak(*card));
}
ENGINE_COMPONENT(Com_BalanceCard);

} // namespace game
