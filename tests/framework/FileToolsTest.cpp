/*
 * Runs the zip, file and encoding helpers on real files below folder_ and compares what lies there
 * afterwards with what is expected. The file tests share one fixture: Make and Archive prepare the
 * input, the helper under test works on it, and FilesIn or Entries turns the result into a list of
 * names. Work in the background reports back only while frames run, so those tests pass through
 * WaitFor before they look at anything. The encoding tests need no files and compare texts and
 * bytes directly.
 */
#include <fstream>
#include <thread>
#include <zip.h>

#include "GameTest.h"
#include "engine/files/Zip.h"
#include "framework/base/AppRoutine.h"
#include "framework/files/EncodingTool.h"
#include "framework/files/FileTool.h"
#include "framework/files/ZipTools.h"
#include "framework/util/GeneralUtil.h"

namespace game {
namespace {

using Texts = std::vector<std::string>;

class FileToolsTest : public GameTest {
protected:
    // The name has to be relative: joining a path with an absolute one drops the folder on the
    // left.
    files::Path At(std::string_view name) const { return folder_.Path() / name; }
    /// Each holds its own name.
    void Make(const Texts& names) const {
        // With its name as content, a file still tells where it came from after it was moved or
        // copied, as when "to/sub/deep/b" reads "from/sub/deep/b".
        for (const auto& name : names) files::Write(At(name), name);
    }
    // The joined empty part ends the path in a slash, and so the names come back without one in
    // front. Given At("to") itself, TraverFilePath answers "/sub/deep/b".
    Texts FilesIn(std::string_view folder) const { return FileTool::TraverFilePath(At(folder) / "", ""); }
    // Entry names go in as they are given, which lets a test store names such as "../evil". The
    // archive is called "made" each time, so a test can't hold two of them side by side.
    files::Path Archive(const std::vector<std::pair<const char*, const char*>>& entries) const {
        ZipWriter writer(At("made"));
        for (const auto& [name, bytes] : entries) writer.Add(name, bytes);
        writer.Finish();
        return At("made");
    }
    // Sorted, because the order of the entries within an archive is not what the tests are about.
    Texts Entries(std::string_view archive) const {
        const ZipReader reader(At(archive));
        Texts names;
        for (const auto& entry : reader.Entries()) names.push_back(entry.name);
        std::ranges::sort(names);
        return names;
    }
    // Takes the flag by reference to see it change while the frames run the callbacks. It gives up
    // after 10000 rounds of at least 2 ms, about 20 seconds. A failed ASSERT leaves only this
    // helper, so the calling test goes on after it.
    void WaitFor(const bool& done) {
        for (int i = 0; i < 10000 && !done; ++i)
            player_.Frames(), std::this_thread::sleep_for(std::chrono::milliseconds(2));
        ASSERT_TRUE(done);
    }
    // Gives "none" when nothing was thrown, so a missing exception shows up as a plain difference
    // between two texts.
    static std::string ErrorOf(const Action& action) {
        try {
            action();
            return "none";
        } catch (const std::exception& error) {
            return error.what();
        }
    }
};

TEST_F(FileToolsTest, EachWayOfZippingNamesAndLeavesOutItsOwnWay) {
    Make({"art/a.txt", "art/a.txt.meta", "art/old.zipped/b", "art/sub/c.png"});
    GeneralUtil::CreateDirectory(At("art/void"));

    // Names are relative to the folder here. The .meta file, what lies in "old.zipped" and the
    // empty folder are left out.
    ZipHelper::ZipFileDirectory(At("art"), At("1"));
    EXPECT_EQ(Entries("1"), (Texts{"a.txt", "sub/c.png"}));
    // Here the names begin with the folder itself and the empty folder gets an entry of its own.
    // The one text ".meta.png" keeps out both a.txt.meta and c.png; "art/sub", which has nothing
    // else in it, gets no entry.
    Zip::ZipDerctory(At("art/"), At("2"), {}, ".meta.png", 9);
    EXPECT_EQ(Entries("2"), (Texts{"art/a.txt", "art/old.zipped/b", "art/void/"}));
    ZipHelper::ZipFile(At("art/sub/c.png"), At("3"));
    EXPECT_EQ(Entries("3"), Texts{"c.png"});
    ZipHelper::ZipFileDirectory(At("art/void"), At("4"));
    EXPECT_EQ(Entries("4"), Texts{});

    // The root occurs twice in this path. With /t as the test's folder it is "/t/x/t/x/y", and
    // taking away the root "/t/x" must leave "t/x/y". Removing each occurrence would leave just
    // "y".
    const std::string twice = At("x").string() + At("x/y").string();
    files::Write(twice, "");
    Zip::ZipFiles({twice}, At("x").native(), At("5"), 0);
    EXPECT_EQ(Entries("5"), Texts{At("x/y").relative_path()});
}

TEST_F(FileToolsTest, AMissingFileIsNamed) {
    EXPECT_EQ(ErrorOf([&] { ZipHelper::ZipFile("gone", At("1")); }), "file not exist: gone");
    EXPECT_EQ(ErrorOf([&] { Zip::ZipFile("gone", At("1"), 9); }), "The specified file gone could not be found.");
    EXPECT_TRUE(ErrorOf([] { FileTool::MD5File("gone"); }).starts_with("GetMD5HashFromFile() fail,error: "));
}

TEST_F(FileToolsTest, ExtractionGoesOnBehindAnEmptyFileAndStaysInItsFolder) {
    // The empty entry comes first, so an extraction that stopped at zero bytes would lose the
    // rest. The next two names climb out of the target: "a/../../evil2/x" goes down one level and
    // up two. The last one has a leading slash and a backslash, which must end up as the relative
    // "sub/last".
    const auto archive = Archive({{"empty", ""}, {"../evil", "x"}, {"a/../../evil2/x", "x"}, {"/sub\\last", "z"}});
    std::ifstream stream(archive, std::ios::binary);
    Zip::UnZipDirectory(stream, At("out/tree"));
    ZipHelper::UnZipBytes(files::Read(archive), At("out/bytes"), "", true);
    // The target is a prefix here, not a folder: of each entry just the last part of the name is
    // kept and appended to "my_". The climbing entries therefore do appear, as my_evil and my_x,
    // while the other two ways skip them.
    Zip::UnZipFile(archive, At("out/flat/my_"));
    EXPECT_EQ(FilesIn("out"), (Texts{"bytes/empty", "bytes/sub/last", "flat/my_empty", "flat/my_evil", "flat/my_last",
                                     "flat/my_x", "tree/empty", "tree/sub/last"}));
    EXPECT_EQ(files::Read(At("out/tree/sub/last")), "z");
}

TEST_F(FileToolsTest, AFileInTheWayIsReplacedOnlyWhenAskedFor) {
    Make({"out/a"});
    const auto archive = Archive({{"a", "new"}, {"b", "new"}});
    ZipHelper::UnZip(archive, At("out"), "", false);
    // The two contents are joined: "out/a" is the old file, left alone, and "new" is b, which is
    // still extracted after a was skipped.
    EXPECT_EQ(files::Read(At("out/a")) + files::Read(At("out/b")), "out/anew");
    ZipHelper::UnZip(archive, At("out"), "", true);
    EXPECT_EQ(files::Read(At("out/a")), "new");
}

TEST_F(FileToolsTest, OnlyTheRightPasswordOpensAnEntryAndAWrongOneHarmsNoFile) {
    Make({"out/a"});
    const auto locked = Archive({{"a", "secret"}});
    zip* archive = zip_open(locked.c_str(), 0, nullptr);
    // libzip only notes the encryption here and writes it in zip_close, so the result of closing
    // tells whether the archive is really locked.
    zip_file_set_encryption(archive, 0, ZIP_EM_TRAD_PKWARE, "key");
    ASSERT_EQ(zip_close(archive), 0);

    // Overwriting is allowed here, so the old file survives only if the target stays untouched
    // until the entry has been read with the right password.
    for (const char* wrong : {"", "other"}) EXPECT_ANY_THROW(ZipHelper::UnZip(locked, At("out"), wrong, true)) << wrong;
    EXPECT_EQ(files::Read(At("out/a")), "out/a");

    ZipHelper::UnZip(locked, At("out"), "key", true);
    ZipHelper::UnZipBytes(files::Read(locked), At("bytes"), "key", true);
    EXPECT_EQ(files::Read(At("out/a")), "secret");
    EXPECT_EQ(files::Read(At("bytes/a")), "secret");
}

TEST_F(FileToolsTest, WorkInTheBackgroundReportsOnTheMainThread) {
    Make({"art/a", "art/sub/b"});
    bool zipped = false, unzipped = false;
    ZipUtil::StartZip(At("art"), At("art.zip"), [&] { zipped = true; });
    WaitFor(zipped);

    Texts told;
    const auto mainThread = std::this_thread::get_id();
    // With two files the share done is 0.5 after the first and 1 after the second. One more call
    // with an empty name marks the end, and that is the one that sets unzipped.
    ZipUtil::StartUnZip(At("art.zip"), At("out"), false, [&](float done, const std::string& name) {
        EXPECT_EQ(std::this_thread::get_id(), mainThread);
        told.push_back(fmt::format("{} {}", done, name));
        unzipped = name.empty();
    });
    WaitFor(unzipped);
    EXPECT_EQ(told, (Texts{"0.5 art/a", "1 art/sub/b", "1 "}));
    EXPECT_EQ(files::Read(At("out/art/sub/b")), "art/sub/b");
}

TEST_F(FileToolsTest, AFailureInTheBackgroundIsToldAndIsNoSuccess) {
    Make({"broken"});
    bool failed = false;
    // The file holds the text "broken" and is no archive. Progress must not be told even once, as
    // its empty name would pass for success; the failure goes to the second callback and leaves
    // one exception in the log.
    ZipUtil::StartUnZip(At("broken"), At("out"), false, [](auto...) { ADD_FAILURE(); }, [&](auto) { failed = true; });
    WaitFor(failed);
    EXPECT_EQ(log_.Count(log::Level::Exception), 1);

    // Nothing waits for this one, so the fixture may be torn down while the extraction is still
    // running.
    ZipUtil::StartUnZip(Archive({{"a", "a"}}), At("out"), false); // the engine ends under it
}

TEST_F(FileToolsTest, MovingTakesTheFilesAndCopiesTheFolders) {
    Make({"from/a", "from/sub/deep/b", "to/sub/deep/b"});
    // The file directly in "from" is gone afterwards, the one in its subfolder remains there and
    // also replaces its namesake in the target.
    FileTool::MoveDirectoryFile(At("from"), At("to"));
    EXPECT_EQ(FilesIn(""), (Texts{"from/sub/deep/b", "to/a", "to/sub/deep/b"}));
    EXPECT_EQ(files::Read(At("to/sub/deep/b")), "from/sub/deep/b");

    // The target lies inside the source. The copy must hold just what was there before it began;
    // one that met its own output again would nest deeper and deeper.
    FileTool::CopyDirectory(At("from/"), At("from/sub"));
    EXPECT_EQ(FilesIn("from"), (Texts{"sub/deep/b", "sub/from/sub/deep/b"}));
    EXPECT_EQ(FileTool::TraverFilePath(At("to"), "b"), Texts{"/sub/deep/b"});
    EXPECT_EQ(FileTool::GetRootPathFilePath(At("to"), "sub"), At("to/sub"));
    // Only the folder's direct children are looked at; "deep" lies one level further down and
    // gives an empty path.
    EXPECT_EQ(FileTool::GetRootPathFilePath(At("to"), "deep"), "");
}

TEST_F(FileToolsTest, AFileMadeOverTwoFramesHasItsDigestInSmallLetters) {
    StartAppRoutine(FileTool::CreatFile(At("new/a"), "abc"));
    // The routine runs up to its first pause at once, when the file has no content yet; the text
    // follows in the next frame.
    EXPECT_EQ(files::Length(At("new/a")), 0);
    player_.Frames();
    EXPECT_TRUE(FileTool::CompareDownFileMD5(At("new/a"), "900150983cd24fb0d6963f7d28e17f72"));
}

TEST_F(FileToolsTest, LinesAreWrittenAndOnlyTheFilesOfAFolderDeleted) {
    // The byte order mark before "one" must not reach the text that is read back, and each call
    // adds its own line end.
    for (const char* line : {"\xEF\xBB\xBFone", "two"})
        GeneralUtil::Write(At("log/a"), line, files::Writer::Start::AtEnd);
    EXPECT_EQ(GeneralUtil::ReadText(At("log/a")), "one\ntwo\n");

    Make({"log/b", "log/sub/c"});
    // The second argument picks the one file to delete and is compared without regard to case, so
    // "LOG/B" removes log/b and leaves log/a.
    GeneralUtil::DeleteFiles(At("log"), At("LOG/B").native());
    EXPECT_EQ(FilesIn("log"), (Texts{"a", "sub/c"}));
    GeneralUtil::DeleteFiles(At("log"));
    GeneralUtil::DeleteFiles(At("missing"));
    EXPECT_EQ(FilesIn("log"), Texts{"sub/c"});
}

using EncodingToolTest = GameTest;

TEST_F(EncodingToolTest, DesIsThatOfTheStandard) {
    using namespace EncodingTool;
    // The example for chained blocks of FIPS 81; the fourth block is the padding.
    constexpr auto kKey = "\x01\x23\x45\x67\x89\xab\xcd\xef", kVector = "\x12\x34\x56\x78\x90\xab\xcd\xef";
    // The text has 24 bytes, three full blocks of 8, so the padding adds a whole fourth one. In
    // Base64 the first 24 bytes take 32 characters and all 32 bytes take 44.
    const auto secret = EncryptDES("Now is the time for all ", kVector, kKey);
    EXPECT_EQ(secret.substr(0, 32), "5clG4rzb4gaF5CWMuVugF9v5xSlmpHM9");
    EXPECT_EQ(secret.size(), 44u);
    EXPECT_EQ(DecryptDES(secret, kVector, kKey), "Now is the time for all ");
    EXPECT_ANY_THROW(DecryptDES(secret, kVector, "otherkey"));
    EXPECT_ANY_THROW(DecryptDES("no base64!", kVector, kKey));
}

TEST_F(EncodingToolTest, ThereIsNoKeyUntilOneIsSet) {
    using namespace EncodingTool;
    // Has to come before SetEncryptCode, since it relies on no code having been set.
    EXPECT_ANY_THROW(GUIDEncryptString("text"));
    EXPECT_EQ(GUIDEncryptString(""), "");
    // The first 8 characters are the vector, the ninth is skipped, the next 8 are the key and the
    // rest is not used.
    SetEncryptCode("vector78xthekey78ignored");
    EXPECT_EQ(GUIDEncryptString("text"), EncryptDES("text", "vector78", "thekey78"));
    for (const auto& text : {std::string(), std::string(100, 'x'), std::string("卡牌")})
        EXPECT_EQ(GUIDDecncryptString(GUIDEncryptString(text)), text);
}

TEST_F(EncodingToolTest, TextsAndNumbersBecomeBytesAndComeBack) {
    using namespace EncodingTool;
    auto bytes = EncoderData("abc", "\1\2");
    // The bytes are combined by exclusive or with the key, which repeats: 0x61^1 and 0x62^2 both
    // give 0x60, the backquote, and 0x63^1 gives 0x62, "b". Doing it again restores the text.
    EXPECT_EQ(bytes, "``b");
    EXPECT_EQ(ReEncoderData(bytes, "\1\2"), "abc");
    EXPECT_EQ(EncoderData("abc", ""), "abc");
    // Four bytes, lowest first. GetInt reads just the first four and refuses fewer.
    EXPECT_EQ(GetByteData(-2), "\xFE\xFF\xFF\xFF");
    EXPECT_EQ(GetInt("\xFE\xFF\xFF\xFF more"), -2);
    EXPECT_ANY_THROW(GetInt("abc"));
    // Characters beyond ASCII come first, then those within. The emoji counts twice, as its two
    // UTF-16 units, so 1 + 2 = 3.
    EXPECT_EQ(getZhAndEnCharNum("ab中😀"), (std::array{3, 2}));
    EXPECT_EQ(changeStr2Unicode("a 中"), "a%20%E4%B8%AD");
}

} // namespace
} // namespace game
