/*
 * Puts JSON text, number and date conversion, a TCP client, saved tokens, greying and an opening
 * and closing circle through their edge cases. The loader fixture writes each text to a file and
 * reads it back as records, so a test compares plain text with typed fields and with the log. The
 * network fixture points the shared client at a real acceptor in the same process; callbacks
 * collect replies while the test runs frames until enough have come. Log checks compare the whole
 * text, so an extra warning fails them as surely as a missing one.
 */
#include <asio.hpp>
#include <thread>

#include "GameTest.h"
#include "engine/device/Device.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/Figure.h"
#include "engine/ui/Image.h"
#include "framework/legacy/ConfigRecords.h"
#include "framework/legacy/Controlers.h"
#include "framework/legacy/DataLoader.h"
#include "framework/legacy/GlobleDefine.h"
#include "framework/legacy/NetworkTcp.h"
#include "framework/legacy/UtilityTools.h"
#include "framework/objects/OutText.h"

namespace game::Tarnex {
namespace {

using Config::QualityConfigbase;
using Config::SkillConfigbase;

// Starts at 1, so a value-initialised Side is neither Left nor Right and an unfilled field cannot
// pass for a real one.
enum class Side { Left = 1, Right = 2 };
// Pairs the words a file may use with their values. "Right" is read through this table, and a word
// that is missing here, such as "Up", makes the conversion throw.
auto EnumNames(Side) { return std::array{std::pair{"Left", Side::Left}, std::pair{"Right", Side::Right}}; }

struct Team {
    Side side{};
    QualityConfigbase best;
    std::vector<QualityConfigbase> others;
    // Left out of Members on purpose: the file offers 1 for it and the test expects the 7 to
    // survive.
    int unnamed = 7;
    // Gives the visitor each field with its key in the file; a field that is not passed here is
    // out of the loader's reach.
    void Members(auto&& member) { member("Side", side), member("Best", best), member("Others", others); }
};

class DataLoaderTest : public GameTest {
protected:
    template <class T>
    auto Load(std::string_view text) {
        // The file name is fixed, so a second Load in a test replaces the text of the first.
        files::Write(files::Persistent("a.json"), text);
        return loader_.LoadFromFile<T>(files::Persistent("a.json"));
    }

    DataHandler::DataLoaderContext loader_{std::make_shared<DataHandler::DataLoaderJson>()};
};

TEST_F(DataLoaderTest, ValuesGoByTheirTextAndAWrongOneCostsOnlyItself) {
    // Mixes types on purpose: a number as text, text as a number, a fraction for an int, and null
    // both as a field and inside a list, where it counts as 0.
    const auto skills = Load<SkillConfigbase>(R"([
        {"ID": "5", "Name": 12, "IsAoe": "TRUE", "SkillP": 0.5, "Buff": [1, null, "3"], "Effect": "", "CD": null},
        {"ID": 1.5, "AP": 9}])");
    ASSERT_TRUE(skills && skills->size() == 2);
    const auto& skill = skills->front();
    EXPECT_EQ(std::tie(skill.ID, skill.Name, skill.IsAoe, skill.SkillP), std::tuple(5, "12", true, 0.5f));
    EXPECT_EQ(skill.Buff, (std::vector{1, 0, 3}));
    EXPECT_TRUE(skill.Effect.empty());
    // The rejected 1.5 leaves ID at 0 while AP is still read, so the sum is 0 + 9.
    EXPECT_EQ(skills->back().ID + skills->back().AP, 9);
    // A single warning for the whole file: neither the nulls nor the empty Effect may log
    // anything.
    EXPECT_EQ(TakeLog(), "warning: 数据 '1.5' 格式转换异常，其类型应为 'int'\n");
}

TEST_F(DataLoaderTest, RecordsNestAndWhatIsNotNamedIsNotFilled) {
    const auto team = Load<Team>(R"([{"Side": "Right", "Best": {"ID": 4}, "Others": [{"Name": "a"}], "unnamed": 1}])");
    ASSERT_TRUE(team);
    const auto& [side, best, others, unnamed] = team->at(0);
    EXPECT_EQ(std::tie(side, best.ID, others.at(0).Name, unnamed), std::tuple(Side::Right, 4, "a", 7));
}

TEST_F(DataLoaderTest, EscapesOfAFileAreResolved) {
    // In order: an unknown escape gives the bare character; a file that was escaped as a whole is
    // resolved twice, so \\t becomes \t and then a tab; a surrogate pair makes one character;
    // escaped quotes inside a normal file do not end the string.
    for (const auto& [file, name] : {std::pair{R"([{"Name": "a\n\u4e2d\."}])", "a\n中."},
                                     {R"([\n{\"Name\": \"a\\tb\"}])", "a\tb"},
                                     {R"([{"Name": "\ud83d\ude00\*"}])", "😀*"},
                                     {R"([{"Name": "say \"hi\""}])", "say \"hi\""}})
        EXPECT_EQ(Load<QualityConfigbase>(file).value().at(0).Name, name);
}

