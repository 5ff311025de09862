#pragma once
#include "engine/ui/Toggle.h"
#include "guild/stations/Stations.h"

namespace game {

/// The base of the pages that show the stations of a fort or an island, six at a time. Its layout is the piece
/// "StationsPage".
class StationsPage : public UIBase {
protected:
    void OnCreate() override;

    /// The player asks for another page. It may lie beyond the first or the last.
    virtual void PageChanged(int page) = 0;
    virtual void OnClickRefresh() = 0;
    virtual void OnClickEnter() = 0;
    /// Shows the buttons that lead on from `page_`.
    void ShowPaging(int pages);
    /// The status is the multiplier, from 1 to 3.
    void ShowOutput(std::string text, int status);

    /// The page of stations that is shown, counted from 1.
    int page_ = 1;
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Page{this, "Txt_Page"};
    View<Node> Tran_Ensure{this, "Tran_Ensure"}, GO_Refresh{this, "GO_Refresh"};
    /// While this is on, the stations of the own side are shown as empty.
    View<Toggle> Tog_CanAttack{this, "Tog_CanAttack"};

private:
    View<Text> Txt_Output{this, "Txt_Output"};
    View<Node> Img_Close{this, "Img_Close"}, GO_Next{this, "GO_Next"}, GO_Prev{this, "GO_Prev"};
    View<Node> GO_Double{this, "GO_Double"}, GO_Three{this, "GO_Three"};
};

} // namespace game
