/*
 * Checks how lists of files are parsed, compared and how versions are ordered. A list is a header
 * with size, version and a flag, followed by rows of checksum, size, name and stored file,
 * separated by tabs. Most cases are small texts written out in place, with one deviation each.
 */
#include "GameTest.h"
#include "engine/files/Preferences.h"
#include "startup/update/FileList.h"

namespace game {
namespace {

using FileListTest = GameTest;
using List = FileListParser;

TEST_F(FileListTest, RowsAreReadWhateverEndsTheLines) {
    // The literals are split after the byte order mark, because digits right behind \xBF would be
    // read as part of the escape. The false keeps the rows unread until Load. The rows then add up
    // to 4000000000, more than a signed 32-bit number holds and not the header's size.
    List list(
        "\xEF\xBB\xBF"
        "2000000000\t1.0.7\ttrue\r\nA\t2000000000\ta\tx/1\rB\t2000000000\tb\t2\tmore\n" +
            List::MakeMD5FileInfo("C", 0, "3", "c"),
        false);
    EXPECT_EQ(list.Version(), "1.0.7");
    EXPECT_TRUE(list.UseExtract());
    EXPECT_TRUE(list.FileInfos().empty());

    list.Load();
    EXPECT_EQ(list.Size(), 4'000'000'000);
    EXPECT_EQ(list.Find("a")->File(), "x/1");
    EXPECT_EQ(list.Find("c")->File(), "3");
    EXPECT_FALSE(List("0\t1.0.7\tTrue").UseExtract());
}

TEST_F(FileListTest, WhatIsMalformedIsRefusedAsAWhole) {
    for (const char* header : {"", "<html>", "x\t1.0.0\ttrue", "1\t1.0.0"}) EXPECT_ANY_THROW(List{header}) << header;
    // Each bad row follows a good one, which must not remain either. The largest size is valid by
    // itself but overflows the sum with the 1 of the first row.
    for (const char* row : {"B\t1\tb", "B\tx\tb\t2", "B\t-1\tb\t2", "B\t9223372036854775807\tb\t2", "\nB\t1\tb\t2",
                            "B\t1\ta\t2", "B\t1\tb\t", "B\t1\tb\t/etc/2", "B\t1\tb\tx/../../2", "B\t1\tb\t..\\2"}) {
        List list(std::string("2\t1.0.0\ttrue\nA\t1\ta\t1\n") + row, false);
        EXPECT_ANY_THROW(list.Load()) << row;
        EXPECT_FALSE(list.Find("a")) << row;
    }
}

TEST_F(FileListTest, TheBackupSpeaksOnlyForNamesThatTheLocalListLacks) {
    const List host("5\t1.0.2\ttrue\nA\t1\tsame\ta\nB2\t2\thash\tb\nC\t4\tmoved\tc2\nD\t8\tkept\td\nE\t16\tnew\te");
    const List local("3\t1.0.1\ttrue\nA\t99\tsame\ta\nB\t2\thash\tb\nC\t4\tmoved\tc");
    const List backup("2\t1.0.1\ttrue\nB2\t2\thash\tb\nD\t8\tkept\td");
    // Sizes are powers of two, so the sum tells which rows were chosen: hash, moved and new make 2
    // + 4 + 16 = 22. The local list has another checksum for hash, which outweighs the match in
    // the backup, while kept is absent locally and is found there. A different size alone, as for
    // same, doesn't count.
    const auto toFetch = [&](const List* first, const List* second) {
        std::int64_t size = -1;
        std::string names;
        for (const auto& row : host.Check(first, second, size)) names += row.OriginFile + " ";
        return names + std::to_string(size);
    };
    EXPECT_EQ(toFetch(&local, &backup), "hash moved new 22");
    EXPECT_EQ(toFetch(&local, nullptr), "hash moved kept new 30");
    EXPECT_EQ(toFetch(nullptr, &backup), "same moved new 21");
    EXPECT_EQ(toFetch(nullptr, nullptr), "same hash moved kept new 31");
}

TEST_F(FileListTest, VersionsAreComparedByTheNumbersThatBothHave) {
    // The parts are compared as numbers, so 10 comes after 9. Swapping the two must only turn the
    // sign.
    for (const auto& [a, b, order] : {std::tuple{"1.2.10", "1.2.9", 1}, {"1.2", "1.2.9", 0}, {"0", "3.0.0", 0}}) {
        EXPECT_EQ(List::CompareVersion(a, b), order) << a;
        EXPECT_EQ(List::CompareVersion(b, a), -order) << a;
    }
    // Only the first two numbers make a package version, and it must have grown: a step back is no
    // difference.
    EXPECT_TRUE(List::DiffPackageVersion("1.2.9", "1.3.0"));
    EXPECT_FALSE(List::DiffPackageVersion("1.2.0", "1.2.9"));
    EXPECT_FALSE(List::DiffPackageVersion("1.3.0", "1.2.9"));
    for (const char* whole : {".5", "7"}) EXPECT_EQ(List::GetPackageVersion(whole), whole);
    for (const char* wrong : {"1.2", "1.2.-1", "1.2.a", "", "1.2.3.4"}) EXPECT_FALSE(List::CheckVersionValid(wrong));
    EXPECT_TRUE(List::CheckVersionSmaller("0.0.0", "0.0.1"));
    // Parts that are no number or are missing become N.
    EXPECT_EQ(List::MakeVersionByStrs(List::ParseVersionStrs("x.2")), "N.2.N");
}

TEST_F(FileListTest, OnlyAPackageWithANewcomerListIsMarked) {
    FileListUtil::MarkNewComerVersion("1.0.0");
    EXPECT_FALSE(Preferences::Get().Has(FileListUtil::NewComerTag_Version));

    FileListUtil::InitNewComer(true, "1.0.0");
    EXPECT_TRUE(FileListUtil::CheckNeedCheckNewComerUpdate("1.0.0"));
    FileListUtil::MarkNewComerVersion("1.0.0");
    EXPECT_FALSE(FileListUtil::CheckNeedCheckNewComerUpdate("1.0.0"));
    EXPECT_TRUE(FileListUtil::CheckNeedCheckNewComerUpdate("1.1.0"));
}

} // namespace
} // namespace game
