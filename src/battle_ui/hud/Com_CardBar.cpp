/*
 * Builds the row of cards, passes battle events on to them and brings the bar back when the player
 * would be left without it. Build creates the closed items first and then slides them in one after
 * another, each opening when it has landed. ShowCards moves all of them together and records in
 * two flags why the bar is away: for a skill within the turn, or because the turn has ended.
 * OnLateFrame reads those flags each frame and undoes the hiding once the fight waits for manual
 * input.
 */
#include "battle_ui/hud/Com_CardBar.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattleTest.h"
#include "battle/skills/SkillPlayer.h"
#include "battle_ui/hud/HudAssets.h"

namespace game {
namespace {

constexpr float kBetweenCards = 0.1f;
constexpr size_t kCardsBeforePanel = 3;

} // namespace

ENGINE_COMPONENT(Com_CardBar);

void Com_CardBar::Build(Action halfway) {
    for (auto* card : Battle().CardData) AddCardController(*card);
    SlideIn(std::move(halfway));
}

Ref<CardControllerEx> Com_CardBar::AddCardController(CardDataEx& card) {
    const auto item = UIManagerEx::Instance().OnCreatUI<CardControllerEx>(Tran_CardList);
    if (!item) return {};
    auto& node = item->Owner();
    // The slot is the number of items before this one is added, so the first card stands at 0 and
    // the third at two widths. The name below is taken after the insertion and counts from 1.
    node.SetLocalPosition({static_cast<float>(items_.size()) * node.Width(), 0});
    item->InitData(card, *this);
    items_[card.Pos] = item;
    node.SetName(ToText(items_.size()));
    return item;
}

Ref<CardControllerEx> Com_CardBar::ItemAt(int pos) const {
    const auto found = items_.find(pos);
    return found == items_.end() ? nullptr : found->second;
}

void Com_CardBar::ShowCards(bool shown, float speed, bool fresh) {
    // Hiding without `fresh` marks a skill within the turn, and any showing clears that mark. The
    // other flag changes only with `fresh`, so showing the bar without it doesn't cancel an ended
    // turn.
    hiddenBySkill_ = !shown && !fresh;
    if (fresh) turnEnded_ = !shown;
    if (!shown) HideTip();
    for (const auto& [pos, item] : items_) item->PlayState(shown, speed, fresh);
}

void Com_CardBar::UpdateAp() { ForEach(&CardControllerEx::UpdateAp); }

void Com_CardBar::ShowTip(const SkillDataEx& skill, Vec2 screenPoint) {
    tips->Active(true);
    tips->FreshUI(skill);
    PlaceTipAt(tips->Owner(), screenPoint, {0, 80});
}

// The fight doesn't bring the bar back after every such skill, for example when its chain came to nothing, nor when the
// automatic fight was switched off before it could choose a skill. Without the bar and the button that goes with it,
// the player could never end the turn.
void Com_CardBar::OnLateFrame() {
    const auto& board = Board();
    const bool waitsForPlayer = board.FightStart && board.CurCamp == eCamp::Player &&
                                board.CurOperation == eBattleOperation::Manual && Battle().SkillPlayer().IsEnd();
    if (!waitsForPlayer || !(hiddenBySkill_ || turnEnded_)) return;
    PostBattleEvent(msg::MgrToUI_CircleSwitch, true);
    // An ended turn is passed on as `fresh`, so that the cards begin a new one. Either way the
    // call clears the flags that led here, and the next frame doesn't repeat it.
    ShowCards(true, 1, turnEnded_);
}

void Com_CardBar::OnCreate() {
    for (const auto name : {msg::MgrToUI_RecoverAp, msg::MgrToUI_ApCostChange, msg::TriggerBoost})
        WhileAlive(name, [this] { UpdateAp(); });
    WhileAlive(msg::MgrToUI_FreshCardAPCost, [this] { ForEach(&CardControllerEx::FreshAp); });
    WhileAlive(msg::MgrShowWeakAtkElementCheck, [this] { ForEach(&CardControllerEx::UpdateWeakElement); });
    for (const bool up : {true, false}) {
        WhileAlive(up ? BattleTest::kFirstCardUp : BattleTest::kFirstCardDown, [this, up] {
            // The map is ordered by position, so this is the card with the lowest one, not
            // necessarily the one added first.
            if (!items_.empty()) items_.begin()->second->OnEndDrag(up);
        });
    }
    HideTip();
}

void Com_CardBar::SlideIn(Action halfway) {
    const float way = Owner().Width() / 2;
    float delay = 0;
    for (const auto& [pos, item] : items_) {
        auto& node = item->Owner();
        // The slot has to be read before the item is shifted, as it is where the slide ends.
        const Vec3 slot = node.LocalPosition();
        node.SetLocalPosition(slot + Vec3{way, 0});
        // A card opens only after landing, and without `fresh`, so this entrance doesn't begin its
        // turn.
        WhileAlive().Own(
            MoveXTo(node, slot.x, 0.2f).Delay(delay).OnComplete([card = item] { card->PlayState(true, 1, false); }));
        delay += kBetweenCards;
    }
    // Five cards give min(5, 3) * 0.1 = 0.3 s. The third card, which starts at 0.2 s and needs 0.2
    // s, is then halfway in. A single card gives 0.1 s.
    WhileAlive().After(static_cast<float>(std::min(items_.size(), kCardsBeforePanel)) * kBetweenCards,
                       std::move(halfway));
}

void Com_CardBar::ForEach(void (CardControllerEx::*operation)()) {
    for (const auto& [pos, item] : items_) ((*item).*operation)();
}

} // namespace game
