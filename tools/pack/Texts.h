#pragma once
#include <span>

#include "pack/Content.h"

namespace pack {

/// Appends the lines "KEY,Text" of the files to the localisation table. A line of another form, and a key that
/// stands twice, are problems and are left out.
void AppendTexts(Source& table, std::span<const Source> files, Problems& problems);

/// Reports each key that a layout or a C++ file below `sources` names and the localisation table lacks.
void CheckTextKeys(const Content& content, const engine::files::Path& sources, Problems& problems);

/// Refuses the words of lost-words.csv in all that players read, so that one thing keeps one name.
void CheckWords(const engine::files::Path& content, Problems& problems);

} // namespace pack
