#include "pack/Texts.h"

#include <fmt/format.h>
#include <map>
#include <set>

#include "pack/Mentions.h"
#include "tables/core/FastCSVFile.h"
#include "tables/core/TableBase.h"

namespace pack {
namespace {

bool IsKeyLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

/// The first line of the bytes, which lose it.
std::string_view TakeLine(std::string_view& bytes) {
    auto line = bytes.substr(0, bytes.find('\n'));
    bytes.remove_prefix(std::min(line.size() + 1, bytes.size()));
    if (line.ends_with('\r')) line.remove_suffix(1);
    return line;
}

/// Empty when the line is not a key and one text.
std::string KeyOfLine(std::string_view line) {
    game::FastCSVFile file({}, line);
    if (!file.readRow() || file.mCsvRow().ColNum() != 2) return {};
    const auto key = file.mCsvRow()[0];
    return std::ranges::all_of(key, IsKeyLetter) ? std::string(key) : std::string();
}

std::set<std::string, std::less<>> KeysOfTable(const Source& table) {
    std::set<std::string, std::less<>> keys;
    for (game::FastCSVFile rows(table.name, table.bytes); rows.readRow();)
        if (game::TableBase::IsRecord(rows.mCsvRow())) keys.emplace(rows.mCsvRow()[1]);
    return keys;
}

} // namespace

void AppendTexts(Source& table, std::span<const Source> files, Problems& problems) {
    std::map<std::string, const Source*> owners;
    for (const auto& key : KeysOfTable(table)) owners.emplace(key, &table);

    if (!table.bytes.ends_with('\n')) table.bytes += '\n';
    for (const Source& file : files) {
        std::string_view rest = file.bytes;
        for (int number = 1; !rest.empty(); ++number) {
            const auto line = TakeLine(rest);
            if (line.empty() || line.starts_with('#')) continue;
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

} // namespace pack
