/*
 * Runs real HTTP exchanges between the engine and a server in the same process, to see answers,
 * failures, limits and aborts from outside. The fixture registers the routes, and Fetch hands a
 * job to Http, polls the exchange until it is done and returns its result. Handlers and
 * completions run on other threads than the test. The last two tests do without the fixture, since
 * one lets the engine end midway and the other needs a server with a certificate.
 */
#include <future>
#include <gtest/gtest.h>
#include <httplib.h>
#include <openssl/x509.h>
#include <stdlib.h>

#include "engine/files/TestFolder.h"
#include "engine/net/Http.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

/// A server of the test's own on a free port of this machine.
template <class Server>
class Running {
public:
    template <class... Arguments>
    explicit Running(Arguments... arguments) : server(arguments...) {
        // The port must be known before the thread starts, since listening blocks until stop is
        // called. The wait for is_running keeps requests and the destructor's stop from coming
        // before the server listens.
        port_ = server.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::sleep_for(1ms);
    }
    ~Running() {
        // Set before stop, because a handler still in Hang would never return and the join would
        // wait for it forever.
        ending_ = true;
        server.stop();
        thread_.join();
    }
    std::string Url(const std::string& path) const { return fmt::format("127.0.0.1:{}{}", port_, path); }
    /// Holds an answer back until the test is over.
    void Hang() const {
        while (!ending_) std::this_thread::sleep_for(1ms);
    }

    Server server;

private:
    int port_ = 0;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        // An asterisk exempts every host from a proxy set in the environment, so requests to the
        // loopback address go straight to the server.
        setenv("no_proxy", "*", 1);
        auto& server = running_.server;
        server.Get("/text", [](const auto&, auto& answer) { answer.set_content("0123456789", "text/plain"); });
        server.Get("/empty", [](const auto&, auto&) {});
        server.Get("/headers", [](const auto& request, auto& answer) {
            answer.set_content(fmt::format("{}|{}|{}", request.get_header_value("Connection"),
                                           request.has_header("Expect"), request.get_header_value("X-More")),
                               "text/plain");
        });
        server.Post("/echo", [](const auto& request, auto& answer) {
            answer.set_content(request.get_header_value("Content-Type") + "|" + request.get_param_value("a"),
                               "text/plain");
        });
        server.Get("/refused", [](const auto&, auto& answer) {
            answer.status = 503;
            answer.set_content("busy", "text/plain");
        });
        server.Get("/moved", [](const auto&, auto& answer) { answer.set_redirect("/text"); });
        server.Get("/silent", [this](const auto&, auto&) { running_.Hang(); });
        server.Get("/stalls", [this](const auto&, auto& answer) { Half(answer, true); });
        server.Get("/cut", [this](const auto&, auto& answer) { Half(answer, false); });
    }

    /// Announces ten bytes and sends five.
    void Half(httplib::Response& answer, bool hang) {
        // Called again for what is missing: at offset 0 it writes five bytes, at offset 5 it hangs
        // until the server ends or returns false at once, which breaks the answer off short of the
        // announced ten.
        answer.set_content_provider(10, "text/plain", [this, hang](size_t offset, size_t, httplib::DataSink& sink) {
            if (offset == 0) return sink.write("01234", 5);
            if (hang) running_.Hang();
            return false;
        });
    }

    std::string Url(const std::string& path) const { return "http://" + running_.Url(path); }

    static HttpResult Wait(const std::shared_ptr<HttpExchange>& exchange) {
        // Gives up after 10000 rounds of at least a millisecond and reports an error of its own,
        // so that an unfinished exchange is not asked for its result.
        for (int i = 0; i < 10000 && !exchange->Done(); ++i) std::this_thread::sleep_for(1ms);
        return exchange->Done() ? exchange->Result() : HttpResult{.error = "the test waited too long"};
    }
    static HttpResult Fetch(HttpJob request) { return Wait(Http::Get().Start(std::move(request))); }

    // Members end in reverse order: first the engine, which aborts what is under way, then the
    // server, then the folder.
    const TestFolder folder_;
    Running<httplib::Server> running_;
    Engine engine_{{.draw = false}};
};

TEST_F(HttpTest, EachMethodBringsItsAnswer) {
    auto result = Fetch({.url = Url("/text")});
    EXPECT_EQ(result.error, "");
    EXPECT_EQ(result.status, 200);
    EXPECT_EQ(result.body, "0123456789");

    result = Fetch({.url = Url("/text"), .method = HttpJob::Method::Head});
    EXPECT_EQ(result.error, "");
    EXPECT_EQ(result.length, 10);
    EXPECT_EQ(result.body, "");

    // Unencoded, the ampersand would start a second parameter and the plus would be read as a
    // space, so the value would not come back whole.
    result = Fetch({.url = Url("/echo"), .method = HttpJob::Method::Post, .form = "a=" + FormEncoded("1&b=水 +")});
    EXPECT_EQ(result.body, "application/x-www-form-urlencoded|1&b=水 +");

    result = Fetch({.url = Url("/text"), .headers = {{"Range", "bytes=2-4"}}});
    EXPECT_EQ(result.status, 206);
    EXPECT_EQ(result.body, "234");

    EXPECT_EQ(Fetch({.url = Url("/moved")}).body, "0123456789");
    EXPECT_EQ(Fetch({.url = Url("/headers"), .headers = {{"X-More", "x"}}}).body, "close|false|x");
}

