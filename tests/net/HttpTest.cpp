/*
 * Runs the HTTP client, the downloads and the calls of the log-in service against a web server
 * inside the test. Files put into the hosted folder are what it serves, and Tamper replaces or
 * holds back its replies. Requests are started first and then waited for with Done, which returns
 * the same object so that its result can be read. The tests without a server check which addresses
 * are allowed and how the file with the server addresses is read.
 */
#include <future>

#include "ServerTest.h"
#include "net/http/LoginService.h"
#include "net/http/NetWorkConfig.h"
#include "net/http/WebAddress.h"

namespace game {
namespace {

class HttpTest : public ServerTest {
protected:
    // Waits for any kind of request that has IsCompleted, a failed one included, so callers must
    // look at Error themselves.
    template <class Call>
    std::shared_ptr<Call> Done(std::shared_ptr<Call> call) {
        Until([&] { return call->IsCompleted(); });
        return call;
    }
    std::shared_ptr<HttpRequest> Get(const std::string& url, bool isBuffer = false) {
        return Done(HttpRequestManager::Instance().Request(url, "", isBuffer));
    }

    server::WebHost& web_ = server_.Web();
    const files::Path target_ = files::Persistent("target");
};

TEST(WebAddress, WhatOthersSendIsHttpsOrOnThisMachine) {
    // The scheme may be in capitals, and this machine is the name localhost, the IPv6 loopback or
    // an address that begins with 127.
    for (const char* url : {"https://a.example/x", "HTTPS://a.example", "http://127.0.0.1:7070/x", "http://localhost",
                            "http://[::1]:80/", "http://127.8.9.10"})
        EXPECT_TRUE(WebAddress::IsAllowed(url)) << url;
    for (const char* url :
         {"", "https://", "a.example", "127.0.0.1", "file:///etc/passwd", "ftp://127.0.0.1/", "http://a.example",
          "http://127.0.0.1.a.example/", "http://localhost.a.example/", "http://127.0.0.1@a.example/",
          "http://127.0.0.1:80@a.example/", "http://a.example#@127.0.0.1"})
        EXPECT_FALSE(WebAddress::IsAllowed(url)) << url;
}

TEST_F(HttpTest, EveryRequestCallsBackOnceAndNeverInsideTheCall) {
    files::Write(hosted_ / "there", "text");
    // The reply promises ten bytes and breaks off after five, so it fails although its status is
    // 200.
    web_.Tamper("/cut", {.body = "0123456789", .cutAfter = 5});
    const struct {
        std::string url;
        bool succeeds;
        // Stays 0 where no reply came at all, as with the empty address.
        int status;
    } cases[] = {{web_.Url("/there"), true, 200},
                 {web_.Url("/missing"), false, 404},
                 {web_.Url("/cut"), false, 200},
                 {"", false, 0}};
    for (const auto& [url, succeeds, status] : cases) {
        int calls = 0;
        const auto request = HttpRequestManager::Instance().Request(url, "", false, [&](const auto&) { ++calls; });
        // Even the empty address, which can be refused at once, must not call back before Request
        // has returned. The caller may not have stored the request by then.
        EXPECT_EQ(calls, 0) << url;
        Done(request);
        // Further frames give a wrong second call the chance to show.
        player_.Frames(2);
        EXPECT_EQ(calls, 1) << url;
        EXPECT_EQ(request->Error().empty(), succeeds) << url;
        EXPECT_EQ(request->StatusCode(), status) << url;
        // A failed request gives no text, neither the page of the 404 nor the five bytes that did
        // arrive.
        EXPECT_EQ(request->Text(), succeeds ? "text" : "") << url;
    }
}

TEST_F(HttpTest, TextsArriveAsUtf8AndBytesAsTheyAre) {
    // The same word is é as C3 A9 in UTF-8 and as E9 in ISO-8859-1. The second body starts with a
    // byte order mark, which the text loses and the buffer keeps. Its literal is split because
    // "caf" would be read as more hex digits of \xBF. An unknown character set counts as UTF-8,
    // and the encoding header goes before the one in the type.
    const struct {
        std::string type, encoding, body;
    } cases[] = {{"text/plain", "", "caf\xC3\xA9"},
                 {"text/plain", "",
                  "\xEF\xBB\xBF"
                  "caf\xC3\xA9"},
                 {"text/plain; Charset=\"ISO-8859-1\"", "", "caf\xE9"},
                 {"text/plain; charset=unheard-of", "", "caf\xC3\xA9"},
                 // The log-in service names the character set in this header.
                 {"text/plain; charset=ISO-8859-1", "UTF-8", "caf\xC3\xA9"},
                 {"text/plain", "ISO-8859-1", "caf\xE9"}};
    for (const auto& [type, encoding, body] : cases) {
        web_.Tamper("/text", {.body = body, .contentType = type, .contentEncoding = encoding});
        EXPECT_EQ(Get(web_.Url("/text"))->Text(), "café") << type << encoding;
        EXPECT_EQ(Get(web_.Url("/text"), true)->Buffer(), body) << type << encoding;
    }
}

TEST_F(HttpTest, ATextHasALimitForAllOfItsTime) {
    EXPECT_EQ(HttpRequestManager::Instance().textLimit, 15);
    HttpRequestManager::Instance().textLimit = 0.05;
    // The server's answer waits on this promise, so the request can end only by its time limit.
    std::promise<void> over;
    web_.Tamper([held = over.get_future().share()](auto&&...) { held.wait(); });
    EXPECT_EQ(Get(web_.Url("/slow"))->Error(), "took too long");
    over.set_value();
}

TEST_F(HttpTest, AReleasedRequestStaysSilent) {
    auto& manager = HttpRequestManager::Instance();
    manager.Release(manager.Request(web_.Url("/a"), "", false, [](const auto&) { ADD_FAILURE(); }));
    // A later request that runs to its end gives the released one time to call back wrongly.
    Get(web_.Url("/b"));
    player_.Frames(2);
}

TEST_F(HttpTest, ADownloadLeavesTheWholeFileOrNone) {
    files::Write(hosted_ / "empty", "");
    files::Write(hosted_ / "whole", "0123456789");
    web_.Tamper("/cut", {.body = "0123456789", .cutAfter = 5});

    EXPECT_EQ(Done(HttpFileRequest::RequestFile(target_, web_.Url("/empty")))->Error(), "");
    EXPECT_NE(Done(HttpFileRequest::RequestFile(target_, web_.Url("/cut")))->Error(), "");
    // After an empty and a broken download only the file net is there: neither half a file nor the
    // empty one is left under the target's name.
    EXPECT_EQ(files::List(files::Persistent()), std::vector{files::Persistent("net")});

    const auto download = Done(HttpFileRequest::RequestFile(target_, web_.Url("/whole")));
    EXPECT_EQ(download->Length(), 10);
    EXPECT_EQ(download->Progress(), 1);
    EXPECT_EQ(files::Read(target_), "0123456789");
}

TEST_F(HttpTest, ASecondDownloadIsRefusedAndTheFirstGoesOn) {
    files::Write(hosted_ / "a", "first");
    const auto first = HttpFileRequest::RequestFile(target_, web_.Url("/a"));
    // Must start before the first is waited for, since the refusal holds only while another
    // download runs. It arrives as an error of the request, and no file is made for it.
    const auto second = HttpFileRequest::RequestFile(files::Persistent("second"), web_.Url("/a"));
    EXPECT_EQ(Done(second)->Error(), "HttpFileRequest Has Working");
    EXPECT_EQ(Done(first)->Error(), "");
    EXPECT_EQ(files::Read(target_), "first");
    EXPECT_FALSE(files::Exists(second->File()));
}

TEST_F(HttpTest, ADownloadCanTellItsSizeFirst) {
    files::Write(hosted_ / "a", "0123456789");
    std::vector<std::string> calls;
    // With false the request asks for the size alone: the total is 10 while 0 bytes have arrived
    // and no file exists. Request(true) on the same object then fetches the content.
    const auto download = Done(HttpFileRequest::RequestFile(target_, web_.Url("/a"), false, [&](const auto& d) {
        calls.push_back(fmt::format("{} {}/{}{}", d.IsCompleted(), d.Length(), d.Total(), d.Error()));
    }));
    EXPECT_FALSE(files::Exists(target_));
    download->Request(true);
    Done(download);
    EXPECT_EQ(calls, (std::vector<std::string>{"false 0/10", "true 0/10", "true 10/10"}));
    EXPECT_EQ(files::Read(target_), "0123456789");
}

TEST_F(HttpTest, TheResourceHostServesRangesAndNothingOutsideItsFolder) {
    files::Write(hosted_ / "1.0.0/res.zip", "0123456789");
    // Both ends of a range belong to it, so 2-4 gives three bytes.
    const auto part = Http::Get().Start({.url = web_.Url("/1.0.0/res.zip"), .headers = {{"Range", "bytes=2-4"}}});
    Until([&] { return part->Done(); });
    EXPECT_EQ(part->Result().status, 206);
    EXPECT_EQ(part->Result().body, "234");

    // Lies beside the hosted folder. One path climbs out with an encoded "../", the other is
    // absolute, and joining an absolute path to a folder drops the folder.
    files::Write(hosted_.parent_path() / "secret", "secret");
    for (const auto& path : {std::string("/%2e%2e%2fsecret"), "/" + (hosted_.parent_path() / "secret").string()})
        EXPECT_EQ(Get(web_.Url(path))->StatusCode(), 404) << path;
}

TEST_F(HttpTest, TheServiceGetsEachValueAsOneFieldAndTheLogNone) {
    // The "&", "=" and "+" would split or change the field if they were not escaped, and the role
    // does not fit into 32 bits.
    Done(LoginService::RequestGiftCode("a&b=c +ü", "secret", 1, 5'000'000'000, "ann", 300, {}));
    EXPECT_EQ(web_.Received().back().form, (std::map<std::string, std::string>{{"giftcode", "a&b=c +ü"},
                                                                               {"signature", "secret"},
                                                                               {"area_id", "1"},
                                                                               {"role_id", "5000000000"},
                                                                               {"account_id", "ann"},
                                                                               {"channelId", "300"}}));
    EXPECT_EQ(TakeLog().find("secret"), std::string::npos);
}

TEST_F(HttpTest, AServiceInTheOwnNetworkMayBeNamedWithPlainHttp) {
    // Keeps a proxy set in the environment from taking the request.
    setenv("no_proxy", "*", 1);
    // The system takes this address for its own, and the client for that of another machine.
    files::Write(files::Persistent("net"), Replaced(server_.NetFile(), "127.0.0.1", "0.0.0.0"));
    // Reads the file net again, so it has to follow the change above.
    NetWorkConfig::Init();
    files::Write(hosted_ / "version.txt", "1.0.7\n");
    EXPECT_EQ(LoginService::Read<VersionData>(*Done(LoginService::RequestVersion(300, {}))).value().version, "1.0.7");
}

TEST_F(HttpTest, TheServiceTellsVersionAndNoticesWithTheirBanners) {
    files::Write(hosted_ / "version.txt", "1.0.7\n");
    EXPECT_EQ(LoginService::Read<VersionData>(*Done(LoginService::RequestVersion(300, {}))).value().version, "1.0.7");
    const auto notices = LoginService::Read<NoticeData>(*Done(LoginService::RequestAnnounce(300, {}))).value();
    EXPECT_NE(notices.items.at(0).content, "");
    // Without a banner the loop below would pass and prove nothing.
    ASSERT_FALSE(notices.banners.empty());
    for (const auto& banner : notices.banners)
        EXPECT_TRUE(Get(banner, true)->Buffer().starts_with("\x89PNG")) << banner;
}

TEST_F(GameTest, EachLineOfTheFileNetHasItsOwnDefault) {
    using namespace NetWorkConfig;
    const std::string resources(ASSET_UPDATE_SERVER), login(HOST_SERVER);
    // An empty text writes no file, so that case must come first: later ones leave theirs behind.
    const auto read = [](std::string_view text) {
        if (!text.empty()) files::Write(files::Persistent("net"), text);
        Init();
        return fmt::format("{} {} {}", AssetUpdateServer(), HostVersion(), VersionUpdateServer());
    };
    // The lines are the resource server, the port of the log-in service, the version and the
    // log-in host. A line that is missing, blank or no number where one is due falls back alone:
    // "abc" gives port 7070 while the 7 after it still counts. Carriage returns and further lines
    // are ignored.
    EXPECT_EQ(read(""), resources + " 1001 " + login + ":7070/player/version");
    EXPECT_EQ(read("https://r\r\n81\r\n5\r\nhttps://l\r\nmore"), "https://r 5 https://l:81/player/version");
    EXPECT_EQ(read("https://r\n81"), "https://r 1001 " + login + ":81/player/version");
    EXPECT_EQ(read("  \nabc\n7"), resources + " 7 " + login + ":7070/player/version");
}

} // namespace
} // namespace game
