/*
 * Shows damage as a number that is put together digit by digit. Show takes an instance from the
 * pool, lists it and starts it; LaunchDigit sends the digits out in turn, and OnTargetComplete
 * replaces a landed digit with plain text. After the last one the number stays, fades in OnFade
 * and goes back to the pool in Release. Clear cuts this short for all listed numbers.
 */
#include "battle_ui/hud/TotalHurtUpdate.h"

#include "battle/BattleTest.h"
#include "battle_ui/hud/HudAssets.h"
#include "battle_ui/units/AnimationController.h"
#include "framework/util/Chance.h"
#include "ui/widgets/ColorAnim.h"

namespace game {
namespace {

// Digits overlap, since the next starts long before the last has landed. Four digits take 3 * 2/30
// + 7/30, about 0.43 seconds; with the stay and the fade the number lasts about 1.17.
constexpr float kDigitSeconds = 7 / 30.f, kBetweenDigits = 2 / 30.f, kNumberStays = 0.5f;
constexpr float kMaxDigitOffset = 5;
/// A total stands above the hits that it sums up.
constexpr float kTotalRaise = 150;
constexpr Color kHitOnEnemy = kWhite, kHitOnPlayer{1, 0.5f, 0.45f, 1}, kTotalColor{1, 0.8f, 0.36f, 1};

struct DamageNumbers : Singleton<DamageNumbers> {
    std::vector<Ref<TotalHurtUpdate>> shown;
};

Vec3 PlaceOfNumber(const AnimationController& unit, bool isTotal) {
    // A full-screen unit pushes its numbers further left: a hit by a factor of 2, a total by 4,
    // which puts the total between -280 and -160.
    const float spread = !unit.IsFullScreen() ? 1 : isTotal ? 4 : 2;
    const float y = unit.RoleSize() + MiscUtil::StageRandom(30, 80);
    return {-spread * MiscUtil::StageRandom(40, 70), y};
}

/// Lets a part of a number light up as it appears.
void LightUp(Ref<Graphic> part) { OverColorAnim::Start(part, kDigitSeconds, {0.6f, 0.6f, 0.6f, 1}, kBlack); }

/// The digits start spread out around the middle of the number.
float OffsetOfDigit(size_t digit, size_t count) {
    // For a single digit count / 2 is 0, so the minimum of 1 keeps the division below defined.
    const int guard = std::max(static_cast<int>(count) / 2, 1), index = static_cast<int>(digit) - 1;
    const int skipsMiddle = count % 2 == 0 && index >= guard ? 1 : 0;
    return static_cast<float>(index + skipsMiddle - guard) / static_cast<float>(guard) * kMaxDigitOffset;
}

} // namespace

ENGINE_COMPONENT(TotalHpTarget);
ENGINE_COMPONENT(TotalHurtUpdate);

Tween TotalHpTarget::Run(char digit, float x, float offset, Color color) {
    text->SetText(std::string(1, digit));
    text->SetColor(color);
    LightUp(text);
    Owner().SetLocalPosition({x + offset, 0});
    Owner().SetLocalScale(1.7f);
    return Sequence()
        .Append(MoveXTo(Owner(), x, kDigitSeconds))
        .Join(ScaleTo(Owner(), 1, kDigitSeconds).Ease(Ease::OutQuad));
}

void TotalHurtUpdate::Show(const AnimationController& unit, const DamageData& damage, float size, bool showTotal) {
    if (showTotal && damage.damage <= 0) return log::Error("CurSkillTotalHurt Must > 0, {} Skill : ", unit.ToString());
    // A unit gets its HpParent from its head anchor, so hits before that show no number.
    if (!unit.HpParent || BattleTest::Instance().IsHideBattleUI) return;
    const auto number = TakeFromPool<TotalHurtUpdate>(unit.HpParent);
    if (!number) return;
    number->Owner().SetLocalScale(size);
    number->Owner().SetLocalPosition(PlaceOfNumber(unit, showTotal));
    DamageNumbers::Instance().shown.push_back(number);
    number->Start(damage, showTotal, unit.E_Camp == eCamp::Player);
}

void TotalHurtUpdate::Clear() {
    // The list is emptied first because Release erases from it, which would disturb a loop over
    // the list itself.
    for (const auto& number : std::exchange(DamageNumbers::Instance().shown, {}))
        if (number) number->Release();
}

void TotalHurtUpdate::Start(const DamageData& damage, bool showTotal, bool onPlayer) {
    // A pooled instance still has the transparency, position and texts of its last use, so all of
    // them are set anew.
    group->SetAlpha(1);
    group->Owner().SetLocalPosition({0, showTotal ? kTotalRaise : 0});
    total->SetActive(showTotal);
    text->SetText("-");
    text->SetColor(showTotal ? kTotalColor : onPlayer ? kHitOnPlayer : kHitOnEnemy);
    exposeObj->SetActive(damage.exposeDamage > 0);
    if (damage.exposeDamage > 0) {
        ShowElement(exposeSpr, damage.ElementType);
        exposeTxt->SetText(ToText(damage.exposeDamage));
    }
    for (const auto& part : group->Owner().GetBelow<Graphic>()) LightUp(part);

    digits_ = std::to_string(std::abs(std::int64_t{damage.damage}));
    // One slot for each digit, made before LaunchDigit writes to them by index.
    flying_.assign(digits_.size(), {});
    LaunchDigit(0);
    motion_.Own(MoveYTo(group->Owner(), 48, 1).Relative().Ease(Ease::OutQuad));
}

void TotalHurtUpdate::LaunchDigit(size_t index) {
    const auto digit = flying_[index] = TakeFromPool<TotalHpTarget>(group->Owner());
    // Without a widget for the digit, the whole number is written at once and its stay begins.
    if (!digit) return OnTargetComplete(digits_.size() - 1);
    // The hidden measure holds the text to the left of the digit: for 1250 and index 2 it is
    // "-12", and its width is where the 5 lands.
    tempText->SetText("-" + digits_.substr(0, index));
    const float offset = OffsetOfDigit(index, digits_.size());
    motion_.Own(digit->Run(digits_[index], tempText->PreferredWidth(), offset, text->GetColor()))
        .OnComplete([this, index] { OnTargetComplete(index); });
    if (index + 1 < digits_.size()) motion_.After(kBetweenDigits, [this, index] { LaunchDigit(index + 1); });
}

void TotalHurtUpdate::OnTargetComplete(size_t index) {
    // Emptying the slot keeps Release from returning the same digit to the pool twice.
    if (const auto digit = std::exchange(flying_[index], {})) ReturnToPool(*digit);
    text->SetText("-" + digits_.substr(0, index + 1));
    if (index + 1 == digits_.size()) motion_.After(kNumberStays, [this] { OnFade(); });
}

void TotalHurtUpdate::OnFade() {
    motion_.Own(FadeTo(Ref<FadeGroup>(group), 0, kDigitSeconds)).OnComplete([this] { Release(); });
}

void TotalHurtUpdate::Release() {
    // Motions end first, so that no callback reaches an instance already in the pool. Digits still
    // in flight are returned before their parent.
    motion_.End();
    for (const auto& digit : std::exchange(flying_, {}))
        if (digit) ReturnToPool(*digit);
    std::erase_if(DamageNumbers::Instance().shown,
                  [this](const auto& number) { return !number || number.Get() == this; });
    ReturnToPool(*this);
}

} // namespace game
