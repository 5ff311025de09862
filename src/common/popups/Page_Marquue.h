#pragma once
#include <deque>

#include "engine/ui/Text.h"
#include "player/model/MarqueeManager.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The band at the top of the screen through which the server's announcements scroll, one at a time. MarqueeManager
/// opens it, and it closes itself when nothing is left to show.
class Page_Marquue final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::TopUI); }
    void NextRun();
    void play(const Marquee& message);
    /// Gives the scrolling message back to the manager, if it is one that repeats.
    void Finish();

    View<Node> Tran_Marquee{this, "Tran_Marquee"};
    View<Text> Txt_content{this, "Txt_content"};
    /// The announcements that wait. Those that repeat wait in the manager.
    std::deque<Marquee> run;
    std::optional<Marquee> running;
};

} // namespace game
