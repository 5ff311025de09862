// A request and its answer, all the way through the client, are compared with the same bytes through a bare socket and
// a bare parse: they should cost at most one and a half times as much. Frames follow each other without a wait.
// Of a burst of pushes, the longest frame counts: it should stay below 8 ms.
#include <asio/ip/tcp.hpp>
#include <asio/read.hpp>
#include <asio/write.hpp>
#include <benchmark/benchmark.h>
#include <thread>

#include "net/NetworkManager.h"
#include "proto/cards.pb.h"
#include "proto/maze.pb.h"

namespace game {
namespace {

using asio::ip::tcp;
using Clock = std::chrono::steady_clock;

/// Gives its one client a reply to whatever it reads, until the client leaves.
class Server {
public:
    explicit Server(std::function<std::string_view(std::string_view)> reply)
        : thread_([this, reply] {
              auto client = door_.accept();
              client.set_option(tcp::no_delay(true));
              std::array<char, 4096> bytes;
              for (std::error_code gone; !gone;) {
                  const auto count = client.read_some(asio::buffer(bytes), gone);
                  if (!gone) asio::write(client, asio::buffer(reply({bytes.data(), count})), gone);
              }
          }) {}
    tcp::endpoint Address() const { return door_.local_endpoint(); }

private:
    asio::io_context context_;
    tcp::acceptor door_{context_, {asio::ip::address_v4::loopback(), 0}};
    std::jthread thread_;
};

NetworkManager& Connect(Engine& engine, const Server& server) {
    auto& net = NetworkManager::Instance();
    net.Start("127.0.0.1", server.Address().port());
    while (!net.Connected()) engine.Step(0);
    return net;
}

/// Its echo is a sound response.
pb::ReqSetMarzeGroup Request() {
    pb::ReqSetMarzeGroup request;
    auto& team = *request.mutable_group();
    team.set_index(1);
    team.set_role_id(900'000'001);
    for (int i = 0; i < 6; ++i) team.add_card_uids(700'000'000 + i);
    return request;
}

void RoundTripOverBareSocket(benchmark::State& state) {
    const Server echo(std::identity{});
    asio::io_context context;
    tcp::socket socket(context);
    socket.connect(echo.Address());
    socket.set_option(tcp::no_delay(true));
    auto bytes = MakeFrame(pb::ReqSetMarzeGroup::ID, messages::Encode(Request()));
    for (auto _ : state) {
        asio::write(socket, asio::buffer(bytes));
        asio::read(socket, asio::buffer(bytes));
        pb::ResSetMarzeGroup response;
        response.ParsePartialFromArray(&bytes[HEADER_MAX_LENGTH], static_cast<int>(bytes.size() - HEADER_MAX_LENGTH));
        benchmark::DoNotOptimize(response);
    }
}
BENCHMARK(RoundTripOverBareSocket)->UseRealTime();

void RoundTripThroughClient(benchmark::State& state) {
    const Server echo(std::identity{});
    Engine engine({.draw = false});
    auto& net = Connect(engine, echo);
    bool answered = false;
    net.RegistDispatcher<pb::ResSetMarzeGroup>([&](const auto&) { answered = true; }, pb::ReqSetMarzeGroup::ID);
    for (auto _ : state) {
        net.Send(Request());
        while (!std::exchange(answered, false)) engine.Step(0);
    }
}
BENCHMARK(RoundTripThroughClient)->UseRealTime();

void BurstOfPushes(benchmark::State& state) {
    constexpr int kPushes = 50'000;
    std::string burst;
    pb::S2CNotifyCardLvExpChange push;
    for (int i = 0; i < kPushes; ++i) {
        push.set_uid(i);
        burst += MakeFrame(push.ID, messages::Encode(push));
    }
    const Server server([&](auto) { return std::string_view(burst); });
    Engine engine({.draw = false});
    auto& net = Connect(engine, server);
    int next = 0;
    net.RegistDispatcher<pb::S2CNotifyCardLvExpChange>([&](const auto& m) {
        if (m.uid() != next++) state.SkipWithError("a push is lost or out of order");
    });

    Clock::duration longest{};
    for (auto _ : state) {
        net.Send(Request());
        for (next = 0; next < kPushes && !state.error_occurred();) {
            const auto start = Clock::now();
            engine.Step(0);
            longest = std::max(longest, Clock::now() - start);
        }
    }
    state.counters["longest_frame_ms"] = std::chrono::duration<double, std::milli>(longest).count();
    state.SetItemsProcessed(state.iterations() * kPushes);
}
BENCHMARK(BurstOfPushes)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
