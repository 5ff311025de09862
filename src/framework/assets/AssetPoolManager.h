#pragma once
#include <compare>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/base/MonoSingleton.h"

namespace engine {
class Template;
}

namespace game {

/// The template that an instance was made from.
struct BundleIdetify {
    std::string Bundle, Asset;
    auto operator<=>(const BundleIdetify&) const = default;
};

/// Hands out instances of templates and takes them back. One that came back is parked here, inactive and otherwise as
/// its user left it, until somebody asks for the same template.
///
/// It also begins, cleans and resets all that lies below it: the cache of assets and the open bundles.
class AssetPoolManager final : public GlobalMonoSingleton<AssetPoolManager> {
public:
    /// Prepares the pool. Only the first call counts, unless it allowed a reset: then the next one begins afresh, on
    /// updated files.
    void Init(bool canResetOnce);
    bool Inited() const { return inited_; }
    void SetInited(bool inited) { inited_ = inited; }

    /// The instance that was parked last, else a new one; active, and below the parent as Util::SetParent puts it.
    /// Returns none, with an error, when there is no such template.
    Ref<Node> Load(std::string_view bundleName, std::string_view assetName, Ref<Node> parent = {});
    /// Always calls back, inside this call when nothing has to be loaded. With none also when the parent was destroyed
    /// meanwhile.
    void LoadAsync(std::string_view bundleName, std::string_view assetName, std::function<void(Ref<Node>)> onLoad,
                   Ref<Node> parent = {});
    /// Parks it. What wasn't handed out, or was before the last Clear, is destroyed with an error. None is fine.
    void Release(Ref<Node> instance);

    /// A parked instance only.
    Ref<Node> Get(std::string_view bundleName, std::string_view assetName, Ref<Node> parent = {});
    /// Counts the node as an instance that is handed out, and activates it.
    void Load(Ref<Node> instance, std::string_view bundleName, std::string_view assetName);

    static BundleIdetify GetBundleIdetify(std::string_view bundle, std::string_view asset);
    /// The parked instances of a template, the next to be handed out last.
    const std::vector<Ref<Node>>& GetPoolList(std::string_view bundleName, std::string_view assetName);

    /// Ends the parked instances, assets and bundles that are not kept, and forgets the instances that are out. Called
    /// when the scene changes.
    void Clear();
    /// Does the same and ends those that are kept, too.
    void Reset();

private:
    Ref<Node> Make(const Template& pattern, const BundleIdetify& origin, Ref<Node> parent);
    bool IsParked(Ref<Node> instance) const;
    void DestroyParked(bool keptToo);

    std::map<BundleIdetify, std::vector<Ref<Node>>> parked_;
    /// The bundle of each instance that is out, by the id of its node.
    std::unordered_map<std::int64_t, BundleIdetify> handedOut_;
    bool inited_ = false, canResetOnce_ = false;
};

} // namespace game
