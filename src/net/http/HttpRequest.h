#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/net/Http.h"
#include "framework/base/Singleton.h"

namespace game {

/// What requests and downloads have in common. Each start ends exactly once, in a later frame; nothing is tried again.
/// Addresses are taken as they are, so one that a server has sent goes through WebAddress::IsAllowed first. For the
/// main thread only, and held by shared_ptr.
class HttpCall : public std::enable_shared_from_this<HttpCall> {
public:
    virtual ~HttpCall() = default;

    const std::string& Url() const { return url_; }
    /// The form of a POST; empty for a GET. It may hold secrets.
    const std::string& Data() const { return data_; }

    bool IsCompleted() const { return completed_; }
    /// The reason of a failure. Once the call is completed, it is empty exactly when it succeeded.
    const std::string& Error() const { return error_; }
    /// The status of the response, or 0 when none came.
    int StatusCode() const { return statusCode_; }

    /// The bytes of the body so far, and how many were announced: 0 while that is unknown.
    std::int64_t Length() const { return exchange_ ? exchange_->Received() : 0; }
    std::int64_t Total() const { return exchange_ ? exchange_->Total() : 0; }
    float Progress() const;

protected:
    /// Adds address and form to the request and starts it; with a `refusal` it only fails with that text.
    void Start(HttpJob request, std::string refusal = {});
    /// Ends it without any callback.
    void Abandon();
    bool Running() const { return running_; }
    /// Logs when there is no address to start again with.
    bool CanRestart() const;

    /// Called before the call counts as completed, and after.
    virtual void OnArrived(const HttpResult& result) = 0;
    virtual void OnResponse() = 0;

    std::string url_, data_;

private:
    void Complete(int start, const HttpResult& result);

    std::shared_ptr<HttpExchange> exchange_;
    int starts_ = 0; ///< tells the result of an abandoned start from the wanted one
    bool running_ = false, completed_ = false;
    std::string error_;
    int statusCode_ = 0;
};

/// One GET, or one POST of a form, whose answer is kept in memory.
class HttpRequest final : public HttpCall {
public:
    using Callback = std::function<void(const HttpRequest&)>;

    void Request(std::string url, std::string data, bool isBuffer, Callback callBack);
    /// Starts the same exchange again.
    void Request();

    bool IsBuffer() const { return isBuffer_; }
    /// The body as UTF-8, whatever it was sent in; or, with IsBuffer, as it came. The other one is empty.
    const std::string& Text() const { return text_; }
    const std::string& Buffer() const { return buffer_; }
    /// Whether the body is there.
    bool CheckState() const { return IsCompleted() && Error().empty(); }

private:
    friend class HttpRequestManager;
    void OnArrived(const HttpResult& result) override;
    void OnResponse() override;

    bool isBuffer_ = false;
    std::string text_, buffer_;
    Callback onRequestCallBack_;
};

/// Makes requests and ends them.
class HttpRequestManager final : public Singleton<HttpRequestManager> {
public:
    /// The request goes on even when the caller drops it. A caller that keeps it may look at it each frame, in place of
    /// a callback.
    std::shared_ptr<HttpRequest> Request(std::string url, std::string data, bool isBuffer,
                                         HttpRequest::Callback callBack = {});
    /// Returns a request that has not been started.
    std::shared_ptr<HttpRequest> GetRequest() { return std::make_shared<HttpRequest>(); }
    /// Ends a request whose answer is no longer wanted. Its callback is never called. Does nothing for null.
    void Release(const std::shared_ptr<HttpRequest>& request);

    /// How many seconds a text may take in all, however steadily it trickles in. Somebody may wait for it at the wait
    /// mask. Other bodies, such as pictures, may take as long as bytes arrive.
    double textLimit = 15;
};

/// Streams a body into a file, which is there whole or not at all; an empty body makes none. One download runs at a
/// time: a second one fails.
class HttpFileRequest final : public HttpCall {
public:
    using Callback = std::function<void(HttpFileRequest&)>;
    enum class Reading { Read = 0, Ask = 1, Waiting = 2, Declined = 3 };

    static std::shared_ptr<HttpFileRequest> RequestFile(files::Path file, std::string url, bool autoRead = true,
                                                        Callback callBack = {});

    /// Fails as soon as the body is longer than the size that it should have.
    static std::shared_ptr<HttpFileRequest> RequestFileOfSize(files::Path file, std::string url, std::int64_t size);

    /// Starts a download. Without `autoRead` only the size is fetched. The callback then comes twice: Waiting, with
    /// Total known, and completed, with nothing read. Request(true) gets the body.
    void Request(files::Path file, std::string url, std::string data, bool autoRead, Callback callBack);
    void Request(bool autoRead);

    const files::Path& File() const { return file_; }
    Reading ReadState() const { return readState_; }
    /// Whether the download failed because the file could not be written. Only valid once it is completed.
    bool DiskFault() const { return diskFault_; }
    /// Notes what the caller thinks of the size.
    void ResponseAck(bool flag) { readState_ = flag ? Reading::Read : Reading::Declined; }
    /// Shows the size to the caller.
    void WaitAck() { OnResponse(); }

private:
    void OnArrived(const HttpResult& result) override;
    void OnResponse() override;

    files::Path file_;
    std::int64_t sizeLimit_ = 0;
    bool diskFault_ = false;
    Reading readState_ = Reading::Read;
    Callback onRequestCallBack_;
};

} // namespace game
