/*
 * Draws the player's chosen unit on the city page and links the waiting gift of stamina to it.
 * Init binds the button and the event once, while Show sets up the figure at each opening. Both
 * lead to OfferReward, which brings the button and the figure's action in line with the player
 * data.
 */
#include "player/city/CityAssistant.h"

#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/dormitory/Units.h"

namespace game {
namespace {

void ClaimStamina() { PlayerDataDispatcher::Instance().SendReceivePhysicalReward(); }

} // namespace

CityAssistant::CityAssistant(UIBase* page)
    : page_(*page),
      picture_(page, "SkeG_Role", "Tran_Static"),
      bubble_(page, "Tran_Phrase"),
      rewardButton_(page, "GO_Reward"),
      line_(page, "Txt_phrase") {}

void CityAssistant::Init() {
    page_.Tap(rewardButton_, ClaimStamina);
    page_.WhileAlive(SharedEventMsg::HasPhyscialReward, [this] {
        // Read before OfferReward changes the button. A gift that has just come or has just been
        // claimed gets a line; hidden before and after means silence.
        const bool waited = rewardButton_->ActiveSelf();
        OfferReward();
        // The barrel on the quay may be tapped when it is empty, and nobody gives thanks for that.
        if (waited || rewardButton_->ActiveSelf()) SayRewardLine();
    });
}

void CityAssistant::Show() {
    bubble_->SetActive(false);
    picture_.Show(PlayerDataManager::Instance().AssistorId);
    // The picture may have no touchable figure, so it is tested at each use.
    if (const auto figure = picture_.Touchable()) figure->SpeakIn(bubble_, line_);
    OfferReward();
}

void CityAssistant::OfferReward() {
    const bool waits = PlayerDataManager::Instance().PhysicalReward;
    rewardButton_->SetActive(waits);
    // Without a gift the action is emptied, so that a touch no longer sends a claim.
    if (const auto figure = picture_.Touchable()) figure->action = waits ? Action(ClaimStamina) : Action();
}

void CityAssistant::SayRewardLine() {
    const auto figure = picture_.Touchable();
    const auto unit = GetAsset(PlayerDataManager::Instance().AssistorId);
    if (!unit) return;
    const auto* phrase = DialogueCSVData::Instance().randPhrase(DialogType::GIFT_LIKE, unit->UnitType, unit->ID);
    const auto* playing = figure ? figure->Playing() : nullptr;
    // A line for the same body part that is already playing goes on instead of starting over.
    if (!phrase || (playing && playing->BodyParts == phrase->BodyParts)) return;
    if (figure) return figure->Say(*phrase);
    // Another page covers the city, so only the voice is heard.
    if (!StringUtil::IsEmpty(phrase->Voice)) GameAudioMgr::Instance().Play(phrase->Voice, 1, false, soundType::Cv);
}

} // namespace game
