/*
 * Registers the tables of drops, mails and card details.
 */
#include "tables/system/ServerTables.h"

namespace game {

static const bool kServerTables =
    RegisterTables<DropCSVData, MailConfigCSVData, CardInfoCSVData, CardRecordCSVData, CardVoiceCSVData>();

} // namespace game
