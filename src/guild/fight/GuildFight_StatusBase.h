#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the views of the guild fight's tab, of which at most one is shown.
class GuildFight_StatusBase : public UIBase {
public:
    /// Is called when the view is shown, before OnRefresh.
    virtual void OnOpen() {}
    virtual void OnRefresh() = 0;
    /// Is called every second.
    virtual void FreshTime() {}
};

} // namespace game
