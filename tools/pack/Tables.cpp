/*
 * Reads the CSV files that a game table claims by name and bundle, compares their shape with the
 * columns of the class, lets the class load them, and then follows their links to rows, texts and
 * assets. CheckTables works in two passes: links wait until the sheets are read, since a row may
 * point to a table that comes later. A sheet that fails the first pass isn't searched for links,
 * but still serves as a target. LinkCheck throws std::invalid_argument at the first failure in a
 * cell, and CheckTables makes it one problem.
 */
#include "pack/Tables.h"

#include <fmt/ranges.h>
#include <set>

#include "tables/core/LocalText.h"
#include "tables/core/TableBase.h"
#include "tables/rewards/Resource.h"

namespace pack {
namespace {

using engine::Split;
using game::Strings;
namespace pb = game::pb;

/// A table as plain texts. Cell 0 is the mark.
struct Sheet {
    struct Row {
        int line;
        Strings cells;
    };
    const Source* source;
    const game::TableBase* table;
    // The first two rows of the file. A link cell tells what the cells below it must point to, and
    // its row may be shorter than the names.
    Strings names{}, links{};
    std::vector<Row> rows{};

    /// Throws when there is none.
    size_t Column(std::string_view name) const {
        const auto found = std::ranges::find(names, name);
        if (found == names.end()) throw std::invalid_argument(fmt::format("{} has no column {}", table->Name(), name));
        return static_cast<size_t>(found - names.begin());
    }
};

Sheet ReadSheet(const Source& source, const game::TableBase& table) {
    Sheet sheet{&source, &table};
    for (game::FastCSVFile file(source.name, source.bytes); file.readRow();) {
        const auto& row = file.mCsvRow();
        Strings cells;
        for (int column = 0; column < row.ColNum(); ++column) cells.emplace_back(row[column]);
        if (row.CurrentRow() == 0) sheet.names = cells;
        if (row.CurrentRow() == 1) sheet.links = cells;
        if (game::TableBase::IsRecord(row)) sheet.rows.push_back({row.CurrentRow() + 1, std::move(cells)});
    }
    return sheet;
}

/// The tables that describe a kind of reward.
std::string_view TablesOf(pb::ResourceType kind) {
    switch (kind) {
        case pb::RESOURCE_SPECIAL:
            return "SelfType";
        case pb::RESOURCE_CARD:
            return "Card";
        case pb::RESOURCE_ITEM:
            return "Item|Equip|GrainPrint";
        case pb::RESOURCE_ROLE:
            return "Role";
        case pb::RESOURCE_HEAD_PORTRIAT:
            return "UserHeadPortrait";
        case pb::RESOURCE_HEAD_FRAME:
            return "UserHeadFrame";
        case pb::RESOURCE_EXPERIENCE:
            return "Experience";
        case pb::RESOURCE_ACTIVITY_CURRENCY:
            return "ActivityCurrency";
        case pb::RESOURCE_BADGE:
            return "Badge";
        case pb::RESOURCE_MARZE_ITEM:
            return "MarzeItem";
        case pb::RESOURCE_CARD_SKIN:
            return "CardSkin";
        default:
            throw std::invalid_argument(fmt::format("there is no kind of reward {}", static_cast<int>(kind)));
    }
}

// Empty, zero and negative ids stand for nothing and aren't looked up, such as "0" and "-1". A
// text that isn't a number falls back to 1 and so counts as an id.
bool IsNoId(std::string_view id) { return id.empty() || engine::ParseNumber<int>(id).value_or(1) <= 0; }

/// What fails throws, with what is wrong.
class LinkCheck {
public:
    LinkCheck(const Content& content, const std::map<std::string, Sheet, std::less<>>& sheets)
        : content_(content), sheets_(sheets) {}

    void CheckCell(const Sheet& sheet, const Sheet::Row& row, size_t column) {
        const std::string& text = row.cells[column];
        if (game::StringUtil::IsEmpty(text)) return;

        // Column 0 is the mark, which the class doesn't declare, so cell 1 belongs to
        // Columns()[0]. The index holds only for sheets that passed CheckShape.
        const auto& type = *sheet.table->Columns()[column - 1].type;
        if (type == typeid(game::LocalText)) NeedRow("Localization", text);
        if (type == typeid(game::RewardCell) || type == typeid(game::RewardMatrixCell) ||
            type == typeid(game::RewardRowsCell))
            CheckRewards(text);

        if (column >= sheet.links.size() || sheet.links[column].empty()) return;
        for (const auto link : Split(sheet.links[column], " ")) {
            if (const auto colon = link.find(':'); colon != link.npos) {
                // After the colon stands either a bundle or the name of the column in which this
                // row gives its bundle.
                auto bundle = link.substr(colon + 1);
                if (!bundle.ends_with(".bundle")) bundle = row.cells[sheet.Column(bundle)];
                CheckAssets(link.substr(0, colon), bundle, text);
            } else {
                CheckIds(link, text);
            }
        }
    }

private:
    void CheckRewards(std::string_view text) {
        for (const auto part : Split(text, "|")) {
            for (const auto& item : game::MiscUtil::ParseOrderResource(part)) {
                // Special rewards are looked up by the name of their enum value, the others by
                // number: a card with id 12 needs "12" in Card.
                const bool special = item.Type == pb::RESOURCE_SPECIAL;
                NeedRow(TablesOf(item.Type), special ? EnumName(pb::SpecialID(item.Id)) : std::to_string(item.Id));
            }
        }
    }

