#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "engine/scene/Fields.h"
#include "pack/Problems.h"
#include "pack/Source.h"

namespace pack {

inline constexpr std::string_view kBuiltIn = "builtin.bundle";
/// The folder whose files are copied as they are.
inline constexpr std::string_view kPlainFolder = "files";

/// The content folder, sorted into bundles as content/README.md tells.
class Content {
public:
    Content(engine::files::Path folder, Problems& problems);

    using Bundles = std::map<std::string, std::vector<Source>, std::less<>>;
    const Bundles& All() const { return bundles_; }
    void Add(const std::string& bundle, Source source) { bundles_[bundle].push_back(std::move(source)); }

    struct Found {
        const std::string* bundle = nullptr;
        const Source* source = nullptr;
    };
    /// By "bundle:name", or by plain name in the asking bundle and among the built-in assets.
    Found Find(std::string_view asking, engine::AssetKind kind, std::string_view name) const;

    /// The colour names of palette.json, as "#rrggbb".
    const std::map<std::string, std::string, std::less<>>& Palette() const { return palette_; }

private:
    void ReadFile(const engine::files::Path& file);
    engine::Json ReadJson(const engine::files::Path& file);
    std::string Place(const engine::files::Path& file) const;
    std::string BundleOf(const std::string& folder) const;
    PictureSettings SettingsOf(const engine::files::Path& picture, const std::string& name);
    std::string Coloured(std::string_view svg, const std::string& place);
    void SortScenes();

    engine::files::Path folder_;
    Problems& problems_;
    /// pack.json: "bundles" renames the beginnings of paths, "scenes" is the order of the built-in ones.
    engine::Json settings_;
    std::map<std::string, std::string, std::less<>> palette_;
    std::map<engine::files::Path, engine::Json> pictures_;
    Bundles bundles_;
};

} // namespace pack
