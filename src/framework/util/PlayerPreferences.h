#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "framework/base/Port.h"

namespace game {

/// Returns the id of the player who is logged in, or 0 before anybody was.
inline Port<std::int64_t()> currentPlayerId;

/// What the device remembers for each player. Every change is saved.
namespace MiscUtil {

/// Under which name the value of this player is stored: the key with the id behind it.
std::string GetKey(std::string_view key);

int GetInt(std::string_view key, int defaultValue = 0);
float GetFloat(std::string_view key, float defaultValue = 0);
std::string GetString(std::string_view key, std::string defaultValue = {});
bool HasKey(std::string_view key);

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetString(std::string_view key, std::string value);
void RemoveLocalData(std::string_view key);
/// Deletes all preferences: those of every player, and those of none.
void ClearLocalData();

} // namespace MiscUtil
} // namespace game
