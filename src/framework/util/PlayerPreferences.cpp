/*
 * Keeps the values of several players apart in one shared store by putting the player's id behind
 * each key. Reading, writing and removing all go through GetKey, so a value is found again only
 * while the same player is current.
 */
#include "framework/util/PlayerPreferences.h"

#include "engine/files/Preferences.h"

namespace game::MiscUtil {

// The id is asked for at each call, so a change of player takes effect at once: "music" is
// "music42" for player 42 and "music0" before any login.
std::string GetKey(std::string_view key) { return fmt::format("{}{}", key, currentPlayerId()); }

int GetInt(std::string_view key, int defaultValue) { return Preferences::Get().GetInt(GetKey(key), defaultValue); }

float GetFloat(std::string_view key, float defaultValue) {
    return Preferences::Get().GetFloat(GetKey(key), defaultValue);
}

std::string GetString(std::string_view key, std::string defaultValue) {
    return Preferences::Get().GetText(GetKey(key), std::move(defaultValue));
}

bool HasKey(std::string_view key) { return Preferences::Get().Has(GetKey(key)); }

void SetInt(std::string_view key, int value) {
    Preferences::Get().SetInt(GetKey(key), value);
    Preferences::Get().Save();
}

void SetFloat(std::string_view key, float value) {
    Preferences::Get().SetFloat(GetKey(key), value);
    Preferences::Get().Save();
}

void SetString(std::string_view key, std::string value) {
    Preferences::Get().SetText(GetKey(key), std::move(value));
    Preferences::Get().Save();
}

void RemoveLocalData(std::string_view key) {
    Preferences::Get().Delete(GetKey(key));
    Preferences::Get().Save();
}

void ClearLocalData() {
    Preferences::Get().DeleteAll();
    Preferences::Get().Save();
}

} // namespace game::MiscUtil
