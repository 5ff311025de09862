/*
 * Runs HTTP exchanges with libcurl's multi interface on one worker thread. Start wraps a job in a
 * Transfer and queues it under a mutex. The worker moves it into its own list, lets curl drive it,
 * and ends it when curl reports it done or when Overdue names a reason. The callbacks of curl run
 * on that same thread, so they take no lock. Meanwhile the caller follows the atomics of the
 * shared HttpExchange, and may read the plain result once done_ is set.
 */
#include "engine/net/Http.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <curl/curl.h>
#include <fmt/format.h>
#include <list>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

using Clock = std::chrono::steady_clock;

// The steady clock keeps the limits right when the system time is changed.
double SecondsSince(Clock::time_point moment) { return std::chrono::duration<double>(Clock::now() - moment).count(); }

// The bytes are compared as unsigned, so those of UTF-8 letters, from 0x80 on, pass. Tabs and line
// breaks count as controls.
bool HasControls(std::string_view text) {
    return std::ranges::any_of(text, [](unsigned char c) { return c < 0x20 || c == 0x7F; });
}

} // namespace

/// One request on its way: a handle of the library, and what its callbacks need.
class Http::Transfer {
public:
    // The request must be in its member before SetUp runs, because curl keeps a pointer into the
    // form. The handle exists by then too, from its member initializer.
    Transfer(HttpJob request, std::shared_ptr<HttpExchange> exchange, Completion completion)
        : request_(std::move(request)), exchange_(std::move(exchange)), completion_(std::move(completion)) {
        // 64 << 20 is 67,108,864 bytes.
        if (request_.bodyLimit == 0) request_.bodyLimit = request_.file.empty() ? 64 << 20 : INT64_MAX;
        SetUp();
    }
    // The list goes after the handle, which refers to it without a copy. Worker::End has taken the
    // handle out of the multi handle before.
    ~Transfer() {
        curl_easy_cleanup(curl_);
        curl_slist_free_all(headers_);
    }
    // The callbacks hold the address of this object, and it owns two raw pointers, so it must
    // neither move nor be copied.
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    CURL* Handle() const { return curl_; }

    /// Why it can't go on, if there is a reason.
    std::string Overdue() const {
        const auto over = [](double seconds, double limit) { return limit > 0 && seconds > limit; };
        // A known failure comes first, so that it isn't reported as an abort or a timeout.
        if (!failure_.empty()) return failure_;
        if (exchange_->aborted_) return "aborted";
        if (over(SecondsSince(start_), request_.totalLimit)) return "took too long";
        // Until something was heard, lastPiece_ holds no real moment and must not be used. The
        // header lines of a redirect count as an answer too; from then on the stall limit applies.
        if (!answered_) return over(SecondsSince(start_), request_.answerLimit) ? "no answer in time" : "";
        return over(SecondsSince(lastPiece_), request_.stallLimit) ? "the answer stalled" : "";
    }

