#pragma once
#include "FakeServer.h"
#include "GameTest.h"
#include "RecordedPrompts.h"

namespace game {

/// A client with a fake server and no dispatchers yet. It has no texts, so it shows each key as "#key#".
class NetTest : public GameTest {
protected:
    void Frames(int count, double seconds = 1 / 60.0) {
        while (count-- > 0) engine_.Step(seconds);
    }

    RecordedPrompts shown_;
    FakeServer server_;
    NetworkManager& net_ = NetworkManager::Instance();
};

} // namespace game
