#pragma once
#include <string_view>

#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "framework/Namespace.h"

/// Numbers and keys that several features share. The folders of the resources are in framework/assets/AssetFolders.h.
namespace game::SharedGlobalConstants {

/// The screen that pages are designed for, in pixels.
inline constexpr float GameDevelopWith = kDesignSize.x;
inline constexpr float GameDevelopHeight = kDesignSize.y;

/// The root of everything that the client writes.
inline files::Path LoadPath() { return files::Persistent(); }

/// Added to the index of a card or of an enemy, these give the result id of its skill.
inline constexpr int PlayerConst = 100;
inline constexpr int EnemyConst = 200;
/// The most action points that a team can have.
inline constexpr int MaxAp = 10;

// Keys of the constants table: players and their cards
inline constexpr std::string_view Plater_Name_Length = "PLAYER_NAME_LEN";
inline constexpr std::string_view Default_Player_Exp = "DEFAULT_PLAYER_EXP";
inline constexpr std::string_view Default_Player_Lv = "DEFAULT_PLAYER_LEVEL";
inline constexpr std::string_view Default_Player_BoxNum = "DEFAULT_PLACE_BOX_NUM";
inline constexpr std::string_view Default_NewRole_Reward = "DEFAULT_NEW_ROLE_REWARD";
inline constexpr std::string_view Default_Card_Lv = "DEFAULT_ROLE_CARD_LEVEL";
inline constexpr std::string_view Default_Card_Exp = "DEFAULT_ROLE_CARD_EXP";
inline constexpr std::string_view Default_Card_MaxLv = "DEFAULT_ROLE_CARD_MAX_LEVEL";
inline constexpr std::string_view POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE = "POST_PLAYER_PRO_CHGE_EVENT_BY_ITEM_TYPE";

// Keys of the constants table: the tuning of fights
inline constexpr std::string_view BDAC = "BDAC";
inline constexpr std::string_view RPC = "RPC";
inline constexpr std::string_view RDAC = "RDAC";
inline constexpr std::string_view HBC = "HBC";
inline constexpr std::string_view BAP = "BAP";
inline constexpr std::string_view BITR = "BITR";
inline constexpr std::string_view Cool_Down_TimeUp = "COOL_DOWN_TIME_UP";
inline constexpr std::string_view Cool_Down_TimeDown = "COOL_DOWN_TIME_DOWN";
inline constexpr std::string_view Combo_Times = "COMBO_TIMES";
inline constexpr std::string_view ComboLimit = "CDAC";
inline constexpr std::string_view Combo_Time = "COMBO_TIME";
inline constexpr std::string_view APR = "APR";
inline constexpr std::string_view Ultra_Combo = "ULTRA_COMBO";
inline constexpr std::string_view IncreaseRestraintInjuryParam = "IncreaseRestraintInjuryParam";

// Preferences of a player: the volumes, whether they are muted (1), and what they were before that
inline constexpr std::string_view SETTING_GAME_MUSIC = "SETTING_GAME_MUSIC";
inline constexpr std::string_view SETTING_GAME_CV = "SETTING_GAME_CV";
inline constexpr std::string_view SETTING_GAME_SOUND = "SETTING_GAME_SOUND";
inline constexpr std::string_view SETTING_GAME_MUSIC_SILEBCE = "SETTING_GAME_MUSIC_SILEBCE";
inline constexpr std::string_view SETTING_GAME_CV_SILEBCE = "SETTING_GAME_CV_SILEBCE";
inline constexpr std::string_view SETTING_GAME_SOUND_SILEBCE = "SETTING_GAME_SOUND_SILEBCE";
inline constexpr std::string_view SETTING_GAME_MUSIC_OLD = "SETTING_GAME_MUSIC_OLD";
inline constexpr std::string_view SETTING_GAME_CV_OLD = "SETTING_GAME_CV_OLD";
inline constexpr std::string_view SETTING_GAME_SOUND_OLD = "SETTING_GAME_SOUND_OLD";

// Preferences of a player: the other settings
inline constexpr std::string_view SETTING_STORY = "SETTING_STORY";
inline constexpr std::string_view SETTING_LIVE2D = "SETTING_LIVE2D"; // animated card art; 1, the default, is on
inline constexpr std::string_view SETTING_NEW_CARD_LOCKED = "SETTING_NEW_CARD_LOCKED"; // 1 on, 2 off
inline constexpr std::string_view SETTING_SKILL = "SETTING_SKILL"; // skill animations; 1, the default, is on
inline constexpr std::string_view SETTING_GAME_EFFECT =
    "SETTING_GAME_EFFECT"; // effects of scenes; 1, the default, is on

} // namespace game::SharedGlobalConstants
