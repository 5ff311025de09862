/*
 * Reads a file back through a path and an extension passed separately, and checks one attribute's
 * starting value.
 */
#include "GameTest.h"
#include "battle/agents/CustomFileManager.h"
#include "battle/units/AttributeBaseData.h"

namespace game {
namespace {

using AgentFilesTest = GameTest;

TEST_F(AgentFilesTest, TheFileOfATreeIsNamedByItsPathAndItsExtension) {
    files::Write(files::Persistent("Monst.xml"), "<tree/>");
    const std::string path = files::Persistent("Monst");
    auto bytes = CustomFileManager::FileOpen(path, ".xml");
    EXPECT_EQ(bytes, "<tree/>");
    // Closing empties the caller's buffer.
    CustomFileManager::FileClose(path, ".xml", bytes);
    EXPECT_EQ(bytes, "");
    // Only the .xml file was written; a missing file throws instead of giving empty bytes.
    EXPECT_ANY_THROW(CustomFileManager::FileOpen(path, ".txt"));
}

TEST(AttributeBaseDataTest, SharesOfAttributesBeginWithTheWhole) { EXPECT_EQ(AttributeBaseData().APP, 1); }

} // namespace
} // namespace game
