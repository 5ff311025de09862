/*
 * Starts a client again and again on one device and checks what each start downloads and which
 * version it reaches. The fixture packages 1.0.0 and hosts 1.0.2; a test then changes the package,
 * the host, the device or the answers, and Launch tells in one string what the player saw. The
 * later suite repeats whole updates in four ways, and interrupts them at one step after another by
 * a kill, a full disk or a bad answer. Each time a following start has to finish the work.
 */
#include <atomic>

#include "framework/files/CustomFileStream.h"
#include "framework/files/IOUtil.h"
#include "startup/update/ResZipFetcher.h"
#include "startup/update/UpdateTest.h"

namespace game {
namespace {

using server::WebReply;
using server::WebRequest;

/// The sizes are powers of two, so their sum tells which files a download is about.
class ResourceUpdateTest : public UpdateTest {
protected:
    // The first update asks for changed, the tree and more, 2 + 4 + 8 = 14 bytes. The package
    // gives kept, and void adds 0, so only the check at the end of Launch notices if it is absent.
    ResourceUpdateTest() {
        Package(Edition("1.0.0", base_));
        Host("1.0.2", all_);
    }

    std::string PathOf(const std::string& name) const { return "/1.0.2/Assets/" + StoredName(name, all_.at(name)); }
    files::Path OnDevice(const std::string& name) const {
        return files::Persistent("Assets/" + StoredName(name, all_.at(name)));
    }

