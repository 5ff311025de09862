#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <system_error>

namespace engine {

/// One TCP connection: connect it once, use it, close it, and make a new one for the next attempt.
///
/// Each operation returns at once and may be called from any thread. What it was given to call is called exactly once,
/// on the thread of all connections, also when the connection was closed meanwhile: then with an error, and perhaps
/// when this object is gone. So capture what lasts, and hand over to the main thread.
class TcpSocket {
public:
    using Completion = std::function<void(std::error_code)>;
    using Received = std::function<void(std::error_code, std::string_view bytes)>;

    TcpSocket();
    ~TcpSocket();
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;

    /// To a name or an address of either version.
    void Connect(std::string host, int port, Completion completion);

    /// Waits for the next bytes, at most so many. No bytes and no error means that the other side has closed. One
    /// read at a time; another one meanwhile fails.
    void Read(int most, Received received);

    /// Sends all of the bytes, after those of the writes before.
    void Write(std::string bytes, Completion completion);

    /// Sends inside the call what the system takes without a wait, which spares the way over the other thread, and
    /// gives how many bytes that were. None while a write is under way, and none on a failure: Write tells of that.
    size_t TryWrite(std::string_view bytes);

    /// Ends the connection and whatever is under way on it. Harmless when there is none.
    void Close();

private:
    struct State;
    std::shared_ptr<State> state_;
};

} // namespace engine
