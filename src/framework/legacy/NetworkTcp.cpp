/*
 * Sends packets over one connection and pairs replies with handlers by order alone: the handler
 * that has waited longest gets the next bytes. Send fills both queues, Proceed writes and starts a
 * read once connected, and TakeReply hands over the bytes and sets the next read going. A failed
 * attempt or a disconnect empties both queues and tells each waiting handler the error.
 */
#include "framework/legacy/NetworkTcp.h"

#include <arpa/inet.h>

#include "engine/base/Log.h"
#include "engine/device/Device.h"

namespace game::Tarnex::ClientNetwork {
namespace {

void Tell(const TcpSocket::Received& onReply, std::error_code error, std::string_view bytes = {}) {
    if (onReply) Fenced("reply", [&] { onReply(error, bytes); });
}

} // namespace

std::error_code ObstacleTo(const std::string& ip) {
    if (Device::Get().NetworkKind() == Network::None) return make_error_code(std::errc::network_down);
    if (in_addr address; inet_pton(AF_INET, ip.c_str(), &address) != 1)
        return make_error_code(std::errc::invalid_argument);
    return {};
}

ENGINE_COMPONENT(NetworkTcpLong);

void NetworkTcpLong::SendMessage(std::string_view packet, TcpSocket::Received onReply) {
    ConncetServer();
    Send(packet, std::move(onReply));
}

void NetworkTcpLong::Send(std::string_view packet, TcpSocket::Received onReply) {
    // A failed attempt keeps its flag at -1 until DisconnectServer, so packets are refused here
    // rather than queued for good.
    if (!Connecting() || ConnectFlag() < 0) return Tell(onReply, make_error_code(std::errc::not_connected));
    unsent_ += packet;
    waiting_.push_back(std::move(onReply));
    Proceed();
}

void NetworkTcpLong::ConnectServerCallback(std::error_code error) {
    NetworkTcpBase::ConnectServerCallback(error);
    error ? FailAll(error) : Proceed();
}

void NetworkTcpLong::DisconnectServer() {
    // The socket goes first, so that a completion still under way can't reach TakeReply once the
    // queue is empty.
    NetworkTcpBase::DisconnectServer();
    FailAll(make_error_code(std::errc::operation_canceled));
}

void NetworkTcpLong::Proceed() {
    if (!Connecting() || ConnectFlag() != 1) return;
    // When a write fails, so does the read behind it.
    if (!unsent_.empty()) Socket().Write(std::exchange(unsent_, {}), {});
    // Only one read runs at a time; TakeReply clears the flag.
    if (waiting_.empty() || std::exchange(reading_, true)) return;
    Socket().Read(head_.Length, OnMainThread(std::bind_front(&NetworkTcpLong::TakeReply, this)));
}

void NetworkTcpLong::TakeReply(std::error_code error, const std::string& bytes) {
    const auto onReply = std::move(waiting_.front());
    waiting_.pop_front();
    reading_ = false;
    Proceed();
    std::ranges::copy(bytes, head_.Buffer.begin());
    // The view points into head_, which the next reply overwrites, so a handler must copy what it
    // wants to keep.
    Tell(onReply, error, std::string_view(head_.Buffer).substr(0, bytes.size()));
}

void NetworkTcpLong::FailAll(std::error_code error) {
    unsent_.clear();
    reading_ = false;
    // The queue is emptied before the handlers run, so one that sends again doesn't change the
    // list being walked.
    for (const auto& onReply : std::exchange(waiting_, {})) Tell(onReply, error);
}

} // namespace game::Tarnex::ClientNetwork