    // Runs once, from Worker::End. The order matters: the result is filled and the file closed
    // before done_ is set, and the completion comes last.
    void Finish(std::string error) {
        auto& result = exchange_->result_;
        long status = 0;
        curl_easy_getinfo(curl_, CURLINFO_RESPONSE_CODE, &status);
        result.status = static_cast<int>(status);
        result.length = AnnouncedLength();
        result.contentType = HeaderOfAnswer("Content-Type");
        result.contentEncoding = HeaderOfAnswer("Content-Encoding");
        // Take refused the body on purpose, and curl reports that as a write error. It is no
        // failure here, though the status is still checked below.
        if (skipped_) error.clear();
        // The noted reason says more than the general write error that curl makes of a refused
        // piece.
        if (!failure_.empty()) error = failure_;
        // The worker passes on no text for an HTTP error, so a 404 becomes "status 404" here. So
        // does a 304, which curl takes for a success.
        if (error.empty() && status >= 300) error = fmt::format("status {}", status);
        // With an empty body Take was never called and there is no writer yet; one is made here if
        // an empty file is wanted. After an error the writer is dropped without Close.
        if (error.empty() && !request_.file.empty() && !skipped_ && (writer_ || request_.writesEmptyFile)) {
            try {
                if (!writer_) writer_ = std::make_unique<files::Writer>(request_.file);
                writer_->Close();
            } catch (const std::exception& e) {
                error = e.what();
                result.diskFault = true;
            }
        }
        writer_.reset();
        // A failed exchange doesn't show half a body.
        if (!error.empty()) result.body.clear();
        result.error = std::move(error);
        // This store publishes the result: a thread that sees Done() return true also sees all
        // that was written before. Nothing may change the result after it.
        exchange_->done_ = true;
        if (completion_) Fenced("http completion", [&] { completion_(result); });
    }

private:
    // Curl copies the strings of its options, but not the form or the header list. Both must stay
    // as they are until the handle is cleaned up.
    void SetUp() {
        const auto set = [this](auto option, auto value) { curl_easy_setopt(curl_, option, value); };
        set(CURLOPT_URL, request_.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        const bool local = IsLoopbackAddress(request_.url);
        // Only a server on this machine may lead on without a certificate, unless it began with one.
        const bool secure = EqualIgnoringCase(std::string_view(request_.url).substr(0, 6), "https:");
        set(CURLOPT_REDIR_PROTOCOLS_STR, local && !secure ? "http,https" : "https");
        // A proxy would take it to another machine, and read it on the way.
        if (local) set(CURLOPT_NOPROXY, "*");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_SSL_VERIFYPEER, 1L);
        set(CURLOPT_SSL_VERIFYHOST, 2L);
        set(CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
        set(CURLOPT_FORBID_REUSE, 1L);
        set(CURLOPT_FAILONERROR, 1L);
        set(CURLOPT_NOSIGNAL, 1L);
        // A name that nobody resolves must not hold up the end of the program.
        set(CURLOPT_QUICK_EXIT, 1L);
        if (request_.method == HttpJob::Method::Head) set(CURLOPT_NOBODY, 1L);
        if (request_.method == HttpJob::Method::Post) {
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.form.size()));
            set(CURLOPT_POSTFIELDS, request_.form.data());
        }
        AddHeader("Connection: close");
        // A name without a value removes the header. Curl could otherwise announce a larger form
        // with "Expect: 100-continue" and wait for the server's consent.
        AddHeader("Expect:");
        // Without compression, the received bytes can be compared with the announced length.
        AddHeader("Accept-Encoding: identity");
        for (const auto& [name, value] : request_.headers) {
            // A line break in a value would begin a header of its own.
            if (HasControls(name) || HasControls(value)) failure_ = "a header with control characters";
            AddHeader(name + ": " + value);
        }
        set(CURLOPT_HTTPHEADER, headers_);

        using Callback = size_t (*)(char*, size_t, size_t, void*);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_WRITEFUNCTION, Callback([](char* bytes, size_t, size_t count, void* self) -> size_t {
                // Any count other than the given one makes curl end the transfer.
                return static_cast<Transfer*>(self)->Take({bytes, count}) ? count : 0;
            }));
        set(CURLOPT_HEADERDATA, this);
        set(CURLOPT_HEADERFUNCTION, Callback([](char*, size_t, size_t count, void* self) {
                static_cast<Transfer*>(self)->Heard();
                return count;
            }));
    }

    void AddHeader(const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); }

    // The -1 asks for the last request, so after redirects the headers are those of the final
    // answer. The text is copied, since curl owns it.
    std::string HeaderOfAnswer(const char* name) const {
        curl_header* header = nullptr;
        const bool found = curl_easy_header(curl_, name, 0, CURLH_HEADER, -1, &header) == CURLHE_OK;
        return found ? header->value : "";
    }

    std::int64_t AnnouncedLength() const {
        curl_off_t length = -1;
        curl_easy_getinfo(curl_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        return length;
    }

    void Heard() {
        answered_ = true;
        lastPiece_ = Clock::now();
    }

    /// A piece of the body. False ends the transfer.
    bool Take(std::string_view piece) {
        Heard();
        exchange_->total_ = std::max<std::int64_t>(AnnouncedLength(), 0);
        skipped_ = request_.skipsBody;
        if (skipped_) return false;
        // The limit is checked before the piece is stored. With a limit of 10, pieces of 6 and 4
        // bytes pass; with 6 and 5 the second is refused.
        const auto received = exchange_->received_ + static_cast<std::int64_t>(piece.size());
        if (received > request_.bodyLimit) {
            failure_ = "the answer is too long";
            return false;
        }
        try {
            if (request_.file.empty()) {
                exchange_->result_.body += piece;
            } else {
                if (!writer_) writer_ = std::make_unique<files::Writer>(request_.file);
                writer_->Write(piece);
            }
        } catch (const std::exception& e) {
            // No exception may pass through curl, which is C code, so it is kept as the reason for
            // Finish.
            failure_ = e.what();
            exchange_->result_.diskFault = !request_.file.empty();
            return false;
        }
        exchange_->received_ = received;
        return true;
    }

    HttpJob request_;
    std::shared_ptr<HttpExchange> exchange_;
    Completion completion_;
    CURL* curl_ = curl_easy_init();
    curl_slist* headers_ = nullptr;
    std::unique_ptr<files::Writer> writer_;
    std::string failure_;
    // Taken on the thread of the caller, so the wait for the worker counts towards the limits.
    const Clock::time_point start_ = Clock::now();
    Clock::time_point lastPiece_;
    bool answered_ = false, skipped_ = false;
};

