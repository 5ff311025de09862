#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "ui/pages/UIBase.h"

namespace game {

/// The place to which pages are moved while they are covered or cached.
inline constexpr Vec3 kHidePos{99999, 99999, 99999};

/// Makes pages and parts from their templates, and keeps one closed page of each class for the next time. It works for
/// UIManagerEx.
class UICreateAndCache {
public:
    /// Returns the cached page, which leaves the cache, or a new one.
    Ref<UIBase> GetUI(std::string_view className);
    /// Makes a page below the root of the pages. Logs an error and returns null when its template is missing or lacks
    /// the class.
    Ref<UIBase> CreateInstanceUI(std::string_view className);

    /// Puts a page into the cache. When that has one of the same class already, the page is removed instead.
    void AddToCache(Ref<UIBase> page);
    /// Releases and destroys it.
    static void RemoveUI(Ref<UIBase> page);
    /// Removes all but those that survive a switch of scenes.
    void RemoveAllCache();

    /// Creates or releases the page on the node. What it throws is logged.
    static void AutoLoadOrRelease(Ref<Node> node, bool load);

    void AddUINameToPath(std::string name, std::string path);
    std::optional<std::string> GetUIPath(std::string_view name) const;

private:
    std::map<std::string, Ref<UIBase>, std::less<>> cached_;
    std::map<std::string, std::string, std::less<>> paths_;
};

} // namespace game
