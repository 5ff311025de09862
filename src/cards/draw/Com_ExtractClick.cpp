/*
 * Shows one drawn card, either as a ball or face up, and animates the change between the two. Load
 * fills the face first and then, for a ball, covers it again. A tap passes through Click to the
 * handler set by OnTap, and the owner answers by calling Burst with its own scope. PlaceOnRing is
 * independent of the component and gives the owner a ball's place from an angle.
 */
#include "cards/draw/Com_ExtractClick.h"

#include <cmath>
#include <numbers>

#include "framework/audio/GameAudioMgr.h"
#include "framework/util/MiscUtil.h"
#include "tables/system/Quality.h"
#include "ui/kit/LoadInto.h"

namespace game {
namespace {

constexpr float kBurstSeconds = 0.7f, kRevealMoment = 0.2f, kSettleSeconds = 0.6333333f, kRevealScale = 1.47f;

} // namespace

ENGINE_COMPONENT(Com_ExtractClick);

// At 0 degrees z is 600, so nearness is 0, scale 0.6 and height 330. At 90 degrees nearness is
// 0.5, scale 0.8 and height 165, and the push of 100 moves x from 600 to 700. At 180 degrees scale
// is 1 and height 0.
RingPlace PlaceOnRing(float angle) {
    constexpr float kRadius = 600, kMinScale = 0.6f, kRise = 330, kSidePush = 100, kBulgeDepth = 200, kBulge = 50;
    const float radians = angle * std::numbers::pi_v<float> / 180;
    const float x = kRadius * std::sin(radians), z = kRadius * std::cos(radians);
    const float nearness = (kRadius - z) / (2 * kRadius);
    // The sides are pushed outwards, most of all just behind the middle, so that the cards there don't hide each other.
    const float push =
        kSidePush * (1 - std::abs(z) / kRadius) + kBulge * std::max(1 - std::abs(z - kBulgeDepth) / kBulgeDepth, 0.f);
    return {{x + (x > 0 ? push : -push), kRise * (1 - nearness)}, std::lerp(kMinScale, 1.f, nearness), nearness};
}

void Com_ExtractClick::Load(const CardViewData& info, bool asBall) {
    info_ = info;
    // Fresh has to come first: it sets card->Rank, which picks the light colour here and decides
    // about the glow in ShowOpen.
    card->Fresh(info.CardId);
    if (const auto* quality = QualityCSVData::Instance().Lookup(card->Rank))
        for (const Ref<Image> light : {Ref<Image>(Img_Glow), Ref<Image>(Img_Aura), Ref<Image>(boom)})
            light->SetColor(MiscUtil::ParseHexToColor(quality->GroupColor));
    ShowOpen();
    if (!asBall) return;
    closed_ = true;
    ball->SetActive(true);
    card->Active(false);
    GO_New->SetActive(false);
    Img_Glow->Owner().SetActive(false);
}

void Com_ExtractClick::Play() {
    SetCanClick();
    Click();
}

void Com_ExtractClick::Click() {
    if (canClick_ && closed_ && burst_) burst_();
}

void Com_ExtractClick::Burst(Scope& scope, Action revealed, Action over) {
    // Cleared before anything is animated, so a second tap during the burst fails the check in
    // Click.
    closed_ = false;
    ball->SetActive(false);
    boom->Owner().SetActive(true);
    boom->Owner().SetLocalScale(0.3f);
    scope.Own(ScaleTo(boom->Owner(), 1.6f, kBurstSeconds).Ease(Ease::OutCubic));
    scope.Own(FadeTo(Ref<Graphic>(Ref<Image>(boom)), 0, kBurstSeconds));
    GameAudioMgr::Instance().Play("ui_sound_effect_ball_burst", 0.6f, false, soundType::Other);

    // The scope is captured by reference, so it must still exist when this runs. The face appears
    // at 0.2 s and settles until about 0.83 s, a little after `over` at 0.7 s.
    scope.After(kRevealMoment, [this, &scope, revealed = std::move(revealed)] {
        Reveal(scope);
        revealed();
    });
    scope.After(kBurstSeconds, [this, over = std::move(over)] {
        boom->Owner().SetActive(false);
        ShowGlow();
        over();
    });
}

void Com_ExtractClick::ShowOpen() {
    closed_ = false;
    ball->SetActive(false);
    boom->Owner().SetActive(false);
    front->Owner().SetActive(false);
    card->Active(true);
    // A reveal that was cut short can leave the card anywhere between 1.47 and 1.
    card->Owner().SetLocalScale(1);
    ShowGlow();
}

void Com_ExtractClick::OnCreate() {
    Tap(this, kPlain, [this] { Click(); });
    WhileAlive().Own(ScaleTo(Img_Aura->Owner(), 1.25f, 0.9f).Loops(kEndless, Loop::BackAndForth));
}

void Com_ExtractClick::Reveal(Scope& scope) {
    const auto settle = [&scope](Node& node) {
        node.SetActive(true);
        node.SetLocalScale(kRevealScale);
        return scope.Own(ScaleTo(node, 1, kSettleSeconds).Ease(Ease::OutCubic));
    };
    settle(card->Owner());
    // Lower qualities get only the shrinking card; the flash in front of it is for purple and
    // above.
    if (card->Rank < pb::QUALITY_PURPLE) return;
    LoadInto(front, kRecruitAtlas, card->Rank == pb::QUALITY_GOLDEN ? "chengshe-boo_00003" : "zhishe-boo_00002");
    front->SetAlpha(1);
    settle(front->Owner()).OnComplete([this] { front->Owner().SetActive(false); });
    scope.Own(FadeTo(Ref<Graphic>(Ref<Image>(front)), 0, kSettleSeconds));
}

void Com_ExtractClick::ShowGlow() {
    Img_Glow->Owner().SetActive(card->Rank >= pb::QUALITY_PURPLE);
    GO_New->SetActive(info_.New);
}

} // namespace game
