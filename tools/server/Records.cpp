/*
 * Fills the game's tables from a packaged bundle, skipping those already loaded, and reads
 * whole-number settings from them.
 */
#include "server/Records.h"

#include <fstream>
#include <optional>

#include "engine/assets/BundleFile.h"
#include "engine/files/Files.h"
#include "tables/CsvDataManager.h"
#include "tables/system/Discrete.h"

namespace server {

void LoadTables() {
    // Opened only when the first table needs it, so a call that finds all tables loaded doesn't
    // open the bundle.
    std::optional<BundleFile> bundle;
    for (const auto name : CsvDataManager::csvFileName()) {
        auto& table = *TableBase::Named(name);
        // Texts and the places of assets are of use to the client only.
        if (table.Generation() > 0 || table.BundleName() != CONFIG_BUNDLE || name == "Localization") continue;
        if (!bundle) {
            const auto file = files::Packaged("Assets") / CONFIG_BUNDLE;
            if (!files::Exists(file)) throw std::runtime_error("the tables are not packed: " + file.string());
            bundle.emplace(std::make_unique<std::ifstream>(file, std::ios::binary));
        }
        // A table without an entry in the bundle stays as it is, without an error.
        if (const auto* entry = bundle->Find(AssetKind::Text, name)) table.loadData(name, bundle->Read(*entry));
    }
}

int Setting(std::string_view key) { return ParseNumber<int>(Row<DiscreteCSVData>(key).Value).value(); }

} // namespace server
