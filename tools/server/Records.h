#pragma once
#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <google/protobuf/repeated_field.h>

#include "server/Rules.h"

/// Look-ups in the tables and in the lists of messages.
namespace server {

/// Loads from the packaged content each table that is still empty. In a test the client shares them.
void LoadTables();

/// All rows of a table: `for (const auto& row : Rows<ShopCSVData>())`.
template <class Table>
auto Rows() {
    return Table::Instance().mDataInfoList();
}
/// Returns null when there is no such row.
template <class Table>
const auto* FindRow(const auto& key) {
    return Table::Instance().Lookup(key);
}
/// The row that a request names. Refuses with the code when there is none.
template <class Table>
const auto& Row(const auto& key, int code) {
    return Need(FindRow<Table>(key), code);
}
/// A row that must be there. Throws when it isn't.
template <class Table>
const auto& Row(const auto& key) {
    const auto* row = FindRow<Table>(key);
    if (!row) throw std::runtime_error(fmt::format("{} has no row {}", Table::Instance().Name(), key));
    return *row;
}

/// A whole number of the table Discrete, by its key. Throws when there is none.
int Setting(std::string_view key);

template <class M>
using List = google::protobuf::RepeatedPtrField<M>;

/// The first record with that value in a field, or null: `Find(box.mutable_mails(), &pb::MsgMailInfo::mail_id, 7)`.
template <class M, class Value>
M* Find(List<M>* list, Value (M::*field)() const, std::type_identity_t<Value> value) {
    for (auto& record : *list)
        if ((record.*field)() == value) return &record;
    return nullptr;
}
/// Removes all records with that value in a field. References to the others stay valid.
template <class M, class Value>
void Erase(List<M>* list, Value (M::*field)() const, std::type_identity_t<Value> value) {
    for (int i = list->size() - 1; i >= 0; --i)
        if ((list->Get(i).*field)() == value) list->DeleteSubrange(i, 1);
}

bool Holds(const auto& list, const auto& value) { return std::find(list.begin(), list.end(), value) != list.end(); }
/// Adds a number to a list that doesn't hold it yet, and tells whether it did.
template <class Number>
bool AddOnce(google::protobuf::RepeatedField<Number>* list, std::type_identity_t<Number> value) {
    if (Holds(*list, value)) return false;
    list->Add(value);
    return true;
}

} // namespace server
