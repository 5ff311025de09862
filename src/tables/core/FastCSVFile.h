#pragma once
#include <cstdint>
#include <forward_list>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Namespace.h"

namespace game {

/// The cells of the row at which a FastCSVFile stands. They last until it reads the next one.
class FastCSVRow {
public:
    bool isEnd() const { return end_; }
    /// Counted from 0, whatever the rows hold; -1 before the first.
    int CurrentRow() const { return number_; }
    int ColNum() const { return static_cast<int>(cells_.size()); }
    /// Returns an empty text when there is no such cell.
    std::string_view operator[](int column) const { return Has(column) ? cells_[column] : std::string_view(); }
    bool Has(int column) const { return column >= 0 && column < ColNum(); }

private:
    friend class FastCSVFile;
    std::vector<std::string_view> cells_;
    /// The texts of the few cells that do not stand in the file as they are.
    std::forward_list<std::string> decoded_;
    int number_ = -1;
    bool end_ = false;
};

/// Reads comma-separated UTF-8, row by row. Any bytes are such a file.
///
/// A row ends at LF, CR or both, also inside quotes. A cell with commas stands in double quotes; any cell with a quote
/// loses its first and last character, and doubled quotes stay doubled. \r \n \t and \" are escapes.
class FastCSVFile {
public:
    /// The name is for error lines. The bytes must outlive the reader.
    FastCSVFile(std::string filename, std::string_view bytes) : filename_(std::move(filename)), bytes_(bytes) {}

    /// Reads the next row. Returns false at the end.
    bool readRow();
    void reset();
    const FastCSVRow& mCsvRow() const { return row_; }

    // A cell of the current row. One that is missing or not of the type is logged and gives 0, false or empty.

    /// \'\' stands for a double quote here.
    std::string getString(int index) const;
    /// For these two functions an empty cell is 0.
    int getInt(int index) const;
    std::int64_t getLong(int index) const;
    std::int16_t getInt16(int index) const;
    std::uint8_t getInt8(int index) const;
    std::uint16_t getUInt16(int index) const;
    std::uint32_t getUInt(int index) const;
    float getFloat(int index) const;
    /// "true" or "false" in any case.
    bool getBool(int index) const;

    /// Returns how error lines name a cell.
    static std::string PlaceOf(std::string_view filename, int row, int column);

private:
    /// Reads a cell that needs more than cutting out.
    std::string_view DecodeCell();
    template <class Number>
    Number GetNumber(int index, bool lenient) const;
    void Complain(int index, std::string_view wanted, bool withText) const;

    std::string filename_;
    std::string_view bytes_;
    size_t position_ = 0;
    FastCSVRow row_;
};

} // namespace game