TEST_F(DataLoaderTest, WhatIsNoListOfSuchRecordsGivesNone) {
    // Covers empty text, an object instead of a list, broken JSON, a cut escape, 3000000000, which
    // exceeds a 32-bit int, and a number where a list belongs. One such value costs the whole
    // result, unlike the 1.5 above.
    for (const char* text : {"", R"({"ID": 1})", "[{", "[\\u", R"([{"ID": 3000000000}])", R"([{"Buff": 1}])"})
        EXPECT_FALSE(Load<SkillConfigbase>(text)) << text;
    EXPECT_FALSE(loader_.LoadFromFile<Team>("missing"));
    EXPECT_FALSE(loader_.LoadFromMemory<Team>("{}"));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(DataLoaderTest, AWrongFormGivesNoneButAWrongSizeOrNameThrows) {
    using MiscUtil::GetValue;
    EXPECT_EQ(GetValue<Side>("2"), Side::Right);
    EXPECT_EQ(GetValue<Date>("2024-02-29 15:04:05"), (Date{2024, 2, 29, 15, 4, 5}));
    // Each operand has to be empty for the next to run, so the four warnings counted below also
    // prove that all four conversions were tried. 2023 is no leap year, unlike 2024 above.
    EXPECT_FALSE(GetValue<Date>("2023-02-29") || GetValue<bool>("1") || GetValue<char>("ab") || GetValue<int>(""));
    EXPECT_EQ(log_.Count(log::Level::Warning), 4);
    EXPECT_THROW(GetValue<std::uint8_t>("-1"), std::out_of_range);
    EXPECT_THROW(GetValue<Side>("Up"), std::invalid_argument);
}

class NetworkTcpTest : public GameTest {
protected:
    // The acceptor is bound to port 0, which lets the system choose a free one; the client has to
    // be told which it became.
    NetworkTcpTest() {
        Device::Get().SetNetworkKind(Network::Local);
        client_.IP = "127.0.0.1";
        client_.Port = server_.local_endpoint().port();
    }
    // Turns the outcome of a packet into a word, so failures and received bytes can be compared in
    // one list.
    TcpSocket::Received Note() {
        return
            [this](std::error_code error, std::string_view bytes) { replies_.emplace_back(error ? "failed" : bytes); };
    }
    // Counts replies since the start of the test, not since the last call. The sleep gives the
    // real socket time between frames; after 10000 rounds, at least 20 seconds, it returns what
    // there is and the comparison fails.
    std::vector<std::string> Replies(size_t count) {
        for (int i = 0; i < 10000 && replies_.size() < count; ++i)
            player_.Frames(), std::this_thread::sleep_for(std::chrono::milliseconds(2));
        return replies_;
    }

    asio::io_context context_;
    // Must stay below context_, which it uses from its construction to its destruction.
    asio::ip::tcp::acceptor server_{context_, {asio::ip::address_v4::loopback(), 0}};
    ClientNetwork::NetworkTcpLong& client_ = ClientNetwork::NetworkTcpLong::Instance();
    std::vector<std::string> replies_;
};

TEST_F(NetworkTcpTest, PacketsWaitForTheOneConnectionAndEachGetsTwentyBytesAtMost) {
    // Both packets are sent before the server accepts, so they have to wait for the connection and
    // then go out in order.
    client_.SendMessage("ab", Note());
    client_.SendMessage("cd", Note());
    auto peer = server_.accept();
    // 24 bytes arrive for two waiting packets: the first takes 20 and the second the remaining 4.
    asio::write(peer, asio::buffer(std::string(20, 'x') + "rest"));
    ASSERT_EQ(Replies(2), (std::vector<std::string>{std::string(20, 'x'), "rest"}));
    std::string sent(4, ' ');
    asio::read(peer, asio::buffer(sent));
    EXPECT_EQ(sent, "abcd");

    client_.Send("ef", Note());
    // Disconnecting answers the waiting packet at once; no frame runs before the check.
    client_.DisconnectServer();
    EXPECT_EQ(replies_.back(), "failed");
    client_.SendMessage("gh", Note());
    EXPECT_EQ(client_.ConnectFlag(), 0);
    auto second = server_.accept();
    // The length 3 keeps the terminating zero of the literal out of the stream.
    asio::write(second, asio::buffer("new", 3));
    EXPECT_EQ(Replies(4).back(), "new");
}

TEST_F(NetworkTcpTest, AClosedPortFailsTheAttemptAndEndsTheWait) {
    server_.close();
    client_.SendMessage("ab", Note());
    // The handle is true while the routine runs, so its turning false below shows that the wait
    // has ended.
    const auto check = client_.StartRoutine(client_.CheckConnection());
    EXPECT_TRUE(check);
    EXPECT_EQ(Replies(1).at(0), "failed");
    player_.Wait(0.2);
    EXPECT_EQ(client_.ConnectFlag(), -1);
    EXPECT_FALSE(check);
}

TEST_F(NetworkTcpTest, WithoutNetworkOrAddressNothingStandsInTheWayOfTheNextAttempt) {
    // Neither an empty address nor a missing network may leave the client marked as connecting, or
    // the later attempt would be held up.
    client_.ConncetServer("", 1);
    Device::Get().SetNetworkKind(Network::None);
    client_.SendMessage("ab", Note());
    EXPECT_EQ(replies_.at(0), "failed");
    EXPECT_FALSE(client_.Connecting());

    Device::Get().SetNetworkKind(Network::Local);
    client_.ConncetServer();
    EXPECT_TRUE(client_.Connecting());
    EXPECT_EQ(client_.ConnectFlag(), 0);
}

using LegacyToolsTest = GameTest;

TEST_F(LegacyToolsTest, AnEmptyTokenKeepsTheSavedOne) {
    using namespace ClientNetwork::NetworkDefine;
    // The empty token of the second call leaves "token" in place, but its uid "2" replaces "1".
    PersistenceSave("token", "1"), PersistenceSave("", "2");
    EXPECT_EQ(GetToken() + GetUID(), "token2");
}

TEST_F(LegacyToolsTest, IdsDiffer) { EXPECT_NE(UtilityTools::UID::Id(), UtilityTools::UID::Id()); }

TEST_F(LegacyToolsTest, AnOutlinedTextGetsItsOwnMaterialBackEvenWhenGreyedTwice) {
    using namespace UtilityTools::UIGray;
    const auto card = Node::Create("Card");
    const auto image = card->Add<Image>();
    const auto plain = Node::Create("Plain", card)->Add<OutText>(),
               glowing = Node::Create("Glow", card)->Add<OutText>();
    const auto glow = std::make_shared<Material>();
    glowing->SetMaterial(glow), image->SetMaterial(glow);

    // The second call meets materials that are grey already; if it remembered those as the
    // originals, the text could not get glow back.
    SetSceneObjectGraphicGray(card), SetSceneObjectGraphicGray(card);
    EXPECT_TRUE(image->GetMaterial()->Get().grey && glowing->GetMaterial()->Get().grey);
    RecoverySceneObject(card);
    EXPECT_EQ(glowing->GetMaterial(), glow);
    // The image had glow as well but ends without a material; only the outlined text has its own
    // restored.
    EXPECT_FALSE(image->GetMaterial() || plain->GetMaterial());
}

TEST_F(LegacyToolsTest, CirclesShareTheirTurnAndShowTheirPicturesWhenTheyHaveOpened) {
    const auto first = Node::Create("Circle");
    first->Add<SkeletonGraphic>()->SetData(ReadFigure(R"({"size": [1, 1], "bones": [{"name": "Root"}],
        "animations": {"start": {"length": 0.5}, "end": {"length": 0.5}}})"));
    first->Add<View::CircleControler>();
    const auto holder = Node::Create("Holder", first);
    holder->Add<BoneFollower>();
    Node::Create("Pic", holder)->SetActive(false);
    // Copied before the first Play, so the copy can learn only through shared state that the next
    // turn is "end".
    const auto second = Clone(first);

    first->Get<View::CircleControler>()->Play();
    EXPECT_FALSE(holder->Find("Pic")->Active());
    player_.Wait(1);
    EXPECT_TRUE(holder->Find("Pic")->Active());

    const auto picture = UtilityTools::SceneNodeTools::FindChild(second, "Pic");
    // Shown by hand, so that the closing circle has something to hide.
    picture->SetActive(true);
    second->Get<View::CircleControler>()->Play();
    EXPECT_EQ(second->Get<Skeleton>()->Current().Name(), "end");
    player_.Wait(1);
    EXPECT_FALSE(picture->Active());
}

} // namespace
} // namespace game::Tarnex
