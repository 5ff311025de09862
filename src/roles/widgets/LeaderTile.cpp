/*
 * Shows a leader or an empty place, and treats a leader whose RoleId has no table row like none.
 */
#include "roles/widgets/LeaderTile.h"

#include "roles/model/Role.h"
#include "roles/widgets/CardArt.h"
#include "tables/roles/Role.h"

namespace game {

ENGINE_COMPONENT(LeaderTile);

void LeaderTile::Refresh(const Role* leader, bool canChoose) {
    const auto* row = leader ? RoleCSVData::Instance().getInfoByID(leader->RoleId) : nullptr;
    Tran_Leader->SetActive(row != nullptr);
    // The add sign marks an empty place only where choosing is allowed, while the swap sign
    // ignores whether a leader is there.
    GO_HeadAdd->SetActive(canChoose && !row);
    Img_Swap->SetActive(canChoose);
    if (!row) return;
    CardArt::ShowPortrait(Img_Head, leader);
    Txt_RoleName->SetText(row->Name);
    Txt_Friend->SetText(std::to_string(leader->LikingLv));
}

} // namespace game
