#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "framework/base/Singleton.h"
#include "tables/system/Resources.h"

namespace game {

/// Loads the tables at start, and tells where assets lie.
class CsvDataManager final : public TSingleton<CsvDataManager> {
public:
    /// The names of all tables that are loaded, in the order of their loading.
    static std::span<const std::string_view> csvFileName();

    CsvDataManager();

    /// Loads all tables inside this call: reads both bundles of tables, then does the two steps below. A table without
    /// a file is logged and stays empty.
    void LoadAll();
    /// Lets each table fetch its file.
    void fillAllBytes();
    /// Lets each table read what it has fetched.
    void loadAllData();
    /// Frees the rows that were replaced when the tables were loaded anew. Start-up calls it when the game has begun
    /// again and nothing of the game before is left.
    void DropEarlierRows();

    /// The last row of a bundle; null when it has none.
    const ResourcesCSVDataInfo* GetResourceInfo(const std::string& bundleName) const;
    /// The first row of that asset in that bundle; null when there is none.
    const ResourcesCSVDataInfo* GetReSourceInfo(const std::string& bundleName, std::string_view assetName) const;
    /// Returns the rows whose bundle begins with one of the two texts; the second may be empty. The first answer that
    /// has any rows is given to all later calls, whatever they ask for, until the tables are loaded anew.
    const ResourcesCSVData::Rows& GetReSourceInfos(std::string_view startwith, std::string_view startwith1 = {});

private:
    std::vector<TableBase*> tables_;
    ResourcesCSVData::Rows startingWith_;
};

} // namespace game
