#pragma once
#include <deque>
#include <memory>
#include <string>
#include <system_error>

#include "engine/net/Tcp.h"
#include "framework/base/MonoSingleton.h"
#include "framework/legacy/NetworkDefine.h"

namespace game::Tarnex {
namespace UtilityTools {

struct DataBuffer {
    explicit DataBuffer(int length) : Buffer(length, '\0'), Length(length) {}
    std::string Buffer;
    int Length;
};

} // namespace UtilityTools

/// A plain client for packets of text; not the connection to the game server. For the main thread, where all its
/// callbacks come too.
namespace ClientNetwork {

/// Why no attempt at this address can succeed: the device has no network, or it is no IPv4 address in dotted form.
std::error_code ObstacleTo(const std::string& ip);

template <class T>
class NetworkTcpBase : public UtilityTools::SingletonComponent<T> {
public:
    /// Settings; there is no address at first.
    std::string IP;
    int Port = 19000;

    /// Does nothing while there is an attempt, however that ended, until DisconnectServer. With an obstacle it fails at
    /// once, and there is no attempt.
    virtual void ConncetServer(const std::string& ip, int port) {
        if (Connecting()) return;
        if (const auto obstacle = ObstacleTo(ip)) return ConnectServerCallback(obstacle);
        connectFlag_ = 0;
        socket_ = std::make_shared<TcpSocket>();
        socket_->Connect(ip, port, OnMainThread([this](std::error_code error) { ConnectServerCallback(error); }));
        this->StartRoutine(CheckConnection());
    }
    void ConncetServer() { ConncetServer(IP, Port); }
    virtual void ConnectServerCallback(std::error_code error) { connectFlag_ = error ? -1 : 1; }
    virtual void DisconnectServer() {
        socket_.reset();
        connectFlag_ = 0;
    }
    /// Lasts as long as the attempt is undecided.
    virtual Routine CheckConnection() {
        while (Connecting() && connectFlag_ == 0) co_await Seconds(NetworkDefine::c_fYieldTime);
    }

    /// An attempt was started and not yet closed.
    bool Connecting() const { return socket_ != nullptr; }
    /// 1 when connected, -1 when the attempt failed, else 0.
    int ConnectFlag() const { return connectFlag_; }

    void OnDestroyed() override { socket_.reset(); }

protected:
    NetworkTcpBase() = default;

    TcpSocket& Socket() const { return *socket_; }
    /// A completion for the socket that calls the handler on the main thread, unless this connection is gone by then.
    auto OnMainThread(auto handler) const {
        return [handler, connection = std::weak_ptr(socket_)](std::error_code error, auto... bytes) {
            Engine::Post([=, ... kept = std::string(bytes)] {
                if (!connection.expired()) handler(error, kept...);
            });
        };
    }

private:
    std::shared_ptr<TcpSocket> socket_;
    int connectFlag_ = 0;
};

class NetworkTcpLong final : public NetworkTcpBase<NetworkTcpLong> {
public:
    /// Connects unless it has done so, and sends.
    void SendMessage(std::string_view packet, TcpSocket::Received onReply);
    /// Sends the bare bytes as soon as the connection stands. The callback gets the next bytes that come, 20 at most,
    /// or the reason why there will be none.
    void Send(std::string_view packet, TcpSocket::Received onReply);

    void ConnectServerCallback(std::error_code error) override;
    void DisconnectServer() override;

private:
    void Proceed();
    void TakeReply(std::error_code error, const std::string& bytes);
    void FailAll(std::error_code error);

    std::string unsent_;
    std::deque<TcpSocket::Received> waiting_;
    bool reading_ = false;
    UtilityTools::DataBuffer head_{NetworkDefine::c_nHeadLength};
};

} // namespace ClientNetwork
} // namespace game::Tarnex
