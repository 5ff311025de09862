/*
 * Passes one viewer of a unit's art between pages. Each page keeps a Handle; Fresh files what the
 * page wants in a list that the handles share, and Place hangs the viewer below the topmost open
 * page of that list and calls Show. When a page closes, Place runs again, so the page beneath gets
 * its art back. The last handle to go destroys the viewer.
 */
#include "common/widgets/Com_Lithography.h"

#include "framework/objects/Util.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_Lithography);

struct Com_Lithography::Handle::Shared {
    /// What an open page has to show.
    struct Art {
        Ref<UIBase> page;
        Ref<Node> parent;
        IAssetInfo data;
        Style style;
    };

    Ref<Com_Lithography> viewer;
    std::vector<Art> arts;

    /// Gives the viewer to the topmost of these pages.
    void Place() {
        // Closed or destroyed pages and lost parents drop out first, as the lines below use both.
        std::erase_if(arts, [](const Art& art) { return !art.page || !art.page->IsOpen() || !art.parent; });
        if (arts.empty()) return;
        const Art& top = *std::ranges::max_element(arts, {}, [](const Art& art) { return art.page->UIOrder(); });
        // It is also gone when the page below which it hung last was destroyed.
        if (!viewer) viewer = UIManagerEx::Instance().OnCreatUI<Com_Lithography>(top.parent);
        if (!viewer) return;
        Util::SetParent(viewer, top.parent);
        viewer->Show(top.data, top.style);
    }
};

void Com_Lithography::Handle::Fresh(AnyNode parent, const IAssetInfo& data, const Style& style) {
    if (!page_.IsOpen()) return;
    if (!shared_) Join();
    const Ref page(page_);
    auto& arts = shared_->arts;
    // A page has at most one entry. The hook is added only when there was none, so replacing an
    // entry doesn't add another.
    if (std::erase_if(arts, [&page](const auto& art) { return art.page == page; }) == 0)
        page_.WhileOpen().AtEnd([page, held = std::weak_ptr(shared_)] {
            // A page that is destroyed while it is open takes the viewer with it.
            if (const auto shared = held.lock(); shared && page) shared->Place();
        });
    arts.push_back({page, parent, data, style});
    shared_->Place();
}

void Com_Lithography::Handle::Join() {
    // Weak here and in the hook of Fresh, so that the handles alone own the share and use_count
    // can tell the last one.
    static std::weak_ptr<Shared> held;
    shared_ = held.lock();
    if (!shared_) held = shared_ = std::make_shared<Shared>();
    page_.WhileAlive().AtEnd([this] {
        if (shared_.use_count() == 1 && shared_->viewer) Destroy(Ref(shared_->viewer->Owner()));
        shared_.reset();
    });
}

Ref<Com_Lithography> Com_Lithography::Handle::Viewer() const { return shared_ ? shared_->viewer : nullptr; }

void Com_Lithography::Show(const IAssetInfo& data, const Style& style) {
    const auto art = AnimationUtil::GetAssetInfo(data, style.skinId);
    if (!art) return;
    const bool standing = style.showModel == ShowModel::Lithography;
    const auto wanted = std::tuple(art->Lithography, art->ExtractLith, standing && AnimationUtil::Moves(*art),
                                   style.animBg, style.raycast);
    // The new state is stored and compared with the former one. An equal one ends here, so placing
    // the viewer again doesn't set up the same art twice.
    if (std::exchange(shown_, wanted) == wanted) return;
    AnimationUtil::ToLithography(Tran_Role, Img_Lithography, data,
                                 {.SkinId = style.skinId,
                                  .anim = style.animBg ? "Role_Bg" : "Role",
                                  .raycast = style.raycast,
                                  .isLithoraphy = standing});
}

} // namespace game
