#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The pushes that unlock features.
class ModelDispatcher final : public Dispatcher<ModelDispatcher> {
public:
    void Regist() override;
};

} // namespace game
