#pragma once
#include <algorithm>
#include <google/protobuf/text_format.h>
#include <gtest/gtest.h>
#include <vector>

#include "net/NetworkManager.h"
#include "net/connection/Transport.h"

namespace game {

/// The other end of the game socket, without a socket or a thread. All above the socket is the real client.
///
///     FakeServer server;
///     server.Connect();                       // after the dispatchers under test have joined
///     MailRequestDispatcher::Instance().SendMailRead(7);
///     EXPECT_EQ(server.Take<pb::ReqMailRead>().mail_id(), 7);
///     server.Send<pb::ResMailRead>("result: 1");
class FakeServer {
public:
    /// Says what happens to the attempts to connect from now on.
    enum class Door { Open, Shut, Silent } door = Door::Open;
    int attempts = 0;

    FakeServer() {
        otherTransport.Set([this] { return std::make_unique<End>(*this); });
    }
    FakeServer(const FakeServer&) = delete;
    FakeServer& operator=(const FakeServer&) = delete;

    /// Lets the dispatchers register and the client connect.
    void Connect() {
        NetworkManager::Instance().ResetDispatcher();
        NetworkManager::Instance().Start("fake", 1);
        Frame();
    }
    bool Connected() const { return line_->open; }

    /// These send a message. It has reached the client when they return, which is a frame later.
    template <messages::WithId M>
    void Send(const M& message) {
        SendBytes(MakeFrame(M::ID, messages::Encode(message)));
    }
    /// The fields are in protobuf's text format.
    template <messages::WithId M>
    void Send(const std::string& fields = "") {
        Send(Parse<M>(fields));
    }
    void SendBytes(std::string_view bytes) {
        ASSERT_TRUE(line_->reader) << "the client isn't reading";
        std::exchange(line_->reader, {})({}, bytes);
        Frame();
    }
    void Close() { SendBytes({}); }

    /// Returns the ids of all messages that the client has sent and no test has taken, the oldest first.
    std::vector<std::uint32_t> Ids() const {
        std::vector<std::uint32_t> ids;
        for (const auto& frame : received_) ids.push_back(frame.Code);
        return ids;
    }
    /// Takes the oldest M that the client has sent. The test fails when there is none.
    template <messages::WithId M>
    M Take() {
        const auto found = std::ranges::find(received_, std::uint32_t{M::ID}, &ReadMessage::Code);
        if (found == received_.end()) {
            ADD_FAILURE() << "the client has sent no " << M::descriptor()->name();
            return {};
        }
        auto message = messages::Decode<M>(found->Payload());
        received_.erase(found);
        return message;
    }
    void Forget() { received_.clear(); }

    /// Reads a message from its text, such as "item_id: 3 num: 1". Required fields may be left out.
    template <class M>
    static M Parse(const std::string& fields) {
        M message;
        google::protobuf::TextFormat::Parser parser;
        parser.AllowPartialMessage(true);
        EXPECT_TRUE(parser.ParseFromString(fields, &message)) << fields;
        return message;
    }

private:
    struct Line {
        bool open = false;
        TcpSocket::Received reader;
    };

    /// Close needs no server, which ends before the client does.
    class End final : public Transport {
    public:
        explicit End(FakeServer& server) : server_(server) { server.line_ = line_; }
        void Connect(std::string, int, TcpSocket::Completion completion) override {
            ++server_.attempts;
            line_->open = server_.door == Door::Open;
            if (server_.door != Door::Silent)
                completion(line_->open ? std::error_code() : make_error_code(std::errc::connection_refused));
        }
        void Read(TcpSocket::Received received) override { line_->reader = std::move(received); }
        void Write(std::string bytes, TcpSocket::Completion completion) override {
            FrameReader frames;
            frames.Add(bytes);
            server_.received_.push_back(frames.Next().value());
            completion({});
        }
        void Close() override { *line_ = {}; }

    private:
        FakeServer& server_;
        const std::shared_ptr<Line> line_ = std::make_shared<Line>();
    };

    static void Frame() { Engine::Get().Step(1 / 60.0); }

    std::shared_ptr<Line> line_ = std::make_shared<Line>();
    std::vector<ReadMessage> received_;
};

} // namespace game
