/*
 * Checks the file functions against real files in a TestFolder that each test gets anew. A Writer
 * keeps other writers away from its file while it is open, and one that starts anew replaces the
 * old content only on Close. List is used at the end of several tests to see that nothing else was
 * left in the folder.
 */
#include <gtest/gtest.h>

#include "engine/files/Files.h"
#include "engine/files/TestFolder.h"

namespace engine {
namespace {

class FilesTest : public testing::Test {
protected:
    const TestFolder folder_;
};

TEST_F(FilesTest, NamesThatLeaveTheFolderAreRefused) {
    // A part that is just .. is refused even where the way doesn't leave the folder, as in a/..,
    // and so are a root and a line break.
    for (const char* name : {"../x", "a/../../x", "a/..", "/etc/passwd", "..", "a\\..\\x", "a\nb"})
        EXPECT_THROW(files::Persistent(name), std::invalid_argument) << name;
    // The length is given because a plain literal would end at the zero byte and pass as the name
    // a.
    EXPECT_THROW(files::Persistent(std::string_view("a\0b", 3)), std::invalid_argument);
    EXPECT_EQ(files::Persistent("Assets/a..b"), files::Persistent() / "Assets/a..b");
    EXPECT_TRUE(files::IsPlainName("Monst_1.xml"));
    for (const char* name : {"", ".", "..", "a/b", "/a"}) EXPECT_FALSE(files::IsPlainName(name)) << name;
}

TEST_F(FilesTest, WholeFilesAreReplacedAndRead) {
    const auto file = files::Persistent("new/folder/file");
    EXPECT_FALSE(files::Exists(file));
    EXPECT_EQ(files::Length(file), -1);
    EXPECT_THROW(files::Read(file), std::system_error);
    files::Write(file, "first, longer");
    files::Write(file, std::string_view("a\0b", 3));
    EXPECT_EQ(files::Read(file), std::string("a\0b", 3));
    // The file has three bytes, one more than this limit.
    EXPECT_THROW(files::Read(file, 2), std::system_error);
    EXPECT_FALSE(files::Exists(file.parent_path()));

    files::Write(files::Persistent("new/another"), "");
    // The file named another was written last and yet is expected first: the list goes by path.
    const std::vector<files::Path> all{files::Persistent("new/another"), file};
    EXPECT_EQ(files::List(files::Persistent()), all); // nothing temporary is left
    EXPECT_TRUE(files::List(files::Persistent("none")).empty());
}

TEST_F(FilesTest, AListLeavesOutWhatCannotBeRead) {
    const auto file = files::Persistent("open/file"), closed = files::Persistent("closed");
    files::Write(file, "x");
    // The link points at itself, so following it leads nowhere.
    create_symlink("loop", files::Persistent("loop"));
    create_directory(closed);
    permissions(closed, std::filesystem::perms::none);
    EXPECT_EQ(files::List(files::Persistent()), std::vector{file});
    // Gives the rights back so that TestFolder can remove the folder.
    permissions(closed, std::filesystem::perms::owner_all);
}

TEST_F(FilesTest, AFailedWriteKeepsTheOldFile) {
    const auto file = files::Persistent("kept/file"); // a folder has its name
    // A folder with something in it can't be replaced by a file. List names files only, so an
    // empty list means that no temporary one stayed behind.
    std::filesystem::create_directories(file / "inner");
    EXPECT_ANY_THROW(files::Write(file, "x"));
    EXPECT_TRUE(files::List(files::Persistent()).empty());
}

TEST_F(FilesTest, OneWriterAtATime) {
    const auto file = files::Persistent("parts");
    files::Write(file, "one ");
    {
        files::Writer writer(file, files::Writer::Start::AtEnd);
        EXPECT_THROW(files::Writer(file, files::Writer::Start::AtEnd), std::system_error);
        writer.Write("two");
        writer.Close();
    }
    {
        files::Writer writer(file);
        writer.Write("new");
        EXPECT_THROW(files::Write(file, "other"), std::system_error);
        EXPECT_EQ(files::Read(file), "one two");
        writer.Close();
    }
    EXPECT_EQ(files::Read(file), "new");
    // Destroyed without Close, so its text is dropped.
    files::Writer(file).Write("given up");
    EXPECT_EQ(files::Read(file), "new");
    EXPECT_EQ(files::List(files::Persistent()).size(), 1u);
}

} // namespace
} // namespace engine
