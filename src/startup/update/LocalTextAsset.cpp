/*
 * Parses the rows of a CSV text into a map by key, and answers look-ups from it.
 */
#include "startup/update/LocalTextAsset.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "tables/core/TableBase.h"

namespace game {

void LocalTextAsset::LoadData(std::string_view content) {
    // Content without a usable row leaves the map empty, so a later call may still fill it.
    if (!texts_.empty()) return;
    for (FastCSVFile file("Localtextasset", content); file.readRow();) {
        const auto& row = file.mCsvRow();
        if (!TableBase::IsRecord(row) || !row.Has(2)) continue;
        auto text = file.getString(2);
        std::ranges::replace(text, '@', '\n');
        // The first text of a key stays; a duplicate is logged and dropped.
        if (!texts_.emplace(file.getString(1), std::move(text)).second)
            log::Error("本地文档，重复key！行数:{}", row.CurrentRow() + 1);
    }
}

std::optional<std::string> LocalTextAsset::GetValue(std::string_view key) const {
    const auto found = texts_.find(key);
    return found == texts_.end() ? std::nullopt : std::optional(found->second);
}

} // namespace game
