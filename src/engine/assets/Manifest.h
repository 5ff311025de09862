#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

/// Tells which bundles must be open before a bundle can be used. The packer writes one for all bundles, as the asset
/// "AssetBundleManifest" of the bundle "Android": {"bundle": ["needed", ...], ...}.
class Manifest final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Manifest;

    using Dependencies = std::map<std::string, std::vector<std::string>, std::less<>>;
    explicit Manifest(Dependencies dependencies) : dependencies_(std::move(dependencies)) {}

    /// Returns all bundles that the named one needs, directly or through others. Each stands before those that need it.
    /// The list is empty for an unknown name.
    const std::vector<std::string>& AllDependencies(std::string_view bundle) const;
    const Dependencies& All() const { return dependencies_; }

private:
    Dependencies dependencies_;
};

} // namespace engine
