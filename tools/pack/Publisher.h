#pragma once
#include <string>
#include <vector>

#include "engine/files/Files.h"

namespace pack {

/// A file below OUT/Assets, which the update brings to the device.
struct Resource {
    std::string name;
    /// Bundles are found through the file list. All others are opened by their names, and so keep them.
    bool bundle;
    /// Whether the package carries it.
    bool base;
};

/// Makes of the packed resources what a package carries and a resource host serves; content/README.md shows both.
/// While no resource changes, the version stays and nothing is written. Gives the version of the resources.
std::string Publish(const std::vector<Resource>& resources, const engine::files::Path& out,
                    const engine::files::Path& host);

} // namespace pack