    void CheckAssets(std::string_view kindName, std::string_view bundle, std::string_view text) const {
        for (const auto name : Split(text, ";")) {
            // The word "asset" accepts a find of any kind. Another word must equal the name of the
            // kind, so a misspelt one fits nothing and the asset is reported as missing.
            const auto fits = [&](const auto& kind) {
                return (kindName == "asset" || kindName == kind.first) &&
                       content_.Find({}, kind.second, fmt::format("{}:{}", bundle, name)).source;
            };
            if (!IsNoId(name) && std::ranges::none_of(EnumNames(engine::AssetKind()), fits))
                throw std::invalid_argument(fmt::format("the {} {}:{} is missing", kindName, bundle, name));
        }
    }

    /// `link` may end with a place in brackets.
    void CheckIds(std::string_view link, std::string_view text) {
        const auto parts = Split(link, "[]");
        // With "Item[0]" the text "5,10;6,20" needs only the rows 5 and 6. Without a place,
        // value_or(i) equals i and every id is checked.
        const auto place = parts.size() > 1 ? engine::ParseNumber<size_t>(parts[1]) : std::nullopt;
        for (const auto group : Split(text, ";|")) {
            const auto ids = Split(group, ",");
            for (size_t i = 0; i < ids.size(); ++i)
                if (i == place.value_or(i) && !IsNoId(ids[i])) NeedRow(parts[0], ids[i]);
        }
    }

    void NeedRow(std::string_view tables, std::string_view id) {
        // One table with the id is enough, tried from left to right. A name that is no table
        // throws when its turn comes, even if a later table has the id.
        for (const auto table : Split(tables, "|"))
            if (IdsOf(table).contains(id)) return;
        throw std::invalid_argument(fmt::format("{} has no {}", tables, id));
    }

    using Ids = std::set<std::string_view>;
    /// Of "Table" or "Table.Column".
    const Ids& IdsOf(std::string_view link) {
        if (const auto known = ids_.find(link); known != ids_.end()) return known->second;
        // These lookups throw before ids_[link] makes an entry, so a bad link fails again at its
        // next use instead of finding an empty set.
        const auto parts = Split(link, ".");
        const auto sheet = sheets_.find(parts[0]);
        if (sheet == sheets_.end()) throw std::invalid_argument(fmt::format("there is no table {}", parts[0]));
        const size_t column = parts.size() > 1 ? sheet->second.Column(parts[1]) : 1;
        Ids& ids = ids_[link];
        // Sheets with a wrong shape are searched too, so a row may be too short for the column.
        for (const auto& row : sheet->second.rows)
            if (column < row.cells.size()) ids.insert(row.cells[column]);
        return ids;
    }

    const Content& content_;
    const std::map<std::string, Sheet, std::less<>>& sheets_;
    // Filled at the first use of a link. Keys and ids are views, so the sheets must stay unchanged
    // while this lives.
    std::map<std::string_view, Ids> ids_;
};

/// Tells whether the file has the columns of the class, and each row all of them.
bool CheckShape(const Sheet& sheet, Problems& problems) {
    // The name of the mark column is free, so the file's own is taken over. An empty file still
    // fails, as "#" is wanted at least.
    Strings wanted{sheet.names.empty() ? "#" : sheet.names.front()};
    for (const auto& column : sheet.table->Columns()) wanted.emplace_back(column.name);
    const auto before = problems.Lines().size();
    if (sheet.names != wanted)
        problems.Add(sheet.source->place, fmt::format("the first line must be {}", fmt::join(wanted, ",")));
    for (const auto& [line, cells] : sheet.rows)
        if (cells.size() != wanted.size())
            problems.Add(sheet.source->place,
                         fmt::format("line {}: {} cells, not {}", line, cells.size(), wanted.size()));
    return problems.Lines().size() == before;
}

} // namespace

void CheckTables(const Content& content, Checker& checker, Problems& problems) {
    std::map<std::string, Sheet, std::less<>> sheets;
    std::vector<const Sheet*> readable;
    for (const auto& [bundle, sources] : content.All()) {
        for (const auto& source : sources) {
            if (!source.place.ends_with(".csv")) continue;
            auto* table = game::TableBase::Named(source.name);
            if (!table && bundle == game::CONFIG_BUNDLE) problems.Add(source.place, "no table has this name");
            if (!table || table->BundleName() != bundle) continue;

            // Map nodes don't move, so the pointers in readable stay valid as more sheets come in.
            const Sheet& sheet = sheets.emplace(source.name, ReadSheet(source, *table)).first->second;
            if (!CheckShape(sheet, problems)) continue;
            const auto before = problems.Lines().size();
            checker.Blame(source, [&] {
                table->loadData(source.name, source.bytes);
                table->ReadAllCells();
            });
            if (problems.Lines().size() == before) readable.push_back(&sheet);
        }
    }

    LinkCheck links(content, sheets);
    for (const Sheet* sheet : readable) {
        for (const auto& row : sheet->rows) {
            for (size_t column = 1; column < row.cells.size(); ++column) {
                try {
                    links.CheckCell(*sheet, row, column);
                } catch (const std::invalid_argument& error) {
                    problems.Add(sheet->source->place,
                                 fmt::format("line {}: {}: {}", row.line, sheet->names[column], error.what()));
                }
            }
        }
    }
}

} // namespace pack
