#pragma once
#include "FakeServer.h"
#include "GameTest.h"
#include "server/Handler.h"
#include "server/Realm.h"

namespace server {

/// The server's game without the client: the test sends messages on a direct line and looks at what comes back.
class RealmTest : public GameTest {
protected:
    RealmTest() {
        timeAhead = 0;
        Restart();
    }

    /// A new server on the same folder of players.
    void Restart() {
        host_.emplace(GameHost::Log());
        realm_.emplace(*host_, accounts_, players_);
        host_->Start(0);
    }

    /// Logs in on a new connection.
    Player& LogIn(const std::string& name = "ann") {
        line_ = host_->DirectLine();
        line_->Connect("", 0, [](std::error_code) {});
        const auto known = accounts_.LogOn(name);
        pb::ReqUserLogin request;
        request.set_open_id(name);
        request.set_user_id(known.userId);
        request.set_time(known.loginTime);
        request.set_key(accounts_.Admit(known.userId, known.loginTime, known.loginKey, 0).value().serverKey);
        Send(request);
        return realm_->PlayerOf(name);
    }

    /// Afterwards `received_` holds all that the server has sent in return.
    void Send(const Message& message) {
        line_->Write(MakeFrame(messages::IdOf(*message.GetDescriptor()), messages::Encode(message)), [](auto) {});
        host_->Poll();
        received_.clear();
        line_->Read([this](std::error_code, std::string_view bytes) { frames_.Add(bytes); });
        while (const auto frame = frames_.Next()) received_.push_back(*frame);
    }
    template <class M>
    void Send(const std::string& fields = "") {
        Send(FakeServer::Parse<M>(fields));
    }

    template <class M>
    std::vector<M> All() const {
        std::vector<M> all;
        for (const auto& frame : received_)
            if (frame.Code == M::ID) all.push_back(messages::Decode<M>(frame.Payload()));
        return all;
    }
    /// Throws when none has come.
    template <class M>
    M Last() const {
        const auto all = All<M>();
        if (all.empty()) throw std::runtime_error("the server has sent no " + M::descriptor()->name());
        return all.back();
    }

    const files::Path players_ = files::Temporary("players");
    Accounts accounts_;
    std::optional<GameHost> host_;
    std::optional<Realm> realm_;
    std::vector<ReadMessage> received_;

private:
    std::unique_ptr<Transport> line_;
    FrameReader frames_;
};

} // namespace server
