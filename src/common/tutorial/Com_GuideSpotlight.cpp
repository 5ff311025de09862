#include "common/tutorial/Com_GuideSpotlight.h"

#include "battle/BattleDataBorad.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "engine/input/Touches.h"
#include "net/login/LoginDataManager.h"

namespace game {
namespace {

constexpr Vec2 kHoleAtFirst{4000, 4000}, kHoleExtend{80, 80};
constexpr float kHoleDelay = 0.05f, kHoleSeconds = 0.5f;

/// While a lost connection is being got back, a step would count as done though its request was dropped. A fight sends
/// none.
bool TapsCount() { return Board().IsFighting || LoginDataManager::Instance().MayAsk(); }

/// Whether the press has only shown what the node explains when it is held.
bool WasExplained(const Ref<Node>& node, const PointerEvent& press) {
    const auto listener = node ? node->Get<EventTriggerListener>() : nullptr;
    return listener && !listener->onLongPress.Empty() && !EventTriggerListener::IsShortPress(press);
}

} // namespace

ENGINE_COMPONENT(Com_GuideSpotlight);
ENGINE_COMPONENT(Com_GuideFinger);

GuideFinish FinishOf(const PlayerGuideCSVDataInfo& step) {
    using enum GuideFinish;
    if (step.FinishConditions().empty()) return Nothing;
    const auto kind = static_cast<GuideFinish>(step.FinishConditions().front());
    return kind == Target || kind == WithinTarget ? kind : Anywhere;
}

void Com_GuideSpotlight::Cover() {
    closing_.End();
    step_ = nullptr;
    passTrigger_->Target = {};
    mask->SetActive(true);
    hole->SetActive(false);
    clickTag->SetActive(false);
}

void Com_GuideSpotlight::PointAt(Ref<Node> target, const PlayerGuideCSVDataInfo& step) {
    Cover();
    arrived_ &= target == target_;
    target_ = target;
    step_ = &step;
    // Without a target the listener takes what lies under the finger.
    if (FinishOf(step) != GuideFinish::WithinTarget) passTrigger_->Target = target;
    hole->SetActive(true);
    if (arrived_) return OnSizeEnd();

    hole->SetSize(kHoleAtFirst);
    closing_.Own(
        SizeTo(hole, HighlightSize(), kHoleSeconds).Delay(kHoleDelay).Ease(Ease::Linear).Unscaled().OnComplete([this] {
            OnSizeEnd();
        }));
}

void Com_GuideSpotlight::Lift() {
    Cover();
    mask->SetActive(false);
    target_ = {};
}

void Com_GuideSpotlight::OnLateFrame() {
    if (!step_ || !target_) return;
    clickTag->SetPosition(PlayerGuideUtil::GetTargetPosition(*target_));
    clickTag->SetSize(target_->Size());
    hole->SetAnchoredPosition(clickTag->AnchoredPosition() + step_->AreaOffsetParser());
    if (arrived_) hole->SetSize(HighlightSize());
}

void Com_GuideSpotlight::OnCreate() {
    WhileAlive().Listen(EventTriggerListener::Get(mask)->onClick, [this](const auto&) {
        if (TapsCount()) MaskTapped();
    });
    passTrigger_ = PassEventTriggerListener::Get(clickTag);
    passTrigger_->ignoreLongPress = true;
    passTrigger_->PassedObj = {mask};
    WhileAlive().Listen(passTrigger_->onClick, [this](const auto& event) { OnClickTagClick(event); });
    Lift();
}

void Com_GuideSpotlight::OnSizeEnd() {
    arrived_ = true;
    const auto finish = FinishOf(*step_);
    clickTag->SetActive(finish == GuideFinish::Target || finish == GuideFinish::WithinTarget);
    finger->SetLocalRotation({0, 0, step_->ArrowDirect != 0 ? 180.f : 0.f});
    OnLateFrame();
    Arrived();
}

void Com_GuideSpotlight::OnClickTagClick(const PointerEventPtr& event) {
    // The target takes no tap while another finger is down, and the step would be lost.
    if (!step_ || !TapsCount() || Touches::Get().SeveralFingers()) return;
    if (FinishOf(*step_) == GuideFinish::Target && WasExplained(target_, *event)) return;
    // Both are taken first, since the next step may begin in the callback.
    const auto receiver = passTrigger_->Target;
    const auto& path = step_->PathParser();
    TargetTapped();

    // A long press has counted for the step, so the target must not refuse it.
    const auto click = std::make_shared<PointerEvent>(*event);
    click->pressTime = Engine::Get().RealTime();
    if (!Deliver(receiver, PointerKind::Click, click)) log::Error("Target Event Error : {}", fmt::join(path, ";"));
}

Vec2 Com_GuideSpotlight::HighlightSize() const {
    const Vec2 size = step_->AreaSizeParser();
    return size == Vec2() ? target_->Size() + kHoleExtend : size;
}

void Com_GuideFinger::OnEnabled() {
    Img_Hand->SetLocalScale(1.15f);
    tapping_.Own(ScaleTo(Img_Hand, 0.9f, 0.45f).Loops(kEndless, Loop::BackAndForth).Unscaled());
}

} // namespace game
