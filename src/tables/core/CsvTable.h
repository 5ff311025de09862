#pragma once
#include <unordered_map>

#include "tables/core/Cell.h"
#include "tables/core/LocalText.h"
#include "tables/core/TableBase.h"

/// Lists the members of a row that are its columns, in the order of the file. The packer holds the first header row
/// against it. A column is an int, std::int64_t, float, bool, std::string, LocalText or Cell.
#define TABLE_COLUMNS(...)                                            \
    static constexpr std::string_view kColumnNames = #__VA_ARGS__;    \
    decltype(auto) Columns(auto&& take) { return take(__VA_ARGS__); } \
    decltype(auto) Columns(auto&& take) const { return take(__VA_ARGS__); }

namespace game {

/// The key of a row that two numbers tell apart: "1001;5".
inline std::string CompositeKey(int first, int second) { return std::to_string(first) + ';' + std::to_string(second); }

/// The rows of a table and the ways to find them. The key of a row is its first column, or what its RowKey() gives.
template <class Row>
class TableOf : public TableBase {
    static decltype(auto) KeyOf(const Row& row) {
        if constexpr (requires { row.RowKey(); })
            return row.RowKey();
        else
            return row.Columns([](const auto& first, const auto&...) -> const auto& { return first; });
    }
    static constexpr bool kIntKey = std::is_same_v<std::decay_t<decltype(KeyOf(std::declval<Row>()))>, int>;

public:
    using Key = std::conditional_t<kIntKey, int, std::string_view>;
    using Rows = std::vector<const Row*>;

    /// Returns all rows in the order of the file.
    std::span<const Row> mDataInfoList() const { return loaded_->rows; }
    /// Returns the rows without those whose key an earlier one has.
    const Rows& mDataInfoHash() const { return loaded_->keyed; }

    /// Returns the row with this key, or null. A missing row is logged as an error, or only as a warning.
    const Row* getInfoByID(Key key, bool needError = true) const {
        const Row* row = Lookup(key);
        if (!row) ReportMissing(ToText(key), needError);
        return row;
    }
    /// Does the same without a line in the log, for callers that expect to find nothing.
    const Row* Lookup(Key key) const {
        const auto found = byKey_.find(key);
        return found == byKey_.end() ? nullptr : found->second;
    }

    // These two look at mDataInfoHash.
    const Row* Find(std::predicate<const Row&> auto&& fits) const {
        for (const Row* row : mDataInfoHash())
            if (fits(*row)) return row;
        return nullptr;
    }
    Rows FindAll(std::predicate<const Row&> auto&& fits) const {
        Rows all;
        for (const Row* row : mDataInfoHash())
            if (fits(*row)) all.push_back(row);
        return all;
    }

    int RowCount() const final { return static_cast<int>(mDataInfoList().size()); }
    void ReadAllCells() const final {
        for (const Row& row : mDataInfoList()) row.Columns([](const auto&... columns) { (ReadIfCell(columns), ...); });
    }

protected:
    explicit TableOf(const std::type_info& type)
        : TableBase(type, Row::kColumnNames,
                    Row().Columns([](const auto&... columns) { return std::array{&typeid(columns)...}; })) {}

private:
    struct Loaded {
        std::vector<Row> rows;
        Rows keyed;
    };

    static void ReadIfCell(const auto& column) {
        if constexpr (requires { column.Value(); }) column.Value();
    }

    void ReadRows(FastCSVFile& file, std::string_view name, size_t expected) final {
        const auto loaded = std::make_shared<Loaded>();
        auto& [rows, keyed] = *loaded;
        rows.reserve(expected);
        while (file.readRow()) {
            if (!IsRecord(file.mCsvRow())) continue;
            int index = 0;
            rows.emplace_back().Columns([&](auto&... columns) { (ReadColumn(file, ++index, columns), ...); });
        }
        keyed.reserve(rows.size());
        byKey_.clear();
        byKey_.reserve(rows.size());
        for (const Row& row : rows) {
            if (byKey_.emplace(KeyOf(row), &row).second)
                keyed.push_back(&row);
            else
                ReportRepeated(name, ToText(KeyOf(row)));
        }
        KeepEarlier(std::exchange(loaded_, loaded));
    }

    std::shared_ptr<const Loaded> loaded_ = std::make_shared<Loaded>();
    std::unordered_map<std::conditional_t<kIntKey, int, std::string>, const Row*, KeyHash, std::equal_to<>> byKey_;
};

/// The base of a table. See tables/README.md for how one is written.
template <class Table, class Row>
class CsvTable : public TableOf<Row> {
public:
    static Table& Instance() {
        static const size_t number = TableBase::NumberOf(typeid(Table));
        return static_cast<Table&>(TableBase::Numbered(number));
    }

protected:
    CsvTable() : TableOf<Row>(typeid(Table)) {}
};

/// Stands once in the source file of each family: `static const bool kShopTables = RegisterTables<...>();`. That is the
/// only place where the code that makes and reads a table is compiled.
template <class... Tables>
bool RegisterTables() {
    (TableBase::Register(typeid(Tables), [] { return std::unique_ptr<TableBase>(new Tables); }), ...);
    return true;
}

} // namespace game
