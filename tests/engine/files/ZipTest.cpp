/*
 * Packs bytes and archives, reads them back, and then damages them to see that the readers answer
 * with std::runtime_error. Make writes an archive of four entries through ZipWriter, which
 * ZipReader opens from the file or from its bytes. The limits given to Inflate and Read bound how
 * many bytes may come out.
 */
#include <gtest/gtest.h>
#include <zip.h>

#include "engine/files/Deflate.h"
#include "engine/files/TestFolder.h"
#include "engine/files/Zip.h"

namespace engine {
namespace {

TEST(DeflateTest, BytesComeBackWithinTheLimit) {
    for (const std::string& bytes : {std::string(), std::string("abc"), std::string(300000, 'x')}) {
        const auto stream = Deflate(bytes);
        EXPECT_EQ(Inflate(stream), bytes);
        // Bytes after the end of the stream are passed over, and a limit equal to the length is
        // enough.
        EXPECT_EQ(Inflate(stream + "rest", static_cast<std::int64_t>(bytes.size())), bytes);
    }
    EXPECT_THROW(Inflate(Deflate(std::string(300000, 'x')), 299999), std::runtime_error);
    auto damaged = Deflate("some bytes");
    EXPECT_THROW(Inflate(std::string_view(damaged).substr(0, damaged.size() - 1)), std::runtime_error);
    damaged.back() ^= 1;
    EXPECT_THROW(Inflate(damaged), std::runtime_error);
    EXPECT_THROW(Inflate(""), std::runtime_error);
}

class ZipTest : public testing::Test {
protected:
    /// Makes an archive of a few entries and returns its bytes.
    std::string Make(int level = 6) {
        files::Write(files::Persistent("source"), std::string(200000, 'y'));
        ZipWriter writer(file_, level);
        writer.Add("assets/a.txt", "abc");
        // The archive takes names that lead out of a folder; whoever turns them into paths has to
        // refuse them, as files::Persistent does.
        writer.Add("..\\..\\b", "outside");
        writer.AddFolder("empty");
        writer.AddFile("水", files::Persistent("source"));
        writer.Finish();
        return files::Read(file_);
    }

    const TestFolder folder_;
    const files::Path file_ = files::Persistent("new/archive.zip");
};

TEST_F(ZipTest, EntriesKeepTheirOrderNamesAndBytes) {
    Make();
    const ZipReader reader(file_);
    std::string names;
    for (const auto& entry : reader.Entries()) names += entry.name + (entry.folder ? "* " : " ");
    // The backslashes have become slashes, and the name of a folder ends with one.
    EXPECT_EQ(names, "assets/a.txt ../../b empty/* 水 ");
    EXPECT_EQ(reader.Find("none"), nullptr);
    const auto* text = reader.Find("assets/a.txt");
    ASSERT_TRUE(text);
    // This is the CRC-32 of the text abc.
    EXPECT_EQ(text->crc, 0x352441C2u);
    EXPECT_EQ(reader.Read(*text), "abc");
    EXPECT_THROW(files::Persistent(reader.Entries()[1].name), std::invalid_argument);

    const auto target = files::Persistent("out/large");
    reader.Extract(*reader.Find("水"), target);
    EXPECT_EQ(files::Read(target), std::string(200000, 'y'));
    EXPECT_THROW(reader.Read(*reader.Find("水"), 1000), std::runtime_error);
}

TEST_F(ZipTest, DamageIsFoundAndLeavesNoFile) {
    const auto bytes = Make();
    EXPECT_EQ(ZipReader::FromBytes(bytes).Entries().size(), 4u);
    // A zip archive has its directory at the end, so the first half has none.
    EXPECT_THROW(ZipReader::FromBytes(bytes.substr(0, bytes.size() / 2)), std::runtime_error);
    EXPECT_THROW(ZipReader::FromBytes(""), std::runtime_error);
    EXPECT_THROW(ZipReader(files::Persistent("none.zip")), std::runtime_error);

    // Whatever byte is wrong, the reader throws or gives the right bytes; nothing else may happen.
    for (size_t i = 0; i < bytes.size(); ++i) {
        auto damaged = bytes;
        damaged[i] = static_cast<char>(damaged[i] ^ 0x55);
        try {
            const auto reader = ZipReader::FromBytes(damaged);
            // The limit is above the 200000 bytes of the largest entry, yet keeps a damaged length
            // from bringing out much more.
            for (const auto& entry : reader.Entries()) reader.Read(entry, 300000);
        } catch (const std::runtime_error&) {
        }
    }
    // Level 0 stores the bytes as they are, so abc can be found and changed. The length stays the
    // same, and only the checksum gives the change away.
    auto damaged = Make(0);
    damaged[damaged.find("abc")] = 'F';
    files::Write(file_, damaged);
    const ZipReader reader(file_);
    EXPECT_THROW(reader.Extract(reader.Entries()[0], files::Persistent("target")), std::runtime_error);
    EXPECT_FALSE(files::Exists(files::Persistent("target")));
}

TEST_F(ZipTest, SomeEntriesNeedAPassword) {
    // zip_open doesn't make the folder of a new archive.
    std::filesystem::create_directories(files::Persistent());
    zip* archive = zip_open(files::Persistent("locked.zip").c_str(), ZIP_CREATE, nullptr);
    zip_file_add(archive, "a", zip_source_buffer(archive, "secret", 6, 0), 0);
    zip_file_set_encryption(archive, 0, ZIP_EM_TRAD_PKWARE, "key");
    // libzip reads the buffer and writes the file only here, so the buffer has to live until now.
    ASSERT_EQ(zip_close(archive), 0);

    // The entries can be listed without the password, but not read.
    const ZipReader reader(files::Persistent("locked.zip"), "key"), blind(files::Persistent("locked.zip"));
    EXPECT_EQ(reader.Read(reader.Entries()[0]), "secret");
    EXPECT_THROW(blind.Read(blind.Entries()[0]), std::runtime_error);
}

} // namespace
} // namespace engine
