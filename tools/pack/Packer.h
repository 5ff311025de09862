#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/assets/BundleFile.h"
#include "pack/Checker.h"
#include "pack/Content.h"
#include "pack/Publisher.h"

namespace pack {

/// Turns a content folder into what the client reads:
///
///     OUT/builtin.bundle      the built-in resources
///     OUT/Assets/...          the other bundles under their names, and "Android", which holds the manifest
///     OUT/.cache/...          drawn pictures and expanded layouts, for the next run
///     OUT/...                 copies of what lies in content/files
///
/// Bundles whose content has not changed stay as they are. Needs an engine.
class Packer {
public:
    Packer(const engine::files::Path& content, engine::files::Path out);

    /// Packs the content and returns what is wrong with it. With the folder of the game's sources it also checks that
    /// the content has all that the code asks for: the layouts of its classes, and its texts.
    std::vector<std::string> Run(const engine::files::Path& sources = {});
    /// Returns the files that had to be written, as paths in OUT.
    const std::vector<std::string>& Written() const { return written_; }
    /// Returns all that the run has left in OUT/Assets.
    std::vector<Resource> Resources() const;

private:
    /// Changes with everything that a bundle is made from or was checked against.
    std::string FingerprintOf(const std::vector<Source>& sources);
    void Pack(const std::string& bundle, const std::vector<Source>& sources);
    /// Looks whether all that an unchanged bundle uses is still there. False when its file can't be read.
    bool Check(const std::string& bundle, const std::vector<Source>& sources);
    void Use(const std::string& bundle, const engine::AssetUse& use);
    void WriteManifest();
    void CopyPlainFiles();
    void Write(const std::string& bundle, const engine::BundleWriter& writer);
    /// Leaves a file alone that holds these bytes already.
    void Write(const std::string& file, std::string_view bytes);
    /// Returns the path of the bundle in OUT.
    static std::string FileOf(const std::string& bundle);

    engine::files::Path contentFolder_, out_;
    Problems problems_;
    Cache cache_;
    Content content_;
    Checker checker_;
    /// The bundles that each one uses.
    std::map<std::string, std::set<std::string>> needs_;
    /// What FingerprintOf knows of each class.
    std::map<std::string_view, std::string> classes_;
    std::vector<std::string> written_;
    /// What this run leaves in OUT: the path of each file, with the fingerprint of the content for bundles.
    std::map<std::string, std::string> state_;
};

} // namespace pack
