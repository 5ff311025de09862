/*
 * Turns the few cells a test names into a complete CSV text in column order and hands it to the
 * table.
 */
#include "tables/TableTest.h"

namespace game {

void LoadRows(TableBase& table, const std::vector<TestRow>& rows) {
    std::string bytes = "#\n#\n#\n";
    // The copy is used up by extract; what remains names no column.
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

} // namespace game
