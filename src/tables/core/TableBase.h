#pragma once
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "tables/core/FastCSVFile.h"

namespace engine {
class TextAsset;
}

namespace game {

class CellBase;
class LocalText;

inline constexpr std::string_view CONFIG_BUNDLE = "config.bundle";

/// What all tables have in common, whatever their rows are: their name, their columns, and how they are loaded. Tables
/// belong to the main thread.
///
/// In the file, rows 0 to 2 are headers. Cell 0 of a row holds no data: a row where it is empty or begins with "#" is
/// skipped.
class TableBase {
public:
    TableBase(const TableBase&) = delete;
    TableBase& operator=(const TableBase&) = delete;
    virtual ~TableBase() = default;

    /// The one table of that name; null when there is no such class.
    static TableBase* Named(std::string_view name);
    /// Whether the reader stands at a row with data.
    static bool IsRecord(const FastCSVRow& row);

    /// The name of the class without "CSVData". The text asset has the same name.
    const std::string& Name() const { return name_; }
    virtual std::string_view BundleName() const { return CONFIG_BUNDLE; }

    struct Column {
        std::string_view name;
        const std::type_info* type;
    };
    /// The columns in the order of the file, where the first one is cell 1.
    std::span<const Column> Columns() const { return columns_; }

    /// Fetches its text asset and keeps it for loadData; then calls back, also when there is none. All inside this call
    /// when the asset is cached.
    void fillBytes(std::string_view name, Action callback = {});
    /// Reads what fillBytes has fetched and lets go of it. Does nothing when there is nothing.
    void loadData(std::string_view name);
    /// Replaces all rows by those of these bytes. The name is for error lines. The old rows, and all that was derived
    /// from them, stay valid until DropEarlier.
    void loadData(std::string_view name, std::string_view bytes);
    /// Frees what earlier loadings have left. Only for when nobody holds any of it.
    void DropEarlier() { earlier_.clear(); }

    virtual int RowCount() const = 0;
    /// Rises with each loading.
    int Generation() const { return generation_; }
    /// Reads now all the cells that wait for their first use, so that what is wrong with them is logged.
    virtual void ReadAllCells() const = 0;

    /// Makes a class known; see RegisterTables.
    static void Register(const std::type_info& type, std::unique_ptr<TableBase> (*make)());

protected:
    /// `columnNames` has commas between them.
    TableBase(const std::type_info& type, std::string_view columnNames, std::span<const std::type_info* const> types);

    static size_t NumberOf(const std::type_info& type);
    static TableBase& Numbered(size_t number);

    /// Takes all records of the file, of which there are about so many.
    virtual void ReadRows(FastCSVFile& file, std::string_view name, size_t expected) = 0;
    static void ReadColumn(const FastCSVFile& file, int index, int& value);
    static void ReadColumn(const FastCSVFile& file, int index, std::int64_t& value);
    static void ReadColumn(const FastCSVFile& file, int index, float& value);
    static void ReadColumn(const FastCSVFile& file, int index, bool& value);
    static void ReadColumn(const FastCSVFile& file, int index, std::string& value);
    static void ReadColumn(const FastCSVFile& file, int index, LocalText& value);
    void ReadColumn(const FastCSVFile& file, int index, CellBase& value) const;

    /// Lets a map with strings be asked without making one.
    struct KeyHash {
        using is_transparent = void;
        size_t operator()(int key) const noexcept { return static_cast<size_t>(key); }
        size_t operator()(std::string_view key) const { return std::hash<std::string_view>()(key); }
    };
    /// Keeps rows, or what was derived from them, until DropEarlier.
    void KeepEarlier(std::shared_ptr<const void> earlier) const { earlier_.push_back(std::move(earlier)); }
    void ReportMissing(std::string_view key, bool needError) const;
    static void ReportRepeated(std::string_view name, std::string_view key);

private:
    template <class T>
    friend class Derived;

    std::string name_;
    std::vector<Column> columns_;
    std::shared_ptr<const TextAsset> fetched_;
    int generation_ = 0;
    mutable std::vector<std::shared_ptr<const void>> earlier_;
};

} // namespace game
