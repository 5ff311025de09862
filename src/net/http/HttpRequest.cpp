/*
 * Runs HTTP exchanges for callers on the main thread, keeping the body as text or bytes or
 * streaming it into a file. HttpCall holds the shared course: Start hands a job to Http, the
 * result is posted back as a task, and Complete passes it to OnArrived and then OnResponse. A
 * count of starts travels with each result, so one that belongs to an abandoned start is ignored.
 * Callbacks may start the same call again, which is why Complete sets its fields in a fixed order.
 * Downloads also share a note of the latest one, which keeps two from running together.
 */
#include "net/http/HttpRequest.h"

#include <SDL_stdinc.h>
#include <algorithm>

#include "engine/base/Text.h"
#include "framework/base/LogUtil.h"
#include "framework/base/SchedulerManager.h"

namespace game {
namespace {

/// How long a server may be silent. A busy host needs longer for a file than the log-in service for its answers.
constexpr double kTextSeconds = 15, kBytesSeconds = 60, kDownloadSeconds = 30;
constexpr const char* kBusy = "HttpFileRequest Has Working";

// Shared by all downloads through its Singleton. The weak pointer lets a download that nobody
// holds any more be freed.
struct Downloader {
    std::weak_ptr<HttpFileRequest> latest;
};

/// The log-in service names it as the encoding, others in a type like `text/plain; charset="gbk"`. Empty when neither
/// does.
std::string CharsetOf(const HttpResult& result) {
    if (!result.contentEncoding.empty()) return result.contentEncoding;
    // In the example above, `text/plain` has no equals sign and is skipped; the second part is
    // trimmed, loses its quotes and gives gbk.
    for (const auto parameter : Split(result.contentType, ";")) {
        const auto sides = Split(parameter, "=");
        if (sides.size() != 2 || !EqualIgnoringCase(Trimmed(sides[0]), "charset")) continue;
        std::string name(Trimmed(sides[1]));
        std::erase(name, '"');
        return name;
    }
    return {};
}

/// A character set that is not known here is read as UTF-8.
std::string TextOf(const HttpResult& result) {
    std::string text = result.body;
    if (const auto charset = CharsetOf(result); !charset.empty() && !EqualIgnoringCase(charset, "utf-8")) {
        const auto converter = SDL_iconv_open("UTF-8", charset.c_str());
        if (converter != reinterpret_cast<SDL_iconv_t>(-1)) {
            // No character takes more than four bytes in UTF-8, so 100 bytes get room for 400. If
            // 250 of those are left over, the text is the first 150.
            text.resize(result.body.size() * 4);
            const char* from = result.body.data();
            char* to = text.data();
            size_t fromLeft = result.body.size(), toLeft = text.size();
            SDL_iconv(converter, &from, &fromLeft, &to, &toLeft);
            SDL_iconv_close(converter);
            // Input left over means that the conversion stopped early. The body is then taken as
            // it came, not cut off in the middle.
            text = fromLeft == 0 ? text.substr(0, text.size() - toLeft) : result.body;
        }
    }
    text = WithoutByteOrderMark(text);
    return utf8::IsValid(text) ? text : utf8::Encode(utf8::Decode(text));
}

} // namespace

float HttpCall::Progress() const {
    return Total() == 0 ? 0 : static_cast<float>(Length()) / static_cast<float>(Total());
}

void HttpCall::Start(HttpJob request, std::string refusal) {
    Abandon();
    running_ = true;
    completed_ = false;
    error_.clear();
    statusCode_ = 0;

    // The call is handed on, not copied, so that it and what its callback holds end on the main thread.
    auto deliver = [self = shared_from_this(), start = starts_](const HttpResult& result) mutable {
        // The result is copied, since the task runs after this call has returned. A refusal takes
        // the same way, so no callback runs inside Start.
        SchedulerManager::PostTask([call = std::move(self), start, result] { call->Complete(start, result); });
    };
    if (!refusal.empty()) return deliver({.error = std::move(refusal)});

    // Address and form come from the members, which is why callers leave the url of the job empty.
    request.url = url_;
    request.form = data_;
    if (!data_.empty()) request.method = HttpJob::Method::Post;
    exchange_ = Http::Get().Start(std::move(request), std::move(deliver));
}

void HttpCall::Abandon() {
    if (const auto exchange = std::exchange(exchange_, {})) exchange->Abort();
    running_ = false;
    // Makes a result stale that is already posted and can't be aborted any more. If a start had
    // count 3, the count is now 4, and Complete drops what comes with 3.
    ++starts_;
}

bool HttpCall::CanRestart() const {
    if (url_.empty()) log::Error("Invalid HTTP Request");
    return !url_.empty();
}

void HttpCall::Complete(int start, const HttpResult& result) {
    if (start != starts_) return;
    // Cleared before the callbacks, because a download refuses to start again while it is running.
    running_ = false;
    statusCode_ = result.status;
    OnArrived(result);
    if (start != starts_) return; // the caller has been asked, and has started it anew

    // Set only after OnArrived, so a callback from there still sees an uncompleted call.
    // `exchange_` is kept, and with it Length and Total.
    completed_ = true;
    error_ = result.error;
    if (!error_.empty()) LogUtil::Log(error_);
    log::Warning("HTTP Request IsCompleted : {}, State : {} {}", LogUtil::CheckLogIp(url_), statusCode_,
                 error_.empty() ? "Success" : error_);
    OnResponse();
}

// The arguments are taken by value, since a restart passes the members that are overwritten here.
// A request still under way is abandoned by Start, without its callback.
void HttpRequest::Request(std::string url, std::string data, bool isBuffer, Callback callBack) {
    url_ = std::move(url);
    data_ = std::move(data);
    isBuffer_ = isBuffer;
    onRequestCallBack_ = std::move(callBack);
    text_.clear();
    buffer_.clear();
    const double patience = isBuffer ? kBytesSeconds : kTextSeconds;
    Start({.url = {},
           .answerLimit = patience,
           .stallLimit = patience,
           .totalLimit = isBuffer ? 0 : HttpRequestManager::Instance().textLimit});
}

void HttpRequest::Request() {
    if (CanRestart()) Request(url_, data_, isBuffer_, onRequestCallBack_);
}

// Runs for failed requests too, so whatever body came with an error can be read.
void HttpRequest::OnArrived(const HttpResult& result) {
    if (isBuffer_) {
        buffer_ = result.body;
    } else {
        text_ = TextOf(result);
    }
}

void HttpRequest::OnResponse() {
    // A copy, since the callback may start the request anew with another one.
    if (const auto callBack = onRequestCallBack_) callBack(*this);
}

std::shared_ptr<HttpRequest> HttpRequestManager::Request(std::string url, std::string data, bool isBuffer,
                                                         HttpRequest::Callback callBack) {
    auto request = GetRequest();
    request->Request(std::move(url), std::move(data), isBuffer, std::move(callBack));
    return request;
}

void HttpRequestManager::Release(const std::shared_ptr<HttpRequest>& request) {
    if (!request) return;
    request->Abandon();
    // Frees what the callback holds, even if the caller keeps the request.
    request->onRequestCallBack_ = {};
}

std::shared_ptr<HttpFileRequest> HttpFileRequest::RequestFile(files::Path file, std::string url, bool autoRead,
                                                              Callback callBack) {
    auto download = std::make_shared<HttpFileRequest>();
    download->Request(std::move(file), std::move(url), {}, autoRead, std::move(callBack));
    return download;
}

std::shared_ptr<HttpFileRequest> HttpFileRequest::RequestFileOfSize(files::Path file, std::string url,
                                                                    std::int64_t size) {
    auto download = std::make_shared<HttpFileRequest>();
    download->sizeLimit_ = std::max<std::int64_t>(size, 1); // 0 would be no limit
    download->Request(std::move(file), std::move(url), {}, true, {});
    return download;
}

void HttpFileRequest::Request(files::Path file, std::string url, std::string data, bool autoRead, Callback callBack) {
    // The running download goes on untouched, and the new callback is dropped. When another object
    // is downloading, this one fails through Start instead, and its callback hears of it in a
    // later frame.
    if (Running()) return LogUtil::Log(kBusy);
    file_ = std::move(file);
    url_ = std::move(url);
    data_ = std::move(data);
    readState_ = autoRead ? Reading::Read : Reading::Ask;
    onRequestCallBack_ = std::move(callBack);

    auto& latest = Singleton<Downloader>::Instance().latest;
    if (const auto other = latest.lock(); other && other->Running()) return Start({}, kBusy);
    // The cast is needed because shared_from_this belongs to HttpCall. It also means that the
    // object has to be held by a shared_ptr already.
    latest = std::static_pointer_cast<HttpFileRequest>(shared_from_this());
    Start({.url = {},
           .file = file_,
           .writesEmptyFile = false,
           .skipsBody = !autoRead,
           .bodyLimit = sizeLimit_,
           .answerLimit = kDownloadSeconds,
           .stallLimit = kDownloadSeconds});
}

void HttpFileRequest::Request(bool autoRead) {
    if (CanRestart()) Request(file_, url_, data_, autoRead, onRequestCallBack_);
}

void HttpFileRequest::OnArrived(const HttpResult& result) {
    diskFault_ = result.diskFault;
    // Only a successful question for the size, with a length other than 0, shows it to the caller.
    // Otherwise the callback comes just once, on completion.
    if (readState_ != Reading::Ask || !result.error.empty() || result.length == 0) return;
    // Set before the callback, whose ResponseAck or Request(true) replaces it. After Request(true)
    // the count of starts differs, and Complete stops without a second callback.
    readState_ = Reading::Waiting;
    Fenced("download", [this] { WaitAck(); });
}

// Serves both calls of the callback, as WaitAck comes here too. IsCompleted tells them apart.
void HttpFileRequest::OnResponse() {
    if (const auto callBack = onRequestCallBack_) callBack(*this);
}

} // namespace game
