/*
 * Runs a cell's reader, turns its exceptions into log lines and adds where the cell stands.
 */
#include "tables/core/Cell.h"

#include "engine/base/Log.h"
#include "tables/core/TableBase.h"

namespace game {

void CellBase::Read(std::string_view separators, const std::function<void(const CellText&)>& read) const {
    // Columns count from 1, hence the shift.
    CellText cell{.field = table_ ? table_->Columns()[column_ - 1].name : "", .text = text_};
    if (!separators.empty()) cell.separators = separators;

    // Comparing counts also catches readers that log an error without throwing.
    const int errorsBefore = log::ErrorsSoFar();
    try {
        read(cell);
    } catch (const std::exception& error) {
        log::Error("{}", error.what());
    }
    if (table_ && log::ErrorsSoFar() != errorsBefore)
        log::Error("{} {}", FastCSVFile::PlaceOf(table_->Name(), row_, column_), text_);
}

} // namespace game
