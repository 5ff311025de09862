#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the four tabs of Page_GuildHall. A tab is a part that fills the screen, below the top bar and the tab
/// bar; its own widgets begin 344 from the left and 144 from the top. It is open while it is selected on the open page,
/// and WhileOpen lasts as long. The page calls AskServer and Fill of the open tab whenever its own are called.
class GuildPage : public UIBase {
public:
    /// Calls OnOpen, unless the tab is open already.
    void Open() {
        if (IsOpen()) return;
        OnOpenUI();
        OnOpen();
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
};

} // namespace game
