/*
 * Fetches a resource archive from a test server into a cache and unpacks it into the asset folder,
 * with failures put in at chosen moments. The tests judge by the unpacked files, the number of
 * requests the server saw and the log. Restart stands between two fetches where only what is on
 * the disk may carry over. The last tests run a whole launch, in which the archive and the
 * ordinary update have to agree.
 */
#include "startup/update/ResZipFetcher.h"
#include "startup/update/UpdateTest.h"

namespace game {
namespace {

using server::WebReply;
using server::WebRequest;

constexpr std::int64_t kMiB = 1 << 20;

class ResZipFetcherTest : public UpdateTest {
protected:
    ResZipFetcherTest() { Restart(); }

    static ResZipFetcher& Fetcher() { return ResZipFetcher::Instance(); }
    static Disk Unpacked() { return ReadDisk(files::Persistent("Assets")); }

    /// With the headers of an archive around it, just too large for one part.
    static std::string Large(char filling) { return std::string(16 * kMiB, filling); }
    /// Leaves the first of two parts in the cache.
    void FailAtTheSecondPart() {
        // Only requests for a range that doesn't begin at byte 0 are refused. The first part of 16
        // MiB comes through, the second never does.
        server_.Web().Tamper([](const WebRequest& request, WebReply& reply) {
            if (!request.range.empty() && !request.range.starts_with("bytes=0-")) reply = {.status = 503};
        });
        EXPECT_FALSE(Fetch());
        EXPECT_EQ(Fetcher().DoneBytes(), 16 * kMiB);
        server_.Web().Tamper({});
        Restart();
    }
};

TEST_F(ResZipFetcherTest, TheArchiveIsUnpackedOnceAndAgainWhenItsFilesAreGone) {
    const auto edition = Edition("1.0.2", {{"a", "1"}, {"b", "22"}});
    HostArchive(edition);
    ASSERT_TRUE(Fetch()) << log_.Text();
    EXPECT_EQ(Unpacked(), edition);
    EXPECT_EQ(Fetcher().Stage(), "ready");
    EXPECT_EQ(Fetcher().ResultZipPath(), files::Persistent("vetk-res-cache/res.zip"));
    EXPECT_TRUE(QuellonResMarker::Read()->ends_with(":3"));

    Restart();
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Requests("res.lst"), 1);

    // This empties the folder except for its file list. The list alone must not pass for a
    // finished unpacking, and the files come from the cached archive without a second download.
    WriteDisk(files::Persistent("Assets"), {{"filelist.DA", edition.at("filelist.DA")}});
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Unpacked(), edition);
    EXPECT_EQ(Requests("res.zip"), 1);
}

TEST_F(ResZipFetcherTest, PartsHaveBetweenTwoAndSixteenMebibytes) {
    // The count is rounded up: 20 MiB need two parts of 16, and 300 / 16 = 18.75 makes 19. For 100
    // MiB there are eight equal parts of 12.5 MiB, and the smallest archive still gets a part size
    // of 2 MiB.
    for (const auto& [size, parts, partSize] :
         {std::tuple{1, 1, 2 * kMiB}, {20, 2, 16 * kMiB}, {100, 8, 13107200}, {300, 19, 16 * kMiB}}) {
        std::int64_t found = 0;
        EXPECT_EQ(Fetcher().DecideParts(size * kMiB, found), parts) << size;
        EXPECT_EQ(found, partSize) << size;
    }
}

TEST_F(ResZipFetcherTest, APartGetsNineTriesAndTheNextFetchAsksOnlyForWhatIsMissing) {
    HostArchive({{"large", Large('a')}});
    FailAtTheSecondPart();
    // One request for the first part and nine for the second. The next fetch adds a single one, as
    // the first part is taken from the cache.
    EXPECT_EQ(Requests("res.zip"), 1 + 9);

    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Requests("res.zip"), 1 + 9 + 1);
    EXPECT_TRUE(Unpacked().at("large") == Large('a'));
}

TEST_F(ResZipFetcherTest, PartsOfAnotherArchiveAreNotResumed) {
    HostArchive({{"large", Large('a')}});
    FailAtTheSecondPart();
    // The new archive has the same size and parts as the old one, so only its content tells them
    // apart. Mixing them would leave some of the old letters in the file.
    HostArchive({{"large", Large('b')}});
    EXPECT_TRUE(Fetch());
    EXPECT_TRUE(Unpacked().at("large") == Large('b'));
}

TEST_F(ResZipFetcherTest, AnOldListOfChecksumsIsLoggedAndCostsNothing) {
    const auto edition = Edition("1.0.2", {{"tree.xml", "1"}});
    HostArchive(edition);
    files::Write(ArchiveFolder() / "res.lst", "tree.xml\t1234\n");
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Unpacked(), edition);
    EXPECT_TRUE(Logged("res.lst has another checksum for tree.xml"));
}