/// The thread on which all transfers run.
class Http::Worker {
public:
    Worker() : thread_([this] { Run(); }) {}
    // Run ends all transfers before the thread is joined, so no handle is left in the multi handle
    // when that is cleaned up.
    ~Worker() {
        {
            std::lock_guard lock(mutex_);
            ending_ = true;
        }
        // Without this, the join could wait for an idle poll of up to an hour.
        curl_multi_wakeup(multi_);
        thread_.join();
        curl_multi_cleanup(multi_);
    }
    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    void Add(std::unique_ptr<Transfer> transfer) {
        {
            std::lock_guard lock(mutex_);
            fresh_.push_back(std::move(transfer));
        }
        // May be called from any thread. If the worker isn't waiting at this moment, its next poll
        // returns at once, so the new transfer isn't overlooked.
        curl_multi_wakeup(multi_);
    }

private:
    void Run() {
        while (TakeFresh()) {
            int running = 0;
            curl_multi_perform(multi_, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
                if (message->msg != CURLMSG_DONE) continue;
                const auto code = message->data.result;
                // An HTTP error is reported by its status.
                const bool answered = code == CURLE_OK || code == CURLE_HTTP_RETURNED_ERROR;
                // End removes the handle, which makes the message invalid; that is why its code
                // was copied first.
                End(Find(message->easy_handle), answered ? "" : curl_easy_strerror(code));
            }
            // End erases the entry, so the next position is taken before. In a list it stays
            // valid.
            for (auto at = transfers_.begin(); at != transfers_.end();) {
                auto reason = (*at)->Overdue();
                const auto next = std::next(at);
                if (!reason.empty()) End(at, std::move(reason));
                at = next;
            }
            // Limits and aborts are looked at ten times a second.
            curl_multi_poll(multi_, nullptr, 0, transfers_.empty() ? 3600'000 : 100, nullptr);
        }
        while (!transfers_.empty()) End(transfers_.begin(), "aborted");
    }

    /// False when the engine ends.
    bool TakeFresh() {
        // Fresh transfers are taken over even when the engine ends, so that Run can finish them as
        // aborted.
        std::lock_guard lock(mutex_);
        for (auto& transfer : fresh_) {
            curl_multi_add_handle(multi_, transfer->Handle());
            transfers_.push_back(std::move(transfer));
        }
        fresh_.clear();
        return !ending_;
    }

    using Transfers = std::list<std::unique_ptr<Transfer>>;
    Transfers::iterator Find(CURL* handle) {
        return std::ranges::find(transfers_, handle, [](const auto& transfer) { return transfer->Handle(); });
    }
    // The mutex isn't held here, so a completion may start another request: it only joins fresh_.
    void End(Transfers::iterator at, std::string error) {
        curl_multi_remove_handle(multi_, (*at)->Handle());
        (*at)->Finish(std::move(error));
        transfers_.erase(at);
    }

    CURLM* multi_ = curl_multi_init();
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> fresh_;
    bool ending_ = false;
    Transfers transfers_;
    // Declared last, because the thread starts at once and uses all the members above.
    std::thread thread_;
};

Http::Http() {
    // Runs once per process. The outcome is kept, so after a failure each later attempt throws as
    // well.
    static const auto ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (ready != CURLE_OK) throw std::runtime_error("no HTTP");
    worker_ = std::make_unique<Worker>();
}

// Stands here because the Worker must be a complete type to be deleted.
Http::~Http() = default;

std::shared_ptr<HttpExchange> Http::Start(HttpJob request, Completion completion) {
    auto exchange = std::make_shared<HttpExchange>();
    // The transfer and the caller share the exchange, so either may let go of it first.
    worker_->Add(std::make_unique<Transfer>(std::move(request), exchange, std::move(completion)));
    return exchange;
}

bool IsLoopbackAddress(const std::string& url) {
    // The transfers use the same parser, so an address always means the same host here and there.
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
    char* found = nullptr;
    // What can't be parsed counts as not local, and gets the stricter rules for redirects.
    if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return false;
    if (curl_url_get(parts.get(), CURLUPART_HOST, &found, 0) != CURLUE_OK) return false;
    const std::string host = found;
    curl_free(found);

    in_addr number{};
    if (inet_pton(AF_INET, host.c_str(), &number) == 1) return ntohl(number.s_addr) >> 24 == 127;
    return EqualIgnoringCase(host, "localhost") || host == "[::1]";
}

// Letters, digits and "-._~" stay, and other bytes become % and two hex digits: "a b&c" gives
// "a%20b%26c".
std::string FormEncoded(const std::string& value) {
    const std::unique_ptr<char, decltype(&curl_free)> text(
        curl_easy_escape(nullptr, value.c_str(), static_cast<int>(value.size())), &curl_free);
    return text ? text.get() : "";
}

} // namespace engine
