#pragma once
#include <cstdint>
#include <unordered_map>

#include "engine/scene/Node.h"

namespace engine {

/// Tells when the screen has come to rest: for a moment no node has appeared, gone, moved, faded or changed its text.
/// A node that has been moving for a long time, like an arrow that bobs, no longer counts.
class Stillness {
public:
    /// Compares all that is shown with the last time. To be called many times a second of the client.
    void Look();
    /// Begins the wait anew, as a change does.
    void Disturb();
    bool AtRest() const;

private:
    struct Seen {
        size_t looks = 0;
        double lastChange = 0, movingSince = 0;
        int round = 0;
    };
    void Look(const Node& node, size_t looks);

    /// The nodes by their ids.
    std::unordered_map<std::int64_t, Seen> nodes_;
    int round_ = 0;
    double lastLook_ = 0, lastChange_ = 0;
};

} // namespace engine
