/*
 * Resolves a card or role to the row that names its art, and puts that art on a widget as a moving
 * skeleton or a still picture. ToLithography loads asynchronously and leaves the rest to Showing,
 * which swaps the two widgets when the art arrives. SetLith and SetStaticLith load within the
 * call. All three ask GetAssetInfo first and leave the widgets alone when it finds no row.
 */
#include "ui/widgets/AnimationUtil.h"

#include "framework/assets/AssetLoadManager.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "framework/util/StringUtil.h"
#include "tables/roles/Role.h"
#include "ui/kit/LoadInto.h"

namespace game::AnimationUtil {
namespace {

const CardCSVDataInfo* CardRow(int cardId) { return CardCSVData::Instance().getInfoByID(cardId); }

/// Units may share a skeleton, which then has a skin for each, named like the unit's portrait.
void Dress(SkeletonGraphic& graphic, const IAssetInfo& art) {
    graphic.SetSkin("");
    graphic.SetSkin(art.PortraitRes);
}

void ShowSkeleton(SkeletonGraphic& graphic, const std::shared_ptr<SkeletonData>& data, const LithographyStyle& style) {
    graphic.SetData(data);
    // Flipping negates x alone: a rectscal of 0.5 gives -0.5 by 0.5.
    graphic.Owner().SetLocalScale({style.flip ? -style.rectscal : style.rectscal, style.rectscal, 0});
    // Only a missing "Role_Bg" is replaced by "Role"; another name goes to Play as it is.
    const bool lacksBackground = style.anim == kWithScenery && !graphic.HasAnimation(style.anim);
    const SkeletonEntry entry = graphic.Play(lacksBackground ? kStanding : style.anim, style.loop);
    if (style.onAnimOver) entry.Completed().Add(style.onAnimOver);
}

void ShowStill(Image& img, const std::shared_ptr<Sprite>& sprite, const LithographyStyle& style) {
    img.SetSprite(sprite);
    img.SetNativeSize();
    const Vec3 rotation = img.Owner().LocalRotation();
    if (style.flip) img.Owner().SetLocalRotation({rotation.x, 180, rotation.z});
}

/// Once the art is there, `widget` shows it in the place of `other`.
template <class Widget, class Art>
AssetCallback<Art> Showing(Ref<Widget> widget, Ref<Graphic> other, LithographyStyle style,
                           void (*show)(Widget&, const std::shared_ptr<Art>&, const LithographyStyle&)) {
    // Both tickets are taken when the request is made. If either no longer holds when the art
    // arrives, the art is dropped and onComplte is not called.
    return [=, tickets = std::pair(LoadTicket(widget), LoadTicket(other))](std::shared_ptr<Art> art) {
        if (!art || !tickets.first || !tickets.second) return;
        widget->Owner().SetActive(true);
        other->Owner().SetActive(false);
        show(*widget, art, style);
        widget->SetTakesHits(style.raycast);
        // Runs last, so the callback can still change what was set above.
        if (style.onComplte) style.onComplte(art);
    };
}

} // namespace

std::optional<IAssetInfo> GetAssetInfo(const IAssetInfo& assetInfo, int skinId) {
    // Anything but a card names its own pictures, so skinId has no effect on it.
    if (assetInfo.UnitType != pb::UNIT_TYPE_CARD) return assetInfo;
    const auto* skin = skinId != 0 ? CardSkinCSVData::Instance().getInfoByID(skinId) : GetSkinInfo(assetInfo.ID);
    if (!skin) return {};
    return *skin;
}

std::optional<IAssetInfo> GetAssetInfo(int unit, int skinId) {
    // Roles come first: if both tables held the id, the role would win.
    if (const auto* role = RoleCSVData::Instance().Lookup(unit)) return GetAssetInfo(*role, skinId);
    if (const auto* card = CardRow(unit)) return GetAssetInfo(*card, skinId);
    return {};
}

const CardSkinCSVDataInfo* GetSkinInfo(int cardId) {
    const auto* card = CardRow(cardId);
    return card ? card->Info() : nullptr;
}

const CardSkinCSVDataInfo* GetDefaultSkinInfo(const CardCSVDataInfo& card) { return card.asset(); }

const CardSkinCSVDataInfo* GetDefaultSkinInfo(int cardId) {
    const auto* card = CardRow(cardId);
    return card ? card->asset() : nullptr;
}

bool Moves(const IAssetInfo& art) {
    // While the setting has not been stored it counts as 1, so figures move by default.
    return MiscUtil::GetInt(SharedGlobalConstants::SETTING_LIVE2D, 1) == 1 && !StringUtil::IsEmpty(art.Lithography);
}

bool ToLithography(Ref<SkeletonGraphic> graphic, Ref<Image> img, const IAssetInfo& assetInfo, LithographyStyle style) {
    const auto art = GetAssetInfo(assetInfo, style.SkinId);
    if (!art) return false;
    const bool moves = style.isLithoraphy && Moves(*art);
    // ShowSkeleton chooses no skin, so that happens here, before the load is requested.
    if (moves && graphic) Dress(*graphic, *art);
    // Showing takes the widget to show first and the one to hide second, so the two branches pass
    // them in opposite order.
    if (moves)
        AssetLoadManager::LoadAssetAsync(art->BundleLithography, art->Lithography,
                                         Showing(graphic, img, std::move(style), ShowSkeleton));
    else
        AssetLoadManager::LoadAssetAsync(art->BundleExtractLith, art->ExtractLith,
                                         Showing(img, graphic, std::move(style), ShowStill));
    // Tells which kind was chosen, not that it is on screen: the art may still be loading, or may
    // fail to load.
    return moves;
}

void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, int skinId) {
    SetLith(graphic, assetInfo, {1, 1, 1}, skinId);
}

void SetLith(Ref<SkeletonGraphic> graphic, const IAssetInfo& assetInfo, Vec3 localScale, int skinId) {
    const auto art = GetAssetInfo(assetInfo, skinId);
    if (!art || !graphic) return;
    // Withdraws an earlier asynchronous request for this widget, whose art could otherwise arrive
    // later and replace this skeleton.
    CancelLoadInto(graphic);
    graphic->SetData(AssetLoadManager::LoadAsset<SkeletonData>(art->BundleLithography, art->Lithography));
    Dress(*graphic, *art);
    graphic->Owner().SetLocalScale(localScale);
    graphic->Play(kStanding, true);
    graphic->SetTakesHits(false);
}

Ref<StaticCardController> SetStaticLith(AnyNode parent, const IAssetInfo& assetInfo, int skinId) {
    const auto art = GetAssetInfo(assetInfo, skinId);
    if (!art) return {};
    const auto picture =
        AssetPoolManager::Instance().Load(art->BundleExtractLith, "Static_" + art->ExtractLith, parent);
    if (!picture) return {};
    const auto controller = picture->GetOrAdd<StaticCardController>();
    // An instance from the pool may have served another unit before, so it is released before it
    // takes the new one.
    controller->Release();
    // Keeps the unit as it was passed in, not the skin row that the picture came from.
    controller->mAsset = assetInfo;
    return controller;
}

} // namespace game::AnimationUtil
