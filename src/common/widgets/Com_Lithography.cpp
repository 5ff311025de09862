#include "common/widgets/Com_Lithography.h"

#include "framework/objects/Util.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_Lithography);

struct Com_Lithography::Handle::Shared {
    Ref<Com_Lithography> viewer;
};

void Com_Lithography::Handle::Fresh(AnyNode parent, const IAssetInfo& data, const Style& style) {
    if (!UIManagerEx::Instance().checkTargetUIActive(page_.Type().Name())) return;
    if (!shared_) {
        static std::weak_ptr<Shared> held;
        shared_ = held.lock();
        if (!shared_) held = shared_ = std::make_shared<Shared>();
        page_.WhileAlive().AtEnd([this] {
            if (shared_.use_count() == 1 && shared_->viewer) Destroy(Ref(shared_->viewer->Owner()));
            shared_.reset();
        });
    }
    // The viewer is also gone when the page below which it hung last was destroyed.
    auto& viewer = shared_->viewer;
    if (!viewer) viewer = UIManagerEx::Instance().OnCreatUI<Com_Lithography>(parent);
    if (!viewer) return;
    Util::SetParent(viewer, parent);
    viewer->Show(data, style);
}

Ref<Com_Lithography> Com_Lithography::Handle::Viewer() const { return shared_ ? shared_->viewer : nullptr; }

void Com_Lithography::Show(const IAssetInfo& data, const Style& style) {
    const auto art = AnimationUtil::GetAssetInfo(data, style.skinId);
    if (!art) return;
    const bool standing = style.showModel == ShowModel::Lithography;
    const auto wanted = std::tuple(art->Lithography, art->ExtractLith, standing && AnimationUtil::Moves(*art),
                                   style.animBg, style.raycast);
    if (std::exchange(shown_, wanted) == wanted) return;
    AnimationUtil::ToLithography(Tran_Role, Img_Lithography, data,
                                 {.SkinId = style.skinId,
                                  .anim = style.animBg ? "Role_Bg" : "Role",
                                  .raycast = style.raycast,
                                  .isLithoraphy = standing});
}

} // namespace game
