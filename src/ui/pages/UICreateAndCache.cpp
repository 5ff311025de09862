/*
 * Supplies pages and parts by class name, from the cache or from a template, and takes closed
 * pages back. GetUI takes a page out of cached_ when it hands it out, and AddToCache puts it in
 * again after use. Releasing runs OnRelease while the node still exists, and only then destroys
 * it.
 */
#include "ui/pages/UICreateAndCache.h"

#include "engine/ui/Canvas.h"
#include "framework/assets/AssetPoolManager.h"
#include "ui/pages/Hooks.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

Ref<UIBase> UICreateAndCache::GetUI(std::string_view className) {
    const auto found = cached_.find(className);
    const auto page = found == cached_.end() ? nullptr : cached_.extract(found).mapped();
    if (!page) return CreateInstanceUI(className);
    page->SetEnabled(true);
    return page;
}

Ref<UIBase> UICreateAndCache::CreateInstanceUI(std::string_view className) {
    auto& manager = UIManagerEx::Instance();
    const auto node =
        manager.InstantiateUI(AssetPoolManager::Instance().Load(UIManagerEx::GetBundleName(className), className));
    if (!node) return {};
    // The class name names both the template and the component on it, so the two have to be
    // renamed together.
    const Ref page = dynamic_cast<UIBase*>(node->Get(className).Get());
    if (!page) {
        log::Error("the template {0} has no component {0}", className);
        Destroy(node);
        return {};
    }
    node->SetLocalPosition({});
    node->SetLocalScale(1);
    if (const auto canvas = node->Get<Canvas>()) canvas->SetCamera(manager.UICamera());

    // Create runs the hooks of a fresh instance. One that was created before needs opening again
    // only if it is a part, since UIManagerEx opens the pages.
    if (!page->created_) {
        page->Create();
    } else if (className.starts_with("Com_")) {
        // It comes back from the pool, where its last user may have put it without closing it.
        page->WhileOpen().End();
        RunHook([&] { page->OnOpenUI(); });
    }
    return page;
}

void UICreateAndCache::AddToCache(Ref<UIBase> page) {
    if (!page) return;
    // The lookup adds an empty slot for a class that has none. A slot whose page was destroyed
    // meanwhile counts as empty too, and takes the new page.
    auto& cached = cached_[page->Type().Name()];
    if (cached == page) return;
    if (cached) return RemoveUI(page);
    cached = page;
    page->Owner().SetPosition(kHidePos);
}

void UICreateAndCache::RemoveUI(Ref<UIBase> page) {
    const AnyNode node = page;
    AutoLoadOrRelease(node, false);
    Destroy(node);
}

void UICreateAndCache::RemoveAllCache() {
    // Taken out first, since a page may open or close others while it is released.
    std::vector<Ref<UIBase>> leaving;
    std::erase_if(cached_, [&](const auto& entry) {
        if (entry.second && !entry.second->isSwichSceneDestroy) return false;
        leaving.push_back(entry.second);
        return true;
    });
    for (const auto& page : leaving) RemoveUI(page);
}

void UICreateAndCache::AutoLoadOrRelease(Ref<Node> node, bool load) {
    if (const auto page = node ? node->Get<UIBase>() : nullptr)
        RunHook([&] { load ? page->Create() : page->OnRelease(); }, "");
}

void UICreateAndCache::AddUINameToPath(std::string name, std::string path) {
    paths_.insert_or_assign(std::move(name), std::move(path));
}

std::optional<std::string> UICreateAndCache::GetUIPath(std::string_view name) const {
    const auto found = paths_.find(name);
    return found == paths_.end() ? std::nullopt : std::optional(found->second);
}

} // namespace game
