/*
 * Runs an HTTP server on a thread of its own and hands GET and POST requests to one service
 * function. A request goes from the library to Serve, which notes it, asks the service and lets
 * the tamperer change the reply; Send then turns that reply into the library's response. Start
 * makes a fresh Listening, which must bind before it runs, and Stop destroys it. One mutex guards
 * the noted requests and the tamperer, but not the calls of the service, which may overlap on
 * several threads.
 */
#include "server/WebHost.h"

#include <fmt/format.h>
#include <httplib.h>
#include <thread>

namespace server {
namespace {

constexpr size_t kMostRequestsKept = 10'000, kLongestForm = 1 << 16;

void Send(WebReply reply, httplib::Response& response) {
    // Left alone, the library chooses between 200 and 206.
    if (reply.status != 200) response.status = reply.status;
    if (!reply.contentEncoding.empty()) response.set_header("Content-Encoding", reply.contentEncoding);
    if (!reply.cutAfter) return response.set_content(reply.body, reply.contentType);

    // Taken before the lambda below moves the body away.
    const auto size = reply.body.size();
    // The full size is announced, but the provider writes one piece and returns false, which makes
    // the library give up the connection. With a body of 100 bytes and cutAfter 10, the client is
    // promised 100 and gets 10.
    response.set_content_provider(
        size, reply.contentType,
        [body = std::move(reply.body), most = *reply.cutAfter](size_t from, size_t length, httplib::DataSink& sink) {
            const auto piece = body.substr(std::min(from, body.size()), std::min(length, most));
            sink.write(piece.data(), piece.size());
            return false;
        });
}

} // namespace

/// The library's server can't listen a second time, so each start has its own.
class WebHost::Listening {
public:
    explicit Listening(WebHost& host) {
        const auto serve = [&host](const httplib::Request& request, httplib::Response& response) {
            Send(host.Serve({request.method,
                             request.path,
                             request.get_header_value("Range"),
                             {request.params.begin(), request.params.end()}}),
                 response);
        };
        server_.Get(".*", serve).Post(".*", serve).set_payload_max_length(kLongestForm);
        // By default the library would silently share its port with a second server.
        server_.set_socket_options([](int socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
    }
    ~Listening() {
        // The stop makes listen_after_bind return, so that the join can end. When Bind has thrown
        // there is no thread yet, hence the check.
        server_.stop();
        if (thread_.joinable()) thread_.join();
    }

    int Bind(int port) {
        const int bound = port == 0                               ? server_.bind_to_any_port(kLoopback)
                          : server_.bind_to_port(kLoopback, port) ? port
                                                                  : -1;
        if (bound < 0) throw std::runtime_error(fmt::format("can't listen on port {}", port));
        return bound;
    }

    void Run() {
        thread_ = std::thread([this] { server_.listen_after_bind(); });
        // A stop before this would be missed.
        while (!server_.is_running()) std::this_thread::yield();
    }

private:
    httplib::Server server_;
    std::thread thread_;
};

WebHost::WebHost(Service service) : service_(std::move(service)) {}

WebHost::~WebHost() = default;

void WebHost::Start(int port) {
    if (listening_) return;
    // Kept in a local until it runs: if Bind throws, listening_ stays empty and Start can be tried
    // again with another port.
    auto listening = std::make_unique<Listening>(*this);
    port_ = listening->Bind(port);
    listening->Run();
    listening_ = std::move(listening);
}

void WebHost::Stop() { listening_.reset(); }

std::string WebHost::Url(const std::string& path) const {
    return fmt::format("http://{}:{}{}", kLoopback, port_, path);
}

void WebHost::Tamper(Tamperer tamperer) {
    const std::lock_guard lock(mutex_);
    tamperer_ = std::move(tamperer);
}

void WebHost::Tamper(std::string path, WebReply reply) {
    Tamper([path = std::move(path), reply = std::move(reply)](const WebRequest& request, WebReply& usual) {
        if (request.path == path) usual = reply;
    });
}

std::vector<WebRequest> WebHost::Received() const {
    const std::lock_guard lock(mutex_);
    return received_;
}

WebReply WebHost::Serve(const WebRequest& request) {
    std::unique_lock lock(mutex_);
    if (received_.size() == kMostRequestsKept) received_.erase(received_.begin());
    received_.push_back(request);
    // A copy, so that the service and the tamperer run without the lock. A slow reply then holds
    // up no other request, and either of them may call Received or Tamper without a deadlock.
    const auto tamperer = tamperer_;
    lock.unlock();

    auto reply = service_(request);
    if (tamperer) tamperer(request, reply);
    return reply;
}

} // namespace server
