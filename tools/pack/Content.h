#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "engine/scene/Fields.h"
#include "pack/Cache.h"
#include "pack/Problems.h"
#include "pack/Source.h"
#include "pack/layouts/Layouts.h"

namespace pack {

inline constexpr std::string_view kBuiltIn = "builtin.bundle";
/// The folder whose files are copied as they are.
inline constexpr std::string_view kPlainFolder = "files";

/// The content folder, sorted into bundles as content/README.md tells.
class Content {
public:
    Content(engine::files::Path folder, Cache& cache, Problems& problems);

    using Bundles = std::map<std::string, std::vector<Source>, std::less<>>;
    const Bundles& All() const { return bundles_; }

    struct Found {
        const std::string* bundle = nullptr;
        const Source* source = nullptr;
    };
    /// Finds an asset by "bundle:name", or by its plain name in the asking bundle and among the built-in assets.
    Found Find(std::string_view asking, engine::AssetKind kind, std::string_view name) const;

    /// The colours of palette.json by their names, as "#rrggbb".
    using Colours = std::map<std::string, std::string, std::less<>>;
    const Colours& Palette() const { return palette_; }
    /// What the names of the resources begin with that the package carries.
    const std::vector<std::string>& Base() const { return base_; }

private:
    /// Runs the step; what it throws is a problem of the file.
    template <class Step>
    void Try(const engine::files::Path& file, Step&& step);
    void ReadSettings(const engine::files::Path& file);
    void ReadPalette(const engine::files::Path& file);
    void ReadAsset(const engine::files::Path& file);
    void ReadSounds(const engine::files::Path& file, Cache& cache);
    /// Adds an asset to the bundle of its folder, or under its path to the built-in assets.
    void AddFromFolder(const engine::files::Path& folder, Source source);
    void ReadPieces(const engine::files::Path& file);
    /// Two assets of one kind and name in a bundle are a problem; the first one stays.
    void Add(const std::string& bundle, Source source);
    void ExpandLayouts(Cache& cache);
    void AddTexts(const std::vector<Source>& texts);
    /// Gives the resource table a row for each page, part, sound and help text that lacks one.
    void AddResourceRows();
    /// Returns the first asset of that name in the bundle of a folder, or null.
    Source* SourceIn(const std::string& folder, std::string_view name);
    std::string Place(const engine::files::Path& file) const;
    std::string BundleOf(const std::string& folder) const;
    PictureSettings SettingsOf(const engine::files::Path& picture, const std::string& name) const;
    /// Reports the settings for pictures that aren't there, since their names are misspelt.
    void CheckPictureNames(const std::vector<engine::files::Path>& assets);
    void SortScenes();

    engine::files::Path folder_;
    Problems& problems_;
    /// What pack.json says: other names for the beginnings of paths, the order of the built-in scenes, the base
    /// resources, and how many pixels pictures have per canvas unit.
    std::map<std::string, std::string> renamed_;
    std::vector<std::string> sceneOrder_, base_;
    float scale_ = 1;
    Colours palette_;
    /// The pictures.json of each folder.
    std::map<engine::files::Path, engine::Json> pictures_;
    Layouts layouts_;
    /// The files among the assets that are layouts.
    std::vector<engine::files::Path> layoutFiles_;
    Bundles bundles_;
};

/// "@gold" as a whole string becomes the colour of that name. Others stay: they may be texts.
void ApplyPalette(engine::Json& json, const Content::Colours& palette);

} // namespace pack
