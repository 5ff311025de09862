// AddConstructCard of battle_ui/Open.h: a card that the tutorial lends joins the running fight.
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/stage/BattleView.h"
#include "battle_ui/Open.h"
#include "battle_ui/hud/Page_Battle.h"
#include "common/model/PlayerGuideManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"

namespace game {
namespace {

void LetTheTutorialGoOn() {
    // Cleared before the notification goes out, so its listeners already find no card pending.
    PlayerGuideManager::Instance().ConstructCard = 0;
    EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
}

// Runs once the card has loaded. If the page, the view or the card's place in the bar is missing,
// the card leaves the fight again and the tutorial continues without it.
void WelcomeLentCard(CardDataEx& card) {
    const auto page = UIManagerEx::Instance().GetUI<Page_Battle>();
    const auto item = page && card.View ? page->Cards().AddCardController(card) : nullptr;
    if (!item) {
        std::erase(Battle().CardData, &card);
        return LetTheTutorialGoOn();
    }
    card.View->OnEnter([] {});
    page->Heads().AddHead(card);
    card.OnBoost();
    card.OnSupportSkill();

    auto& scope = page->WhileAlive();
    auto& node = item->Owner();
    // The slot is read before the item is moved half a canvas to the right, as it is the goal of
    // the slide back. The slide takes 0.2 seconds, and the tutorial goes on after one second.
    const Vec3 slot = node.LocalPosition();
    item->PlayState(false, 100, true);
    node.SetLocalPosition(slot + Vec3{UIManagerEx::Instance().UICanvasRoot()->Width() / 2, 0});
    scope.Own(MoveXTo(node, slot.x, 0.2f).Ease(Ease::Linear));
    scope.Own(SchedulerManager::Instance().WaitTime(1, 0, 1, true, [item] {
        item->PlayState(true, 1, true);
        LetTheTutorialGoOn();
    }));
    // The fight may end before that second is over.
    scope.AtEnd([] { PlayerGuideManager::Instance().ConstructCard = 0; });
}

} // namespace

void AddConstructCard(int constructionId) {
    if (GameSceneManager::Instance().CurrentScene != SceneType::BATTLE || !Battle().Running()) return;
    const auto* construction = CardConstructionCSVData::Instance().getInfoByID(constructionId);
    const auto* row = construction ? CardCSVData::Instance().getInfoByID(construction->Card) : nullptr;
    if (!row) return;
    // Checked before anything is changed, so a repeated id leaves both the fight and the
    // tutorial's pending card untouched.
    if (std::ranges::count(Battle().CardData, construction->ID, &CardDataEx::EntityId) > 0)
        return log::Error("EntityId Repeat : {}", constructionId);

    PlayerGuideManager::Instance().ConstructCard = constructionId;
    auto& card = Battle().MakeUnit<CardDataEx>(*row, *construction);
    // The card joins the list before its loading ends, which lets the check above notice a repeat
    // in the meantime. WelcomeLentCard takes it out again on failure.
    Battle().CardData.push_back(&card);
    BattleUtil::LoadCard(card, [&card] { WelcomeLentCard(card); });
}

} // namespace game
