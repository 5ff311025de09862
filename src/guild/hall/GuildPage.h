#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the four tabs of Page_GuildHall. A tab is a part that fills the screen, below the top bar and the tab
/// bar; its own widgets begin 344 from the left and 144 from the top. It is open while it is selected on the open page,
/// and WhileOpen lasts as long.
class GuildPage : public UIBase {
public:
    /// Calls OnOpen and then Fresh, unless the tab is open already.
    void Open() {
        if (IsOpen()) return;
        OnOpenUI();
        OnOpen();
        Fresh();
    }
    /// Calls OnClose, unless the tab is closed already.
    void Close() final {
        if (!IsOpen()) return;
        OnClose();
        OnCloseUI();
    }

protected:
    virtual void OnOpen() {}
    virtual void OnClose() {}
    virtual void Fresh() {}
};

} // namespace game
