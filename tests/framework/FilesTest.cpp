/*
 * Checks the stream that stores each byte as its complement, and the helpers that write, copy,
 * combine, digest and zip files. Most tests write through one way and read through another:
 * files::Read shows the bytes as stored, CustomFileStream shows them plain. Several also provoke a
 * failure and then look whether the target kept its old content.
 */
#include <sstream>

#include "GameTest.h"
#include "framework/files/CustomFileStream.h"
#include "framework/files/IOUtil.h"
#include "framework/files/ResourcesPath.h"

namespace game {
namespace {

using FilesTest = GameTest;
using files::Persistent;

// 7 is odd, so each run of 256 bytes holds every value once, and i / 256 shifts each run so that
// no two neighbours are alike. A block that is lost, doubled or swapped would therefore show.
std::string ManyBytes() {
    std::string bytes;
    for (int i = 0; i < 10'000; ++i) bytes += static_cast<char>(i * 7 + i / 256);
    return bytes;
}

TEST_F(FilesTest, EveryWayOfWritingStoresTheComplementAndLeavesTheSourceAlone) {
    const auto file = folder_.Path() / "file";
    std::string plain = "ab";
    {
        // The inner block closes the stream, so that what it has buffered is in the file before it
        // is read.
        CustomFileStream stream(file, std::ios::out);
        stream.Write(plain);
        stream.WriteByte('\0');
        stream << "c" << '\xFF';
    }
    EXPECT_EQ(plain, "ab");
    // 'a' is 0x61 and is stored as 0x9E; 0 becomes 0xFF and 0xFF becomes 0. The length is given
    // because the last stored byte is a zero.
    EXPECT_EQ(files::Read(file), std::string("\x9E\x9D\xFF\x9C\0", 5));
}

TEST_F(FilesTest, EveryWayOfReadingGivesThePlainBytesAndTouchesNoOthers) {
    EXPECT_EQ(IOUtil::WriteCustomFile(Persistent("deep/file"), std::string("\0\xFFline\nrest", 11)), 11);
    CustomFileStream stream(Persistent("deep/file"));
    EXPECT_EQ(stream.ReadByte(), 0);
    // As a signed char the byte 0xFF would be -1 and pass for the end of the file.
    EXPECT_EQ(stream.peek(), 255);
    EXPECT_EQ(stream.ReadByte(), 255);
    std::string line, array = "......";
    std::getline(stream, line);
    EXPECT_EQ(line, "line");
    // Two single bytes, four letters and the line end, which getline also takes.
    EXPECT_EQ(stream.tellg(), 7);
    EXPECT_EQ(stream.Read(array), 4);
    EXPECT_EQ(array, "rest..");
    EXPECT_EQ(stream.Read(array), 0);
    EXPECT_EQ(stream.ReadByte(), -1);
    // Position 3 counts from the start: 0, 0xFF, 'l', 'i'. Having met the end before must not keep
    // the stream from going back.
    stream.seekg(3);
    EXPECT_EQ(stream.get(), 'i');

    EXPECT_ANY_THROW(stream.WriteByte('x'));
    EXPECT_ANY_THROW(CustomFileStream(Persistent("missing")));
}

TEST_F(FilesTest, ARangeIsComplementedInPlace) {
    // Offset, count and result. A count of zero or less means up to the end, and a negative offset
    // means the start: {-5, 3} changes three bytes and leaves 'd', 0x64. An offset equal to the
    // size is allowed and changes nothing.
    const std::tuple<int, int, std::string> cases[] = {{0, 0, "\x9E\x9D\x9C\x9B"},
                                                       {2, 0, "ab\x9C\x9B"},
                                                       {-5, 3, "\x9E\x9D\x9C\x64"},
                                                       {1, -1, "a\x9D\x9C\x9B"},
                                                       {4, 0, "abcd"}};
    for (const auto& [offset, count, stored] : cases) {
        std::string bytes = "abcd";
        EXPECT_EQ(CustomFileStream::Encrypt(bytes, offset, count), stored) << offset << ", " << count;
        EXPECT_EQ(CustomFileStream::Decrypt(bytes, offset, count), "abcd");
    }
    std::string bytes = "abcd";
    EXPECT_THROW(CustomFileStream::Encrypt(bytes, 2, 3), std::out_of_range);
    EXPECT_THROW(CustomFileStream::Encrypt(bytes, 5), std::out_of_range);
}

TEST_F(FilesTest, ACopyReplacesTheTargetWholeOrNotAtAll) {
    for (auto bytes : {ManyBytes(), ManyBytes().substr(0, 4096), std::string()}) {
        IOUtil::WriteFile(Persistent("source"), bytes);
        EXPECT_EQ(IOUtil::CopyFile(Persistent("source"), Persistent("a/plain")), std::ssize(bytes));
        EXPECT_EQ(IOUtil::CopyCustomFile(Persistent("source"), Persistent("b/stored")), std::ssize(bytes));
        EXPECT_EQ(files::Read(Persistent("a/plain")), bytes);
        // Encrypt changes the bytes in place, so it has to be the last to use them; the loop takes
        // them by value for that reason.
        EXPECT_EQ(files::Read(Persistent("b/stored")), CustomFileStream::Encrypt(bytes));
    }
    IOUtil::WriteFile(Persistent("target"), "old");
    EXPECT_ANY_THROW(IOUtil::CopyFile(Persistent("missing"), Persistent("target")));
    // "a" is the folder made by the copies above. Neither failure may empty the target, so the
    // source has to prove readable before the target is replaced.
    EXPECT_ANY_THROW(IOUtil::CopyFile(Persistent("a"), Persistent("target")));
    EXPECT_EQ(files::Read(Persistent("target")), "old");
}

TEST_F(FilesTest, CombinedFoldersKeepThePlacesOfTheirFiles) {
    const auto from = Persistent("from"), to = Persistent("to");
    const auto again = from.relative_path() / "file"; // the name of the folder once more, inside it
    IOUtil::WriteFile(from / again, "new");
    IOUtil::WriteFile(to / "other", "stays");

    // Combining a folder with itself must keep its files even with true, which otherwise removes
    // the source.
    IOUtil::CombineFolder(from, from, true);
    IOUtil::CombineFolder(from / "", to, false);
    EXPECT_EQ(files::List(from).size(), 1u);
    EXPECT_EQ(files::Read(to / again), "new");

    IOUtil::CombineFolder(from, to, true);
    EXPECT_FALSE(exists(from));
    EXPECT_EQ(files::List(to).size(), 2u);

    IOUtil::ClearFolder(to);
    EXPECT_TRUE(is_empty(to));
}

TEST_F(FilesTest, DigestsAreWrittenInUpperCase) {
    EXPECT_EQ(IOUtil::Md5FromBytes({}), "D41D8CD98F00B204E9800998ECF8427E");
    EXPECT_EQ(IOUtil::Md5FromString("a"), "0CC175B9C0F1B6A831C399E269772661");
    IOUtil::WriteFile(Persistent("file"), ManyBytes());
    EXPECT_EQ(IOUtil::Md5FromFile(Persistent("file")), IOUtil::Md5FromBytes(ManyBytes()));
    EXPECT_ANY_THROW(IOUtil::Md5FromFile(Persistent("missing")));
}

TEST_F(FilesTest, StreamsAreZippedFromWhereTheyStand) {
    for (const auto& bytes : {ManyBytes(), std::string()}) {
        std::stringstream source("!" + bytes), zipped, plain;
        source.get();
        // Both streams begin with one foreign character that is already passed, so rewinding
        // either of them would spoil the result.
        zipped << '#';
        IOUtil::ZipStream(source, zipped);
        zipped.get();
        IOUtil::UnZipStream(zipped, plain);
        EXPECT_EQ(plain.str(), bytes);
    }
}

TEST_F(FilesTest, WhatIsDamagedOrTooLongIsNotUnzipped) {
    std::stringstream source(ManyBytes()), zipped, plain;
    IOUtil::ZipStream(source, zipped);
    std::stringstream cut(zipped.str().substr(0, zipped.str().size() - 1));
    EXPECT_ANY_THROW(IOUtil::UnZipStream(cut, plain));
    // The limit is one byte below the 10,000 that come out. plain stays empty after both failures,
    // so nothing may be written before the whole has been unzipped and checked.
    EXPECT_ANY_THROW(IOUtil::UnZipStream(zipped, plain, 9'999));
    EXPECT_EQ(plain.str(), "");
}

TEST_F(FilesTest, AFileNameCanBeAppendedToTheFoldersThatAreTexts) {
    // The folder is a text, so it needs a slash at its end; without one the file would be
    // "Datanotes" beside the folder.
    files::Write(ResourcesPath::LocalDataPath() + "notes", "a");
    EXPECT_EQ(files::Read(Persistent("Data/notes")), "a");
}

} // namespace
} // namespace game
