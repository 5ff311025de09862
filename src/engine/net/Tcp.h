#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <system_error>

namespace engine {

/// One TCP connection: connect it once, use it, close it, and make a new one for the next attempt.
///
/// Each operation returns at once and may be called from any thread. Its callback is called exactly once, on the thread
/// that all connections share. When the connection was closed meanwhile, it gets an error, perhaps after this object is
/// gone. So capture only what lives long enough, and hand the result over to the main thread.
class TcpSocket {
public:
    using Completion = std::function<void(std::error_code)>;
    using Received = std::function<void(std::error_code, std::string_view bytes)>;

    TcpSocket();
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    /// Connects to a name, or to an address of version 4 or 6.
    void Connect(std::string host, int port, Completion completion);

    /// Waits for the next bytes, at most so many. No bytes and no error means that the other side has closed. One
    /// read at a time; another one meanwhile fails.
    void Read(int most, Received received);

    /// Sends all of the bytes, after those of the writes before.
    void Write(std::string bytes, Completion completion);

    /// Sends inside the call as many bytes as the system takes without a wait, and returns how many. This is faster
    /// than Write, which goes over the other thread. Returns 0 while a write is under way, and 0 on a failure, which
    /// the next Write reports.
    size_t TryWrite(std::string_view bytes);

    /// Ends the connection and whatever is under way on it. Harmless when there is none.
    void Close();

private:
    struct State;
    std::shared_ptr<State> state_;
};

} // namespace engine
