#pragma once
#include <vector>

#include "engine/assets/BundleFile.h"
#include "pack/Cache.h"
#include "pack/Problems.h"
#include "pack/Source.h"

namespace pack {

/// Returns the pixels of a picture's longer side as it will be stored. Throws when the file is no picture.
double LongestSide(const Source& picture);

/// Stores the pictures among the sources: small ones as sprites that share atlases, large ones as a texture and a
/// sprite of the same name. Only those that the cache doesn't know are drawn.
void AddPictures(engine::BundleWriter& bundle, const std::vector<Source>& sources, Cache& cache, Problems& problems);

/// Keeps the pictures of a bundle that need not be written this time in the cache.
void KeepPictures(const std::vector<Source>& sources, Cache& cache);

} // namespace pack
