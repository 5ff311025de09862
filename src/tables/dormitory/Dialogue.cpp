/*
 * Picks the phrase a unit says on an occasion. The liking level comes through the unitLikingLevel
 * port, and the phrases come from a group keyed by unit id and occasion number. NameOf serves only
 * the error line written when no phrase fits.
 */
#include "tables/dormitory/Dialogue.h"

#include <array>

#include "engine/base/Log.h"

namespace game {

static const bool kDialogueTables = RegisterTables<DialogueCSVData>();

static std::string NameOf(DialogType type) {
    static constexpr std::array kNames{"HEAD",          "FACE",
                                       "BREAST",        "BODY",
                                       "ARM",           "HAND",
                                       "BUTTOCKS",      "LEG",
                                       "FOOT",          "GIFT_LIKE",
                                       "GIFT_NORMAL",   "GIFT_HATE",
                                       "COMPLETE_TASK", "SAY_HELLO",
                                       "WAITNG",        "FAIL_ASK",
                                       "FREE_CHAT",     "LIKING_LEVEL_UP",
                                       "DEFEND_SELECT", "BATTLE_FAIL",
                                       "BATTLE_WIN",    "MAIN_SCENE_CLICK"};
    const int number = static_cast<int>(type);
    if (type >= DialogType::HEAD && type <= DialogType::MAIN_SCENE_CLICK) return kNames.at(number - 1);
    // The gaze numbers start at 101, so 101 takes index 0 and gives "Gaze_HEAD", and 109 takes
    // index 8 and gives "Gaze_FOOT".
    if (type >= DialogType::Gaze_HEAD && type <= DialogType::Gaze_FOOT)
        return StringUtil::Add("Gaze_", kNames.at(number - 101));
    return std::to_string(number);
}

const DialogueCSVDataInfo* DialogueCSVData::randPhrase(DialogType type, pb::UnitType unitType, int unitId) const {
    // This asks whether there is a level at all, so a level of 0 still goes on to the search.
    if (const auto level = unitLikingLevel(unitType, unitId)) {
        for (const auto* phrase : ofUnitAndOccasion_(unitId, static_cast<int>(type)))
            if (phrase->LikingLevel <= *level && *level < phrase->LockLikingLevel) return phrase;
    }
    log::Error("DialogType : {}, UnitType : {}, ID : {}, Rand DialogueCSVData Error!", NameOf(type),
               pb::EnumName(unitType), unitId);
    return mDataInfoList().empty() ? nullptr : &mDataInfoList().front();
}

} // namespace game