TEST_F(HttpTest, FailuresSayWhatWentWrong) {
    // The status is what had arrived before the failure: 200 for /cut, whose headers came through,
    // but 0 for /silent, where no answer began. The body limit of 9 is one below the ten bytes of
    // /text.
    const struct {
        HttpJob request;
        int status;
        std::string error;
    } cases[]{
        {{.url = Url("/refused")}, 503, "status 503"},
        {{.url = Url("/cut")}, 200, "Transferred a partial file"},
        {{.url = Url("/silent"), .answerLimit = 0.1}, 0, "no answer in time"},
        {{.url = Url("/stalls"), .stallLimit = 0.1}, 200, "the answer stalled"},
        {{.url = Url("/stalls"), .totalLimit = 0.1}, 200, "took too long"},
        {{.url = Url("/text"), .bodyLimit = 9}, 200, "the answer is too long"},
        {{.url = Url("/text"), .headers = {{"Range", "x\r\nHost: other"}}}, 0, "a header with control characters"},
        {{.url = "file:///etc/passwd"}, 0, "Unsupported protocol"},
        {{.url = ""}, 0, "URL using bad/illegal format or missing URL"},
        {{.url = "http://127.0.0.1:1/"}, 0, "Couldn't connect to server"},
        // To the client this is another machine, which can't lead on to an address without a certificate.
        {{.url = "http://0.0.0.0" + Url("/moved").substr(strlen("http://127.0.0.1"))}, 302, "Unsupported protocol"},
    };
    for (const auto& [request, status, error] : cases) {
        const auto result = Fetch(request);
        EXPECT_EQ(result.error, error) << request.url;
        EXPECT_EQ(result.status, status) << request.url;
        // A failed exchange hands out no body even where bytes came, such as "busy" or the first
        // five of /cut.
        EXPECT_EQ(result.body, "") << request.url;
    }
}

TEST_F(HttpTest, FilesAreReplacedOnlyByWholeAnswers) {
    const auto file = files::Persistent("Assets/file");
    files::Write(file, "old");
    const auto other = files::Persistent("other");
    EXPECT_NE(Fetch({.url = Url("/cut"), .file = file}).error, "");
    EXPECT_NE(Fetch({.url = Url("/refused"), .file = file}).error, "");
    EXPECT_EQ(files::Read(file), "old");
    // The single entry belongs to the file written above, so the two failures left nothing else
    // behind.
    EXPECT_EQ(files::List(files::Persistent()).size(), 1u);
    EXPECT_EQ(Fetch({.url = Url("/text"), .file = file}).error, "");
    EXPECT_EQ(files::Read(file), "0123456789");
    // An empty answer is a whole one too, so it replaces the ten bytes with none.
    EXPECT_EQ(Fetch({.url = Url("/empty"), .file = file}).error, "");
    EXPECT_EQ(files::Read(file), "");
}

TEST_F(HttpTest, ProgressIsSeenAndAnAbortEndsIt) {
    const auto exchange = Http::Get().Start({.url = Url("/stalls")});
    // The server hangs after five bytes, so the count stays at 5 of the announced 10 and the
    // exchange can't finish before the abort.
    for (int i = 0; i < 10000 && exchange->Received() < 5; ++i) std::this_thread::sleep_for(1ms);
    EXPECT_EQ(exchange->Received(), 5);
    EXPECT_EQ(exchange->Total(), 10);
    EXPECT_FALSE(exchange->Done());
    exchange->Abort();
    EXPECT_EQ(Wait(exchange).error, "aborted");
}

TEST_F(HttpTest, CompletionsComeOnceFromAnotherThread) {
    // Shared with the completion, so a late call still finds the promise after the test has given
    // up. A second call would throw, as a promise takes one value.
    const auto told = std::make_shared<std::promise<std::thread::id>>();
    Http::Get().Start({.url = Url("/text")},
                      [told](const HttpResult&) { told->set_value(std::this_thread::get_id()); });
    auto thread = told->get_future();
    ASSERT_EQ(thread.wait_for(10s), std::future_status::ready);
    EXPECT_NE(thread.get(), std::this_thread::get_id());
}

TEST(HttpEndTest, TheEndOfTheEngineEndsWhatIsUnderWay) {
    Running<httplib::Server> running;
    running.server.Get("/silent", [&](const auto&, auto&) { running.Hang(); });
    // Written by the completion without a lock. It is read after the engine's block, so the test
    // relies on the completion having run before the engine's destructor returns.
    std::string error;
    {
        Engine engine{{.draw = false}};
        Http::Get().Start({.url = "http://" + running.Url("/silent")},
                          [&](const auto& result) { error = result.error; });
    }
    EXPECT_EQ(error, "aborted");
}

TEST(HttpEndTest, AServerWithoutATrustedCertificateIsRefused) {
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), &X509_free);
    // Valid from now for an hour and signed with its own key, so no authority vouches for it.
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), 0);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    Running<httplib::SSLServer> running(certificate.get(), key.get());
    std::atomic<bool> reached = false;
    running.server.Get("/", [&](const auto&, auto&) { reached = true; });
    Engine engine{{.draw = false}};
    const auto exchange = Http::Get().Start({.url = "https://" + running.Url("/")});
    for (int i = 0; i < 10000 && !exchange->Done(); ++i) std::this_thread::sleep_for(1ms);
    ASSERT_TRUE(exchange->Done());
    // The handshake has to fail with a reason that mentions the certificate, before a request
    // reaches the handler.
    EXPECT_NE(exchange->Result().error.find("certificate"), std::string::npos) << exchange->Result().error;
    EXPECT_FALSE(reached);
}

} // namespace
} // namespace engine
