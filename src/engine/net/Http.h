#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/files/Files.h"

namespace engine {

/// A request, and how long it may take.
struct HttpJob {
    std::string url;
    enum class Method { Get, Head, Post } method = Method::Get;
    std::string form{}; ///< the body of a POST, "name=value&name=value"; see FormEncoded
    std::vector<std::pair<std::string, std::string>> headers{};

    /// The body goes into this file, which is replaced once all of it has come. Without a file it goes to memory.
    files::Path file{};
    bool writesEmptyFile = true; ///< false: an empty body leaves the file as it is, or missing
    /// The exchange ends where the body would begin, with its length known.
    bool skipsBody = false;
    /// A longer body is a failure. With 0, a file may have any length, and in memory it is 64 MB.
    std::int64_t bodyLimit = 0;

    /// Seconds until the answer begins, between two pieces of it, and for everything. 0 sets no limit.
    double answerLimit = 15, stallLimit = 30, totalLimit = 0;
};

struct HttpResult {
    /// The reason of a failure. It is empty exactly when the exchange succeeded. A status from 300 on is a failure.
    std::string error{};
    int status = 0; ///< 0 when no answer came
    std::string body{};
    std::string contentType{}, contentEncoding{};
    std::int64_t length = -1; ///< of the body as the server announced it, also for HEAD; -1 when it announced none
    bool diskFault = false;   ///< the error is that the body could not be written to its file
};

/// One exchange, under way or over. Each operation is callable from any thread. The exchange goes on when nobody holds
/// this object.
class HttpExchange {
public:
    /// Bytes of the body so far, and how many the server announced: 0 while that is unknown.
    std::int64_t Received() const { return received_; }
    std::int64_t Total() const { return total_; }
    /// Ends the exchange as a failure, soon.
    void Abort() { aborted_ = true; }

    bool Done() const { return done_; }
    /// The result. Only valid once the exchange is done.
    const HttpResult& Result() const { return result_; }

private:
    friend class Http;
    std::atomic<std::int64_t> received_ = 0, total_ = 0;
    std::atomic<bool> aborted_ = false, done_ = false;
    HttpResult result_;
};

/// Sends requests and brings their answers, all on one thread of its own. Certificates are always verified. Bodies come
/// as the server has them, never compressed.
class Http : public System {
public:
    static Http& Get() { return Engine::Get().Part<Http>(); }
    Http();
    /// Aborts what is still under way.
    ~Http() override;

    /// Called exactly once per request, on the thread of the exchanges: hand the result on, with Engine::Post or the
    /// scheduler, before you do anything with it.
    using Completion = std::function<void(const HttpResult&)>;
    std::shared_ptr<HttpExchange> Start(HttpJob request, Completion completion = {});

private:
    class Transfer;
    class Worker;
    std::unique_ptr<Worker> worker_;
};

/// Whether the address leads to this machine: its host is "localhost", "[::1]" or a number that begins with 127.
bool IsLoopbackAddress(const std::string& url);

/// A value as it stands in the body of a form, with everything escaped that has a meaning there.
std::string FormEncoded(const std::string& value);

} // namespace engine
