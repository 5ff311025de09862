#pragma once

namespace game {

/// The channels. Each plays one sound at a time.
enum class soundType {
    BG = 1,    ///< music
    Cv = 2,    ///< voices
    Other = 3, ///< effects and clicks
    BattleCvAudio = 5,
    BattleEffAudio = 6,
};

/// What the player can turn up and down: music, effects, and voices together with both channels of the battle.
enum class SoundSettingType { GAME = 1, SOUND = 2, CV = 3, COUNT = 3 };

/// The payload of "GAME_SOUND_CHANGE" and "GAME_SOUND_CHANGE_SILEBCE" on the bus of the application.
struct AudioValueWithType {
    SoundSettingType type = SoundSettingType::GAME;
    /// The volume, from 0 to 1.
    float value = 1;
    /// Whether the player has muted the sound.
    bool isSilebce = false;
};

} // namespace game
