/*
 * Draws the overlay of an arena replay from the events that the replay sends. Opening the page
 * subscribes to them, fills the waiting heads and clears the scores before it starts the replay.
 * Each card created gets a bar, which follows its model every frame and goes idle when the card
 * dies, to be taken up by a later card. A card that enters from the bench empties its head.
 */
#include "battle_ui/arena/Page_SinglePvpBattle.h"

#include "battle/BattleEvents.h"
#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/units/Models.h"
#include "common/widgets/Pictures.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Com_PvpBattleTitleBar);
ENGINE_COMPONENT(Com_PvpBattleBackUpHead);
ENGINE_COMPONENT(Page_SinglePvpBattle);

void Com_PvpBattleTitleBar::Refresh(int cardId, int power, int hp) {
    Txt_Power->SetText(std::to_string(power));
    if (const auto* row = CardCSVData::Instance().getInfoByID(cardId)) CardArt::ShowElement(Img_Element, *row);
    RefreshHp(hp);
}

void Com_PvpBattleTitleBar::RefreshHp(int hp) {
    constexpr float kWidth = 180, kHeight = 10, kFull = 10000;
    // Health of 2500 gives a bar 45 wide. The clamp keeps values below 0 or above 10000 within the
    // frame.
    Tran_HpBar->SetSize({kWidth * std::clamp(static_cast<float>(hp) / kFull, 0.f, 1.f), kHeight});
}

void Com_PvpBattleBackUpHead::Refresh(int cardId) {
    // Kept even when no skin is found and the head looks empty, since OnBackupCardEnter finds
    // heads by this id.
    cardId_ = cardId;
    const auto* card = CardCSVData::Instance().Lookup(cardId);
    const auto* skin = card ? card->asset() : nullptr;
    GO_Empty->SetActive(!skin);
    GO_Bg->SetActive(skin != nullptr);
    if (skin) ShowSprite(Img_Head, skin->BundlePortraitRes, skin->PortraitRes);
}

void Page_SinglePvpBattle::OnCreate() {
    Tap(GO_Skip, [] { SinglePvpBattleManager::Instance().Skip(); });
}

void Page_SinglePvpBattle::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(msg::SINGLE_PVP_CARD_CREATE, [this](const Event& event) { OnCardCreate(event.Data<BackupCardEnter>()); });
    WhileOpen(msg::SINGLE_PVP_BACKUP_CARD_ENTER,
              [this](const Event& event) { OnBackupCardEnter(event.Data<BackupCardEnter>()); });
    WhileOpen(msg::SINGLE_PVP_CARD_DEAD, [this](const Event& event) { OnCardDead(event.Data<ArenaCardDeath>()); });
    WhileOpen(msg::SINGLE_PVP_CARD_HP_UPDATE, [this](const Event& event) {
        const auto& health = event.Data<ArenaCardHealth>();
        if (const auto bar = BarOf(health.card)) bar->RefreshHp(health.hp);
    });
    for (const eCamp camp : {eCamp::Player, eCamp::Enemy})
        for (int lane = 0; lane < SinglePvpDataBord::kLanes; ++lane) ShowBackUps(camp, lane);
    selfScore_ = enemyScore_ = 0;
    ShowScores();
    // Must stay last: cards created by the start are announced through events, which the handlers
    // above have to be in place to hear, and the scores must not be cleared after the first death.
    SinglePvpBattleManager::Instance().StartBattle();
}

// Places the bars late in the frame, so that they use where the models and the camera stand by
// then. Idle bars are passed over, and a bar whose point can't be converted keeps its last place.
void Page_SinglePvpBattle::OnLateFrame() {
    constexpr Vec3 kAboveFeet{0, 0.8f, 0};
    const auto camera = SinglePvpStageManager::BattleCamera();
    for (const auto& bar : bars_) {
        if (!camera || !bar->card) continue;
        const Vec3 screen = camera->WorldToScreen(bar->card->Position() + kAboveFeet);
        if (const auto point = ScreenToLocal(*Tran_Bars, {screen.x, screen.y}, UIManagerEx::Instance().UICamera()))
            bar->Owner().SetLocalPosition(*point);
    }
}

std::vector<Ref<Com_PvpBattleBackUpHead>> Page_SinglePvpBattle::HeadsOf(eCamp camp, int lane) const {
    // The rows lie under each side in the order of the lanes, so the lane is the child's index.
    const auto row = (camp == eCamp::Player ? Tran_Self : Tran_Enemy)->Child(lane);
    if (!row) return {};
    return row->GetBelow<Com_PvpBattleBackUpHead>();
}

void Page_SinglePvpBattle::ShowBackUps(eCamp camp, int lane) {
    constexpr size_t kOnStage = 2;
    std::vector<int> cards;
    for (const auto& unit : SinglePvpDataBord::Instance().FormationOf(camp)[lane])
        if (unit.card_id() != 0) cards.push_back(unit.card_id());
    // The first two cards of a lane start on stage, so the heads begin with the third. With ids
    // 11, 0, 12, 13 and 14 the gap is dropped, the heads show 13 and 14, and further heads get 0
    // and look empty.
    size_t next = kOnStage;
    for (const auto& head : HeadsOf(camp, lane)) head->Refresh(next < cards.size() ? cards[next++] : 0);
    if (next < cards.size())
        log::Error("Lane {} of the arena has {} cards, more than can be shown", lane, cards.size());
}

void Page_SinglePvpBattle::ShowScores() {
    Txt_SelfScore->SetText(std::to_string(selfScore_));
    Txt_EnemyScore->SetText(std::to_string(enemyScore_));
}

Ref<Com_PvpBattleTitleBar> Page_SinglePvpBattle::BarOf(Ref<Node> card) const {
    // An idle bar holds an absent card, so searching for an absent one finds a bar free for use.
    const auto found = std::ranges::find_if(bars_, [&](const auto& bar) { return bar->card == card; });
    return found == bars_.end() ? nullptr : *found;
}

void Page_SinglePvpBattle::OnCardCreate(const BackupCardEnter& entry) {
    const auto model = SinglePvpBattleManager::Instance().GetLineFightCardAnimationController(
        entry.Camp, entry.LineIndex, entry.LinePos);
    if (!model) return;
    // Takes an idle bar first and creates one only when all are in use, so the number of bars
    // follows the most cards alive at once.
    auto bar = BarOf({});
    if (!bar) {
        bar = UIManagerEx::Instance().OnCreatUI<Com_PvpBattleTitleBar>(Tran_Bars);
        if (!bar) return;
        bars_.push_back(bar);
    }
    // From here the bar counts as taken and OnLateFrame moves it with the model.
    bar->card = &model->Owner();
    bar->Active(true);
    bar->Refresh(entry.CardID, entry.Power, entry.Hp);
}

void Page_SinglePvpBattle::OnBackupCardEnter(const BackupCardEnter& entry) {
    for (const auto& head : HeadsOf(entry.Camp, entry.LineIndex))
        if (head->CardID() == entry.CardID) return head->Refresh(0);
}

void Page_SinglePvpBattle::OnCardDead(const ArenaCardDeath& death) {
    // The point goes to the other side: a fallen card of the player raises the enemy's score. It
    // counts even if the card never had a bar.
    ++(death.camp == eCamp::Player ? enemyScore_ : selfScore_);
    ShowScores();
    if (const auto bar = BarOf(death.card)) {
        // Letting go of the card is what makes the bar idle; hiding it alone would leave it taken.
        bar->card = {};
        bar->Active(false);
    }
}

} // namespace game
