/*
 * Gathers fixed words, file names and date patterns, builds the paths of the data, configuration
 * and cache folders, and holds one shared set of changeable settings.
 */
#pragma once
#include <string>
#include <string_view>

#include "engine/base/Math.h"
#include "engine/files/Files.h"
#include "framework/base/Singleton.h"

/// Words, folders and settings of the older framework.
namespace game::Tarnex::GlobleDefine {

inline constexpr std::string_view OSName = "Win";
inline constexpr std::string_view kLayerDefault = "Default", kLayerUI = "UI";
inline constexpr std::string_view kFolderConfigs = "Configs", kFolderCache = "Cache";
inline constexpr char kSlash = '/', kDot = '.', kComma = ',', kSemicolon = ';', kColon = ':', kUnderscore = '_';
inline constexpr std::string_view kDateAndTime = "yyyyMMddHHmmss", kTime = "HH:mm:ss", kDate = "yyyyMMdd",
                                  kShortDate = "yyMMdd", kDottedDate = "yyyy.MM.dd";
// These names already carry their suffix; adding kJsonSuffix would give "Buff.json.json".
inline constexpr std::string_view kRoleFile = "RoleTmpl.json", kEnemyFile = "Enemy.json", kSkillFile = "Skill.json",
                                  kBuffFile = "Buff.json", kStageFile = "Stage.json";
inline constexpr std::string_view kJsonSuffix = ".json", kTextSuffix = ".txt";
inline constexpr std::string_view kFileScheme = "file://", kHttpScheme = "http://", kHttpsScheme = "https://";
// GetValue reads the first two as a bool, whatever their case, but gives a warning and no value
// for kOne and kZero.
inline constexpr std::string_view kTrue = "true", kFalse = "false", kOne = "1", kZero = "0";
/// A key of the preferences.
inline constexpr std::string_view kConfigVersion = "ConfigVersion";

inline files::Path data_path() { return files::Persistent("data.json"); }
// The same folder name under two roots, so a relative name such as kSkillFile can be looked up in
// either.
inline files::Path PersistentConfigs() { return files::Persistent(kFolderConfigs); }
inline files::Path PackagedConfigs() { return files::Packaged(kFolderConfigs); }
inline files::Path CacheFolder() { return files::Temporary(kFolderCache); }

// Reached through Singleton, so a change made in one place is seen by every later reader.
// ConfigURL has to be set before an address is built from it.
struct Settings : Singleton<Settings> {
    Vec2 BaseResolution{2342, 1080}, DefactoResolution;
    /// The address from which the configuration files are served, like "https://host/Configs/". It is empty at first.
    std::string ConfigURL;
};

} // namespace game::Tarnex::GlobleDefine
