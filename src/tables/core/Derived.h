#pragma once
#include <map>
#include <tuple>

#include "tables/core/CsvTable.h"

namespace game {

/// A value that a table works out from its rows on first use, and again after it was loaded anew.
///
///     const Rows& Sorted() const { return sorted_.Get([&] { ... }); }
///     Derived<Rows> sorted_{*this};
template <class T>
class Derived {
public:
    explicit Derived(const TableBase& table) : table_(table) {}

    const T& Get(auto&& make) const {
        if (generation_ != table_.Generation()) {
            if (value_) table_.KeepEarlier(value_);
            value_ = std::make_shared<const T>(make());
            generation_ = table_.Generation();
        }
        return *value_;
    }

private:
    const TableBase& table_;
    mutable std::shared_ptr<const T> value_;
    mutable int generation_ = -1;
};

/// The rows of a table by the values of one or more columns, each group in the order of the file.
///
///     GroupBy<&QuestCSVDataInfo::Type> OfType{*this};
///     for (const auto* quest : QuestCSVData::Instance().OfType(1)) ...
template <auto... Columns>
class GroupBy {
    template <class Value, class Class>
    static Class RowWith(Value Class::*);
    using Row = std::common_type_t<decltype(RowWith(Columns))...>;
    template <auto Column>
    using ValueOf = std::decay_t<std::invoke_result_t<decltype(Column), const Row&>>;

public:
    using Rows = std::vector<const Row*>;

    explicit GroupBy(const TableOf<Row>& table) : table_(table), groups_(table) {}

    /// Returns an empty list when no row has these values.
    const Rows& operator()(const ValueOf<Columns>&... values) const {
        static const Rows kNone;
        const auto found = Groups().find({values...});
        return found == Groups().end() ? kNone : found->second;
    }
    /// Returns null when no row has these values.
    const Row* First(const ValueOf<Columns>&... values) const {
        const Rows& rows = (*this)(values...);
        return rows.empty() ? nullptr : rows.front();
    }

private:
    using Map = std::map<std::tuple<ValueOf<Columns>...>, Rows>;

    const Map& Groups() const {
        return groups_.Get([this] {
            Map groups;
            for (const Row& row : table_.mDataInfoList()) groups[{std::invoke(Columns, row)...}].push_back(&row);
            return groups;
        });
    }

    const TableOf<Row>& table_;
    Derived<Map> groups_;
};

} // namespace game
