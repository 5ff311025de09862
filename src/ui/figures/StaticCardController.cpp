/*
 * Shows a unit as a still picture, with a second image on top for the face. OnWake finds or
 * creates the parts that the other methods rely on. Perform changes the face through Express and
 * SetExpression, and two timers on `phrase_` bring back the resting face and hide the line. Drags
 * go to `mScroll` while it is set.
 */
#include "ui/figures/StaticCardController.h"

#include "framework/assets/AssetLoadManager.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "ui/effects/GradientImg.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr float kExpressionSeconds = 1, kStillLineSeconds = 5;

/// A unit need not have every expression, so a missing one is no error.
std::shared_ptr<Sprite> FindExpression(std::string_view bundle, std::string_view name) {
    const auto sprites = AssetLoadManager::LoadAllAsset<Sprite>(bundle);
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}

} // namespace

ENGINE_COMPONENT(StaticCardController);

void StaticCardController::SetExpression(std::string_view bundle, std::string_view body, std::string_view expression,
                                         bool silhouette) {
    if (!CardStatic) return;
    Util::SetSprite(CardStatic, bundle, body);
    // A gradient is added only once a silhouette is wanted. In the other case one that exists is
    // switched off, and a card without one stays without.
    Util::SetEnabled(silhouette ? CardStatic->Owner().GetOrAdd<GradientImg>() : CardStatic->Owner().Get<GradientImg>(),
                     silhouette);
    const bool wanted = !silhouette && !StringUtil::IsEmpty(expression);
    // No face is looked up for a silhouette, because it would show on top of the darkened body.
    const auto face = wanted ? FindExpression(bundle, expression) : nullptr;
    CardHeadShow->SetSprite(face);
    // Without a face the image is hidden as well as emptied, so the last expression doesn't stay
    // on top of a new body.
    CardHeadShow->Owner().SetActive(face != nullptr);
}

void StaticCardController::ResetTime() {
    TouchableFigure::ResetTime();
    playing_ = false;
}

void StaticCardController::Release() {
    TouchableFigure::Release();
    mScroll = {};
    Util::SetActive(CardHeadShow, false);
    if (CardStatic) Util::SetEnabled(CardStatic->Owner().Get<GradientImg>(), false);
}

bool StaticCardController::Handles(PointerKind kind) const {
    // Drags are claimed only while there is something to scroll; Release clears `mScroll` and so
    // ends that.
    return mScroll && (kind == PointerKind::PotentialDrag || kind == PointerKind::BeginDrag ||
                       kind == PointerKind::Drag || kind == PointerKind::EndDrag);
}

void StaticCardController::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    if (mScroll) Deliver(mScroll->Owner(), kind, event);
}

void StaticCardController::OnWake() {
    if (const auto body = Owner().FindBelow("CardStatic")) CardStatic = body->Get<Image>();
    CardHeadShow = PartOfPicture("CardHeadShow", 0, 1)->GetOrAdd<Image>();
    // The face lies over the picture and would otherwise catch touches that are meant for the
    // areas.
    CardHeadShow->SetTakesHits(false);
    CardHeadShow->Owner().SetActive(false);
    // Areas created here share the height equally: on a picture 900 high, Down reaches from 0 to
    // 300, Middle to 600 and Up to 900.
    AddArea(PartOfPicture("Down", 0, 1 / 3.f), DialogType::LEG);
    AddArea(PartOfPicture("Middle", 1 / 3.f, 2 / 3.f), DialogType::BODY);
    AddArea(PartOfPicture("Up", 2 / 3.f, 1), DialogType::HEAD);
}

void StaticCardController::Perform(const DialogueCSVDataInfo& phrase) {
    if (express) Express(phrase.Expression);
    playing_ = true;
    // The face returns to rest after 1 second, while the line stays until 5. Both timers are set
    // before the callback, because that path returns early.
    phrase_.After(kExpressionSeconds, [this] {
        playing_ = false;
        Express(AnimationUtil::kStanding);
    });
    phrase_.After(kStillLineSeconds, [this] { HideLine(); });
    // The copy keeps the function alive even if the callback replaces ClickCallback during the
    // call.
    if (const auto callback = ClickCallback) return callback(phrase.BodyParts);
    ShowLine(phrase);
}

void StaticCardController::Express(std::string_view expression) {
    // Without an asset, or without art for it, the picture stays as it is.
    if (const auto art = mAsset ? AnimationUtil::GetAssetInfo(*mAsset, 0) : std::nullopt)
        SetExpression(art->BundleExtractLith, art->ExtractLith, expression);
}

Ref<Node> StaticCardController::PartOfPicture(const char* name, float bottom, float top) {
    // A part that the template brings along is used as it is, with its own place and size.
    if (const auto given = Owner().FindBelow(name)) return given;
    const auto part = Node::Create(name, Owner());
    part->SetLayer(Owner().Layer());
    part->SetAnchors({0, bottom}, {1, top});
    // With both offsets at zero the part fills exactly the share of its parent between the
    // anchors, and follows when the parent changes size.
    part->SetOffsetMin({});
    part->SetOffsetMax({});
    return part;
}

} // namespace game
