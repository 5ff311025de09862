#pragma once
#include <map>

#include "GameTest.h"
#include "tables/core/CsvTable.h"

namespace game {

/// The cells of a row that matter to a test, by the names of their columns.
using TestRow = std::map<std::string, std::string>;

/// Loads the table with these rows. The cells that they leave out are "0" or "false".
inline void LoadRows(TableBase& table, const std::vector<TestRow>& rows) {
    std::string bytes = "#\n#\n#\n";
    for (TestRow row : rows) {
        bytes += '+';
        for (const auto& [name, type] : table.Columns()) {
            const auto given = row.extract(std::string(name));
            bytes += fmt::format(",\"{}\"", given ? given.mapped() : *type == typeid(bool) ? "false" : "0");
        }
        bytes += '\n';
        for (const auto& [name, cell] : row) ADD_FAILURE() << table.Name() << " has no column " << name;
    }
    table.loadData(table.Name(), bytes);
}

///     const auto& items = Load<ItemCSVData>({{{"ID", "1"}, {"Effect", "20"}}, {{"ID", "2"}}});
template <class Table>
Table& Load(std::initializer_list<TestRow> rows) {
    LoadRows(Table::Instance(), rows);
    return Table::Instance();
}

/// One column of a list of rows: EXPECT_EQ(Each(items.StrengthenEquip(), &ItemCSVDataInfo::ID), (Ints{2, 1})).
template <class Rows, class Row, class Value>
std::vector<Value> Each(const Rows& rows, Value Row::* column) {
    std::vector<Value> values;
    for (const auto& row : rows) values.push_back(std::invoke(column, row));
    return values;
}

} // namespace game
