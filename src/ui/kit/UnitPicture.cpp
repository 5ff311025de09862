/*
 * Keeps one unit on a page, either as an animated figure or as a still picture, and takes it down
 * again. Show clears what stood there, picks one of the two forms and ties Release to the closing
 * of the page; Act and Touchable then work on what is up. figureShown_ and still_ tell which form
 * that is, and callbacks go through the scope shown_, which Release ends.
 */
#include "ui/kit/UnitPicture.h"

#include "framework/assets/AssetPoolManager.h"
#include "framework/objects/Util.h"
#include "framework/util/StringUtil.h"
#include "tables/roles/Role.h"
#include "ui/figures/SetSkeletonGraphic.h"

namespace game {

UnitPicture::UnitPicture(UIBase* page, const char* figure, const char* stillHolder, std::string_view resting)
    : page_(*page), resting_(resting), figure_(page, figure), holder_(page, stillHolder) {}
void UnitPicture::Show(int unitId, int skinId) {
    const auto* role = RoleCSVData::Instance().Lookup(unitId);
    // The role table comes first, so a card whose id is also the id of a role can't be reached
    // this way.
    const auto unit = role ? As<IAssetInfo>(role) : As<IAssetInfo>(CardCSVData::Instance().getInfoByID(unitId));
    unit ? Show(*unit, skinId) : Clear();
}

void UnitPicture::Show(const IAssetInfo& unit, int skinId) {
    Clear();
    const auto art = AnimationUtil::GetAssetInfo(unit, skinId);
    if (!art) return;
    unit_ = unit;
    // A figure is better than nothing, also for a player who prefers still pictures.
    if (AnimationUtil::Moves(*art) || StringUtil::IsEmpty(art->ExtractLith)) {
        figureShown_ = figure_;
        Util::SetActive(figure_, true);
        AnimationUtil::SetLith(figure_, unit, figure_->Owner().LocalScale(), skinId);
        if (figure_->HasAnimation(resting_)) figure_->Play(resting_, true);
    } else {
        Util::SetActive(holder_, true);
        // The still picture answers touches itself, so Touchable returns it and builds no
        // controller.
        touchable_ = still_ = AnimationUtil::SetStaticLith(holder_, unit, skinId);
    }
    page_.WhileOpen().AtEnd(shown_.Guard([this] { Release(); }));
}

void UnitPicture::Clear() {
    Release();
    Util::SetActive(figure_, false);
    Util::SetActive(holder_, false);
}

void UnitPicture::Act(std::string_view animation, Action done) {
    if (!figureShown_ || !figureShown_->HasAnimation(animation)) return done ? done() : void();
    const SkeletonEntry act = figureShown_->Play(animation);
    figureShown_->Queue(figureShown_->HasAnimation(resting_) ? resting_ : AnimationUtil::kStanding, true);
    if (done) act.Completed().Add(shown_.Guard(std::move(done)));
}

Ref<TouchableFigure> UnitPicture::Touchable() {
    if (figureShown_ && !touchable_) {
        const auto controller = figureShown_->Owner().GetOrAdd<SetSkeletonGraphic>();
        controller->mAsset = unit_;
        controller->BoundingSlot();
        touchable_ = controller;
    }
    return touchable_;
}

void UnitPicture::Release() {
    // Runs on Clear and again when the page closes, so each member is emptied as it is given up
    // and nothing goes back twice.
    if (const auto touchable = std::exchange(touchable_, {})) touchable->Release();
    shown_.End();
    figureShown_ = {};
    AssetPoolManager::Instance().Release(AnyNode(std::exchange(still_, {})));
}

} // namespace game
