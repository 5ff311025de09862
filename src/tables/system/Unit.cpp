/*
 * Registers the tables about units, and picks a random phrase by speaker and occasion.
 */
#include "tables/system/Unit.h"

#include "engine/ui/Text.h"
#include "framework/util/Chance.h"

namespace game {

static const bool kUnitTables =
    RegisterTables<UnitInfoCSVData, UnitRecordCSVData, UnitVoiceCSVData, UnitInteractCSVData, UnitTypeCSVData>();

const UnitInteractCSVDataInfo* UnitInteractCSVData::GetInfo(int type, int sayType) const {
    return MiscUtil::RandomOf(phrases_(type, sayType));
}

void UnitInteractCSVData::Show(Ref<Text> text, int type, int sayType) const {
    const auto* phrase = GetInfo(type, sayType);
    // Without a phrase for this pair of type and occasion, the widget keeps the text it had.
    if (text && phrase) text->SetText(phrase->Content);
}

} // namespace game
