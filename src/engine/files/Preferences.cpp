/*
 * Keeps small named values in memory and mirrors them in a JSON file. The constructor loads the
 * file, setters change only the map and raise changed_, and Save raises saving_, which the Release
 * phase turns into one write however often Save was called. The destructor writes changes that
 * were never saved.
 */
#include "engine/files/Preferences.h"

#include <cmath>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

files::Path File() { return files::Persistent("preferences.json"); }

// Kinds aren't converted: after SetInt with 3, GetFloat returns its default, not 3.
template <class T, class Values>
T ValueOr(const Values& values, const std::string& key, T otherwise) {
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

} // namespace

Preferences::Preferences() {
    Fenced("preferences", [this] {
        if (!files::Exists(File())) return;
        const auto all = ParseJson(files::Read(File()));
        // Goes past Set, so loading doesn't count as a change. Values of other kinds, such as
        // true, null or lists, are skipped and vanish from the file at the next write.
        for (const auto& [key, value] : all.items()) {
            if (value.is_string()) values_[key] = value.get<std::string>();
            if (value.is_number_integer()) values_[key] = value.get<int>();
            if (value.is_number_float()) values_[key] = value.get<float>();
        }
    });
    Engine::Get().During(Phase::Release, [this] {
        if (saving_) Write();
    });
}

Preferences::~Preferences() {
    if (changed_) Write();
}

int Preferences::GetInt(const std::string& key, int otherwise) const { return ValueOr(values_, key, otherwise); }
float Preferences::GetFloat(const std::string& key, float otherwise) const { return ValueOr(values_, key, otherwise); }
std::string Preferences::GetText(const std::string& key, std::string otherwise) const {
    return ValueOr(values_, key, std::move(otherwise));
}

void Preferences::SetInt(const std::string& key, int value) { Set(key, value); }
// JSON has no infinity or NaN, so these are kept as 0.
void Preferences::SetFloat(const std::string& key, float value) { Set(key, std::isfinite(value) ? value : 0.f); }
void Preferences::SetText(const std::string& key, std::string value) { Set(key, std::move(value)); }

void Preferences::Set(const std::string& key, Value value) {
    values_[key] = std::move(value);
    changed_ = true;
}

void Preferences::Delete(const std::string& key) {
    // Deleting a missing key causes no write.
    if (values_.erase(key)) changed_ = true;
}

void Preferences::DeleteAll() {
    if (!values_.empty()) changed_ = true;
    values_.clear();
}

void Preferences::Save() {
    saving_ = true;
    // In the background there is no end of the frame to wait for, and perhaps no later either.
    if (Engine::Get().Paused()) Write();
}

void Preferences::Write() {
    // Lowered before the attempt, so a failed write isn't repeated each frame. changed_ then stays
    // raised, and the next Save or the destructor tries again.
    saving_ = false;
    if (!changed_) return;
    Json all = Json::object();
    for (const auto& [key, value] : values_) std::visit([&, &name = key](const auto& v) { all[name] = v; }, value);
    // With replace, text that isn't valid UTF-8 gets substitute characters instead of making dump
    // throw.
    changed_ =
        !Fenced("preferences", [&] { files::Write(File(), all.dump(1, ' ', false, Json::error_handler_t::replace)); });
}

} // namespace engine
