#pragma once
#include "framework/base/EventManager.h"
#include "framework/base/Port.h"
#include "net/Dispatcher.h"
#include "proto/system.pb.h"

namespace game {

/// All features that are open, and those that have just been added. ModelManager answers.
inline Port<void(const pb::S2CNotifyModelInit&)> openFeaturesAre;
inline Port<void(const pb::S2CNotifyModelOpen&)> featuresHaveOpened;
/// A page was shown, on which what is still locked is to be marked. ModelManager answers.
inline Port<void(const Event& shown)> lockFeaturesOfPage;

/// The pushes that unlock features.
class ModelDispatcher final : public Dispatcher<ModelDispatcher> {
public:
    void Regist() override;
};

} // namespace game
