/*
 * Gathers and checks the texts that players read. AppendTexts merges files of KEY,Text lines into
 * a table, CheckTextKeys reports keys used by templates, scenes and code that the Localization
 * table lacks, and CheckWords searches the content for words that the game doesn't use.
 * CheckTextKeys looks for keys in that table alone, so texts from separate files count only once
 * they are merged into it. Findings go to Problems, and the search goes on.
 */
#include "pack/Texts.h"

#include <fmt/format.h>
#include <functional>
#include <map>
#include <set>

#include "pack/Mentions.h"
#include "tables/core/FastCSVFile.h"
#include "tables/core/TableBase.h"

namespace pack {
namespace {

// The underscore counts, so "card" isn't a word of its own in "card_title". The cast is needed
// because std::isalnum is undefined for negative values, which a char beyond ASCII can have.
bool IsKeyLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// The first line of the bytes, which lose it.
std::string_view TakeLine(std::string_view& bytes) {
    auto line = bytes.substr(0, bytes.find('\n'));
    // The last line may lack its newline, hence the min: remove_prefix must not pass the end. The
    // size must still count the '\r' here, so that is cut off afterwards.
    bytes.remove_prefix(std::min(line.size() + 1, bytes.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    return line;
}

/// Empty when the line is not a key and one text.
std::string KeyOfLine(std::string_view line) {
    game::FastCSVFile file({}, line);
    if (!file.readRow() || file.mCsvRow().ColNum() != 2) return {};
    const auto key = file.mCsvRow()[0];
    // A space in the key gives away a plain sentence: "Good day, friend" has two cells but isn't
    // KEY,Text.
    return key.find(' ') == key.npos ? std::string(key) : std::string();
}

std::set<std::string, std::less<>> KeysOfTable(const Source& table) {
    std::set<std::string, std::less<>> keys;
    for (game::FastCSVFile rows(table.name, table.bytes); rows.readRow();)
        if (game::TableBase::IsRecord(rows.mCsvRow())) keys.emplace(rows.mCsvRow()[1]);
    return keys;
}

/// A word that the game doesn't use, in lower case, and the one that it uses. `elsewhere` names the keys and the files
/// in which the word means something else.
struct LostWord {
    std::string word, instead, elsewhere;
};

std::vector<LostWord> ReadLostWords(const engine::files::Path& file) {
    std::vector<LostWord> words;
    const std::string bytes = engine::files::Exists(file) ? engine::files::Read(file) : "";
    for (game::FastCSVFile rows(file.string(), bytes); rows.readRow();)
        if (const auto& row = rows.mCsvRow(); row.ColNum() > 1 && !row[0].starts_with('#'))
            words.push_back({std::string(row[0]), std::string(row[1]), std::string(row[2])});
    return words;
}

/// Whether the text has the whole word, or its plural.
bool HasWord(std::string_view text, std::string_view word) {
    // A hit inside a longer word doesn't end the search: in "discard cards" the first "card"
    // follows an 's' and fails, the second passes with its plural cut off.
    for (auto at = text.find(word); at != text.npos; at = text.find(word, at + 1)) {
        auto after = text.substr(at + word.size());
        if (after.starts_with('s')) after.remove_prefix(1);
        if ((at == 0 || !IsKeyLetter(text[at - 1])) && (after.empty() || !IsKeyLetter(after.front()))) return true;
    }
    return false;
}

/// Calls back for each text of a file that players may read, with its key or its line.
void ForEachText(std::string_view ending, std::string_view bytes,
                 const std::function<void(std::string_view key, std::string_view text)>& look) {
    if (ending != ".csv") {
        for (int number = 1; !bytes.empty(); ++number) look(fmt::format("line {}", number), TakeLine(bytes));
        return;
    }
    for (game::FastCSVFile rows({}, bytes); rows.readRow();) {
        const auto& row = rows.mCsvRow();
        if (row[0].starts_with('#')) continue;
        // In a narrow table the last cell is a text even if it is one word, as in KEY,Play. Any
        // other cell needs a space to be taken for one.
        const bool keyed = row.ColNum() <= 3; // KEY,Text; other tables have texts among names and numbers
        // A row marked "+" has its key in cell 1, as AppendTexts writes it; others have it in cell
        // 0.
        for (int column = 1; column < row.ColNum(); ++column)
            if (row[column].find(' ') != std::string_view::npos || (keyed && column == row.ColNum() - 1))
                look(row[row[0] == "+" ? 1 : 0], row[column]);
    }
}

} // namespace

void AppendTexts(Source& table, std::span<const Source> files, Problems& problems) {
    // The first owner of a key keeps it; a later line with the same key is reported and left out.
    std::map<std::string, const Source*> owners;
    for (const auto& key : KeysOfTable(table)) owners.emplace(key, &table);

    // Otherwise the first added line would run on from the table's last row.
    if (!table.bytes.ends_with('\n')) table.bytes += '\n';
    for (const Source& file : files) {
        std::string_view rest = file.bytes;
        for (int number = 1; !rest.empty(); ++number) {
            const auto line = TakeLine(rest);
            if (line.empty() || line.starts_with('#')) continue;
            // The key only serves to check the line, which is added as it stands, quotes included:
            // PLAY,"Go, now" becomes +,PLAY,"Go, now".
            const auto key = KeyOfLine(line);
            if (key.empty())
                problems.Add(
                    file.place,
                    fmt::format("line {}: KEY,Text wanted; a text with commas stands in double quotes", number));
            else if (const auto [owner, fresh] = owners.emplace(key, &file); !fresh)
                problems.Add(file.place,
                             fmt::format("line {}: {} stands in {} already", number, key, owner->second->place));
            else
                table.bytes += fmt::format("+,{}\n", line);
        }
    }
}

void CheckTextKeys(const Content& content, const engine::files::Path& sources, Problems& problems) {
    const Source* table = content.Find(game::CONFIG_BUNDLE, engine::AssetKind::Text, "Localization").source;
    // Without the table the set is empty, and each key in use is reported.
    const auto keys = table ? KeysOfTable(*table) : std::set<std::string, std::less<>>();
    const auto need = [&](std::string_view place, std::string_view key) {
        if (!keys.contains(key)) problems.Add(place, fmt::format("the text {} is missing in content/texts", key));
    };
    for (const auto& [bundle, assets] : content.All()) {
        if (bundle == kBuiltIn) continue; // shown before the tables are there, with texts of its own
        for (const Source& asset : assets)
            if (asset.kind == engine::AssetKind::Template || asset.kind == engine::AssetKind::Scene)
                for (const auto key : TextsOfMember(asset.bytes, "key")) need(asset.place, key);
    }
    for (const auto& file : engine::files::List(sources)) {
        if (!file.native().ends_with(".cpp") && !file.native().ends_with(".h")) continue;
        for (const auto& [key, line] : TextKeysInCode(engine::files::Read(file)))
            if (!keys.contains(key))
                need(fmt::format("{}:{}", (sources.filename() / file.lexically_relative(sources)).string(), line), key);
    }
}

void CheckWords(const engine::files::Path& content, Problems& problems) {
    const auto words = ReadLostWords(content / "lost-words.csv");
    if (words.empty()) return;
    for (const auto& file : engine::files::List(content)) {
        const auto relative = file.lexically_relative(content);
        const std::string ending = file.extension();
        const bool told = *relative.begin() == "server" && ending == ".json";
        // Files directly in the content folder are passed over, among them lost-words.csv, which
        // would otherwise report its own words. JSON counts only under server.
        if (!relative.has_parent_path() || (ending != ".csv" && ending != ".txt" && !told)) continue;
        ForEachText(ending, engine::files::Read(file), [&](std::string_view key, std::string_view text) {
            const std::string plain = engine::LowerCase(text);
            // The text is in lower case here, so a listed word with a capital can't match. The
            // keys and file names in elsewhere are compared with their case as written.
            for (const auto& [word, instead, elsewhere] : words)
                if (HasWord(plain, word) && !HasWord(elsewhere, key) && !HasWord(elsewhere, file.stem().string()))
                    problems.Add((content.filename() / relative).string(),
                                 fmt::format("{}: the game says \"{}\", not \"{}\"", key, instead, word));
        });
    }
}

} // namespace pack
