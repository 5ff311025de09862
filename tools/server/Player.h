#pragma once
#include <filesystem>
#include <memory>
#include <vector>

#include "net/Messages.h"

namespace server {

namespace pb = game::pb;
using game::Message;

/// A player is the messages that fill a client at the log-in. What a handler changes in them is there at the next one.
class Player {
public:
    /// From files like "10-S2CNotifyPlayerInit.json", in the order of their names. Throws when one is wrong.
    explicit Player(const std::filesystem::path& folder);
    Player(const Player& other);
    Player& operator=(const Player&) = delete;

    /// The push of this type. Throws when the folder had none.
    template <class M>
    M& Get() {
        return static_cast<M&>(Get(*M::descriptor()));
    }
    const std::vector<std::unique_ptr<Message>>& Pushes() const { return pushes_; }

private:
    Message& Get(const game::MessageType& type);

    std::vector<std::unique_ptr<Message>> pushes_;
};

} // namespace server
