#pragma once
#include "pack/Checker.h"
#include "pack/Content.h"

namespace pack {

/// Holds the tables of the content against their classes and against each other, as content/README.md tells.
void CheckTables(const Content& content, Checker& checker, Problems& problems);

} // namespace pack