    // The new changed and the new tree have the same sizes as the old ones, so a comparison of
    // sizes alone would miss both.
    const Resources base_{{"kept", "k"}, {"changed", "cc"}, {"a tree.xml", "old."}};
    const Resources all_{{"kept", "k"}, {"changed", "CC"}, {"a tree.xml", "new."}, {"more", "mmmmmmmm"}, {"void", ""}};
};

TEST_F(ResourceUpdateTest, OnlyWhatThePackageLacksIsDownloadedAndOnlyOnce) {
    EXPECT_EQ(Launch(), "asked for 14, reached 1.0.2");
    const auto updated = Device();
    EXPECT_EQ(updated.at("Assets/filelist.DA"), Edition("1.0.2", all_).at("filelist.DA"));
    EXPECT_EQ(updated.at("Assets/filelist.DABU"), updated.at("Assets/filelist.DA"));

    // The callback runs at each step that changes the folder and returns whether the step may go
    // on. This one allows it but fails the test, so a start with nothing to do must leave the disk
    // alone.
    const DiskWatch watch(files::Persistent(), [] { return ADD_FAILURE() << "something is written", true; });
    EXPECT_EQ(Launch(), "reached 1.0.2");
}

// The new package holds only changed, with new bytes. The others are still on the device from the
// first start, which leaves the 16 bytes of last.
TEST_F(ResourceUpdateTest, ANewPackageIsUnpackedAndWhatWasDownloadedBeforeStillCounts) {
    Launch();
    auto next = all_;
    next["changed"] = "c3";
    next["last"] = std::string(16, 'l');
    Package(Edition("1.1.0", {{"changed", "c3"}}));
    Host("1.1.1", next);
    EXPECT_EQ(Launch(), "asked for 16, reached 1.1.1");
}

TEST_F(ResourceUpdateTest, AClientNeverGoesBack) {
    Launch();
    // The host now offers less than the device has. The version reached is the device's own, which
    // Launch can still check because Host keeps the resources of earlier versions.
    Host("1.0.1", base_);
    EXPECT_EQ(Launch(), "reached 1.0.2");
}

TEST_F(ResourceUpdateTest, FilesThatWereLostOrCutComeBackThoughTheVersionStays) {
    Launch();
    std::filesystem::remove(OnDevice("changed"));
    files::Write(OnDevice("more"), "mm");
    // The lost file has 2 bytes and the cut one is fetched whole, 8 and not the missing 6, which
    // makes 10.
    EXPECT_EQ(Launch(), "asked for 10, reached 1.0.2");
}

TEST_F(ResourceUpdateTest, ADownloadEndsAtItsListedSize) {
    // The list says 8 bytes and the answer has 1 MiB. Its status is a plain 200, so only the
    // length gives it away.
    server_.Web().Tamper(PathOf("more"), {.body = std::string(1 << 20, 'm')});
    EXPECT_EQ(Launch(), "asked for 14, file failed with 200, gave up");
    EXPECT_TRUE(Logged("the answer is too long"));
}

TEST_F(ResourceUpdateTest, AFileWithAnotherDigestThanListedIsFetchedOnceMoreAndKept) {
    auto list = files::Read(hosted_ / "1.0.2/Assets/filelist.DA");
    CustomFileStream::Decrypt(list);
    // Only the digest column may change. The stored name contains the digest too, and if it
    // changed as well, PathOf would count no requests.
    list = Replaced(list, IOUtil::Md5FromString("mmmmmmmm") + "\t", IOUtil::Md5FromString("something else") + "\t");
    files::Write(hosted_ / "1.0.2/Assets/filelist.DA", CustomFileStream::Encrypt(list));
    EXPECT_EQ(Launch(), "asked for 14, reached 1.0.2");
    // The second answer has the same bytes as the first, and the file is then kept despite the
    // list. The next start doesn't ask for it again.
    EXPECT_EQ(Requests(PathOf("more")), 2);
    EXPECT_EQ(Requests(PathOf("changed")), 1);
    EXPECT_EQ(Launch(), "reached 1.0.2");
}

TEST_F(ResourceUpdateTest, AnArchiveThatDoesNotFitMakesRoomForTheFiles) {
    HostArchive(Edition("1.0.2", all_));
    const auto part = ResZipFetcher::PartPath(0);
    // Steps are refused for as long as the part file exists, as on a full disk. The single files
    // can only arrive after the part has been deleted.
    const DiskWatch watch(files::Persistent(), [&] { return !files::Exists(part); });
    EXPECT_EQ(Launch(), "asked for 14, reached 1.0.2");
    EXPECT_FALSE(files::Exists(part));
}

TEST_F(ResourceUpdateTest, DamagedListsOnTheDeviceCostNoDownload) {
    Launch();
    // Both copies are spoiled, so neither can stand in for the other and the start falls back on
    // the package's list. The files changed and more are found again, since their stored names
    // contain their digests; the tree has one name for old and new bytes and costs its 4 bytes.
    for (const char* list : {"Assets/filelist.DA", "Assets/filelist.DABU"}) files::Write(files::Persistent(list), "?");
    // The package has brought its own tree back.
    EXPECT_EQ(Launch(), "asked for 4, reached 1.0.2");
    EXPECT_TRUE(Logged("LocalParser_backUp is old error one!"));
}

TEST_F(ResourceUpdateTest, WhatThePackageCannotGiveComesFromTheHost) {
    std::filesystem::remove(files::Packaged("Assets/" + StoredName("kept", "k")));
    // The missing kept adds its 1 byte to the usual 14.
    EXPECT_EQ(Launch(), "asked for 15, reached 1.0.2");

    WriteDisk(files::Persistent(), {});
    // With an empty device and an unreadable list in the package nothing counts as present: 1 + 2
    // + 4 + 8 = 15.
    Package({{"filelist.DA", "?"}});
    EXPECT_EQ(Launch(), "asked for 15, reached 1.0.2");
}

TEST_F(ResourceUpdateTest, APackageForNewcomersIsCompletedByTheFirstUpdate) {
    // The package has two lists: this one names only kept, which is really there, and the full one
    // names files that the package doesn't contain. Those must still be downloaded, not taken as
    // present.
    auto package = Edition("1.0.2", {{"kept", "k"}}, "ncfilelist.DA");
    package["filelist.DA"] = Edition("1.0.2", all_).at("filelist.DA");
    Package(package);
    EXPECT_EQ(Launch(), "asked for 14, reached 1.0.2");
    EXPECT_EQ(Launch(), "reached 1.0.2");

    // Launch has ended its engine, so a new one is needed before the lists are asked.
    Restart();
    FileListUtil::InitNewComer(true, "1.0.2");
    EXPECT_FALSE(FileListUtil::CheckNeedCheckNewComerUpdate("1.0.2"));
}

TEST_F(ResourceUpdateTest, BesideTheMiniGameAllGoesToTheTemporaryFolderUntilTheNextStart) {
    miniGame_ = true;
    EXPECT_EQ(Launch(), "asked for 14, reached 1.0.2");
    // The tree keeps one path through all versions, so its old bytes show that nothing was
    // replaced under the running game.
    EXPECT_EQ(Device().at("Assets/a tree.xml"), "old.");
    EXPECT_TRUE(Device().contains("AssetsTemp/filelist.DA"));

    EXPECT_EQ(Launch(), "reached 1.0.2");
    EXPECT_FALSE(std::filesystem::exists(files::Persistent("AssetsTemp")));
}

TEST_F(ResourceUpdateTest, AWrongListEndsTheGameAndAMissingOneCanBeAskedForAgain) {
    // This list is well formed and has the right version, but its entry leads out of the resource
    // folder.
    std::string escaping = "1\t1.0.2\ttrue\nA\t1\ta\t../net\n";
    const std::pair<WebReply, const char*> cases[] = {
        {{.body = "<html>Welcome to the hotel</html>"}, "list failed with -1"},
        {{.body = CustomFileStream::Encrypt(escaping)}, "list failed with -1"},
        {{.body = Edition("1.0.1", all_).at("filelist.DA")}, "list failed with -2"},
        {{.status = 503}, "list failed with -2"}, // the local list stands in, and is too old
    };
    // Trying again lifts the tampering. The cases below give up all the same, because ShowFailure
    // consults this only when it is handed a retry.
    retries_ = [this] { return server_.Web().Tamper({}), true; };
    for (const auto& [reply, seen] : cases) {
        WriteDisk(files::Persistent(), {});
        server_.Web().Tamper("/1.0.2/Assets/filelist.DA", reply);
        EXPECT_EQ(Launch(), fmt::format("{}, gave up", seen));
    }

    WriteDisk(files::Persistent(), {});
    // Without a packaged list nothing can stand in for the hosted one, so the 503 itself is shown
    // and a retry is offered.
    Package({});
    server_.Web().Tamper("/1.0.2/Assets/filelist.DA", {.status = 503});
    EXPECT_EQ(Launch(), "list failed with 503, asked for 15, reached 1.0.2");

    // The device has its list by now, so a host that cannot be reached doesn't stop the start.
    server_.Stop();
    EXPECT_EQ(Launch(), "reached 1.0.2");
}

TEST_F(ResourceUpdateTest, ThePlayerIsAskedAtTheEleventhFailureInARowAndAtEachAfterIt) {
    for (const auto& [failures, seen] : {std::pair{10, ""}, {12, "file failed with 503, file failed with 503, "}}) {
        WriteDisk(files::Persistent(), {});
        // In the first round changed and more fail ten times each, and even twenty failures in sum
        // bring no question. In the second, changed fails twelve times: the 11th and the 12th are
        // shown, and the 13th try succeeds.
        std::atomic<int> first = failures, second = 10;
        server_.Web().Tamper([&](const WebRequest& request, WebReply& reply) {
            if (request.path == PathOf("changed") && first-- > 0) reply.status = 503;
            if (request.path == PathOf("more") && second-- > 0) reply.status = 503;
        });
        retries_ = [] { return true; };
        EXPECT_EQ(Launch(), fmt::format("asked for 14, {}reached 1.0.2", seen));
    }
}

// --- Whatever happens ------------------------------------------------------------------------------------------------

enum class Way { FileByFile, BesideTheMiniGame, Archive, SecondArchive };

// Runs each test in all four ways. The constructor brings device and host to the point just before
// the update to 1.0.2, and before_ keeps that disk so that the loops can return to it.
class ReliabilityTest : public ResourceUpdateTest, public testing::WithParamInterface<Way> {
protected:
    ReliabilityTest() {
        // This way begins with a device that an earlier archive has already brought to 1.0.1.
        if (GetParam() == Way::SecondArchive) {
            Host("1.0.1", base_);
            HostArchive(Edition("1.0.1", base_));
            Launch();
            Host("1.0.2", all_);
        }
        // Relies on the order of the enumerators: both archive ways come last.
        if (GetParam() >= Way::Archive) HostArchive(Edition("1.0.2", all_));
        miniGame_ = GetParam() == Way::BesideTheMiniGame;
        before_ = Device();
    }

