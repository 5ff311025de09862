/*
 * Lets the player combine a flag and a mark and hands the pair to a callback. Open gives the page
 * its starting pair and the callback, and taps in the list change only flag_, mark_ and the
 * preview. The confirm button reports the pair before it closes the page.
 */
#include "guild/settings/Page_SignetSet.h"

#include "tables/contests/GuildFight.h"
#include "ui/kit/LoadInto.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

// Copies the rows as ISignet, the type common to both tables, so that one list can show either
// kind.
template <class Table>
std::vector<ISignet> SignetsOf() {
    const auto rows = Table::Instance().mDataInfoList();
    return {rows.begin(), rows.end()};
}

} // namespace

ENGINE_COMPONENT(Com_Signet);
ENGINE_COMPONENT(Page_SignetSet);

void Com_Signet::Fresh(const ISignet& signet) {
    LoadInto(Img_Icon, signet.Bundle, signet.Asset, [this] { Img_Icon->SetNativeSize(); });
    Img_Icon->Owner().SetLocalScale(signet.Type == ISignet::kFlag ? 0.8f : 1.f);
}

void Page_SignetSet::Open(int flag, int mark, Chosen chosen) {
    UIManagerEx::Instance().OpenUI<Page_SignetSet>([=](auto& page) {
        page.flag_ = flag;
        page.mark_ = mark;
        page.chosen_ = chosen;
    });
}

void Page_SignetSet::OnCreate() {
    kinds_.Load(
        [this](int tab) { signets_.Show(tab == 0 ? SignetsOf<GuildFlagCSVData>() : SignetsOf<GuildMarkCSVData>()); });
    signets_.Bind(&Com_Signet::Fresh);
    // The type of the tapped signet decides which half of the pair changes, and the other half
    // stays.
    signets_.OnTap([this](const ISignet& signet) {
        (signet.Type == ISignet::kFlag ? flag_ : mark_) = signet.ID;
        preview_.Show(flag_, mark_);
    });
    Tap(GO_Cancle, [this] { Close(); });
    Tap(GO_Sure, [this] {
        if (chosen_) chosen_(flag_, mark_);
        Close();
    });
}

void Page_SignetSet::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::GUILD_DISMISS, [this] { Close(); });
    preview_.Show(flag_, mark_);
    kinds_.Select(ToggleGroup::kNone);
}

} // namespace game
