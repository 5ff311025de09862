#include "tables/system/ServerTables.h"

namespace game {

static const bool kRegistered =
    RegisterTables<DropCSVData, MailConfigCSVData, CardInfoCSVData, CardRecordCSVData, CardVoiceCSVData>();

} // namespace game
