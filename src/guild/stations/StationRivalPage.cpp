/*
 * Draws the parts of a rival's line-up that do not depend on the message type. ShowRival resets
 * all 18 heads first, so slots without a card do not keep one of the previous rival.
 */
#include "guild/stations/StationRivalPage.h"

#include "battle_ui/Open.h"
#include "common/widgets/Pictures.h"

namespace game {

void StationRivalPage::OnCreate() {
    Tap(Img_Close, [this] { Close(); });
    Tap(GO_MyTeam, [] { OpenArenaTeam(); });
    Tap(Tran_Ensure, [this] { OnClickEnsure(); });
}

void StationRivalPage::ClearHeads() {
    heads_.Show(LINENUM * POSNUM, [](Com_PvpGroupHead& head, int) { head.Refresh(0, 0); });
}

void StationRivalPage::ShowRole(int unitId, int likingLevel) {
    // An unknown unit gives an empty look, which still replaces the previous rival's name.
    const IAssetInfo look = DefaultLookOf(unitId).value_or(IAssetInfo());
    Txt_RoleName->SetText(look.Name);
    ShowSprite(Img_Head, look.BundlePortraitRes, look.PortraitRes);
    Txt_Friend->SetText(std::to_string(likingLevel));
}

void StationRivalPage::ShowHead(int line, int position, int cardId, int power) {
    if (line < 0 || line >= LINENUM || position < 0 || position >= POSNUM)
        return log::Error("A rival's card stands at position {} of line {}, which does not exist", position, line);
    if (const auto head = heads_.At(line * POSNUM + position)) head->Refresh(cardId, power);
}

} // namespace game
