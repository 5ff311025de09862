#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the views of the guild fight's tab, of which at most one is shown. The tab passes AskServer and Fill on
/// to that view.
class GuildFight_StatusBase : public UIBase {
public:
    /// Is called when the view is shown, before Fill.
    virtual void OnOpen() {}
    /// Is called every second.
    virtual void FreshTime() {}
};

} // namespace game