TEST_F(ResZipFetcherTest, AnArchiveThatCannotBeUnpackedIsKeptUnlessItFillsTheDisk) {
    HostArchive({{"in the way", "1"}});
    const auto obstacle = files::Persistent("Assets/in the way");
    // A folder now stands where the file has to go, so unpacking fails although the download was
    // good. The archive stays cached, and the second attempt makes no new request.
    files::Write(obstacle / "file", "");
    EXPECT_FALSE(Fetch());
    EXPECT_FALSE(Fetch());
    EXPECT_EQ(Fetcher().Stage(), "failed");
    EXPECT_EQ(Requests("res.zip"), 1);

    std::filesystem::remove_all(obstacle);
    {
        // Writes to the asset folder now fail as on a full disk. The archive is then deleted to
        // give its space back, and the next fetch, after the watch has ended, has to load it
        // again.
        const DiskWatch watch(files::Persistent("Assets"), [] { return false; });
        EXPECT_FALSE(Fetch());
    }
    EXPECT_FALSE(files::Exists(files::Persistent("vetk-res-cache/res.zip")));
    EXPECT_TRUE(Fetch());
}

TEST_F(ResZipFetcherTest, NoEntryLeavesTheAssetFolder) {
    // Entries that climb out or start at the root are skipped, and so is any name with two dots in
    // a row, such as a..b. A backslash counts as a separator, so the last entry lands in the
    // folder sub.
    HostArchive({{"../net", "x"}, {"..\\net", "x"}, {"/net", "x"}, {"a..b", "x"}, {"sub\\filelist.DA", "kept"}});
    EXPECT_TRUE(Fetch());
    EXPECT_EQ(Unpacked(), (Disk{{"sub/filelist.DA", "kept"}}));

    // The entry's name looks harmless, but the link would carry it out of the asset folder. Here
    // the fetch fails as a whole.
    std::filesystem::create_directory_symlink(files::Persistent(), files::Persistent("Assets/link"));
    HostArchive({{"link/net", "x"}});
    EXPECT_FALSE(Fetch());
    EXPECT_FALSE(files::Exists(files::Persistent("net")));
}

TEST_F(ResZipFetcherTest, ThePackageMayNameAnotherFolderButNoUnsafeOne) {
    HostArchive({{"a", "1"}});
    std::filesystem::rename(ArchiveFolder(), hosted_ / "elsewhere");
    EXPECT_FALSE(Fetch());

    Package({{"vetk-res-cdn.txt", "http://resources.invalid/elsewhere"}});
    EXPECT_FALSE(Fetch());
    EXPECT_TRUE(Logged("http://resources.invalid/elsewhere is not https"));

    // The line break at the end of the address has to be trimmed, or the folder would not be
    // found.
    Package({{"vetk-res-cdn.txt", server_.Web().Url("/elsewhere\r\n")}});
    EXPECT_TRUE(Fetch());
}

TEST_F(ResZipFetcherTest, ASecondFetchLeavesTheFirstAlone) {
    HostArchive({{"a", "1"}});
    const Arrival<bool> first, second;
    ResZipHost::Instance().StartRoutine(Fetcher().Fetch(first));
    ResZipHost::Instance().StartRoutine(Fetcher().Fetch(second));
    Until([&] { return static_cast<bool>(first); });
    EXPECT_TRUE(*first);
    // The second fetch ends without an answer, so its result stays empty instead of being false.
    EXPECT_FALSE(second);
}

TEST_F(ResZipFetcherTest, WhatAnEarlierUpdateLeftInTheTemporaryFolderDoesNotReplaceItsFiles) {
    // The leftover has the same name as a file of the archive. A launch that moved it into place
    // would bring back the old content.
    files::Write(files::Persistent("AssetsTemp/tree.xml"), "old");
    const Resources all{{"tree.xml", "new"}};
    Host("1.0.2", all);
    HostArchive(Edition("1.0.2", all));
    EXPECT_EQ(Launch(), "reached 1.0.2");
    EXPECT_EQ(Unpacked().at("tree.xml"), "new");
}

TEST_F(ResZipFetcherTest, FilesLostAfterTheArchiveComeFromThePackageWhereItHasTheSame) {
    const Resources all{{"base", "b"}, {"more", "mm"}, {"rest", "rrrr"}, {"tree.xml", "new tree"}};
    Package(Edition("1.0.0", {{"base", "b"}, {"tree.xml", "old tree"}}));
    Host("1.0.2", all);
    HostArchive(Edition("1.0.2", all));
    EXPECT_EQ(Launch(), "reached 1.0.2");

    for (const char* name : {"base", "tree.xml"})
        std::filesystem::remove(files::Persistent("Assets/" + StoredName(name, all.at(name))));
    // Only "new tree" is downloaded, 8 bytes, because the package has another content under that
    // name. The file base is the same there and costs no traffic.
    EXPECT_EQ(Launch(), "asked for 8, reached 1.0.2");
    EXPECT_EQ(Launch(), "reached 1.0.2");
}

} // namespace
} // namespace game
