#pragma once
#include <functional>
#include <string>

#include "tables/core/CellText.h"
#include "tables/core/Lazy.h"

namespace game {

class TableBase;

/// What all cells have: their text, and where it stands.
class CellBase {
public:
    /// The text as it stands in the table.
    const std::string& Text() const { return text_; }
    /// An empty cell, or "0".
    bool IsEmpty() const { return StringUtil::IsEmpty(text_); }

    void Fill(std::string text, const TableBase& table, int row, int column) {
        text_ = std::move(text), table_ = &table, row_ = row, column_ = column;
    }

protected:
    CellBase() = default;
    explicit CellBase(std::string text) : text_(std::move(text)) {}
    /// Lets the text be read. When that complains or throws, a further line tells where the cell stands.
    void Read(std::string_view separators, const std::function<void(const CellText&)>& read) const;

private:
    std::string text_;
    const TableBase* table_ = nullptr;
    int row_ = 0, column_ = 0;
};

/// A column whose text is read as a T on first use, by the ReadCell for that type. Never throws: a wrong cell is logged
/// once. Lists are separated by ";" and lists in them by ",", unless other separators are given.
///
///     Cell<Ints> Source;                  "1;2;3"
///     Cell<Ints, '_'> Level;              "1_20"
///     Cell<std::vector<Ints>> Params;     "1,2;3,4"
///     Cell<pb::AtkElement> AtkElemix;     "Fire"
template <class T, char... Separators>
class Cell : public CellBase {
public:
    Cell() = default;
    /// Makes a cell of a text that stands in no table.
    explicit Cell(std::string text) : CellBase(std::move(text)) {}

    const T& Value() const {
        return value_.Get([this] { return As<T, Separators...>(); });
    }
    const T& operator*() const { return Value(); }
    const T* operator->() const { return &Value(); }
    /// Whether it has been read.
    bool Valid() const { return value_.Valid(); }

    /// Reads the same text as something else, for a column whose form depends on another one. The value is not kept.
    template <class Other, char... OtherSeparators>
    Other As() const {
        static constexpr char kSeparators[] = {OtherSeparators..., 0};
        Other result{};
        Read(kSeparators, [&](const CellText& cell) {
            Other value{};
            ReadCell(cell, value);
            result = std::move(value);
        });
        return result;
    }

private:
    Lazy<T> value_;
};

} // namespace game
