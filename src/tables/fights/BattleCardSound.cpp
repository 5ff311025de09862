/*
 * Finds the clip that a model has for a voice or effect number and plays it. Both getters go
 * through ClipOf with their own list of columns, and both players pass the getter's result to
 * Play, each on its own channel.
 */
#include "tables/fights/BattleCardSound.h"

#include "framework/audio/GameAudioMgr.h"

namespace game {
namespace {

const bool kBattleCardSoundTables = RegisterTables<BattleCardSoundCSVData>();

using Row = BattleCardSoundCSVDataInfo;
// From cvSoundType::First on.
constexpr std::array kVoices{&Row::cvSound01, &Row::cvSound02, &Row::cvSound03, &Row::cvSound04};
constexpr std::array kEffects{&Row::effSound01, &Row::effSound02, &Row::effSound03, &Row::effSound04,
                              &Row::effSound05, &Row::effSound06, &Row::effSound07, &Row::effSound08};

std::string ClipOf(const Row* row, std::span<std::string Row::* const> columns, cvSoundType type) {
    // First is 1 and takes index 0, while None becomes -1 and is turned down below. Fifth becomes
    // 4, which is past the four voices but within the eight effects.
    const int place = static_cast<int>(type) - 1;
    return row && place >= 0 && place < std::ssize(columns) ? row->*columns[place] : "";
}

void Play(std::string_view clip, soundType channel) {
    // An empty clip is how ClipOf reports a missing row or number, so it ends here without a
    // sound.
    if (!StringUtil::IsEmpty(clip)) GameAudioMgr::Instance().Play(clip, 0.8f, false, channel);
}

} // namespace

std::string BattleCardSoundCSVData::GetCVSound(std::string_view model, cvSoundType type) const {
    return ClipOf(getInfoByID(model), kVoices, type);
}

std::string BattleCardSoundCSVData::GetCVEffSound(std::string_view model, cvSoundType type) const {
    return ClipOf(getInfoByID(model), kEffects, type);
}

void BattleCardSoundCSVData::PlayCVSound(std::string_view model, cvSoundType type) const {
    Play(GetCVSound(model, type), soundType::BattleCvAudio);
}

void BattleCardSoundCSVData::PlayCVEffSound(std::string_view model, cvSoundType type) const {
    Play(GetCVEffSound(model, type), soundType::BattleEffAudio);
}

} // namespace game
