#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace server {

/// The only address that the server listens on.
inline constexpr const char* kLoopback = "127.0.0.1";

struct WebRequest {
    std::string method, path;
    std::string range; ///< the header, like "bytes=0-99"
    std::map<std::string, std::string> form;

    /// Returns an empty text when the field is missing.
    std::string Field(const std::string& name) const { return form.contains(name) ? form.at(name) : ""; }
};

struct WebReply {
    int status = 200;
    std::string body{}; ///< all of it; the range that was asked for is cut out later
    std::string contentType = "application/octet-stream", contentEncoding{};
    /// The connection breaks after so many bytes of the body, though all were announced.
    std::optional<size_t> cutAfter{};
};

/// Speaks HTTP, on threads of its own. Start and Stop belong to one thread, the rest to any.
class WebHost {
public:
    using Service = std::function<WebReply(const WebRequest&)>;
    explicit WebHost(Service service);
    ~WebHost();

    /// Listens on this port, or on a free one for 0. Throws when the port is taken.
    void Start(int port);
    /// Waits for the replies that are under way.
    void Stop();
    /// Stays known while it is stopped.
    int Port() const { return port_; }
    /// "http://127.0.0.1:port" and the path.
    std::string Url(const std::string& path = {}) const;

    /// For tests: sees each reply before it goes out and may change it, until an empty one is set. Several threads may
    /// call it at once.
    using Tamperer = std::function<void(const WebRequest&, WebReply&)>;
    void Tamper(Tamperer tamperer);
    /// For tests: the same reply to everything for this path, in place of any other tampering.
    void Tamper(std::string path, WebReply reply);
    /// The latest requests, oldest first.
    std::vector<WebRequest> Received() const;

private:
    class Listening;
    WebReply Serve(const WebRequest& request);

    const Service service_;
    mutable std::mutex mutex_;
    Tamperer tamperer_;
    std::vector<WebRequest> received_;
    int port_ = 0;
    std::unique_ptr<Listening> listening_;
};

} // namespace server
