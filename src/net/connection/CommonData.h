#pragma once
#include <cstdint>
#include <utility>
#include <vector>

/// Plain holders of one value or one list, for those who pass it as an object.
namespace game {

struct CommonIntData {
    std::int32_t value{};
};

struct CommonLongData {
    std::int64_t value{};
};

struct CommonListIntData {
    std::vector<std::int32_t> data;
};

template <class T>
struct ListData {
    std::vector<T> dataList;

    void Add(T element) { dataList.push_back(std::move(element)); }
};

} // namespace game
