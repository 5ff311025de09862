#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/files/Files.h"
#include "engine/scene/Fields.h"
#include "framework/legacy/GetValue.h"

/// Lists of records from JSON files. A record binds its members to their keys in Members, like every Record of the
/// engine; one that it doesn't name there is never filled. Unlike JsonMembers this goes by the text of a value, so "5"
/// fills a number and 5 a text; see MiscUtil::GetValue. What is missing or null keeps its value.
namespace game::Tarnex::DataHandler {

template <class T>
using EventLoadHandler = std::function<std::vector<T>(const std::string& path)>;

class DataLoaderBase {
public:
    virtual ~DataLoaderBase() = default;

    /// Resolves the escapes of the file first: \n, \t, \u4e2d, and a backslash before any sign. None whatever goes
    /// wrong.
    template <Record T>
    std::optional<std::vector<T>> LoadFromFile(const files::Path& file) const {
        try {
            return Records<T>(ParseFile(file));
        } catch (const std::exception&) {
            return {};
        }
    }
    /// Reads a list of records. Returns none when the text is no list. Throws what GetValue throws, and when a member
    /// that should be a list is none.
    template <Record T>
    std::optional<std::vector<T>> LoadFromMemory(std::string_view text) const {
        return Records<T>(Parse(text));
    }

    template <Record T>
    static T ReadJsonData(const Json& json) {
        T record{};
        record.Members([&](const char* key, auto& member) {
            if (const auto found = json.find(key); found != json.end()) Read(*found, member);
        });
        return record;
    }

protected:
    /// Reads the text. Returns null when it is not of the loader's format.
    virtual Json Parse(std::string_view text) const = 0;

private:
    Json ParseFile(const files::Path& file) const;

    template <class T>
    static std::optional<std::vector<T>> Records(const Json& json) {
        if (!json.is_array()) return {};
        std::vector<T> records;
        Read(json, records);
        return records;
    }
    template <class T>
    static void Read(const Json& json, T& value) {
        if (json.is_null()) return;
        if constexpr (Record<T>)
            value = ReadJsonData<T>(json);
        else
            value = MiscUtil::GetValue<T>(json.is_string() ? json.get<std::string>() : json.dump()).value_or(T());
    }
    template <class T>
    static void Read(const Json& json, std::vector<T>& values) {
        if (json.is_null() || json == "") return;
        values.clear();
        for (const auto& item : json.get_ref<const Json::array_t&>()) {
            T value{};
            Read(item, value);
            values.push_back(std::move(value));
        }
    }
};

class DataLoaderJson final : public DataLoaderBase {
    Json Parse(std::string_view text) const override;
};

/// Loads with whichever loader it holds.
struct DataLoaderContext {
    std::shared_ptr<const DataLoaderBase> DataLoader;

    template <Record T>
    auto LoadFromFile(const files::Path& file) const {
        return DataLoader->LoadFromFile<T>(file);
    }
    template <Record T>
    auto LoadFromMemory(std::string_view text) const {
        return DataLoader->LoadFromMemory<T>(text);
    }
};

} // namespace game::Tarnex::DataHandler
