/*
 * Turns taps into calls of the derived page. The buttons only propose page_ + 1 or page_ - 1, and
 * PageChanged decides what becomes of it.
 */
#include "guild/stations/StationsPage.h"

namespace game {

void StationsPage::OnCreate() {
    Tap(Img_Close, [this] { Close(); });
    Tap(GO_Next, [this] { PageChanged(page_ + 1); });
    Tap(GO_Prev, [this] { PageChanged(page_ - 1); });
    Tap(GO_Refresh, [this] { OnClickRefresh(); });
    Tap(Tran_Ensure, [this] { OnClickEnter(); });
    WhileAlive().Listen(Tog_CanAttack->changed, [this](bool) {
        if (IsOpen()) Fill();
    });
}

void StationsPage::ShowPaging(int pages) {
    // On page 1 of 0 or 1 pages neither button shows.
    GO_Next->SetActive(page_ < pages);
    GO_Prev->SetActive(page_ > 1);
}

void StationsPage::ShowOutput(std::string text, int status) {
    Txt_Output->SetText(std::move(text));
    // A status of 1 shows neither badge.
    GO_Double->SetActive(status == 2);
    GO_Three->SetActive(status == 3);
}

} // namespace game
