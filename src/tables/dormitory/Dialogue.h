#pragma once
#include <optional>

#include "framework/base/Port.h"
#include "tables/core/Derived.h"

namespace game {

/// The level of liking of a role or a card; none for a role that the player doesn't have and for any other kind of
/// unit. Set by the manager of the dormitory.
inline Port<std::optional<int>(pb::UnitType unitType, int unitId)> unitLikingLevel;

/// The occasions on which a unit says something.
enum class DialogType {
    // A tap on a part of its figure.
    HEAD = 1,
    FACE,
    BREAST,
    BODY,
    ARM,
    HAND,
    BUTTOCKS,
    LEG,
    FOOT,

    GIFT_LIKE,
    GIFT_NORMAL,
    GIFT_HATE,
    COMPLETE_TASK,
    SAY_HELLO,
    WAITNG,
    FAIL_ASK,
    FREE_CHAT,
    LIKING_LEVEL_UP,
    DEFEND_SELECT,
    BATTLE_FAIL,
    BATTLE_WIN,
    MAIN_SCENE_CLICK,

    // A gaze at a part: that of the tap plus 100.
    Gaze_HEAD = 101,
    Gaze_FACE,
    Gaze_BREAST,
    Gaze_BODY,
    Gaze_ARM,
    Gaze_HAND,
    Gaze_BUTTOCKS,
    Gaze_LEG,
    Gaze_FOOT,
};

/// A phrase of a role or a card.
struct DialogueCSVDataInfo {
    int ID{}, NPCType{}, NPCID{};
    int LikingLevel{}, LockLikingLevel{}; // from the first up to, but not including, the second
    int BodyParts{};                      // a DialogType
    std::string Expression;
    LocalText Dialogue;
    std::string Voice;
    TABLE_COLUMNS(ID, NPCType, NPCID, LikingLevel, LockLikingLevel, BodyParts, Expression, Dialogue, Voice)
};
class DialogueCSVData final : public CsvTable<DialogueCSVData, DialogueCSVDataInfo> {
public:
    /// The first phrase that fits the occasion and the liking of the unit; chance has no part in it. When none fits,
    /// that is logged and the first row of the table stands in. Null only when the table is empty.
    const DialogueCSVDataInfo* randPhrase(DialogType type, pb::UnitType unitType, int unitId) const;

private:
    GroupBy<&DialogueCSVDataInfo::NPCID, &DialogueCSVDataInfo::BodyParts> ofUnitAndOccasion_{*this};
};

} // namespace game
