#pragma once
#include "tables/core/CsvTable.h"

namespace game {

/// Which of the voices of a model a mark of its animation asks for.
enum class cvSoundType { None, First, Second, Third, Fourth, Fifth, Sixth, Seventh, Eighth, Ninth, Tenth };

/// The voices and sounds of a model in a fight.
struct BattleCardSoundCSVDataInfo {
    std::string ModelID;
    std::string dizzy, death, walk, enter, hit, skill01, skill02, skill03, skill04;
    std::string cvSound01, cvSound02, cvSound03, cvSound04;
    std::string effSound01, effSound02, effSound03, effSound04, effSound05, effSound06, effSound07, effSound08,
        effSound09, effSound10;
    std::string AtkSound; // on each target that it hurts
    std::string cvAudio;
    std::string bundleName; // of all of them
    TABLE_COLUMNS(ModelID, dizzy, death, walk, enter, hit, skill01, skill02, skill03, skill04, cvSound01, cvSound02,
                  cvSound03, cvSound04, effSound01, effSound02, effSound03, effSound04, effSound05, effSound06,
                  effSound07, effSound08, effSound09, effSound10, AtkSound, cvAudio, bundleName)
};
class BattleCardSoundCSVData final : public CsvTable<BattleCardSoundCSVData, BattleCardSoundCSVDataInfo> {
public:
    /// The cell of one of the four voices or the first eight effects; empty for any other type, or without a row.
    std::string GetCVSound(std::string_view model, cvSoundType type) const;
    std::string GetCVEffSound(std::string_view model, cvSoundType type) const;

    /// Each of these plays its clip on its channel, when the cell names one.
    void PlayCVSound(std::string_view model, cvSoundType type) const;
    void PlayCVEffSound(std::string_view model, cvSoundType type) const;
};

} // namespace game
