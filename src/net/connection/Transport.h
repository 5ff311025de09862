#pragma once
#include <memory>
#include <string>

#include "engine/net/Tcp.h"
#include "framework/base/Port.h"

namespace game {

/// What carries the bytes of one connection. Each operation keeps the promises of TcpSocket, except that it may
/// complete inside the call.
class Transport {
public:
    virtual ~Transport() = default;
    virtual void Connect(std::string host, int port, TcpSocket::Completion completion) = 0;
    virtual void Read(TcpSocket::Received received) = 0;
    virtual void Write(std::string bytes, TcpSocket::Completion completion) = 0;
    virtual void Close() = 0;
};

/// Makes another transport in place of the socket. Set only by tests (tests/FakeServer.h).
inline Port<std::unique_ptr<Transport>()> otherTransport;

} // namespace game
