#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the views of the guild fight's tab, of which at most one is shown. The tab passes AskServer and Fill on
/// to that view.
class GuildFight_StatusBase : public UIBase {
public:
    /// The tab calls this when it shows the view, before Fill.
    virtual void OnOpen() {}
    /// The tab calls this every second.
    virtual void FreshTime() {}
};

} // namespace game
