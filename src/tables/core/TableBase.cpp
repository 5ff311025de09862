/*
 * Keeps the list of table classes and makes the object of each one when it is first asked for.
 * RegisterTables fills the list through Register; Named and Numbered lead from a name or a place
 * in it to the object. Loading takes two steps: fillBytes fetches the asset, then loadData parses
 * it through the derived class's ReadRows, which comes back to ReadColumn for each cell. The array
 * of objects takes its size from the list when it is made, so classes have to be registered before
 * the first table is asked for.
 */
#include "tables/core/TableBase.h"

#include "engine/assets/TextAsset.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/assets/AssetLoadManager.h"
#include "framework/base/Singleton.h"
#include "tables/core/Cell.h"
#include "tables/core/LocalText.h"

namespace game {
namespace {

constexpr std::string_view kClassEnding = "CSVData";
constexpr int kHeaderRows = 3;

struct TableClass {
    std::string name;
    std::unique_ptr<TableBase> (*make)();
};

std::vector<TableClass>& Classes() {
    // Being local, the list is made on the first call, so static initialisers in other source
    // files can register in whatever order they run.
    static std::vector<TableClass> classes;
    return classes;
}

/// The objects of the classes, in their order.
struct Tables {
    std::vector<std::unique_ptr<TableBase>> all{Classes().size()};
};

std::string NameOfTable(const std::type_info& type) {
    // A class with the plain name ShopCSVData gives "Shop".
    auto name = PlainName(type);
    if (name.ends_with(kClassEnding)) name.resize(name.size() - kClassEnding.size());
    return name;
}

// Returns the size of the list when no class has the name; both callers test for that.
size_t PlaceAmongClasses(std::string_view name) {
    return std::ranges::find(Classes(), name, &TableClass::name) - Classes().begin();
}

// Starts at 1 for a last line without a break. The count only decides how much room is reserved,
// so it need not be exact.
size_t CountLines(std::string_view bytes) {
    size_t lines = 1;
    for (size_t at = 0; (at = bytes.find('\n', at)) != bytes.npos; ++at) ++lines;
    return lines;
}

} // namespace

TableBase* TableBase::Named(std::string_view name) {
    const size_t number = PlaceAmongClasses(name);
    return number < Classes().size() ? &Numbered(number) : nullptr;
}

bool TableBase::IsRecord(const FastCSVRow& row) {
    return row.CurrentRow() >= kHeaderRows && !row[0].empty() && !row[0].starts_with('#');
}

void TableBase::fillBytes(std::string_view name, Action callback) {
    // The callback holds a bare pointer to this table, which must still exist when the asset
    // arrives. The asset is stored before done runs, so done may call loadData at once.
    AssetLoadManager::LoadAssetAsync<TextAsset>(BundleName(), name, [this, done = std::move(callback)](auto asset) {
        fetched_ = std::move(asset);
        if (done) done();
    });
}

void TableBase::loadData(std::string_view name) {
    // The local asset keeps the bytes alive while they are parsed, since the reader only has a
    // view of them. With fetched_ emptied, a second call does nothing.
    if (const auto asset = std::exchange(fetched_, {})) loadData(name, asset->Bytes());
}

void TableBase::loadData(std::string_view name, std::string_view bytes) {
    // Tells each Derived value that it is out of date, so it is made again at its next use.
    ++generation_;
    FastCSVFile file(std::string(name), bytes);
    // A whole row has at least a byte for each column, so endless blank lines ask for no room.
    ReadRows(file, name, std::min(CountLines(bytes), bytes.size() / (columns_.size() + 1)));
}

void TableBase::Register(const std::type_info& type, std::unique_ptr<TableBase> (*make)()) {
    Classes().push_back({NameOfTable(type), make});
}

TableBase::TableBase(const std::type_info& type, std::string_view columnNames,
                     std::span<const std::type_info* const> types)
    : name_(NameOfTable(type)) {
    // The size before the push is the index of the new column, which pairs each name with its
    // type. The names are views, so columnNames must outlive the table.
    for (const auto name : Split(columnNames, ",")) columns_.push_back({Trimmed(name), types[columns_.size()]});
}

size_t TableBase::NumberOf(const std::type_info& type) {
    const size_t number = PlaceAmongClasses(NameOfTable(type));
    // Thrown for a class that was never registered, where Named would return null.
    if (number == Classes().size()) throw std::logic_error(PlainName(type) + " stands in no RegisterTables");
    return number;
}

TableBase& TableBase::Numbered(size_t number) {
    auto& table = Singleton<Tables>::Instance().all.at(number);
    if (!table) table = Classes()[number].make();
    return *table;
}

void TableBase::ReadColumn(const FastCSVFile& file, int index, int& value) { value = file.getInt(index); }
void TableBase::ReadColumn(const FastCSVFile& file, int index, std::int64_t& value) { value = file.getLong(index); }
void TableBase::ReadColumn(const FastCSVFile& file, int index, float& value) { value = file.getFloat(index); }
void TableBase::ReadColumn(const FastCSVFile& file, int index, bool& value) { value = file.getBool(index); }
void TableBase::ReadColumn(const FastCSVFile& file, int index, std::string& value) { value = file.getString(index); }
// Stores only the key; the text is looked up when the column is read.
void TableBase::ReadColumn(const FastCSVFile& file, int index, LocalText& value) {
    value = LocalText(file.getString(index));
}
// Not static like the others, because the cell is also given its table, row and column.
void TableBase::ReadColumn(const FastCSVFile& file, int index, CellBase& value) const {
    value.Fill(file.getString(index), *this, file.mCsvRow().CurrentRow(), index);
}

void TableBase::ReportMissing(std::string_view key, bool needError) const {
    log::Write(needError ? log::Level::Error : log::Level::Warning,
               fmt::format("{}{} can not contains the key {}", name_, kClassEnding, key));
}

// ReadRows calls this for each later row with a key already taken; the first one stays the row
// that lookups find.
void TableBase::ReportRepeated(std::string_view name, std::string_view key) {
    log::Error("{}:Key: {}Repeated", name, key);
}

} // namespace game
