/*
 * Cuts the bytes of a table file into rows of cells and converts single cells on demand. readRow
 * takes plain cells straight out of the bytes and leaves those with quotes, backslashes or
 * non-ASCII bytes to DecodeCell, which stores a changed text in the row. The getters work on the
 * row last read, so readRow has to come first. A cell that does not fit is logged and gives a
 * default, and reading goes on.
 */
#include "tables/core/FastCSVFile.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "framework/util/StringUtil.h"

namespace game {
namespace {

constexpr bool EndsRow(char byte) { return byte == '\n' || byte == '\r'; }
constexpr bool EndsCell(char byte) { return byte == ',' || EndsRow(byte); }

/// Bytes that stand for themselves.
constexpr auto kPlain = [] {
    std::array<bool, 256> plain{};
    // Bytes from 0x80 up stay false, which sends their cells to DecodeCell, where the UTF-8 is
    // checked.
    for (int byte = 0; byte < 0x80; ++byte) plain[byte] = !EndsCell(byte) && byte != '"' && byte != '\\';
    return plain;
}();

size_t EndOfPlain(std::string_view bytes, size_t at) {
    while (at < bytes.size() && kPlain[static_cast<unsigned char>(bytes[at])]) ++at;
    return at;
}

std::string Unescaped(std::string_view text) {
    return Replaced(Replaced(Replaced(Replaced(text, "\\r", "\r"), "\\n", "\n"), "\\t", "\t"), "\\\"", "\"");
}

} // namespace

bool FastCSVFile::readRow() {
    row_.cells_.clear();
    row_.decoded_.clear();
    const auto rest = bytes_.substr(position_);
    // A single line break left at the very end is no row: after "a\n\n" has given "a", the
    // remaining "\n" ends the reading.
    row_.end_ = rest.empty() || (rest.size() == 1 && EndsRow(rest[0]));
    if (row_.end_) return false;

    ++row_.number_;
    for (;;) {
        const size_t end = EndOfPlain(bytes_, position_);
        if (end == bytes_.size() || EndsCell(bytes_[end])) {
            // The view points into the file's bytes, so a plain cell costs no copy.
            row_.cells_.emplace_back(bytes_.data() + position_, end - position_);
            position_ = end;
        } else {
            // DecodeCell moves position_ to the end of the cell itself.
            row_.cells_.push_back(DecodeCell());
        }
        // Checked only after a cell was added, so a file that ends in "a," still gives two cells,
        // the second one empty.
        if (position_ == bytes_.size()) return true;
        const char separator = bytes_[position_++];
        // Takes CR LF as one break; otherwise the LF would count as a row of its own and shift the
        // row numbers.
        if (separator == '\r' && bytes_.substr(position_).starts_with('\n')) ++position_;
        if (separator != ',') return true;
    }
}

void FastCSVFile::reset() {
    position_ = 0;
    row_ = {};
}

std::string FastCSVFile::getString(int index) const {
    if (!row_.Has(index)) Complain(index, "text", false);
    // Only cells that were decoded can have a backslash.
    return row_.decoded_.empty() ? std::string(row_[index]) : Replaced(row_[index], "\\'\\'", "\"");
}

int FastCSVFile::getInt(int index) const { return GetNumber<int>(index, true); }
std::int64_t FastCSVFile::getLong(int index) const { return GetNumber<std::int64_t>(index, true); }
std::int16_t FastCSVFile::getInt16(int index) const { return GetNumber<std::int16_t>(index, false); }
std::uint8_t FastCSVFile::getInt8(int index) const { return GetNumber<std::uint8_t>(index, false); }
std::uint16_t FastCSVFile::getUInt16(int index) const { return GetNumber<std::uint16_t>(index, false); }
std::uint32_t FastCSVFile::getUInt(int index) const { return GetNumber<std::uint32_t>(index, false); }
float FastCSVFile::getFloat(int index) const { return GetNumber<float>(index, false); }

bool FastCSVFile::getBool(int index) const {
    const auto word = Trimmed(row_[index]);
    if (EqualIgnoringCase(word, "true")) return true;
    if (!EqualIgnoringCase(word, "false")) Complain(index, "true or false", false);
    return false;
}

std::string FastCSVFile::PlaceOf(std::string_view filename, int row, int column) {
    return fmt::format("{}==csv row convert error at row:{}=col:{}", filename, row, column);
}

std::string_view FastCSVFile::DecodeCell() {
    const size_t start = position_;
    size_t quotes = 0;
    bool escapes = false, ascii = true;
    // A comma ends the cell only after an even number of quotes. In "a,b",c the first comma comes
    // after one quote and belongs to the text, the second after two and ends the cell. A line
    // break ends it in either case.
    for (; (position_ = EndOfPlain(bytes_, position_)) < bytes_.size(); ++position_) {
        const char byte = bytes_[position_];
        if (EndsRow(byte) || (byte == ',' && quotes % 2 == 0)) break;
        quotes += byte == '"';
        escapes |= byte == '\\';
        ascii &= static_cast<unsigned char>(byte) < 0x80;
    }
    auto text = bytes_.substr(start, position_ - start);
    // The changed text lives in a forward_list because adding to one never moves its elements, so
    // the views of earlier cells stay valid.
    if (!ascii && !utf8::IsValid(text)) text = row_.decoded_.emplace_front(utf8::Encode(utf8::Decode(text)));
    if (escapes) text = row_.decoded_.emplace_front(Unescaped(text));
    if (quotes == 0) return text;
    // Quotes are one byte each, so bytes can be cut here. The size check keeps a lone quote from
    // counting as both ends.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') return text.substr(1, text.size() - 2);
    // The outer characters may be several bytes long here, so characters are counted: "ab"x has
    // five, and the middle three, ab", remain.
    return utf8::Part(text, 1, utf8::Count(text) - 2);
}

template <class Number>
Number FastCSVFile::GetNumber(int index, bool lenient) const {
    const auto text = row_[index];
    // row_[index] is empty for a missing cell too; Has tells them apart, so that only a cell that
    // exists gives 0 silently.
    if (lenient && text.empty() && row_.Has(index)) return 0;
    // In a cell, "," groups no digits: it is more likely to be a list in the wrong column.
    const auto number = text.find(',') == text.npos ? ParseNumber<Number>(text) : std::nullopt;
    if (!number) Complain(index, std::integral<Number> ? "a whole number that fits" : "a number", lenient);
    return number.value_or(0);
}

// Writes two lines, first the place and then the reason. A missing cell is reported by the number
// of cells in the row, since there is no text to show.
void FastCSVFile::Complain(int index, std::string_view wanted, bool withText) const {
    const auto place = PlaceOf(filename_, row_.number_, index);
    if (withText && row_.Has(index))
        log::Error("{} {}", place, row_[index]);
    else
        log::Error("{}", place);
    if (row_.Has(index))
        log::Error("the cell is not {}", wanted);
    else
        log::Error("the row has {} cells", row_.ColNum());
}

} // namespace game
