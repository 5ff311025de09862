#include "ShownOnPage.h"
#include "WalkTest.h"
#include "battle/BattleManager.h"
#include "cards/model/CardManager.h"
#include "engine/base/Random.h"
#include "engine/sound/AudioClip.h"
#include "framework/assets/AssetLoadManager.h"
#include "net/NetworkManager.h"
#include "net/login/LoginDataManager.h"
#include "net/platform/QXBridge.h"
#include "player/model/PlayerDataManager.h"
#include "proto/cards.pb.h"
#include "proto/items.pb.h"
#include "roles/model/BackpackManager.h"
#include "server/services/Profile.h"
#include "tables/system/Resources.h"

/// Of the address sanitizer, and null in a build without it; g++ ships no header for it.
extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace game {
namespace {

using server::Weather;
using Lines = std::multiset<std::string>;

Lines OwnedOnClient() {
    const auto& profile = PlayerDataManager::Instance();
    Lines owned{fmt::format("level {}", profile.Level), fmt::format("gold offers {}", profile.LeftBuyGoldCount)};
    for (int id = 0; id < pb::SpecialID_ARRAYSIZE; ++id)
        if (const auto special = static_cast<pb::SpecialID>(id);
            special != pb::SPECIAL_PHYSICAL && profile.GetSpecail(special) != 0)
            owned.insert(fmt::format("{} {}", pb::SpecialID_Name(special), profile.GetSpecail(special)));
    for (const auto& item : BackpackManager::Instance().Items())
        owned.insert(fmt::format("item {}: {} of {}", item->Uid, item->Num, item->DefId));
    for (const auto& card : CardManager::Instance().AllCards())
        owned.insert(fmt::format("card {}: {}, level {}, experience {}, fetters {}, break {}", card->Uid, card->DefId,
                                 card->Level, card->Exp, card->FetterLv, card->BreakLv));
    return owned;
}

/// Lists the same for a player of the server. Stamina is in neither, since it comes back with time.
Lines OwnedOnServer(server::Player& player) {
    const auto& profile = server::Profile(player);
    Lines owned{fmt::format("level {}", profile.level()), fmt::format("gold offers {}", profile.left_buy_gold_count())};
    for (const auto& special : profile.specials())
        if (special.type() != pb::SPECIAL_PHYSICAL && special.num() != 0)
            owned.insert(fmt::format("{} {}", pb::SpecialID_Name(special.type()), special.num()));
    for (const auto& item : player.Get<pb::S2CNotifyItemInit>().info())
        owned.insert(fmt::format("item {}: {} of {}", item.uid(), item.num(), item.def_id()));
    for (const auto& card : player.Get<pb::S2CNotifyCardInit>().card())
        owned.insert(fmt::format("card {}: {}, level {}, experience {}, fetters {}, break {}", card.uid(),
                                 card.def_id(), card.level(), card.exp(), card.fetters_lv(), card.break_lv()));
    return owned;
}

/// Returns an empty text when both are the same.
std::string Difference(std::string_view title, const Lines& before, const Lines& after) {
    Lines gone, come;
    std::ranges::set_difference(before, after, std::inserter(gone, gone.end()));
    std::ranges::set_difference(after, before, std::inserter(come, come.end()));
    if (gone.empty() && come.empty()) return {};
    return fmt::format("{}\n  {}\nnow\n  {}\n", title, fmt::join(gone, "\n  "), fmt::join(come, "\n  "));
}

/// Short here. tools/wear-in lets him play for long, with many seeds at once.
class RestlessPlayerTest : public WalkTest {
protected:
    void EnterAsAsked() {
        const char* const account = std::getenv("ACCOUNT");
        EnterGame(account ? account : kVeteran);
    }

    /// Each song stays loaded once it was heard, which is soon for one who plays for an hour.
    void LoadMusic() {
        for (const auto& row : ResourcesCSVData::Instance().mDataInfoList())
            if (row.assetbundle_name.starts_with("bgm/"))
                AssetLoadManager::LoadAsset<AudioClip>(row.assetbundle_name, row.asset_name);
    }

    /// What the process holds when the player has logged out and in again, so that no page is cached.
    size_t MemoryInCity() {
        QXBridge::Instance().LogOut();
        ExpectPage("Page_Login", 60);
        EnterAsAsked();
        Settle();
        return __sanitizer_get_current_allocated_bytes();
    }
};

struct Conditions {
    const char* name;
    Weather::Kind weather = Weather::Calm;
    bool refusals = false, cuts = false;
};

/// Now and then the weather calms down. Then the client has what the server has, and after a new connection nothing has
/// been paid and the open pages show the same.
class RestlessPlayerInWeatherTest : public RestlessPlayerTest, public testing::WithParamInterface<Conditions> {
protected:
    void BeginWeather() {
        AllowErrors("Socket receive");
        if (GetParam().refusals) RefuseEveryThirdRequest();
        if (GetParam().cuts) CutTheConnectionNowAndThen();
        // A record that can't be used costs a line in the log, but never an exception.
        if (Damages()) AllowErrors("error: ");
        // So does an applicant who is taken off the list a second time.
        if (GetParam().weather == Weather::Repeats) AllowErrors("NotifyRemoveGuildApplyPlayer Error");
        // So does a new card that is locked before it has come.
        if (GetParam().weather == Weather::Disorder) AllowErrors("The server names the card");
        if (Misinforms()) watch_.onFlaw = [](const std::string&) {};
        ChangeWeather();
        inspect_ = [this] { return ++moves_ % kMovesBetweenLooks == 0 ? Look() : ""; };
    }

private:
    static constexpr int kMovesBetweenLooks = 10, kLooksBetweenConnections = 3;

    /// Answers every third request with one of the refusals that its response knows.
    void RefuseEveryThirdRequest() {
        server_.RefuseBy([this, count = 0](const Message& request) mutable {
            if (++count % 3 != 0) return 0;
            const auto* response = messages::ResponseTo(*request.GetDescriptor());
            const auto* results = response ? response->FindEnumTypeByName("Result") : nullptr;
            if (!results || results->value_count() < 2) return 0;
            return results->value(chance_.Int(1, results->value_count()))->number();
        });
    }

    /// Ends the connection after a random number of bytes, be it in the middle of an answer, and again some time after
    /// the client has come back.
    void CutTheConnectionNowAndThen() {
        engine_.During(Phase::Late, [this, changes = 0]() mutable {
            constexpr int kFramesBetweenCuts = 1000, kMostBytes = 5000;
            const auto& network = NetworkManager::Instance();
            const int now = network.Client().SocketClient().Changes();
            if (std::exchange(changes, now) != now) server_.Game().Recover();
            if (network.Connected() && chance_.Int(0, kFramesBetweenCuts) == 0)
                server_.Game().FailAfter(chance_.Int(0, kMostBytes), server::GameHost::Failure::HangUp);
        });
    }

    /// Whether the client has other records than the server until the next connection.
    bool Misinforms() const { return GetParam().weather == Weather::Gaps || GetParam().weather == Weather::Extremes; }
    bool Damages() const { return Misinforms() || GetParam().weather == Weather::Strangers; }
    void ChangeWeather() {
        server_.Game().SetWeather(Weather(GetParam().weather, static_cast<std::uint64_t>(chance_.Int(0, 1'000'000))));
    }

    std::string Look() {
        if (!LoginDataManager::Instance().EnterGame() || Board().IsFighting) return {};
        server_.Game().SetWeather(Weather());
        Settle();
        ExpectClosed("Page_SDKPayMask"); // what was paid for comes some seconds later
        // What a message has left out comes with the next connection.
        auto findings = Misinforms() ? "" : CompareWithServer();
        if (findings.empty() && moves_ / kMovesBetweenLooks % kLooksBetweenConnections == 0)
            findings = LookAfterNewConnection();
        ChangeWeather();
        return findings;
    }

    std::string CompareWithServer() { return Difference("The server has", OwnedOnServer(OnServer()), OwnedOnClient()); }

    /// The lines of each page that is shown.
    std::map<std::string, Lines> ShownNow() const {
        std::map<std::string, Lines> shown;
        for (const auto& page : PageWatch::ShownPages()) shown[page->Type().Name()] = ShownOn(*page);
        shown.erase("Page_MainCity");    // its offers take turns
        shown.erase("Page_SweepReward"); // the last sweep is forgotten, and can't be repeated any more
        // The bubble of a chest closes with each change.
        std::erase_if(shown, [](const auto& page) { return page.second.contains("Tran_Reward: panel"); });
        // The crew behind a fort's result is the one from before the fight.
        if (IsOpen("Page_SinglePvpOver")) shown.erase("Page_FightFortInfo");
        // The answer to its request empties the map, so the islands are lost when their push comes before it.
        if (GetParam().weather == Weather::Disorder) shown.erase("Page_FloatIslandMain");
        // Somebody with an unknown id is a player like any other, and is shown until the next connection.
        if (GetParam().weather == Weather::Strangers)
            for (const auto* page : {"Page_SinglePvpMain", "Page_GuildHall", "Page_FortMain", "Page_FloatIslandMain",
                                     "Page_ActivityExtractPayResult"})
                shown.erase(page);
        // So are a mail and a maze's buff that were sent twice.
        const bool doubles = GetParam().weather == Weather::Strangers || GetParam().weather == Weather::Repeats;
        if (doubles)
            for (const auto* page : {"Page_Mail", "Page_MarzeMap"}) shown.erase(page);
        for (auto& [page, lines] : shown)
            std::erase_if(lines, [&](const std::string& line) {
                // The red points of seen packs go with the next change of tab, or the next connection.
                return line.starts_with("Caret") || // which blinks
                       (doubles && line.starts_with("Txt_MailNum")) ||
                       (page == "Page_Shop" && (line.starts_with("Img_RedDot") || line.starts_with("Img_Point")));
            });
        shown.erase("Page_ExtractAnim");  // a film runs there
        shown.erase("Page_RewardTips");   // many like tips may rise one after another
        shown.erase("Page_Marquue");      // the news run by
        shown.erase("Page_FriendSystem"); // each connection suggests other players
        return shown;
    }

    std::string LookAfterNewConnection() {
        if (GetParam().refusals && IsOpen("Page_MonthSign")) return {}; // which asks again for a refused reward
        if (Misinforms()) CutConnection();                              // brings what was left out
        const auto earlier = ShownNow();
        Wait(1);
        auto before = ShownNow();
        // What goes on by itself can't be compared.
        std::erase_if(before, [&](const auto& page) {
            const auto found = earlier.find(page.first);
            return found == earlier.end() || found->second != page.second;
        });
        const auto owned = OwnedOnServer(OnServer());
        CutConnection();
        Wait(1);
        auto findings = Difference("The player had", owned, OwnedOnServer(OnServer())) + CompareWithServer();
        const auto after = ShownNow();
        // The map of the islands is opened anew, without the pages that lay on it.
        const bool mayBeGone = IsOpen("Page_FloatIslandMain");
        for (const auto& [page, lines] : before) {
            if (after.contains(page))
                findings += Difference(page + " showed", lines, after.at(page));
            else if (!mayBeGone)
                findings += page + " is gone\n";
        }
        return findings;
    }

    engine::Random chance_{1};
    int moves_ = 0;
};

TEST_P(RestlessPlayerInWeatherTest, HeFindsNothing) {
    EnterAsAsked();
    BeginWeather();
    Roam(100);
}

INSTANTIATE_TEST_SUITE_P(
    Weathers, RestlessPlayerInWeatherTest,
    testing::Values(Conditions{"Calm"}, Conditions{.name = "Refusals", .refusals = true},
                    Conditions{.name = "Cuts", .cuts = true}, Conditions{"Disorder", Weather::Disorder},
                    Conditions{"Repeats", Weather::Repeats}, Conditions{"Gaps", Weather::Gaps},
                    Conditions{"Strangers", Weather::Strangers}, Conditions{"Extremes", Weather::Extremes},
                    Conditions{"Refills", Weather::Refills}, Conditions{"Losses", Weather::Losses}),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(RestlessPlayerTest, HisPlayLeavesNoMemoryBehind) {
    if (!PictureFolder().empty()) GTEST_SKIP() << "the art of each new page would count";
    if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "nobody counts the memory";
    EnterAsAsked();
    LoadMusic();
    Roam(20); // MOVES=850 makes this ten minutes of the client's time, and all that follows an hour
    const auto atFirst = MemoryInCity();
    for (int times = 0; times < 5; ++times) Roam(20);
    const auto atLast = MemoryInCity();
    fmt::print("Bytes in the city after {:.0f} s: {}, {} at first\n", engine_.RealTime(), atLast, atFirst);
    EXPECT_LT(atLast, atFirst * 1.1);
}

} // namespace
} // namespace game
