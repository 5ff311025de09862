#pragma once
#include <vector>

#include "engine/assets/BundleFile.h"
#include "pack/Problems.h"
#include "pack/Source.h"

namespace pack {

/// Stores the pictures among the sources: small ones as sprites that share atlases, large ones as a texture and a
/// sprite of the same name.
void AddPictures(engine::BundleWriter& bundle, const std::vector<Source>& sources, Problems& problems);

} // namespace pack
