/*
 * Registers the tables of story tabs, chapters and scenes.
 */
#include "tables/system/Story.h"

namespace game {

static const bool kStoryTables = RegisterTables<StoryTypeCSVData, StoryChapterCSVData, StoryCSVData>();

} // namespace game