    /// Starts until nothing is left to do, and gives what is on the device then.
    Disk Settle() {
        EXPECT_TRUE(Launch().ends_with("reached 1.0.2"));
        // Beside the mini game the files wait in the temporary folder, and it takes one more start
        // to move them into place.
        if (miniGame_) {
            EXPECT_EQ(Launch(), "reached 1.0.2");
        }
        return Device();
    }

    Disk before_;
};

TEST_P(ReliabilityTest, KilledAtAnyStepTheNextStartGoesOnFromThere) {
    // A kill leaves what is on the disk at its moment.
    std::set<Disk> cuts;
    Disk whole;
    {
        // Keeps the disk as it is at each step; equal states fall together in the set.
        const DiskWatch watch(files::Persistent(), [&] { return cuts.insert(Device()), true; });
        whole = Settle();
    }
    // Without enough different states the loop below would prove little.
    ASSERT_GT(cuts.size(), 20u);

    for (const auto& cut : cuts) {
        SCOPED_TRACE(testing::PrintToString(cut));
        WriteDisk(files::Persistent(), cut);
        // The changed file may come alone or within the archive, so both kinds of request count.
        const auto downloads = [this] { return Requests(PathOf("changed")) + Requests("res.zip"); };
        const int earlier = downloads();
        ASSERT_EQ(Settle(), whole);

        // If the file was already in place at the kill, neither it nor the archive may be
        // requested again.
        const auto stored = StoredName("changed", "CC");
        if (cut.contains("Assets/" + stored) || cut.contains("AssetsTemp/" + stored)) {
            EXPECT_EQ(downloads(), earlier);
        }
    }
}

TEST_P(ReliabilityTest, WithTheDiskFullAtAnyStepNoHalfFileIsPlayedWithAndTheNextStartGoesOn) {
    // The number of steps that succeed before the disk is full. With 3, the fourth step and those
    // after it are refused. The loop ends at the first number that is enough for the whole start.
    for (int room = 0;; ++room) {
        SCOPED_TRACE(room);
        WriteDisk(files::Persistent(), before_);
        int steps = 0;
        {
            const DiskWatch watch(files::Persistent(), [&] { return ++steps <= room; });
            // The outcome is left open here, but if a version is reached, OnUpdateEnd still
            // compares its files.
            Launch();
        }
        if (steps <= room) break;
        Settle();
        ASSERT_EQ(Launch(), "reached 1.0.2");
    }
}

TEST_P(ReliabilityTest, NoWrongOrBrokenAnswerIsTakenAndTheNextStartGoesOn) {
    const std::function<void(WebReply&)> faults[] = {
        [](WebReply& reply) { reply = {.body = "<html>Welcome to the hotel</html>"}; },
        // Damage differs from time to time; the same bytes twice would be the file of the host.
        [damages = std::make_shared<std::atomic<char>>()](WebReply& reply) {
            // The counter's lowest bit makes the flipped value alternate between 2 and 1. It is
            // never 0, so the byte always changes, and two damaged answers in a row for one file
            // differ.
            reply.body[reply.body.size() / 2] ^= static_cast<char>(1 + (++*damages & 1));
        },
        [](WebReply& reply) { reply.body.clear(); },
        [](WebReply& reply) { reply.cutAfter = reply.body.size() / 2; },
        [](WebReply& reply) { reply = {.status = 503}; },
    };
    for (const auto& fault : faults) {
        // The number of answers that arrive intact before the fault sets in; from then on each
        // answer with a body gets it.
        for (int good = 0;; ++good) {
            SCOPED_TRACE(fmt::format("fault {} after {} answers", &fault - faults, good));
            WriteDisk(files::Persistent(), before_);
            std::atomic<int> answers = 0;
            server_.Web().Tamper([&](const WebRequest&, WebReply& reply) {
                // Empty bodies are passed over: they have no middle byte to damage, and clearing
                // or cutting them would change nothing.
                if (!reply.body.empty() && ++answers > good) fault(reply);
            });
            Launch();
            // The host must answer properly again for Settle, and the handler refers to a counter
            // that ends with this round.
            server_.Web().Tamper({});
            if (answers <= good) break;
            Settle();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Update, ReliabilityTest,
                         testing::Values(Way::FileByFile, Way::BesideTheMiniGame, Way::Archive, Way::SecondArchive));

} // namespace
} // namespace game
