#pragma once
#include "FakeServer.h"
#include "GameTest.h"
#include "RecordedPrompts.h"

namespace game {

/// A client with the sample tables and all dispatchers, connected to a fake server. It has no pages: `shown_` keeps the
/// toasts and message boxes. The log keeps warnings and worse.
///
///     server_.Send<pb::S2CNotifyAddMail>("mails { mail_id: 7 }");
class ModelTest : public GameTest {
protected:
    ModelTest();
    ~ModelTest() override;

    RecordedPrompts shown_;
    FakeServer server_;
};

} // namespace game
