#pragma once
#include "engine/base/Random.h"
#include "tables/CsvDataManager.h"

namespace game {

/// Cells like those of real tables: short numbers, many a "0", keys, paths, lists, and sentences in Chinese.
inline std::string MakeCell(const std::type_info& type, Random& random) {
    const int number = random.Int(0, 100000);
    if (type == typeid(int) || type == typeid(std::int64_t)) return std::to_string(number >> random.Int(0, 18));
    if (type == typeid(float)) return fmt::format("{}.{}", number % 100, number % 7);
    if (type == typeid(bool)) return number % 2 ? "TRUE" : "FALSE";
    if (type == typeid(LocalText)) return fmt::format("Mission_Description_{}", number);
    if (random.Int(0, 8) == 0) return "0";
    if (type != typeid(std::string)) return fmt::format("\"1,2,{};3,{},5;3,10{},1\"", number, number / 7, number / 9);
    if (random.Int(0, 8) == 0) return "明天一早出发，还差三名护卫，报名的人请在今晚之前到公会大厅集合。";
    if (number % 3 == 0) return fmt::format("ui_icon_{}", number);
    return fmt::format("texture/big/15_hurdle_pic/ui_pic_chapter_{}.bundle", number);
}

/// The share that a table has of the rows of a real game, with ids after `lastId`. Needs an engine.
inline std::string MakeRows(std::string_view table, int lastId, Random& random) {
    constexpr int kRowsOfAll = 60000;
    const auto columns = TableBase::Named(table)->Columns();
    std::string bytes;
    for (size_t row = 1; row <= kRowsOfAll / CsvDataManager::csvFileName().size() + 1; ++row) {
        bytes += fmt::format("+,{}", lastId + row);
        for (const auto& column : columns.subspan(1)) bytes += ',' + MakeCell(*column.type, random);
        bytes += "\r\n";
    }
    return bytes;
}

} // namespace game
