#include "tables/system/Story.h"

namespace game {

static const bool kRegistered = RegisterTables<StoryTypeCSVData, StoryChapterCSVData, StoryCSVData>();

} // namespace game
