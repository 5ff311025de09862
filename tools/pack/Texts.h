#pragma once
#include <span>

#include "pack/Problems.h"
#include "pack/Source.h"

namespace pack {

/// Appends the lines "KEY,Text" of the files to the localisation table. A line of another form, and a key that
/// stands twice, are problems and are left out.
void AppendTexts(Source& table, std::span<const Source> files, Problems& problems);

} // namespace pack
